#include "app/common/views/scale_editor.h"

#include "app/common/commands.h"
#include "core/app/base_app.h"
#include "core/app/status_line.h"
#include "info/pollscreens/screen_style.h"
#include "info/workspace/commands.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "platform/window/frames/frame.h"
#include "records/poll_kind.h"

namespace text {
constexpr uint32_t EditorGuide = 49202;
}

ScaleEditor::ScaleEditor(PollingDoc& document, const ToolViews& views, const ScaleEditorText& text,
                         std::unique_ptr<ScaledItems> items)
    : ReturningEditor(document, views, items->Texts.SaveChanges), Ids(text), Items(std::move(items))
{
    QueryId = Items->Texts.EditorView;
    Item.Id = Target.Id;
}

std::span<const uint32_t> ScaleEditor::DisabledCommands() const
{
    static constexpr uint32_t commands[] = {cmd::OpenDocument,     cmd::LoadToolTemplate,
                                            cmd::SaveToolTemplate, cmd::SaveAs,
                                            cmd::BackupTool,       cmd::RestoreTool,
                                            cmd::ManageFiles,      cmd::Print,
                                            cmd::PrintPreview,     cmd::PrinterSetup,
                                            cmd::MeetingVariables, cmd::ShowtimeModes,
                                            cmd::PrintLabels,      cmd::Undo};
    return commands;
}

bool ScaleEditor::Find(TMessage& message)
{
    using Self = ScaleEditor;
    const TResponse<Self> own[] = {
        OnView<Self, &Self::VnSaved>(Items->Texts.Saved),
        OnCommand<Self, &Self::CmItemBehaviors>(Ids.ItemBehaviors),
    };
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::VnDeleted>(vn::RecordDeleted),
        OnCommand<Self, &Self::CmLoadTemplate>(cmd::LoadRecordTemplate),
        OnCommand<Self, &Self::CmSaveTemplate>(cmd::SaveRecordTemplate),
        OnCommand<Self, &Self::CmGraphLabels, &Self::ceEnableMenu>(cmd::GraphLabels),
        OnCommand<Self, &Self::CmShowSample>(cmd::ShowSample),
    };
    return Answer(own, *this, message) || Answer(table, *this, message) || AnswerGuide(message, text::EditorGuide) ||
           ReturningEditor::Find(message);
}

int ScaleEditor::FrameColour() const
{
    return lookcolor::PollFrame;
}

bool ScaleEditor::LoadRecord()
{
    if (!Items->LoadOrMake(Item, Target))
        return false;
    Untitled = Item.Name.Empty();
    StoredLabels = Item.Choice.LabelCount;
    if (FirstLabels < 0)
        FirstLabels = StoredLabels;
    return true;
}

// Another view has saved this item, or one with the same scale: the label editor, the names with the behaviours of the
// scale, or another editor.
void ScaleEditor::VnSaved(int id)
{
    ScaledItems::Item saved, stored;
    if (Item.Id < 1 || IsSaving() || !Items->Load(id, saved) || (id != Item.Id && saved.Choice.Id != Item.Choice.Id))
        return;
    if (!IsModified())
        return Refill();
    if (Items->Load(Item.Id, stored)) {
        Item.Choice = stored.Choice;
        StoredLabels = Item.Choice.LabelCount;
        ShowScale();
    }
}

void ScaleEditor::VnDeleted(int id)
{
    if (id == Item.Id)
        Abandon();
}

bool ScaleEditor::StoreEditors()
{
    if (!ReadFields())
        return false;
    Item.Active = 1;
    Items->Complete(Item);
    Item.Kind = Item.Choice.Kind;
    return true;
}

// Saving.

std::optional<TouchedVotes> ScaleEditor::AskAboutVotes()
{
    if (CopyPromised)
        return TouchedVotes();
    const TouchedVotes votes = Items->VotesMovedBy(Item);
    if (!votes.Any())
        return votes;
    const ScaledItemTexts& texts = Items->Texts;
    if (Item.Choice.Kind == pollkind::MaximumKey) {
        BaseApp->UserInfo(texts.Keys.HaveVotes);
        if (ScaledItems::Item stored; Items->Load(Item.Id, stored)) {
            Item.Choice = stored.Choice; // the fields still hold the texts
            Item.Prompt = stored.Prompt;
        }
        return std::nullopt;
    }
    if (Polling.HasMultipleDataSets(true) || votes.AreInSeveralDataSets()) {
        CopyPromised = !Polling.QueryView(viewid::Polling);
        if (CopyPromised)
            BaseApp->UserWarning(texts.SaveIntoCopy);
        else
            BaseApp->UserInfo(texts.OtherDataSet);
        return std::nullopt;
    }
    const std::string question = FormatText(GetString(texts.DestroyVotes), {Items->Tell(votes, Item)});
    return BaseApp->UserYesNo(question, zt5xbaseApp::Default::Second) == control::Yes ? std::optional(votes)
                                                                                      : std::nullopt;
}

