#pragma once

// As little of a tool as the workspace needs. Its files are real; its views show nothing.

#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/views/base_view.h"

class SampleView : public ztbseview
{
public:
    SampleView(zt5xbsedoc& document, uint32_t viewId) : ztbseview(document) { QueryId = viewId; }

    bool Refuses = false;           // to close
    std::vector<uint32_t> Received; // Advance, ShowGraph, ActionDone, and the notifications from 200 on

    uint32_t Kind() const { return QueryId; }
    bool CanClose() override { return !Refuses && ztbseview::CanClose(); }
    bool Find(TMessage& message) override;
};

class SampleDoc : public PollingDoc
{
public:
    SampleDoc(MtgDocManager& manager, int tool) : PollingDoc(manager), Tool(tool) {}

    bool Items = true;
    int DataHandling = 0;

    bool Vote(int itemId); // stores a record with a vote of everybody on the current roster

    bool Open(OpenMode mode, std::string_view path = {}) override;
    int GetToolTypeId() override { return Tool; }
    ztbseview* OpenViewById(uint32_t viewId, int id) override;
    bool HasItems() override { return Items; }
    int GetDataHandling() override { return DataHandling; }
    int GetRosterCount() override;
    int GetRosterSize() override;
    bool AreKeypadsAssigned() override;

private:
    int Tool;
};

void RegisterSampleTools(MtgDocManager& manager); // one of each kind
