#pragma once

// A meeting with a tool of each kind, and an agenda that runs them all. Three people type their votes.

#include "app/common/data/question_set_doc.h"
#include "app/list/data/lst_document.h"
#include "info/datafiles/tools/questions.h"
#include "info/workspace/files/ini_path_manager.h"
#include "records/poll_kind.h"
#include "tests/app/agenda/agenda_fixture.h"

class WholeDay : public AgendaFixture
{
protected:
    // Of questions or groups, each with two answers.
    void MakeQuestions(const std::string& file, std::vector<const char*> texts)
    {
        const std::string path = MakeSet(file), letter = file.substr(file.size() - 4, 3);
        for (const char* text : texts) {
            tWQUESTION0x01_tag question;
            defaultQuestion0x01(question, -1);
            question.Order = -1;
            question.Active = 1;
            question.Stem.Text = text;
            question.Choice.KeyLabels = "Yes\\par No";
            question.Choice.Kind = letter == ".WG" ? pollkind::ExclusiveGroups : pollkind::LabelChoices;
            question.Choice.LabelCount = question.Choice.HighestKey = 2;
            ASSERT_EQ(saveQuestion(path, letter + 'S', letter + 'C', question, Change::Save, KeepPlace::No),
                      filecode::Done);
        }
    }

    void MakeList(const std::string& file)
    {
        auto* list = Open<ListSetDocument>(MakeSet(file), runmode::Hidden);
        for (const char* text : {"A roof garden", "Bicycles"}) {
            tWSTEM0x01_tag item;
            list->LoadStemRecord(-1, item);
            item.Text = text;
            item.Order = -1;
            list->SaveStemRecord(item);
        }
        ChoicePrompt criterion;
        list->LoadCritRecord(-1, criterion, criterion.Prompt);
        list->InitCritDefaults(criterion, pollkind::MaximumKey);
        criterion.Order = -1;
        criterion.KeyLabels = "How much is it worth?";
        criterion.LowestKey = 1;
        criterion.HighestKey = 5;
        list->SaveCritRecord(criterion, criterion.Prompt);
        Manager().CloseDocument(*list);
    }

    void Prepare()
    {
        MakeRoster("ROOM", 3);
        MakeQuestions("TEAMS.WGM", {"Are you new here?"});
        MakeQuestions("QUIZ.WQM", {"Is it Monday?", "Did you sleep well?", "Shall we begin?"});
        MakeQuestions("LAST.WQM", {"Will you come again?"});
        MakeList("IDEAS.WLM");
        OpenAgenda({TopicOf("Feedback", "LAST.WQM")}, "CLOSING.WAM");
        Command(cmd::CloseDocument);
        Topic test = TopicOf("Try your keypad");
        test.Tool = topictool::KeypadTest;
        OpenAgenda({test, TopicOf("Who is here", "ROOM.WPM"), TopicOf("Teams", "TEAMS.WGM"),
                    TopicOf("Warm-up", "QUIZ.WQM", true), TopicOf("Ideas", "IDEAS.WLM"), TopicOf("Budget", "GONE.WQM"),
                    TopicOf("Closing", "CLOSING.WAM")});
    }

    // "QUIZ poll", "QUIZ graph", or the name alone.
    std::string Shown()
    {
        ztbseview* view = ActiveView();
        if (!view)
            return "nothing";
        const std::string name = host::SplitPath(view->Document().DocPath()).Name;
        return name + (view->Notice(viewid::Polling, 0, false) ? " poll"
                       : view->Notice(viewid::Graph, 0, false) ? " graph"
                                                               : "");
    }

    void AskAtOnce(const std::string& question)
    {
        Command(cmd::TurboQuestion);
        for (const std::string& text : {question, std::string("Yes")}) {
            person::Type(text);
            Press(key::F5);
        }
    }

    std::string VoteAndGoOn()
    {
        person::Type("12");
        Press(key::F5);
        return Shown();
    }
};