std::string ScaleEditor::DefaultName()
{
    return GetString(Items->Texts.DefaultName) + std::to_string(Item.Id > 0 ? Item.Id : Items->Count() + 1);
}

bool ScaleEditor::Name()
{
    if (!Untitled || NameWaits || !AsksForName())
        return true;
    TextField<26> name = Item.Name;
    if (name.Empty())
        name = DefaultName();
    if (!Items->AskName(this, name, Item.Choice.Kind))
        return false;
    Item.Name = name;
    Untitled = false;
    return true;
}

bool ScaleEditor::Save()
{
    const tWCHOICE0x04_tag before = Item.Choice;
    if (!StoreEditors())
        return false;
    // The names may have been edited meanwhile.
    if (ScaledItems::Item stored; Item.Id > 0 && Items->Load(Item.Id, stored)) {
        Item.Subsets = stored.Subsets;
        Item.Choice.Active = stored.Choice.Active;
        Item.Choice.Weight = stored.Choice.Weight;
        if (!stored.Name.Empty())
            Item.Name = stored.Name;
        Item.Active = stored.Active; // who mends a word does not tick it
    }
    const std::optional<TouchedVotes> votes = AskAboutVotes();
    if (!votes || !Name() || (CopyPromised && !Polling.CreateCopy(false))) {
        if (Item.Choice.Kind != pollkind::MaximumKey)
            Item.Choice = before; // marks follow the answers of the fields from here, whatever these hold next time
        return false;
    }
    CopyPromised = false; // the document stands on the copy now
    if (!Polling.ChangeWithout(*votes, [&] { return Items->Save(Item, PlaceSide()); }))
        return false;
    StoredLabels = Item.Choice.LabelCount;
    return true;
}

bool ScaleEditor::SaveWithoutName()
{
    NameWaits = true;
    const bool saved = (Item.Id > 0 && !IsModified()) || SaveNow();
    NameWaits = false;
    return saved;
}

void ScaleEditor::TakeChanges()
{
    LoadEditors();
    SetModified(true);
    VnCommit(false);
}

// Commands.

void ScaleEditor::CmLoadTemplate()
{
    if (!AllowAccess(eAccessLevel::Author) || !StoreEditors())
        return;
    ScaledItems::Item loaded = Item;
    if (!Items->RunTemplate(this, loaded, TemplateAction::Load, true))
        return;
    // It stays the same item.
    loaded.Id = Item.Id;
    loaded.Name = Item.Name;
    loaded.Order = Item.Order;
    loaded.Subsets = Item.Subsets;
    loaded.Stem.Id = Item.Stem.Id;
    loaded.Choice.Id = Item.Choice.Id;
    loaded.Choice.Order = Item.Choice.Order;
    if (loaded.Choice.CorrectKeys > 0)
        Items->StopSharing(loaded);
    Item = loaded;
    LoadEditors();
    SetModified(true);
}

void ScaleEditor::CmSaveTemplate()
{
    if (!AllowAccess(eAccessLevel::Author) || !StoreEditors())
        return;
    ScaledItems::Item copy = Item;
    Items->RunTemplate(this, copy, TemplateAction::Save, true);
}

void ScaleEditor::CmGraphLabels()
{
    if (SaveWithoutName() && !Polling.FindView(viewid::GraphLabelEditor, Item.Id))
        BaseApp->SysError(Ids.NoLabelEditor);
}

void ScaleEditor::CmItemBehaviors()
{
    if (StoreEditors() && Items->RunBehaviors(this, Item))
        TakeChanges();
}

void ScaleEditor::CmShowSample()
{
    if (StoreEditors())
        Items->ShowVoteScreen(this, Item);
}
