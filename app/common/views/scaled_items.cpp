#include "app/common/views/scaled_items.h"

#include "app/common/data/question_set_doc.h"
#include "app/common/views/new_words.h"
#include "app/polling/sample_wind.h"
#include "core/app/base_app.h"
#include "core/dialogs/boxes/input_dialogs.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/moved_answers.h"
#include "core/util/strings.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"
#include "info/workspace/views/base_view.h"
#include "records/poll_kind.h"

namespace text {
constexpr uint32_t VotesOnItem = 44022, VotesOnSharing = 44023, Abstention = 44025, NoAnswer = 44026,
                   StillCorrect = 44054, NoneCorrect = 44055, NoKeyForTen = 44027;
}

namespace {

// An item with votes, as it is stored, and what saving another one would make of it.
struct EditedItem
{
    EditedItem(const ScaledItems::Item& before, const ScaledItems::Item& now, Wording wording)
        : Before(before), Now(now), Answers(before.Choice, now.Choice, wording)
    {
        if (before.Id != now.Id) { // it only shares the answers
            Now.Stem = before.Stem;
            Now.Name = before.Name;
        }
        AsksElse = !Asked(Before).empty() && !IsSameText(Asked(Before), Asked(Now), wording);
    }

    // Beside a text the name is only a title. Without one it is all that graphs and reports say about the votes.
    std::string Asked(const ScaledItems::Item& item) const
    {
        return (_isBlank(QuestionText(Before)) ? item.Name.Str() : QuestionText(item)) + ScaleInPrompt(item);
    }
    // The prompt of a rating can say what its keys mean: "Press a key: 1 is poor, 5 is excellent".
    static std::string ScaleInPrompt(const ScaledItems::Item& item)
    {
        const std::string prompt = labels::Plain(ShownQuestion(item).Prompt.Text);
        const size_t firstKey = prompt.find_first_of("0123456789");
        const bool tells = item.Choice.Kind == pollkind::MaximumKey && firstKey != prompt.npos;
        return tells ? ' ' + prompt.substr(firstKey) : "";
    }
    static bool Abstains(const ScaledItems::Item& item, int key)
    {
        return IsAbstention(key, item.Choice.AbstainMode, getMinMaxKey(item.Choice));
    }
    KeySet Reread() const { return AsksElse ? KeySet().set() : Answers.Reworded | Answers.Abstained; }

    // From one key to another a scale is one text, with its keys in it.
    static std::string WholeText(const ScaledItems::Item& item)
    {
        return item.Choice.Kind == pollkind::MaximumKey ? labels::Plain(ShownQuestion(item).Choice.KeyLabels) : "";
    }

    void PutInto(NewWords& words) const
    {
        const std::string scale = WholeText(Before), newScale = WholeText(Now);
        if (!scale.empty() && !newScale.empty() && scale != newScale)
            return words.Add(scale, newScale);
        if (AsksElse)
            words.Add(Asked(Before), Asked(Now));
        const auto before = AnswersOf(Before.Choice), now = AnswersOf(Now.Choice);
        for (size_t key = 0; key < before.size(); ++key)
            if (Answers.Abstained[key])
                words.Add(GetString(Abstains(Before, int(key)) ? text::Abstention : text::NoAnswer),
                          GetString(Abstains(Now, int(key)) ? text::Abstention : text::NoAnswer));
            else if (Answers.Reworded[key])
                words.Add(before[key], now[key]);
    }

    ScaledItems::Item Before, Now;
    MovedAnswers Answers;
    bool AsksElse = false;
};

} // namespace

bool ScaledItems::AskName(TWindow* parent, TextField<26>& name, int kind) const
{
    std::string typed = name.Str();
    if (!RunEditName(parent, typed, Texts.NameDialog, Texts.NameCaption, Texts.NamePrompt))
        return false;
    MendName(typed, kind);
    name = typed;
    return true;
}

bool ScaledItems::IsNamed(const tWPICKEMNAME_tag& name) const
{
    const std::string numbered = GetString(Texts.DefaultName), text = name.Name.Str();
    return !text.starts_with(numbered) || text.find_first_not_of("0123456789", numbered.size()) != text.npos;
}

void ScaledItems::StopSharing(Item& item)
{
    if (WithAnswersOf(item).size() > 1)
        item.Choice.Id = -1; // it gets answers of its own
}

bool ScaledItems::IsOtherQuestion(const Item& item)
{
    Item stored;
    return Load(item.Id, stored) && !_isBlank(QuestionText(stored)) &&
           !IsSameText(QuestionText(stored), QuestionText(item), Wording::Typed);
}

void ScaledItems::AskAboutCorrectOnes(Item& item)
{
    Item stored;
    if (!CanBeCorrect(item) || !Load(item.Id, stored) || stored.Choice.CorrectKeys == 0)
        return;
    if (item.Choice.CorrectKeys != 0) {
        std::string correct;
        const std::array<std::string, 11> answers = AnswersOf(item.Choice);
        for (size_t key = 0; key < answers.size(); ++key)
            if (item.Choice.CorrectKeys >> key & 1)
                correct += (correct.empty() ? "" : ", ") + answers[key];
        if (!IsOtherQuestion(item) ||
            BaseApp->UserYesNo(FormatText(GetString(text::StillCorrect), {correct})) == control::Yes)
            return;
        StopSharing(item);
        item.Choice.CorrectKeys = 0;
        Complete(item);
        item.Kind = item.Choice.Kind;
    }
    BaseApp->UserInfo(text::NoneCorrect);
}

