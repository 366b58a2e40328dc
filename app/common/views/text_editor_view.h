#pragma once
// A view in which texts are written where the audience will see them: its fields, its question before changes are lost,
// and the spell check on finishing.

#include "app/common/views/screen_surface.h"
#include "info/workspace/views/edit_bar_view.h"

class SpcEdit;
struct tWMTGLOOKFEEL0x05_tag;
class ToolSetDoc;

class TextEditorView : public EditBarView
{
public:
    void SetupWindow() override;
    bool Find(TMessage& message) override;
    bool CanClose() override;
    bool AskSave() override;
    void Paint(TDC& dc, bool erase, const TRect& area) override; // the frame
    bool VnCommit(bool force) override;
    bool VnCloseEditors(bool keep) override;

protected:
    TextEditorView(ToolSetDoc& document, uint32_t saveQuestion);

    virtual bool LoadRecord() { return true; } // false: the view closes
    virtual void LoadEditors() = 0;
    virtual bool Save() = 0;                          // false says why. The fields count as unchanged afterwards
    virtual bool IsUnsaved() { return IsModified(); } // a commit has something to do
    virtual void ApplyLook() = 0;
    virtual void Layout(const TRect& screen) = 0;
    virtual int FrameColour() const = 0;                // a `lookcolor`
    virtual bool HasReadyText() const { return false; } // of nobody's writing: what is typed takes its place
    virtual bool IsNew() const { return false; }        // there is no record yet; without a text none is made
    virtual void EnterPressed() { NextField(); }
    virtual void Finish(); // saves this text alone, and closes
    virtual std::span<const uint32_t> DisabledCommands() const { return {}; }

    void AddField(SpcEdit& field) { Fields.push_back(&field); }           // in the order of the Tab key
    void StyleField(SpcEdit& field, int ink, int ground, int font) const; // `lookcolor`s and a `lookfont`
    uint8_t Colour(int element) const;
    void NextField(bool backwards = false);

    bool IsModified() const;
    void SetModified(bool modified);
    bool IsBlank() const;         // nothing can be read in any field
    bool SpellCheck();            // false: there was nothing to ask about
    bool IsSpellCheckDue() const; // when the text is finished
    bool SaveNow();               // Save, unless one is under way
    bool StoreFinished();         // when a person is done: checks the spelling, and commits
    void Refill();                // from the stored record
    void Abandon();               // closes soon, without saving or asking
    bool IsSaving() const { return Saving; }

    ScreenSurface Surface{*this};
    const tWMTGLOOKFEEL0x05_tag& Look;
    bool ByPerson = false; // this very window is asked to close

private:
    bool IsNothing() const { return Abandoned || Discarded || (IsNew() && IsBlank()); } // to be saved, or asked about
    void FocusMoved(uint32_t field);
    void VnLookFeel();
    bool VnRevert(bool clear);
    void EvViewClosing() override { ByPerson = true; }
    void EvSize();
    void EvSetFocus();
    void EvKeyDown(TKeyEvent& event);
    void EvChar(TCharEvent& event);
    void CmCheckSpelling();
    void CmClose();

    std::vector<SpcEdit*> Fields;
    SpcEdit* Current = nullptr;
    uint32_t SaveQuestion;
    bool Saving = false, Abandoned = false;
};
