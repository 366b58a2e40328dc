#include "app/common/views/names_view.h"

#include "app/common/commands.h"
#include "core/app/base_app.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/screens/layouts.h"
#include "info/toolfiles/poll_dialogs.h"
#include "info/workspace/commands.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "records/poll_kind.h"

namespace {

constexpr uint32_t frameId = 101, labelSampleId = 102, rangeSampleId = 103, emptyId = 104, pairSampleId = 105,
                   noSampleId = 904;

void ShowIf(TWindow& window, bool on)
{
    window.Show(on ? ShowAs::NoActivate : ShowAs::Hidden);
}

} // namespace

NamesView::NamesView(PollingDoc& document, const ToolViews& views, const NamesViewText& text,
                     std::unique_ptr<ScaledItems> items)
    : OutlineView(document, views, text.Outline), Items(std::move(items)), Text(text), Heading(this, text.TitleId),
      List(this, text.ListId), Frame(this, frameId), LabelSample(this, labelSampleId), RangeSample(this, rangeSampleId),
      PairSample(this, pairSampleId), NoSample(this, noSampleId), Empty(this, emptyId)
{
    Frame.SetBorder(true);
    NoSample.SetText(GetString(text.NoSample));
    Empty.SetText(GetString(text.Empty));
    // Clicks on these reach the view.
    for (TWindow* shown : std::initializer_list<TWindow*>{&Heading, &Frame, &NoSample, &Empty})
        shown->Enable(false);
    for (PollScrn* sample : Samples()) {
        sample->Enable(false);
        sample->SetSample(true);
        sample->SetDecoration(document.Manager.Decoration());
    }
}

bool NamesView::Find(TMessage& message)
{
    using Self = NamesView;
    const TResponse<Self> own[] = {
        OnCommand<Self, &Self::CmItemBehaviors, &Self::CeSelection>(Text.ItemBehaviors),
        OnCommand<Self, &Self::CmNewFromTemplate>(Text.NewFromTemplate),
        OnCommand<Self, &Self::CmKeepAsTemplate, &Self::CeSelection>(Text.KeepAsTemplate),
    };
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvLButtonDblClk>(msg::LButtonDblClk),
        OnView<Self, &Self::SelectionChanged>(vn::Behaviors),
        OnCommand<Self, &Self::CmRename, &Self::CeSelection>(cmd::RenameRecord),
        OnCommand<Self, &Self::CmGraphLabels, &Self::CeSelection>(cmd::GraphLabels),
        OnCommand<Self, &Self::CmShowSample, &Self::CeSelection>(cmd::ShowSample),
        OnCommand<Self, &Self::CmToggleSample, &Self::CeToggleSample>(cmd::ToggleSample),
        OnCommand<Self, &Self::CmNamesBehaviors>(cmd::NamesBehaviors),
    };
    return AnswerListed(message) || Answer(own, *this, message) || Answer(table, *this, message) ||
           OutlineView::Find(message);
}

void NamesView::SetupWindow()
{
    SampleShown = WantsSample();
    OutlineView::SetupWindow();
    EvSize();
}

// How it looks.

void NamesView::ApplyLook()
{
    const tWMTGLOOKFEEL0x05_tag& look = Polling.LookFeel;
    const auto colour = [&](int element) { return look.Colours[element]; };
    const auto style = [&](ZTStatic& text, int ink, int ground, int font) {
        text.SetDefaultColor(colour(ink), colour(ground));
        text.SetFontTable(look.Fonts, font);
        text.SetJustification(VertAlign::Middle, TextAlign::Center);
    };
    SetBackground(ScreenColor(colour(lookcolor::NamesGround)));
    style(Heading, lookcolor::NamesTitle, lookcolor::NamesGround, lookfont::NamesTitle);
    style(Empty, lookcolor::Names, lookcolor::NamesGround, lookfont::Sample);
    style(NoSample, lookcolor::Choices, lookcolor::PollGround, lookfont::Sample);
    Heading.SetText(TitleText());
    List.SetDefaultColor({colour(lookcolor::NamesPictures), colour(lookcolor::Names), colour(lookcolor::NamesGround)});
    List.SetDefaultFont(look.Fonts[lookfont::Names]);
    Frame.ColorIndex = colour(lookcolor::SampleFrame);
    Frame.SetBackground(ScreenColor(colour(lookcolor::PollGround)));

    for (PollScrn* sample : Samples())
        sample->SetLook(look);
    Invalidate();
}

void NamesView::EvSize()
{
    if (ClientRect().IsEmpty())
        return;
    const PickemLayout layout = LayoutPickem(ClientRect());
    Heading.SetBounds(layout.Title);
    List.SetBounds(layout.List);
    Frame.SetBounds(layout.SampleFrame);
    for (PollScrn* sample : Samples())
        sample->SetBounds(layout.Sample);
    NoSample.SetBounds(layout.NoSample.Grown(-ScreenFrameWidth, 0));
    Empty.SetBounds(layout.Empty.Grown(-ScreenFrameWidth, 0));
    Invalidate();
}

void NamesView::Paint(TDC& dc, bool, const TRect&)
{
    DrawScreenFrame(dc, ClientRect(), ScreenColor(Polling.LookFeel.Colours[lookcolor::PollFrame]));
}