void ScaledItems::ShowVoteScreen(TWindow* parent, const Item& item) const
{
    const Item shown = ShownQuestion(item);
    (new ZTSampleWind(Doc, HasText(item) ? &shown.Stem : nullptr, &shown.Choice, &shown.Prompt, parent))->Create();
}

// Votes.

void ScaledItems::AddVotes(TouchedVotes& votes, int id, const KeySet& keys) const
{
    using Kind = ChangedItem::Kind;
    if (Doc.CheckSetManager())
        votes.Add(*Doc.Set,
                  {.Id = id, .Is = Doc.GetToolType() == tool::List ? Kind::Criterion : Kind::Item, .Keys = keys});
}

bool ScaledItems::LoadOrMake(Item& item, const tWEDITVIEWINFO_tag& target)
{
    Item loaded;
    if (!Load(item.Id, loaded))
        return false;
    if (item.Id == -1) {
        MakeNew(loaded, target.Kind);
        loaded.Order = target.Place;
    }
    item = loaded;
    return true;
}

TouchedVotes ScaledItems::VotesOn(int id) const
{
    TouchedVotes votes;
    AddVotes(votes, id, KeySet().set());
    return votes;
}

std::vector<ScaledItems::Item> ScaledItems::VotedWithAnswersOf(const Item& item)
{
    std::vector<Item> voted;
    for (int id : WithAnswersOf(item))
        if (Item stored; id > 0 && Load(id, stored) && HasVotesOfKeys(stored) && VotesOn(id).Any())
            voted.push_back(stored);
    return voted;
}

std::optional<TouchedVotes> ScaledItems::AskAboutVotes(const Item& item, Wording wording)
{
    if (!MayChange(item))
        return std::nullopt;
    const auto hasElevenKeys = [](const Item& one) { return getMinMaxKeyset(one.Choice, 0).all(); };
    if (Item stored; hasElevenKeys(item) && !(item.Id > 0 && Load(item.Id, stored) && hasElevenKeys(stored)) &&
                     BaseApp->UserYesNo(text::NoKeyForTen, zt5xbaseApp::Default::Second) != control::Yes)
        return std::nullopt;
    std::vector<EditedItem> edited;
    for (const Item& before : VotedWithAnswersOf(item))
        edited.emplace_back(before, item, wording);

    const auto votesOn = [&](auto keysOf) {
        TouchedVotes votes;
        for (const EditedItem& one : edited)
            AddVotes(votes, one.Before.Id, keysOf(one));
        return votes;
    };
    const auto whose = [&](const TouchedVotes& votes) {
        std::string lines;
        for (const EditedItem& one : edited)
            if (const std::string where = votes.Where(one.Before.Id); !where.empty())
                lines +=
                    '\n' + FormatText(GetString(one.Before.Id == item.Id ? text::VotesOnItem : text::VotesOnSharing),
                                      {one.Before.Name.View(), where});
        return lines;
    };

    if (votesOn([](const EditedItem& one) { return one.Answers.Moved; }).Any()) {
        TouchedVotes lost = votesOn([](const EditedItem& one) { return one.Answers.Moved | one.Reread(); });
        if (BaseApp->UserYesNo(FormatText(GetString(Texts.DestroyVotes), {whose(lost)}),
                               zt5xbaseApp::Default::Second) != control::Yes)
            return std::nullopt;
        return lost;
    }
    const TouchedVotes reread = votesOn([](const EditedItem& one) { return one.Reread(); });
    NewWords words;
    for (const EditedItem& one : edited)
        if (!reread.Where(one.Before.Id).empty())
            one.PutInto(words);
    return !reread.Any() || words.AreMeant(reread, whose(reread)) ? std::optional(TouchedVotes()) : std::nullopt;
}

bool ScaledItems::SaveAsked(Item& item, Side side)
{
    std::optional<TouchedVotes> votes = AskAboutVotes(item);
    return votes && Doc.ChangeWithout(*votes, [&] { return Save(item, side); });
}

QuestionSetItems::QuestionSetItems(QuestionSetDoc& document, const ScaledItemTexts& texts)
    : ScaledItems(document, texts), Set(document)
{
}

int QuestionSetItems::Count()
{
    return Set.GetQuestionCount();
}

std::vector<tWPICKEMNAME_tag> QuestionSetItems::LoadNames()
{
    return Set.LoadQuestionNames();
}

bool QuestionSetItems::SavePlaces(std::span<const tWPICKEMNAME_tag> names)
{
    return Set.SaveQuestionPlaces(names);
}

bool QuestionSetItems::Load(int id, Item& item)
{
    return Set.LoadQuestion(id, item);
}

bool QuestionSetItems::Save(Item& item, Side side)
{
    return Set.SaveQuestion(item, side);
}

bool QuestionSetItems::Delete(int id)
{
    return Set.DeleteQuestion(id);
}

std::vector<int> QuestionSetItems::WithAnswersOf(const Item& item)
{
    std::vector<int> ids = Set.QuestionsWithScale(item.Choice.Id);
    if (std::ranges::find(ids, int(item.Id)) == ids.end())
        ids.push_back(item.Id);
    return ids;
}

bool QuestionSetItems::HasText(const Item& item) const
{
    return item.Choice.Kind != pollkind::MaximumKey;
}

void RecountGraphs(PollingDoc& document)
{
    if (ztbseview* graph = document.QueryView(viewid::Graph))
        graph->Post(msg::RebuildGraphs);
    else
        document.ComputeDisplayData();
}
