#pragma once

// An agenda: its topics, their notes, and its behaviours, among them the meeting's logo and watermark.

#include "app/agenda/data/topic_cache.h"
#include "app/common/data/behavior_file.h"
#include "info/workspace/documents/tool_set_doc.h"

using Topic = tWAGNTOPIC0x01_tag;
using Topics = std::vector<Topic>;

class AgnSetDocument : public ToolSetDoc
{
public:
    explicit AgnSetDocument(MtgDocManager& manager);

    tWAGNBEHAVIORS0x01_tag Behaviors;

    // Topics. Each failure of the file is told.
    Topics GetTopics(); // as the file has them now, in their order
    int GetTopicCount();
    bool HasTopic(int id);
    bool LoadTopic(int id, Topic& topic); // the defaults for -1
    // A new one goes beside the place that its order names, or to the end for -1.
    bool SaveTopic(Topic& topic, Side side = Side::After, KeepPlace keep = KeepPlace::Yes);
    bool SaveTopics(std::span<const Topic> topics); // of those that are stored
    void CommitOutline();                           // moves and ticks that its view has not stored yet
    bool DeleteTopic(int id);
    bool ResetTopicLocations();
    bool FetchTopicNote(int id, std::string& note); // which stays as it was when there are no notes
    bool StoreTopicNote(int id, const std::string& note);
    ztbseview* FindTopicEditor(int id);
    ztbseview* FindTopicNoteView(int id);

    bool WriteBehaviors(); // with the look and feel
    BehaviorSource BehaviorsForSheet();

    bool Open(OpenMode mode, std::string_view path = {}) override;
    std::string GetApplicationTitle() override;
    int GetToolTypeId() override;
    int VerifyFiles() override;
    void ClearSetManager() override;
    bool LoadLAFLocal() override;
    bool SaveLAFLocal() override;
    ztbseview* OpenViewById(uint32_t viewId, int id) override;
    void UpdateToolFileName(std::string_view oldName, std::string_view newName, int tool,
                            bool inCurrentFolder) override;

    // agn_templates.cpp
    bool MakeTemplate(std::string_view path, const MakeTemplateOptions& options) override;
    bool CanLoadTemplate() override;
    bool GetTemplateFile(std::string& name) override;
    bool LoadTemplateTopic(std::string_view name, std::string_view file) override;

    // agn_document_reports.cpp
    bool CanPrint() override;
    std::unique_ptr<Builder> CreateBuilder(int kind) override;
    bool FillAgnRotations(Rotations& rotations) override;
    bool LoadAgendaTopic(int id, Topic& topic, std::string& note, std::string& settings) override;
    bool GetBehaviorListing(std::vector<std::string>& lines) override;

private:
    void SettleLocations();
    void PublishDecoration();

    AdcDef Cache;
    BehaviorFile<tWAGNBEHAVIORS0x01_tag> BehaviorsOnDisk;
};
