/*
 * Prepares a poll of several screens for whichever tool the test parameter names, and compares
 * what was pressed with what the set has stored. SetUp seats the people, makes and opens the file
 * and writes the records to vote on; Begin and VoteFrom then drive the poll. StoredKeys reads the
 * raw votes back from the data file, while Statistics asks the set for what its graphs show. They
 * share the pointer Set, so after the documents have been closed OpenSet has to run before the
 * next poll or check.
 */
#pragma once
// A short series of each tool that takes votes, with three participants at the keyboard. Each screen goes on by itself
// when all have voted.

#include "app/group/data/grp_document.h"
#include "app/list/data/lst_document.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/tools/stems.h"
#include "info/workspace/documents/poll_selection.h"
#include "tests/support/poll_fixture.h"

// One test parameter. In each string the position is the participant: "113" means that the first
// two press 1 and the third presses 3.
struct Series
{
    const char* Name;
    const char* File;
    std::vector<const char*> Screens; // the keys that are pressed on each
    bool InSteps = false;             // of one paired comparison, or of one overlapping group

    friend std::ostream& operator<<(std::ostream& out, const Series& series) { return out << series.Name; }
};

// Each string needs exactly three keys, one for each seat. The series in steps use just 1 and 2,
// and the number of strings also decides how many records are written.
inline const Series AllSeries[] = {{"Questions", "QUIZ.WQM", {"113", "232"}},
                                   {"Ratings", "IDEAS.WLM", {"113", "232"}},
                                   {"Pairs", "IDEAS.WLM", {"112", "212", "222"}, true},
                                   {"Groups", "WHO.WGM", {"113", "232"}},
                                   {"Subgroups", "WHO.WGM", {"112", "212", "122"}, true}};

class SeriesFixture : public PollFixture, public testing::WithParamInterface<Series>
{
protected:
    using Keys = std::vector<std::string>;

    // Not owned here. It is good until the documents are closed, and OpenSet renews it.
    PollingDoc* Set = nullptr;

    void SetUp() override
    {
        PollFixture::SetUp();
        Seat(3);
        MakeSet(GetParam().File);
        // A fatal failure in OpenSet returns only from there. Without the macro the casts below
        // would go on with a null pointer.
        ASSERT_NO_FATAL_FAILURE(OpenSet());
        if (auto* list = dynamic_cast<ListSetDocument*>(Set))
            Write(*list);
        else if (auto* groups = dynamic_cast<GrpSetDocument*>(Set))
            Write(*groups);
        else
            AddQuestions(dynamic_cast<QstSetDocument&>(*Set), Count());
    }

    void OpenSet()
    {
        Set = Open<PollingDoc>(Folder + GetParam().File);
        ASSERT_TRUE(Set);
        // Generic, as the three documents have Behaviors of different types. It is applied at each
        // opening, so a test that opens the set again polls under the same rules.
        const auto withoutPauses = [](auto& behaviors) {
            behaviors.PauseRule = pauserule::Never;
            behaviors.AdvanceWhenAllVoted = 1;
        };
        if (auto* list = dynamic_cast<ListSetDocument*>(Set)) {
            withoutPauses(list->Behaviors);
            list->Behaviors.GraphRuleFlags = 0;
        } else if (auto* groups = dynamic_cast<GrpSetDocument*>(Set)) {
            withoutPauses(groups->Behaviors);
            groups->Behaviors.ShowSample = 0;
        } else
            withoutPauses(dynamic_cast<QstSetDocument&>(*Set).Behaviors);
    }

    void Begin(const PollOrder& order = {})
    {
        ActiveView<ToolView>()->Route().StartPolling(order);
        Settle();
    }

    void VoteFrom(int screen)
    {
        // Relies on the screen going on after its last vote, so there is no command between two
        // screens. Called with Count(), it just checks that the poll is over.
        for (; screen < Count(); ++screen) {
            ASSERT_TRUE(IsVoting()) << "screen " << screen;
            Vote(GetParam().Screens[size_t(screen)]);
        }
        EXPECT_FALSE(IsVoting());
    }

