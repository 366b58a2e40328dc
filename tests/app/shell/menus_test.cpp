// A command that no table answers is greyed for ever, and nobody is told why.

#include "core/app/base_frame.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/paths.h"
#include "tests/support/program_fixture.h"
#include "tests/support/voted_meeting.h"

namespace {

struct Views
{
    const char* File;
    std::vector<uint32_t> Ids;
};

void PrintTo(const Views& views, std::ostream* out)
{
    *out << views.File;
}

void Collect(const std::vector<TMenuItem>& items, std::map<uint32_t, std::string>& commands)
{
    for (const TMenuItem& item : items) {
        if (item.What == TMenuItem::Kind::Command)
            commands[item.Id] = item.Text;
        Collect(item.Items, commands);
    }
}

class Menus : public ProgramFixture, public testing::WithParamInterface<Views>
{
protected:
    // Of the menu bar, the view's keys and its buttons.
    std::map<uint32_t, std::string> Offered(ztbseview& view) const
    {
        std::map<uint32_t, std::string> commands;
        for (uint32_t button : view.GetToolBarIds())
            commands[button] = "a button";
        for (const TAccelerator& key : App->Modules.GetAccelerators(view.GetKeysId()))
            commands[key.Command] = "a key";
        commands.erase(0);
        Collect(App->Frame->ShownMenu().Items, commands);
        return commands;
    }

    bool IsAnswered(uint32_t command) const
    {
        TMessage probe{.What = TMessage::Kind::Command, .Id = command, .Probe = true};
        for (TWindow* window = App->Frame->CommandTarget(); window; window = window->Parent())
            if (window->Find(probe))
                return true;
        return App->Find(probe);
    }
};

TEST_P(Menus, OfferOnlyWhatIsAnswered)
{
    VotedMeeting().Make(Manager());
    for (uint32_t id : GetParam().Ids) {
        ToolSetDoc* document = Open(Folder + GetParam().File);
        ASSERT_TRUE(document);
        ztbseview* view = document->FindView(id, 1);
        Settle();
        ASSERT_TRUE(view && ActiveView() == view) << "view " << id;
        for (const auto& [command, text] : Offered(*view))
            EXPECT_TRUE(IsAnswered(command)) << "view " << id << ", command " << command << ": " << text;
        person::InUnexpectedDialog([](TDialog& box) { box.Destroy(control::Cancel); });
        Stop();
        Start();
    }
}

using namespace viewid;

// Not the text form of a list's graph: it shows the graph's menu, and greys what it cannot do.
INSTANTIATE_TEST_SUITE_P(Of, Menus,
                         testing::Values(Views{"QUIZ.WQM",
                                               {Questions, QuestionEditor, Polling, Graph, GraphLabelEditor, VoteGrid}},
                                         Views{"IDEAS.WLM",
                                               {List, ItemEditor, ListTitleEditor, EndSegmentEditor, EndSegment,
                                                Criteria, CriterionEditor, Polling, Graph, GraphLabelEditor, VoteGrid}},
                                         Views{"WHO.WGM", {Groups, GroupEditor, Polling, Graph, GraphLabelEditor}},
                                         Views{"PEOPLE.WPM", {RosterGrid, Polling}},
                                         Views{"DAY.WAM", {Agenda, TopicEditor, AgendaTitleEditor, TopicNote}}),
                         [](const auto& views) { return host::SplitPath(views.param.File).Name; });

} // namespace
