/*
 * Shows a list's items for editing and starts polls from them. Rows come from the document through
 * LoadRows with their variables filled in, while StoreRows goes back to the stored items.
 * ApplyLook hands colours and fonts to the child controls and ends in Layout, whose Places then
 * guide Paint and the double click on the title. Editing and polling go through the document and
 * the routes of the base class; Doc.ReturnToListView remembers that the way back leads here.
 */
#include "app/list/views/list_view.h"

#include "app/common/commands.h"
#include "app/common/views/look_font.h"
#include "app/list/data/lst_clipboard.h"
#include "app/list/dialogs/lst_behavior_sheets.h"
#include "app/list/dialogs/other_list_dialogs.h"
#include "app/list/views/lst_edit_commands.h"
#include "core/app/base_app.h"
#include "core/richtext/editor/editor_protocol.h"
#include "core/richtext/sample_painters.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/screens/vote_painters.h"
#include "info/workspace/commands.h"

namespace menu {
constexpr uint32_t List = 131, ListPopup = 133;
}
namespace topic {
constexpr uint32_t List = 1992010;
}
namespace text {
constexpr uint32_t Caption = 18925, FormatName = 19012, OutOfStep = 14920, NotInFile = 14921;
constexpr uint32_t NothingToPoll = 18958, NoOpenAction = 18963, Untagged = 19034, Delete = 19033,
                   DeleteWithVotes = 18979;
constexpr uint32_t NoEditor = 18962, NoEndSegmentEditor = 18980, NoNewItem = 18984, NoTitleEditor = 18985;
constexpr uint32_t NoCriteria = 18986, Empty = 42040;
} // namespace text

namespace {

// These identify the child controls. Find also matches itemsId to catch the focus notice of the
// item box, so the box must be built with the same number.
constexpr uint32_t lineId = 101, emptyId = 104, itemsId = 4506;

constexpr OutlineTexts texts{.Saved = vn::ItemSaved,
                             .ClipboardFormat = text::FormatName,
                             .Delete = text::Delete,
                             .DeleteWithVotes = text::DeleteWithVotes,
                             .OutOfStep = text::OutOfStep,
                             .NotInFile = text::NotInFile,
                             .Untagged = text::Untagged};

} // namespace

ListView::ListView(ListSetDocument& document)
    : LstViewOf(document, texts), Line(this, lineId), Items(this, itemsId), Empty(this, emptyId)
{
    Empty.SetText(GetString(text::Empty));
    Empty.SetJustification(VertAlign::Middle, TextAlign::Center);
    Empty.Enable(false);
    QueryId = viewid::List;
    SetMenus(menu::List, menu::List, menu::ListPopup);
    SetCaptionTxt(text::Caption);
    SetHelpCtxId(topic::List);
}

std::vector<uint32_t> ListView::GetToolBarIds()
{
    return {cmd::CloseDocument,
            cmd::SaveCloseView,
            0,
            cmd::PurgeFile,
            cmd::FileNotes,
            0,
            cmd::NewRecord,
            cmd::EditRecord,
            0,
            cmd::FontSizeUp,
            cmd::FontSizeDown,
            cmd::MoveRecordUp,
            cmd::MoveRecordDown,
            0,
            cmd::Advance,
            cmd::GoHome,
            0,
            cmd::MeetingLookFeel,
            cmd::PollingBehaviors,
            cmd::GraphBehaviors,
            cmd::ItemBehaviors,
            0,
            cmd::GoToCriteria,
            cmd::ShowGraph};
}

std::span<const uint32_t> ListView::UnavailableCommands() const
{
    static constexpr uint32_t commands[] = {cmd::LoadRecordTemplate, cmd::SaveRecordTemplate, cmd::EditFind,
                                            cmd::EditReplace,        cmd::EditFindNext,       cmd::CheckSpelling};
    return commands;
}

