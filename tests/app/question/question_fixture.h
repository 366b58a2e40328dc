/*
 * Gives question tests a meeting with a roster and an open set, and short ways to add questions,
 * store votes and read both back. Everything goes through Set, so a test that opens another
 * document must assign it there before it uses the helpers again. Votes are addressed by question
 * id and run.
 */
#pragma once
// An open question set, and a roster.

#include "app/common/clipboard/marked_text.h"
#include "app/common/commands.h"
#include "app/question/data/qst_document.h"
#include "core/util/meeting/choice_keys.h"
#include "records/poll_kind.h"
#include "tests/support/program_fixture.h"

using Keys = std::vector<int16_t>;

class QuestionFixture : public ProgramFixture
{
protected:
    QstSetDocument* Set = nullptr;
    int Participants = 4; // set another number in a constructor

    void SetUp() override
    {
        ProgramFixture::SetUp();
        MakeRoster("HALL", Participants);
        Set = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
        ASSERT_TRUE(Set);
    }

    // At the end of the set, where it is selected. Answers its id.
    int Add(const std::string& name, std::vector<std::string> labels = {"Red", "Green", "Blue"},
            int kind = pollkind::LabelChoices)
    {
        tWQUESTION0x01_tag question;
        Set->InitQuestionDefaults(question, kind);
        question.Name = name;
        // With -1 the question goes to the end. SaveQuestion also fills in the Id, which the lines
        // below rely on.
        question.Order = -1;
        question.Active = 1;
        SetPlainLabel(question.Stem.Text, name + "?");
        // A question of this kind has a range of keys instead of labels, so the given labels are
        // ignored.
        if (kind != pollkind::MaximumKey)
            ScreenText{.Labels = std::move(labels)}.PutInto(question.Choice, question.Prompt, 10);
        EXPECT_TRUE(Set->SaveQuestion(question));
        if (ztbseview* names = Set->QueryView(viewid::Questions))
            names->Send(msg::SelectRecord, question.Id);
        Settle();
        return question.Id;
    }

    tWQUESTION0x01_tag Stored(int id)
    {
        tWQUESTION0x01_tag question;
        EXPECT_TRUE(Set->LoadQuestion(id, question));
        return question;
    }

    std::vector<std::string> Names()
    {
        std::vector<std::string> names;
        for (const tWPICKEMNAME_tag& name : Set->LoadQuestionNames())
            names.push_back(name.Name.Str());
        return names;
    }

    static VoteStore::Header HeaderOf(int id, int run = 1)
    {
        return {{.Version = 1, .ItemId = int16_t(id), .Kind = pollkind::LabelChoices, .Run = int16_t(run)}};
    }

    void Vote(int id, const Keys& keys, int run = 1)
    {
        // Votes already stored for the same question and run are replaced, so a test may vote
        // twice.
        ASSERT_TRUE(Set->Votes.SaveVotes(HeaderOf(id, run), keys, SaveAs::Replacement));
    }

    Keys VotesOf(int id) // of its first run
    {
        VoteStore::Header header = HeaderOf(id);
        Keys keys;
        // A question without votes gives an empty list.
        if (Set->HasDataRecord(id))
            Set->Votes.LoadVotes(header, keys);
        return keys;
    }
};
