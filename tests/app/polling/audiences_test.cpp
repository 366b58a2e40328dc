// Open votes, secret ones and those of other people, in any order and with any answers.

#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/documents/poll_selection.h"
#include "info/workspace/files/ini_path_manager.h"
#include "platform/window/controls/controls.h"
#include "tests/support/poll_fixture.h"

#include <random>
#include <ranges>

namespace {

constexpr uint32_t DataSetBox = 6806, DeleteAll = 6813, FillGaps = 6814, Keep = 6815, ChoiceList = 3579;

enum class Who
{
    Members,
    MembersInSecret,
    Guests
};

struct Cast
{
    int Question;
    std::vector<int16_t> Votes; // no other has the same
    Who Voters;
};

class Audiences : public PollFixture, public testing::WithParamInterface<int>
{
protected:
    static constexpr int People = 5, Questions = 3;

    void SetUp() override
    {
        PollFixture::SetUp();
        Seat(People);
        Set = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
        AddQuestions(*Set, Questions);
        Set->Behaviors.PauseRule = pauserule::Never;
        Set->Behaviors.AdvanceWhenAllVoted = 0;
        person::InUnexpectedDialog([this](TDialog& box) { AnswerAnyhow(box); });
    }

    int Roll(int sides) { return int(Dice() % unsigned(sides)); }

    void AnswerAnyhow(TDialog& box)
    {
        const std::string text = TextsOf(box);
        for (const char* word :
             {"secret", "Do the people", "other people", "You have chosen", "Put the new votes into"})
            WasAsked |= text.find(word) != text.npos;
        for (uint32_t list : {DataSetBox, ChoiceList})
            if (auto* combo = dynamic_cast<TComboBox*>(box.Item(list)))
                person::Choose(box, list, combo->GetString(Roll(combo->GetCount())));
        if (const uint32_t way = DeleteAll + uint32_t(Roll(3));
            box.Item(way) && box.Item(way)->IsVisible() && box.Item(way)->IsEnabled())
            person::Press(box, way);
        const bool deletes = text.find("cannot be brought back") != text.npos;
        MayBeGone |= deletes;
        const bool asks = box.Item(control::Yes) && box.Item(control::Yes)->IsVisible();
        person::Press(box, !asks ? control::Ok : deletes || Roll(2) == 0 ? control::Yes : control::No);
    }

    // Whose votes these are, in the data set that has them; nobody's when they are not stored just once.
    std::optional<Who> VotersOf(const Cast& cast)
    {
        std::optional<Who> voters;
        for (int number : Set->Set->VotedDataSets())
            for (const StoredVotes& stored : Stored(Set->Set->GetDataPath(number)))
                if (stored.Item == cast.Question &&
                    std::ranges::equal(std::span(stored.Votes).first(People), cast.Votes)) {
                    const std::string roster = Set->Set->GetVoteRosterName(number);
                    EXPECT_FALSE(voters) << "stored twice";
                    voters = !IsNumberedAs(roster, _AutoPar)                      ? Who::Members
                             : Manager().Paths().GetNamedRoster(roster) == "ROOM" ? Who::MembersInSecret
                                                                                  : Who::Guests;
                }
        return voters;
    }

    void VoteAndGoOn()
    {
        Cast cast = {Set->PollItem, std::vector<int16_t>(People), {}};
        do
            std::ranges::generate(cast.Votes, [&] { return int16_t(1 + Roll(3)); });
        while (std::ranges::count(Casts, cast.Votes, &Cast::Votes));
        std::string keys;
        for (int16_t vote : cast.Votes)
            keys += char('0' + vote);
        Vote(keys);
        Command(cmd::Advance);
        const std::optional<Who> voters = VotersOf(cast);
        ASSERT_TRUE(voters) << "not stored";
        cast.Voters = *voters;
        EXPECT_TRUE(WasAsked || cast.Voters == Expected(cast)) << "without a word";
        Casts.push_back(cast);
    }

    // Who was chosen; else the same ones go on, and members as they voted on this question before.
    Who Expected(const Cast& cast) const
    {
        if (Chosen || Casts.empty())
            return Chosen.value_or(Who::Members);
        const Who last = Casts.back().Voters;
        for (const Cast& before : Casts | std::views::reverse)
            if (last != Who::Guests && before.Question == cast.Question && before.Voters != Who::Guests)
                return before.Voters;
        return last == Who::Guests ? last : cast.Voters;
    }

    void ExpectAllVotes()
    {
        std::erase_if(Casts, [&](const Cast& cast) {
            const std::optional<Who> voters = VotersOf(cast);
            EXPECT_TRUE(MayBeGone || voters) << "votes are lost";
            EXPECT_EQ(int(voters.value_or(cast.Voters)), int(cast.Voters)) << "votes of others now";
            return !voters;
        });
    }

    QstSetDocument* Set = nullptr;
    std::mt19937 Dice{unsigned(GetParam())};
    std::vector<Cast> Casts;
    std::optional<Who> Chosen; // since the last vote
    bool WasAsked = false, MayBeGone = false;
};

// ZT_SEED makes others of them.
TEST_P(Audiences, KeepTheirVotesApart)
{
    constexpr const char* rosters[] = {"ROOM", "", ""};
    for (int step = 0; step < 14 && !HasFailure(); ++step) {
        WasAsked = MayBeGone = false;
        if (Roll(3) == 0) {
            Chosen = Who(Roll(3));
            Manager().Paths().ChooseRoster(rosters[size_t(*Chosen)], Chosen == Who::MembersInSecret ? "ROOM" : "");
            continue;
        }
        const size_t before = Casts.size();
        const bool series = Roll(3) == 0;
        ActiveView<ToolView>()->Route().StartPolling(series ? PollOrder()
                                                            : PollOrder{.ReturnMode = viewmode::Names,
                                                                        .Request = pollrequest::Single,
                                                                        .ItemId = 1 + Roll(Questions)});
        Settle();
        for (int screen = 0; screen < Questions && IsVoting() && !HasFatalFailure(); ++screen)
            VoteAndGoOn();
        while (IsVoting())
            Command(cmd::EndPoll);
        if (Casts.size() > before)
            Chosen.reset();
        ExpectAllVotes();
        Settle();
    }
    person::InUnexpectedDialog(nullptr);
}

const int First = getenv("ZT_SEED") ? 10 * atoi(getenv("ZT_SEED")) : 0;
INSTANTIATE_TEST_SUITE_P(In, Audiences, testing::Range(First, First + 10));

} // namespace