bool ListView::Find(TMessage& message)
{
    using Self = ListView;
    // Where an entry names two methods, the second one enables the command. The two font size
    // commands share one handler that tells them apart by their id, and ItemFontSize has just an
    // enabler here.
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::VnItemsWritten>(vn::ItemsWritten),
        OnView<Self, &Self::ApplyLook>(vn::Behaviors),
        OnMessage<Self, &Self::Layout>(msg::Size),
        OnMessage<Self, &Self::EvLButtonDblClk>(msg::LButtonDblClk),
        OnNotice<Self, &Self::SelectionChanged>(itemsId, notice::SetFocus),
        OnCommand<Self, &Self::CmLoadItems>(cmd::LoadItemsFromList),
        OnCommand<Self, &Self::CmSaveItems, &Self::CeSelection>(cmd::SaveItemsToList),
        OnCommand<Self, &Self::CmEditTitle>(cmd::EditTitle),
        OnCommand<Self, &Self::CmEditEndSegment>(cmd::EditEndSegment),
        OnCommand<Self, &Self::CmCriteria>(cmd::GoToCriteria),
        OnCommand<Self, &Self::CmFontSize, &Self::CeFontSize>(cmd::FontSizeUp),
        OnCommand<Self, &Self::CmFontSize, &Self::CeFontSize>(cmd::FontSizeDown),
        OnEnable<Self, &Self::CeFontSize>(cmd::ItemFontSize),
        OnCommand<Self, &Self::CmSubsets, &Self::CeSelection>(cmd::ManageSubsets),
        OnCommand<Self, &Self::CmItemBehaviors, &Self::CeSelection>(cmd::ItemBehaviors),
    };
    return Answer(table, *this, message) || LstViewOf::Find(message);
}

// How it looks.

void ListView::ApplyLook()
{
    const tWMTGLOOKFEEL0x05_tag& look = Doc.LookFeel;
    const auto colour = [&](int element) { return look.Colours[element]; };
    SetBackground(ScreenColor(colour(lookcolor::ListGround)));
    Line.ColorIndex = colour(lookcolor::ListLines);
    Line.Show(ShowsTitle() ? ShowAs::NoActivate : ShowAs::Hidden);
    Items.SetDefaultColor(
        {colour(lookcolor::ListPictures), colour(lookcolor::ListItems), colour(lookcolor::ListGround)});
    // Fonts, locks and outline properties go in before RecalcHeight, because row heights depend on
    // them.
    Items.SetDefaultFont(look.Fonts[lookfont::ListItems]);
    Items.SetLocks(stdLockSetForList(HasOneFont()));
    Items.SetNodeViewProp(Doc.GetOutlineViewProps());
    Items.RecalcHeight();
    Empty.SetDefaultColor(colour(lookcolor::ListItems), colour(lookcolor::ListGround));
    Empty.SetFontTable(look.Fonts, lookfont::Sample);
    // Layout comes last, since switching the title on or off changes the places of the controls
    // even when the window keeps its size.
    Layout();
}

void ListView::Layout()
{
    const TRect screen = ClientRect();
    // With an empty client area there is nothing to lay out, and Places keeps its former values.
    if (screen.IsEmpty())
        return;
    Places = LayoutListPickem(screen, ShowsTitle());
    Line.SetBounds(Places.Line);
    Items.SetBounds(Places.List);
    TRect hint = Places.List;
    // The hint takes the upper half of the list. For a list from 100 to 500 it runs from 100 to
    // 300, so its centred text stands near 200 and not in the middle of the screen.
    hint.bottom = hint.top + hint.Height() / 2;
    Empty.SetBounds(hint);
    Invalidate();
}

void ListView::SelectionChanged()
{
    Items.ScrollItemIntoView();
    // The hint shows exactly while the box has no rows, so whatever adds the first row or removes
    // the last must lead here.
    Empty.Show(Items.GetCount() == 0 ? ShowAs::NoActivate : ShowAs::Hidden);
}

