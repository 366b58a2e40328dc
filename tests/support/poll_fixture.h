/*
 * Seats participants, writes questions, types votes and reads back what was stored or drawn. Seat
 * and AddQuestions prepare the data; the Choose methods merely line up answers to boxes, so they
 * come before the command that opens the box. EndSeries lines up its answer and gives the command
 * itself. Bars looks at the graph in front, Stored at the file on the drive.
 */
#pragma once

// The whole program, with what tests of polls need.

#include "app/polling/commands.h"
#include "app/polling/graph/graph_view.h"
#include "app/polling/keypads/vote_manager.h"
#include "app/polling/poll/polling_view.h"
#include "app/question/data/qst_document.h"
#include "info/datafiles/votes/vote_data.h"
#include "platform/host/clock.h"
#include "tests/support/program_fixture.h"
#include "tests/support/soon.h"

// One record of a vote file, reduced to what tests compare: two are equal when item, run and all
// votes in their order are equal.
struct StoredVotes
{
    int Item, Run;
    std::vector<int16_t> Votes;
    bool operator==(const StoredVotes&) const = default;

    // Lets a failed comparison print the record in words.
    friend std::ostream& operator<<(std::ostream& out, const StoredVotes& record)
    {
        return out << "item " << record.Item << " run " << record.Run << testing::PrintToString(record.Votes);
    }
};

class PollFixture : public ProgramFixture
{
protected:
    // Votes are typed, by so many participants.
    void Seat(int participants, int source = DataSource::Keyboard, int model = 1)
    {
        // The roster comes first; then a copy of the manager's keypad table is changed, which
        // counts only once SetKeypadTable has accepted it.
        MakeRoster("ROOM", participants);
        tWPADDEFS0x01_tag table = Manager().KeypadTable();
        table.DataSource = source;
        table.Ports[0].Model = int16_t(model);
        table.Ports[0].HighestAddress = table.Ports[0].Keypads = int16_t(participants);
        ASSERT_TRUE(Manager().SetKeypadTable(table));
    }

    // Each with three answers. Their ids begin at 1.
    static void AddQuestions(QstSetDocument& set, int count)
    {
        for (int number = 1; number <= count; ++number) {
            tWQUESTION0x01_tag question;
            set.InitQuestionDefaults(question, pollkind::LabelChoices);
            question.Order = -1;
            question.Name = "Number " + std::to_string(number);
            question.Stem.Text = "Question " + std::to_string(number) + "?";
            // The labels are parted by \par, and their number must agree with the 3 in the next
            // line.
            question.Choice.KeyLabels = "Yes\\par Perhaps\\par No";
            question.Choice.HighestKey = question.Choice.LabelCount = 3;
            ASSERT_TRUE(set.SaveQuestion(question));
        }
    }

    void Vote(std::string_view keys)
    {
        // Needs an active view. It is looked up once, so all keys go to it, even if one of them
        // brings another view to the front; posted messages wait until the last key.
        TWindow* view = ActiveView();
        for (char key : keys) {
            TCharEvent event = {key};
            view->SendEvent(msg::Char, event);
        }
        Settle();
    }

    // Lines up two answers in the order in which the boxes open: the choice itself, then the
    // warning that follows it. Both must open, or Stop reports the one that is left.
    void ChooseToBeginAnew() // in the box before a series that has votes
    {
        person::InNextDialog([](TDialog& box) {
            constexpr uint32_t DeleteAll = 6813;
            person::Press(box, DeleteAll);
            person::Press(box, control::Ok);
        });
        ExpectBox("cannot be brought back", control::Yes);
    }

    // In the same box: goes on in that data set, and asks at each screen that has votes.
    static void ChooseToAskIn(const std::string& dataSet)
    {
        person::InNextDialog([=](TDialog& box) {
            constexpr uint32_t DataSets = 6806, AskAtEach = 6815;
            person::Choose(box, DataSets, dataSet);
            person::Press(box, AskAtEach);
            person::Press(box, control::Ok);
        });
    }

    // Two boxes again, the choice and its warning, so call it before the poll reaches the screen.
    void ChooseToReplace() // in the box at such a screen
    {
        person::InNextDialog([](TDialog& box) {
            constexpr uint32_t Ways = 3579;
            person::Choose(box, Ways, "Poll again, and replace the votes");
            person::Press(box, control::Ok);
        });
        ExpectBox("cannot be brought back", control::Yes);
    }

    // The answer has to be ready before the command, which opens the box while it runs.
    void EndSeries() // without the votes of its screen
    {
        ExpectBox("ends the series", control::No);
        Command(cmd::EndPoll);
    }

    bool IsVoting() const
    {
        // False as well when the view in front is of another kind, such as a graph.
        const auto* view = ActiveView<PollingView>();
        return view && view->IsPollActive();
    }

    // Of the graph that is in front; none without one.
    std::vector<double> Bars() const
    {
        std::vector<double> values;
        if (auto* view = ActiveView<GraphView>())
            for (const GraphDefinition graph = view->CurrentGraph();
                 const GraphBar& bar : std::get<SingleBarDef>(graph).Bars)
                values.push_back(bar.Value);
        return values;
    }

    // Tries to get the vote manager for the main window and drops the result at once; only whether
    // there was one counts.
    bool KeypadsAreFree() const { return bool(Program().AcquireVoteManager(App->MainWindow()->Handle())); }

    static std::vector<StoredVotes> Stored(const std::string& path)
    {
        std::vector<StoredVotes> records;
        // A file that does not open gives an empty list, the same as a file without records.
        if (VoteDataFile file; file.OpenExisting(path) == filecode::Done)
            file.ForEach([&](int, const auto& header, const auto& row) {
                // The row is given the file's width first, so that CopyTo has a place for each
                // participant.
                records.push_back({header.ItemId, header.Run, std::vector<int16_t>(size_t(file.Width()))});
                row.CopyTo(records.back().Votes);
            });
        return records;
    }
};