PollScrn* NamesView::FillSample()
{
    ScaledItems::Item item;
    if (!SampleShown || SelectedId() < 0 || !Items->Load(SelectedId(), item))
        return nullptr;
    item = ShownQuestion(item);
    const tWSTEM0x01_tag* none = nullptr;
    if (item.Choice.Kind == pollkind::PairedComparison) {
        PairSample.SetViewData(none, none, &item.Choice, &item.Prompt);
        return &PairSample;
    }
    if (item.Choice.Kind == pollkind::MaximumKey) {
        RangeSample.SetViewData(none, &item.Choice, &item.Prompt);
        return &RangeSample;
    }
    LabelSample.SetKeyNumbers(Items->ShowsKeyNumbers());
    LabelSample.SetViewData(Items->HasText(item) ? &item.Stem : none, &item.Choice, &item.Prompt);
    return &LabelSample;
}

void NamesView::SelectionChanged()
{
    const PollScrn* filled = FillSample();
    for (PollScrn* sample : Samples())
        ShowIf(*sample, sample == filled);
    ShowIf(Frame, SampleShown);
    ShowIf(NoSample, SampleShown && !filled);
    ShowIf(Empty, List.GetCount() == 0);
}

bool NamesView::VnVariables()
{
    SelectionChanged();
    return true;
}

void NamesView::CmToggleSample()
{
    SampleShown = !SampleShown;
    SelectionChanged();
}

void NamesView::CeToggleSample(TCommandEnabler& enabler)
{
    CeSelection(enabler);
    enabler.SetCheck(SampleShown);
}

void NamesView::CmShowSample()
{
    if (ScaledItems::Item item; SelectedId() >= 0 && Items->Load(SelectedId(), item))
        Items->ShowVoteScreen(this, item);
}

void NamesView::CmNamesBehaviors()
{
    std::string title = TitleText().Str();
    bool sample = WantsSample();
    if (!RunPicklistBeh(this, TWindow::Title(), title, sample))
        return;
    TitleText() = title;
    SetWantsSample(sample);
    Items->SaveBehaviors();
    SampleShown = sample;
    Heading.SetText(TitleText());
    SelectionChanged();
}

// The items.

void NamesView::LoadRows()
{
    List.LoadItems(Items->LoadNames());
}

bool NamesView::StoreRows()
{
    std::vector<tWPICKEMNAME_tag> names = Items->LoadNames();
    return TakeRows(names) && (names.empty() || Items->SavePlaces(names));
}

const tWPICKEMNAME_tag* NamesView::SelectedName() const
{
    const PickemNode* node = List.GetItem(List.GetSelIndex());
    return node ? &node->Item : nullptr;
}

std::optional<std::vector<ScaledItems::Item>> NamesView::LoadChosen(const CopyChoice& choice)
{
    std::vector<ScaledItems::Item> chosen;
    for (const tWPICKEMNAME_tag& name : Items->LoadNames())
        if (choice.Takes(name.Id == SelectedId(), name.Active) && !Items->Load(name.Id, chosen.emplace_back()))
            return std::nullopt;
    return chosen;
}

void NamesView::EditRecord(int id)
{
    if (!Polling.FindView(Items->Texts.EditorView, id))
        BaseApp->SysError(Items->Texts.NoEditor);
}

void NamesView::EvLButtonDblClk(TMouseEvent& event)
{
    if (SampleShown && Frame.Bounds().Contains(event.At))
        CmEdit();
}

TouchedVotes NamesView::VotesOn(int id)
{
    return Polling.VotesOn(id);
}

bool NamesView::DeleteRecord(int id)
{
    const TouchedVotes votes = VotesOn(id);
    return Polling.ChangeWithout(votes, [&] { return Items->Delete(id); });
}

void NamesView::CmRename()
{
    if (!SelectedName() || !AllowAccess(eAccessLevel::Author))
        return;
    const tWPICKEMNAME_tag before = *SelectedName();
    ScaledItems::Item item;
    if (!Items->Load(before.Id, item) || !Items->AskName(this, item.Name, before.Kind) || item.Name == before.Name ||
        !VnCommit(false))
        return;
    // All of them: the places that are stored may have gaps, which the names do not tell.
    std::vector<tWPICKEMNAME_tag> names = Items->LoadNames();
    for (tWPICKEMNAME_tag& stored : names)
        if (stored.Id == before.Id)
            stored.Name = item.Name;
    if (Items->SavePlaces(names))
        Reload(List.GetSelIndex());
}

void NamesView::CmNewFromTemplate()
{
    ScaledItems::Item item;
    if (!MayAdd() || !Items->Load(-1, item) || !Items->RunTemplate(this, item, TemplateAction::Load, false))
        return;
    item.Id = item.Stem.Id = item.Choice.Id = -1;
    item.Order = int16_t(List.GetSelIndex());
    if (Items->AskName(this, item.Name, item.Choice.Kind) && Items->Save(item, Side::After))
        SelectRecord(item.Id);
}

void NamesView::CmKeepAsTemplate()
{
    if (ScaledItems::Item item;
        SelectedId() >= 0 && AllowAccess(eAccessLevel::Author) && Items->Load(SelectedId(), item))
        Items->RunTemplate(this, item, TemplateAction::Save, false);
}

void NamesView::CmGraphLabels()
{
    if (SelectedId() >= 0 && AllowAccess(eAccessLevel::Author) && VnCommit(false) &&
        !Polling.FindView(viewid::GraphLabelEditor, SelectedId()))
        BaseApp->SysError(Items->Texts.NoLabelEditor);
}

void NamesView::CmItemBehaviors()
{
    ScaledItems::Item item;
    if (SelectedId() >= 0 && VnCommit(false) && Items->Load(SelectedId(), item) && Items->RunBehaviors(this, item))
        Items->Save(item, Side::After);
}