void ListView::Paint(TDC& dc, bool, const TRect&)
{
    const tWMTGLOOKFEEL0x05_tag& look = Doc.LookFeel;
    // The rectangles come from the last Layout, so a change of ShowsTitle takes effect in painting
    // once ApplyLook has run.
    if (!Places.Title.IsEmpty()) {
        // The title is expanded into a buffer of its own, which leaves the variables in
        // Behaviors.ListTitle as they were typed.
        TextField<1024> text;
        subVar(Behaviors.ListTitle, text);
        SpcShowTitle title;
        title.SetDefaultColor(look.Colours[lookcolor::ListTitle], look.Colours[lookcolor::ListTitleGround]);
        title.SetDefaultFont(look.Fonts[lookfont::ListTitle]);
        title.DrawTitle(dc, text, Places.Title, Places.TitleGround);
    }
    DrawScreenFrame(dc, ClientRect(), ScreenColor(look.Colours[lookcolor::ListLines]));
}

void ListView::CmFontSize(TMessage& command)
{
    // Stepping works on the one shared item font, so it is refused when items have their own. If
    // StepLookFont reports no change, the look is neither applied again nor saved.
    if (!HasOneFont() || !StepLookFont(Doc.LookFeel, lookfont::ListItems, command.Id == cmd::FontSizeUp))
        return;
    ApplyLook();
    Doc.SaveBehaviors();
}

void ListView::CmItemBehaviors()
{
    RunLstItemDisplayBehaviors(Doc, this);
}

// The items.

void ListView::LoadRows()
{
    // The variables are replaced in this local vector alone. The rows therefore hold text as the
    // audience reads it, which may differ from the stored text.
    ListSetDocument::Items shown = Doc.GetStems();
    for (tWSTEM0x01_tag& item : shown)
        subVar(item);
    Items.LoadItems(shown);
}

bool ListView::StoreRows()
{
    // Starts from freshly read items, because the rows have had their variables replaced and would
    // overwrite them for good. If TakeRows succeeds and leaves nothing in the vector, the result
    // is true without a write.
    ListSetDocument::Items stored = Doc.GetStems();
    return TakeRows(stored) && (stored.empty() || Doc.SaveStemPlaces(stored));
}

bool ListView::VnVariables()
{
    // Reload builds the rows anew, so pending changes are committed first. If that fails, the rows
    // stay as they are and the notice is answered with false.
    if (!VnCommit(false))
        return false;
    Reload(Items.GetSelIndex());
    Invalidate();
    return true;
}

void ListView::NewRecord(int place)
{
    // The id -1 stands for an item that does not exist yet. ReturnToListView is set after the
    // editor has opened, so a failure leaves the way back unchanged.
    if (Doc.OpenStemEditor(-1, place))
        Doc.ReturnToListView = true;
    else
        BaseApp->SysError(text::NoNewItem);
}

void ListView::EditRecord(int id)
{
    if (Doc.FindView(viewid::ItemEditor, id))
        Doc.ReturnToListView = true;
    else
        BaseApp->SysError(text::NoEditor);
}

bool ListView::DeleteRecord(int id)
{
    // The votes are looked up while the item still exists. The deletion itself is passed along as
    // a function, so ChangeWithout decides whether and when it runs.
    TouchedVotes votes = VotesOn(id);
    return Doc.ChangeWithout(votes, [&] { return Doc.DeleteStemRecord(id); });
}

bool ListView::CopyRecords(CopyMode mode)
{
    const std::optional<CopyChoice> choice = RunCopyDialog(this, LstItemsCopyDialog, mode);
    if (!choice)
        return false;
    ListSetDocument::Items items = Doc.GetStems();
    if (int(items.size()) != Items.GetCount())
        return false; // they could not be read
    // The condition is negated because erase_if removes what it is true for: items that the choice
    // takes stay in the vector.
    std::erase_if(items,
                  [&](const tWSTEM0x01_tag& item) { return !choice->Takes(item.Id == SelectedId(), item.Active); });
    // The copy of one item reads as it shows; what is cut must come back as it was.
    if (mode == CopyMode::Copy && choice->Which == CopyChoice::Selected)
        for (tWSTEM0x01_tag& item : items)
            subVar(item);
    return CopyItems(items, Behaviors.ListTitle, *choice);
}

