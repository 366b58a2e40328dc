#pragma once
// The look-and-feel sheet, and the base of its pages. All pages change one copy of the record; Apply hands the parts
// that were changed to the meeting or the tool.

#include "core/dialogs/bases/property_sheet.h"
#include "info/datafiles/base/field_copy.h"
#include "info/datafiles/settings/clusters.h"
#include "info/datafiles/settings/palettes.h"
#include "info/settings/look_feel/elements.h"
#include "records/look_feel.h"
#include "records/settings.h"

#include <set>

class MtgDocManager;
class ToolSetDoc;

// What one page edits. A tool has it of its own while its flag is set, else the meeting's.
struct LookPart
{
    uint8_t tWMTGLOOKFEEL0x05_tag::*Local;
    FieldRange Fields[2];
};

class MtgLAFPropDlg : public ZTPropertySheet
{
public:
    MtgLAFPropDlg(tWMTGLOOKFEEL0x05_tag& record, TWindow* parent, MtgDocManager& manager, ToolSetDoc* document,
                  uint32_t caption, uint32_t templateCaption);

    MtgDocManager& Manager;
    ToolSetDoc* const Doc; // null: the meeting's look is edited
    const int Tool;
    const uint32_t TemplateCaption;

    tWMTGLOOKFEEL0x05_tag Copy;
    Palette Colours;
    std::set<const LookPart*> ChangedParts;

    // What all meetings of the installation share.
    tWCLUSTERSET0x03_tag& Clusters(ElementKind kind) { return kind == ElementKind::Colour ? ColourSet : FontSet; }
    bool IsClustered(ElementKind kind, int element);
    tWSOUNDSET0x01_tag Sounds;
    bool DefinitionsChanged = false;

    bool Store(); // false, after a message, when something could not be saved

private:
    bool StoreDefinitions();
    bool StoreInMeeting(const tWMTGLOOKFEEL0x05_tag& before);
    bool StoreInTool();

    tWMTGLOOKFEEL0x05_tag& Record;
    tWCLUSTERSET0x03_tag ColourSet, FontSet;
};

class LAFPage : public ZTPropertyPage
{
public:
    // A page without a part edits what the installation shares, which needs the highest access level.
    LAFPage(MtgLAFPropDlg& sheet, uint32_t templateId, const LookPart* part = nullptr, uint32_t toolHelpId = 0);

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    bool SetActive(TNotify& notify) override;
    bool Apply(TNotify& notify) override;
    std::span<const THelpContext> HelpRows() const override { return Rows; }

protected:
    virtual void TransferToControls() {}
    void Refresh();                            // calls it
    bool IsShowing() const { return Showing; } // what edits tell meanwhile is no change
    void Edited();
    bool IsEditable() const { return !Owner.Doc || Copy.*Part->Local; }
    void EnableItems(std::initializer_list<uint32_t> ids, bool on);
    void AddHelp(uint32_t topic, std::initializer_list<uint32_t> ids);

    MtgLAFPropDlg& Owner;
    tWMTGLOOKFEEL0x05_tag& Copy;

private:
    void CmLocal();
    void CmTemplate();
    int LoadTemplate(const std::string& path, bool whole);
    int SaveTemplate(const std::string& path, bool whole);

    const LookPart* const Part;
    std::vector<THelpContext> Rows;
    bool Showing = false;
};

namespace dialog {
inline constexpr uint32_t LookColours = 1908;
}

std::string SystemFolder(); // holds the definitions and the named palettes

// Each belongs to the sheet.
void AddColoursPage(MtgLAFPropDlg& sheet);
void AddFontsPage(MtgLAFPropDlg& sheet);
void AddCountDownPage(MtgLAFPropDlg& sheet);
void AddSoundCuesPage(MtgLAFPropDlg& sheet);
void AddClusterPage(MtgLAFPropDlg& sheet, ElementKind kind);
void AddSoundSetPage(MtgLAFPropDlg& sheet);