    static int Count() { return int(GetParam().Screens.size()); }
    // The count may run from 0, which gives an empty list, to Count(); beyond that the iterator
    // would leave the vector.
    static Keys FirstScreens(int count) { return {GetParam().Screens.begin(), GetParam().Screens.begin() + count}; }

    // What people have pressed, without the records that are computed from it.
    Keys StoredKeys() const
    {
        Keys screens;
        // A data file that cannot be opened gives an empty list, the same as a file without votes.
        if (VoteDataFile file; file.OpenExisting(Set->GetDataPath()) == filecode::Done)
            file.ForEach([&](int, const auto& header, const auto& row) {
                // Turns numbers into the notation of Screens: a row of 1, 1, 3 becomes "113". This
                // holds for one-digit votes and at least three places.
                if (header.Variant == votevariant::Raw)
                    screens.push_back({char('0' + row[0]), char('0' + row[1]), char('0' + row[2])});
            });
        return screens;
    }

    // What its graphs are drawn from, by item.
    std::multimap<int, std::string> Statistics() const
    {
        // An item may have several records, so its number is not a unique key. Comparing two of
        // these maps also compares the order of the records within an item.
        std::multimap<int, std::string> items;
        GraphRecordContainer records;
        Set->GetAllDisplays(records);
        for (const GraphRecord& record : records) {
            const tWGRAPHSTATS0x01_tag& counted = record.Statistics;
            std::ostringstream text;
            // A stream prints six significant digits unless told otherwise, so averages that
            // differ only beyond those count as equal.
            text << int(counted.Responses[0]) << " people, average " << float(counted.Average[0]) << ':';
            for (int key = 1; key <= 3; ++key)
                text << ' ' << int(counted.Counts[0][key]);
            items.emplace(int(record.Header.ItemId), text.str());
        }
        return items;
    }

    void ExpectGraphsToAgreeWithVotes()
    {
        // Has to be read before ComputeDisplayData, as the point is to compare what the poll left
        // behind with what a fresh computation from the votes gives. Without votes there must be
        // no statistics at all.
        const auto shown = Statistics();
        if (!StoredKeys().empty()) {
            ASSERT_TRUE(Set->ComputeDisplayData());
        }
        EXPECT_EQ(shown, StoredKeys().empty() ? decltype(shown)() : Statistics());
    }

private:
    static void Write(ListSetDocument& list)
    {
        // As many ideas as screens suits both kinds: "Ratings" shows one idea on each of two
        // screens, and the three ideas of "Pairs" make three pairs.
        for (int number = 0; number < Count(); ++number) {
            tWSTEM0x01_tag item;
            defaultStem0x01(item, -1);
            item.Order = -1;
            item.Text = "Idea " + std::to_string(number);
            ASSERT_TRUE(list.SaveStemRecord(item));
        }
        tWCHOICE0x04_tag criterion;
        tWPROMPT0x01_tag prompt;
        defaultChoice0x04(criterion, prompt, -1);
        criterion.Name = "Worth";
        criterion.Order = -1;
        criterion.Kind = GetParam().InSteps ? pollkind::PairedComparison : pollkind::LabelChoices;
        // A comparison of two ideas is answered with 1 or 2, which is why the keys of "Pairs" stay
        // below 3.
        criterion.HighestKey = criterion.LabelCount = GetParam().InSteps ? 2 : 3;
        criterion.KeyLabels = "Low\\par Medium\\par High";
        ASSERT_TRUE(list.SaveCritRecord(criterion, prompt));
    }

    static void Write(GrpSetDocument& groups)
    {
        // In steps, the screens all belong to one group, so a single record is enough; otherwise
        // each screen has its own.
        for (int number = 0; number < (GetParam().InSteps ? 1 : Count()); ++number) {
            tWQUESTION0x01_tag group;
            groups.NewGroupRecord(group, GetParam().InSteps ? pollkind::OverlappingGroups : pollkind::ExclusiveGroups);
            group.Name = "Group " + std::to_string(number);
            group.Order = -1;
            group.Choice.KeyLabels = "North\\par South\\par West";
            group.Choice.HighestKey = group.Choice.LabelCount = 3;
            ASSERT_TRUE(groups.SaveQuestion(group));
        }
    }
};
