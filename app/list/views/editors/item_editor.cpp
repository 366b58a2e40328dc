/*
 * Lets the user write an item and, where the behaviors allow it, one new item after another.
 * Target says which item is edited or where a new one goes, and Item holds the record at work,
 * with an Id of -1 while it is new. Saving reads the record afresh, puts the field's text into it
 * and stores it. Enter either closes the editor or stores the item and starts on the next.
 */
#include "app/list/views/editors/item_editor.h"

#include "app/common/commands.h"
#include "app/list/dialogs/lst_behavior_sheets.h"
#include "app/list/views/lst_edit_commands.h"
#include "app/polling/sample_wind.h"
#include "core/app/status_line.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/util/meeting/screen_colors.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/layouts.h"
#include "info/workspace/commands.h"

namespace menu {
constexpr uint32_t Item = 140, ItemPopup = 142;
}
namespace topic {
constexpr uint32_t Item = 1992040;
}
namespace text {
constexpr uint32_t Caption = 18932, SaveChanges = 18934, ItemGuide = 49214, NextItemGuide = 49217;
}

namespace {

constexpr uint32_t lineId = 101, fieldId = 4511;

} // namespace

EditStemView::EditStemView(ListSetDocument& document)
    : LstEditView(document, text::SaveChanges), Field(this, fieldId), Line(this, lineId)
{
    QueryId = viewid::ItemEditor;
    SetMenus(menu::Item, menu::Item, menu::ItemPopup);
    SetCaptionTxt(text::Caption);
    SetHelpCtxId(topic::Item);
    AddField(Field);
    // Must be set before LoadRecord, which looks the record up by this id.
    Item.Id = Target.Id;
}

std::vector<uint32_t> EditStemView::GetToolBarIds()
{
    std::vector<uint32_t> ids = LstTextEditorsToolBar();
    ids.insert(ids.end(), {cmd::ItemBehaviors, 0, cmd::ShowSample});
    return ids;
}

bool EditStemView::Find(TMessage& message)
{
    using Self = EditStemView;
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::VnDeleted>(vn::ItemDeleted),
        OnCommand<Self, &Self::CmShowSample>(cmd::ShowSample),
        OnCommand<Self, &Self::CmBehaviors>(cmd::ItemBehaviors),
    };
    // AddsMore is asked for each message that gets this far, so the guide follows a change of the
    // behaviors or of the item.
    return Answer(table, *this, message) || AnswerGuide(message, AddsMore() ? text::NextItemGuide : text::ItemGuide) ||
           LstEditView::Find(message);
}

bool EditStemView::LoadRecord()
{
    tWSTEM0x01_tag loaded;
    if (!Doc.LoadStemRecord(Item.Id, loaded))
        return false;
    Item = loaded;
    // A new item has no order of its own yet and takes the place at which it was asked for.
    if (Item.Id == -1)
        Item.Order = Target.Place;
    return true;
}

// Its tag and subsets may have been changed in the list meanwhile.
bool EditStemView::Save()
{
    // LoadRecord replaces the whole of Item, so the field must be read after it; the other way
    // round, the typed text would be overwritten. A failure at any step leaves the later ones
    // undone.
    return LoadRecord() && Field.GetEditor(Item) && Doc.SaveStemRecord(Item, PlaceSide());
}

void EditStemView::EnterPressed()
{
    if (IsBlank())
        return;
    if (!AddsMore())
        return PostCommand(cmd::SaveCloseView);
    if (!StoreFinished())
        return;
    // An item begun with Place 3 gets Order 3; the next then starts with Place 4, and the -1 makes
    // Refill begin a new record.
    ++Target.Place;
    Item.Id = -1;
    Refill();
}

void EditStemView::VnDeleted(int id)
{
    // Other items may be deleted while this one is being edited.
    if (id == Item.Id)
        Abandon();
}

void EditStemView::CmShowSample()
{
    tWSTEM0x01_tag shown;
    if (!Field.GetEditor(shown))
        return;
    // Variables are filled in on a local record, so Item and the field keep them as they were
    // written.
    subVar(shown);
    (new ZTSampleWind(Doc, &shown, nullptr, nullptr, this))->Create();
}

void EditStemView::CmBehaviors()
{
    RunLstItemEditorBehaviors(Doc, this);
}

int EditStemView::FrameColour() const
{
    return lookcolor::ListLines;
}

void EditStemView::ApplyLook()
{
    SetBackground(ScreenColor(Colour(lookcolor::BelowItemEditor)));
    StyleField(Field, lookcolor::ItemEditor, lookcolor::ItemEditorGround, lookfont::ItemEditor);
    Line.ColorIndex = Colour(lookcolor::ListLines);
}

void EditStemView::Layout(const TRect& screen)
{
    const PollLayout layout = LayoutPolling(screen);
    Field.SetBounds(layout.Stem);
    Line.SetBounds(layout.Line);
}

void EditStemView::Paint(TDC& dc, bool erase, const TRect& area)
{
    // Filled before the base paints, which would otherwise be covered by the band.
    dc.FillRect(LayoutPolling(Surface.Area()).Band, ScreenColor(Colour(lookcolor::ItemEditorGround)));
    LstEditView::Paint(dc, erase, area);
}
