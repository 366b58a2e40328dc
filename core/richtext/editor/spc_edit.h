#pragma once
// The editor in which labels are written.

#include "core/richtext/editor/editor_protocol.h"
#include "core/richtext/spc_static.h"
#include "platform/window/caret.h"
#include "platform/window/controls/validator.h"
#include "platform/window/dialogs/choosers.h"
#include "platform/window/frames/menu.h"

#include <algorithm>
#include <memory>

class SpcEdit : public SpcStatic
{
public:
    SpcEdit(TWindow* parent, uint32_t id, const TRect& bounds = {});
    ~SpcEdit() override;
    std::string GetClassName() override { return "SPCEDIT"; }

    void Clear() override;
    std::string GetTextFormatted() const { return GetSubTextFormatted(Content.All()); }
    std::string GetSubTextFormatted(TextRange range) const;
    void SetSizeRestrictions(int characters) { Content.SetSizeRestriction(characters); }
    void SetKeyRestrictions(int low, int high) { ItemLimit = high - low + 1; } // an item for each key
    void SetExportLock(const EdtExportLocks& locks) { ExportLocks = locks; }

    // All or nothing against the size restriction; replaces the selection.
    bool Insert(std::string_view plain);
    bool InsertFormatted(std::string_view label);
    bool ClipboardInsert(std::string_view plain); // with line ends of any kind
    bool DeleteLine(int line);                    // as it shows; false when there is none
    bool DeleteSubText(TextRange range);          // false when it is empty, or not all within the text
    bool DeleteSelection() { return DeleteSubText(Content.GetSelection()); }

    // Any label is valid: a validator is kept, and not asked.
    void SetValidator(std::unique_ptr<TValidator> validator) { Validator = std::move(validator); }
    // Of the caret, while inserting and while typing over.
    void SetWidthNarrow(int width) { NarrowCaret = std::max(width, 1); }
    void SetWidthWide(int width) { WideCaret = std::max(width, 2); }

    bool SetSelection(int anchor, int caret);
    void OfferToReplace() { SetSelection(Content.Length(), 0); }
    void TurnOffSelection() { SetSelection(Content.Caret(), Content.Caret()); }
    int GetLineObjectIndex() const { return Content.ItemAt(Content.Caret()); }
    std::string GetLineObjectText(int item) const { return Content.GetSubText(Content.Item(item)); }

    enum class SearchWay
    {
        Down,
        Up
    };
    enum class AtTheEnd
    {
        Stop,
        AskToGoOn // from the other end
    };
    // Selects what it finds and answers its position, else -1. `from` -1: from the selection.
    int Search(const TextPattern& what, SearchWay way = SearchWay::Down, int from = -1, AtTheEnd end = AtTheEnd::Stop);
    bool SpellCheck(); // false: there was nothing to ask about

    void SetupWindow() override;
    void CleanupWindow() override;
    bool Find(TMessage& message) override;
    bool PreProcessMsg(TMessage& message) override; // its own short cuts

protected:
    void CheckLines() override;

    bool EnterToParent = false; // Enter means more to the view than a new item
    int ItemLimit = 11;

private:
    void EvChar(TCharEvent& event);
    void EvKeyDown(TKeyEvent& event);
    void EvTab(TKeyEvent& event);
    void EvEnter(const TKeyEvent& event);
    void EvSetFocus();
    void EvKillFocus();
    void EvLButtonDown(TMouseEvent& event);
    void EvLButtonDblClk(TMouseEvent& event);
    void EvMouseMove(TMouseEvent& event);
    void EvLButtonUp();
    void EvRButtonDown(TMouseEvent& event);

    void EvFontAsk(LOGFONT& font);
    void EvFontRequest(LOGFONT& font);
    void EvSizeRequest(uintptr_t, intptr_t height);
    void EvColorRequest(uintptr_t, intptr_t color);
    void EvFindReplace(TFindRequest& request);

    void CmEditCut();
    void CmEditCopy();
    void CmEditPaste();
    void CmEditDelete();
    void CmEditClear();
    void CmEditFind();
    void CmEditReplace();
    void CmEditFindNext();
    void CmEditFindKill();
    void CmFontSizeUp();
    void CmFontSizeDown();
    void CmEditTypeOver();
    void CmSelectAll();
    void CmLineBreak();
    void CmRegular();
    void CmStyle(TMessage& command);
    void CmCharCase();
    void CmColor();
    void CmFonts();
    void CmRefresh() { Invalidate(); }

    void CeNever(TCommandEnabler& enabler);
    void CeSelection(TCommandEnabler& enabler);
    void CeText(TCommandEnabler& enabler);
    void CePaste(TCommandEnabler& enabler);
    void CeFind(TCommandEnabler& enabler);
    void CeFindNext(TCommandEnabler& enabler);
    void CeStyle(TMessage& command);

    void Changed(); // the text or its formats
    void Type(char c);
    void SelectOverwritten();
    void Erase(TextRange range);
    void MoveTo(int position, bool select);
    int LineUpOrDown(int step) const;
    int ItemsLeft() const; // that a paste may add
    bool TakePasted(RichText text);
    void PlaceCaret();
    void StepSizes(int (*step)(int, SizeUnit));
    void TellFormat();
    template <class Change>
    void Format(Change change);
    int AddFont(const LOGFONT& font);
    void OpenFind(bool withReplace);
    void DoSearch();

    EdtExportLocks ExportLocks;
    std::unique_ptr<TCaret> Mark;
    int NarrowCaret = 3, WideCaret = 10;
    std::unique_ptr<TValidator> Validator;
    TAccelerators Keys;
    bool Dragging = false;
    TFindRequest Wanted; // what was looked for last
    TWindowHandle FindDialog = TWindowHandle::None;
};