bool ListView::PasteRecords()
{
    return PasteItems(Doc);
}

void ListView::CmLoadItems()
{
    // Access is checked before the commit, so a person without author rights causes no write. The
    // commit comes before the dialog, which then works with the list as it stands on the screen.
    if (!AllowAccess(eAccessLevel::Author) || !VnCommit(false))
        return;
    if (const ListSetDocument::Items items = RunLoadListDlg(this, Doc); !items.empty())
        Doc.AddFromOtherList(items);
}

void ListView::CmSaveItems()
{
    if (!AllowAccess(eAccessLevel::Author) || !VnCommit(false))
        return;
    ListSetDocument::Items tagged;
    for (int row = 0; row < Items.GetCount(); ++row) {
        if (!Items.GetTagState(row))
            continue;
        tagged.push_back(Items.GetItem(row)->Item);
        // The ids and places belong to this list, so the copies lose both before they go to
        // another one. The rows keep theirs, since push_back has made a copy.
        tagged.back().Id = tagged.back().Order = -1;
    }
    // With nothing tagged the path is empty at once and the dialog does not open. An empty path
    // from the dialog likewise ends the command without a write.
    if (const std::string path = tagged.empty() ? "" : RunSaveListDlg(this, Doc); !path.empty())
        Doc.SaveStemsToList(path, tagged);
}

void ListView::CmSubsets()
{
    ManageSubsets(*this, Doc, false);
}

// The other views.

void ListView::EvLButtonDblClk(TMouseEvent& event)
{
    if (Places.Title.Contains(event.At))
        CmEditTitle();
}

void ListView::CmEditTitle()
{
    if (AllowAccess(eAccessLevel::Author))
        OpenView(viewid::ListTitleEditor, text::NoTitleEditor);
}

void ListView::CmEditEndSegment()
{
    if (!AllowAccess(eAccessLevel::Author))
        return;
    // With this set, ShowListOrCriteria comes back to the items for any mode but Names, even if
    // the criteria were worked in before.
    Doc.ReturnToListView = true;
    OpenView(viewid::EndSegmentEditor, text::NoEndSegmentEditor);
}

void ListView::CmCriteria()
{
    OpenView(viewid::Criteria, text::NoCriteria);
}

bool ListView::CanPoll()
{
    // A tagged selection will do in any case. An untagged one stops the poll if the poll begins
    // with the selected item, or if it is the sole item. With five items and a series an untagged
    // selection may pass; with one item it may not.
    return SelectedIsTagged() || !(PollsSelected() || Items.GetCount() == 1);
}

void ListView::Advance()
{
    if (!CanPoll())
        return void(BaseApp->UserInfo(text::Untagged));
    // Here advancing starts no poll: the other views of the document close, and within a sequence
    // this one closes too. The tag check above still comes first.
    if (Behaviors.OpenAction == lstopen::FromList) {
        Doc.CloseOtherViews(this);
        if (InSequence)
            CloseQuietly();
        return;
    }
    if (!ReadyToAdvance(CanExport(Doc), text::NothingToPoll))
        return;
    // PollAsBehaviorsSay returns false when OpenAction names none of the polls it knows, and that
    // is when the person is told. The second argument makes a series return to the items and not
    // to the criteria.
    if (!PollAsBehaviorsSay({.ItemId = SelectedId()}, true))
        CannotPoll(text::NoOpenAction);
}

void ListView::PollSelected()
{
    // The request is fixed to the selected item and does not look at OpenAction, unlike Advance.
    StartListPolling({.Request = pollrequest::ItemOnCriterion, .ItemId = SelectedId()});
}
