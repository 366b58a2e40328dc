#pragma once
// A sheet of texts that people may reword, made from a table. Only what is applied, by Apply or OK, is kept.

#include "core/dialogs/bases/property_sheet.h"
#include "info/toolfiles/templates/behavior_templates.h"

// An edit, or a check box with which another text is taken from elsewhere.
struct LabelField
{
    uint32_t Control, Topic;
    int Key;                                  // tells the editor which text it is
    uint32_t Replaces = 0, ReplacedLabel = 0; // of a check box: the edit that rests while it is checked
};

struct LabelPageDesc
{
    uint32_t Template, Topic;
    std::vector<LabelField> Fields;
};

class LabelEdtSheet : public ZTPropertySheet
{
public:
    using Fields = std::span<const LabelField>;

    LabelEdtSheet(TWindow* parent, uint32_t caption, tWBEHTEMPLATE_tag::Kinds templates,
                  const std::vector<LabelPageDesc>& pages);

protected:
    // The working copy. The text of a check box is empty, or not.
    virtual std::string GetText(int key) = 0;
    virtual void SetText(int key, std::string_view text) = 0;
    virtual int LimitOf(int key) const = 0;

    virtual bool Commit() = 0; // tells when it fails
    virtual bool AsksOnCancel() const { return true; }
    // `only`: the fields of one page; empty for all.
    virtual bool LoadTemplate(const std::string& path, Fields only) = 0;
    virtual bool SaveTemplate(const std::string& path, Fields only) = 0;

private:
    friend class LabelEdtPage;
    void SetChanged(bool changed);

    tWBEHTEMPLATE_tag::Kinds Templates;
};

void TellFileFailed(const std::string& path);
