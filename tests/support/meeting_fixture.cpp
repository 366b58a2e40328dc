/*
 * Runs a program inside the test around a meeting folder, and takes it down again. StartWith hooks
 * unexpected boxes before the program is built, and Stop unhooks them after it is gone, so that
 * boxes at either end are caught too. MakeSet and MakeRoster write files into the folder;
 * MakeRoster then brings the running manager and its open documents up to date. Command finishes
 * with Settle, so that a test looks at the state after the posted messages.
 */
#include "tests/support/meeting_fixture.h"

#include "core/app/base_frame.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/roster.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/views/view_setup.h"
#include "platform/host/files/files.h"
#include "tests/support/sample_tool.h"

namespace {

class SampleProgram : public zt5xbaseApp
{
public:
    SampleProgram()
        : zt5xbaseApp("Test", TModule::Load("ztwin32"), {TModule::Load("Peltra32"), TModule::Load("Peltrb32")}, {})
    {
        // The program owns the manager from the next line on; the plain pointer stays valid for
        // registering the tools, which happens before Init.
        auto* manager = new MtgDocManager(*this);
        SetDocManager(std::unique_ptr<TDocManager>(manager));
        RegisterSampleTools(*manager);
        EXPECT_TRUE(manager->Init());
        InitInstance();
    }

    void SetupViewChild(baseMDIChild& child, TView& view) override { SetUpViewFrame(*this, child, view); }
};

} // namespace

std::unique_ptr<zt5xbaseApp> MeetingFixture::MakeApp()
{
    return std::make_unique<SampleProgram>();
}

void MeetingFixture::Start()
{
    host::CreateFolder(Folder);
    // The start path goes without the last backslash, while Folder keeps it for joining file
    // names.
    StartWith({.Path = Folder.substr(0, Folder.size() - 1)});
    ASSERT_TRUE(Manager().IsMeetingOpen());
}

void MeetingFixture::StartWith(const StartOptions& options)
{
    person::InUnexpectedDialog([](TDialog& box) {
        ADD_FAILURE() << "A box that nobody expected:\n" << TextsOf(box);
        box.Destroy(control::Cancel);
    });
    App = MakeApp();
    App->Options = options;
    Settle();
    App->ConfirmExit = false;
}

// Also works when no program was started: unused answers are still reported. The manager is
// emptied and its messages are served while the program still exists; only then are both
// destroyed.
void MeetingFixture::Stop()
{
    EXPECT_FALSE(person::IsAnswerLeft()) << "a box that was expected did not open";
    if (!App)
        return;
    Manager().Actions.Clear();
    Manager().CloseAll();
    Settle();
    App->SetDocManager(nullptr);
    App.reset();
    person::InUnexpectedDialog(nullptr);
}

std::string MeetingFixture::MakeSet(std::string_view file) const
{
    const std::string path = Folder + std::string(file);
    EXPECT_TRUE(MakeSetManager(path)->CreateDefaultSet(true)) << path;
    return path;
}

// Creates the roster by its defaults, then loads and saves it again to set the method. A name that
// begins with AUTO_ becomes anonymous.
std::string MeetingFixture::MakeRoster(std::string_view name, int participants) const
{
    tWPADDEFS0x01_tag keypads;
    defaultKeypadSettings0x01(keypads);
    constexpr int onSmallStation = 250, onLargeStation = 650, largeModel = 2;
    // Fills one port after the other: 700 participants give 650 on port 0 and 50 on port 1. Port 0
    // is set up even for no participants.
    for (int port = 0, left = participants; port == 0 || left > 0; ++port, left -= onLargeStation) {
        tWPADSETUP_tag& station = keypads.Ports[port];
        station.Active = 1;
        station.HighestAddress = station.Keypads = int16_t(std::min(left, onLargeStation));
        // Tests the total, not this station's share, so the 50 on the second port get the large
        // model too.
        if (participants > onSmallStation)
            station.Model = largeModel;
    }
    ParSetManager roster(Folder, name);
    EXPECT_TRUE(roster.CreateDefaultParSet(keypads, true, true));
    tWPARSET0x02_tag set;
    Participants people;
    EXPECT_EQ(loadParFile(roster.GetDefPath(), set, people), filecode::Done);
    set.Method = name.starts_with("AUTO_") ? RosterMethod::Anonymous : RosterMethod::Named;
    EXPECT_EQ(saveParFile(roster.GetDefPath(), set, people), filecode::Done);
    Manager().Paths().SetActiveRoster(name);
    Manager().Paths().SetCurrent(tool::Roster, roster.GetName() + roster.GetDefExt());
    Manager().EvClearParCount();
    Manager().Users().SetNewDataSets();
    // Walks a copy of the list, so that a document which changes the manager's list cannot upset
    // the loop.
    for (TDocument* open : std::vector(Manager().Documents()))
        if (auto* document = dynamic_cast<PollingDoc*>(open); document && document->GetToolType() != tool::Roster)
            document->TurnToActiveRoster();
    return roster.GetDefPath();
}

bool MeetingFixture::Command(uint32_t command)
{
    TWindow* target = App->Frame->CommandTarget();
    TCommandEnabler enabler{.Id = command};
    // Stops at the first no: a command without an enabler, or a greyed one, is never sent.
    const bool works = target->AskEnabler(enabler) && enabler.Enabled && target->SendCommand(command);
    Settle();
    return works;
}

void MeetingFixture::Settle()
{
    // A fixed number of rounds, so that messages which keep posting others cannot hold up the test
    // forever.
    for (int turn = 0; turn < 4; ++turn)
        PumpMessages();
}

std::string MeetingFixture::TextsOf(TWindow& window)
{
    std::string texts = window.Title() + '\n';
    for (TWindow* child : window.Children())
        texts += TextsOf(*child);
    return texts;
}

void MeetingFixture::ExpectBox(std::string words, uint32_t button)
{
    person::InNextDialog([=](TDialog& box) {
        EXPECT_THAT(TextsOf(box), testing::HasSubstr(words));
        person::Press(box, button);
    });
}
