// Packing and unpacking a meeting of 1,000 files, and the sheet "Users and meetings" on 500 meetings.

#include "bench/best_time.h"
#include "bench/limits.h"
#include "bench/own_home.h"
#include "core/app/base_app.h"
#include "info/meetings/archive/dir_managers.h"
#include "info/meetings/archive/expander.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/sheet/user_dlg.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/implode.h"

#include <cstdlib>
#include <filesystem>
#include <random>

namespace {

// Measures archives of meetings and the opening of the user sheet. MeasureArchives first times
// plain copies and the bare codec on the same contents, then derives the limits for packing and
// unpacking from these figures. MeasureSheet creates its meetings before the clock starts and
// opens a Glimpse on them, which closes itself. Both work inside the drives of an OwnHome, under
// different users, so the large meeting is not among the 500.
constexpr int FileCount = 1000, MeetingCount = 500, Rounds = 3;

struct Program : zt5xbaseApp
{
    Program() : zt5xbaseApp("Zentara", TModule::Load("ztwin32"), {TModule::Load("Peltra32")}, {}) {}
    void SetupViewChild(baseMDIChild&, TView&) override {}
};

// Ends as soon as it has been painted.
struct Glimpse : UserDlg
{
    using UserDlg::UserDlg;
    void SetupWindow() override
    {
        UserDlg::SetupWindow();
        // Posted, not sent: the command waits in the queue until the sheet's own loop runs, so the
        // sheet is not destroyed within its setup.
        PostCommand(control::Close);
    }
    void EvCommand(uint32_t id, int) override
    {
        // Painting is forced before the sheet goes, which makes it part of the time measured. Any
        // command ends the sheet, since the id is not looked at.
        Update();
        Destroy();
    }
};

// Like records: short texts and numbers between runs of zeros.
std::string SomeFile(std::mt19937& random)
{
    // Sizes run from 2,000 to 13,999 bytes. In each 256 bytes the first 100 are letters from a to
    // p and the other 156 stay zero.
    std::string bytes(2000 + random() % 12000, '\0');
    for (size_t i = 0; i < bytes.size(); ++i) {
        if (i % 256 < 100)
            bytes[i] = char('a' + random() % 16);
    }
    return bytes;
}

void MeasureArchives(zt5xbaseApp& app, const TreeFolder& user)
{
    const TreeFolder meeting = user.Child("LARGE");
    host::CreateFolder(meeting.Path());
    std::mt19937 random(1);
    std::vector<std::string> contents, packed(FileCount);
    const auto nameOf = [](int i) { return "SET" + std::to_string(i) + ".WQM"; };
    for (int i = 0; i < FileCount; ++i)
        host::ReplaceFile(meeting.File(nameOf(i)), contents.emplace_back(SomeFile(random)));

    int round = 0;
    // A new folder on each call, so that neither copying nor unpacking meets files of an earlier
    // round. Both share the counter.
    const auto fresh = [&] { return "C:\\OUT\\" + std::to_string(++round); };
    const double copying = BestMilliseconds(
        [&] {
            const std::string to = fresh();
            host::CreateFolder(to);
            for (int i = 0; i < FileCount; ++i)
                host::CopyFile(meeting.File(nameOf(i)), host::JoinPath(to, nameOf(i)));
        },
        Rounds);
    const double imploding = BestMilliseconds(
        [&] {
            for (int i = 0; i < FileCount; ++i)
                packed[i] = host::Implode(contents[i]);
        },
        Rounds);
    // Needs the packed contents that the imploding rounds above have left, and their unpacked
    // sizes.
    const double exploding = BestMilliseconds(
        [&] {
            for (int i = 0; i < FileCount; ++i)
                host::Explode(packed[i], contents[i].size());
        },
        Rounds);

    // Must run before the unpacking, which reads the archive written here.
    const double packing = BestMilliseconds(
        [&] { MasterDirMgr(app, meeting.Path(), {}).Compress("LARGE.MTB", "C:\\OUT", "", false); }, Rounds);
    const double unpacking =
        BestMilliseconds([&] { Expander(app, "C:\\OUT\\LARGE.MTB", fresh(), false).Unpack(); }, Rounds);
    // The limits: 1.5 times the bare codec and plain copies of the same files.
    Report("packing 1,000 files", packing, 1.5 * (imploding + copying));
    // With 40 ms for exploding and 100 ms for copying, unpacking may take 1.5 * 140 = 210 ms.
    Report("unpacking them", unpacking, 1.5 * (exploding + copying));
}

void MeasureSheet(MtgDocManager& manager, const TreeFolder& user)
{
    for (int i = 0; i < MeetingCount; ++i) {
        const TreeFolder meeting = user.Child("MEETING " + std::to_string(i));
        host::CreateFolder(meeting.Path());
        meeting.OpenIn(manager.Paths());
    }
    const double opening = BestMilliseconds([&] { Glimpse(nullptr, manager, UserDlgMode::Startup).Execute(); }, 5);
    Report("the sheet opens on 500 meetings", opening, 10 * FrameMs);
}

} // namespace

int main()
{
    // Declared before the program, so it is destroyed after it: the folder is removed only when
    // the program is gone.
    const OwnHome home;
    // Set before the program is constructed, as Qt reads it at its start. The 0 keeps a platform
    // that the caller has already chosen.
    setenv("QT_QPA_PLATFORM", "offscreen", 0);
    Program app;
    auto* manager = new MtgDocManager(app);
    // The app owns the manager from here on; the plain pointer serves only until the app lets it
    // go at the end.
    app.SetDocManager(std::unique_ptr<TDocManager>(manager));
    manager->Init();
    MeasureArchives(app, TreeFolder("C").Child("ANNA"));
    MeasureSheet(*manager, TreeFolder("C").Child("BEN"));
    app.SetDocManager(nullptr);
}
