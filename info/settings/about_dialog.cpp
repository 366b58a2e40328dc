/*
 * Shows the box about the program and, from its two buttons, a table of program files and a table
 * of facts about the machine. Both tables derive from one base that owns the list and its tab
 * stops; their constructors fill the rows, with cells divided by tabs, so the facts are gathered
 * anew each time a box is opened. What cannot be found out becomes a placeholder or an empty text
 * and does not keep a box from opening. The document manager is only handed through, for the drive
 * whose free space is shown.
 */
#include "info/settings/about_dialog.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/util/dates.h"
#include "core/util/installation.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/clock.h"
#include "platform/host/machine.h"

namespace {

namespace dialog {
constexpr uint32_t About = 1502, ProgramFiles = 1510, SystemInfo = 1504;
}
namespace text {
constexpr uint32_t VersionLine = 18540, System = 18541, Processor = 18542, FreeSpace = 18543, Memory = 18544,
                   Version = 18545, Unknown = 18546;
}
namespace picture {
constexpr uint32_t Program = 11001;
}
constexpr uint32_t VersionText = 3501, ProgramPicture = 3505, OwnerText = 3552, CompanyText = 3553;
constexpr uint32_t MoreButton = 3019, SysInfoButton = 3044, FileRows = 3576, SystemRows = 3577;
// A megabyte here is 1000 kilobytes of 1024 bytes, that is 1,024,000 bytes. A memory of
// 536,870,912 bytes thus shows as "524.0MB".
constexpr int64_t Kilobyte = 1024, Megabyte = 1000 * Kilobyte;

// One table serves all three boxes, which each return the whole of it.
constexpr THelpContext Help[] = {
    {8951010, 0, dialog::About},        {8951012, 0, MoreButton}, {8951011, 0, SysInfoButton},
    {8952010, 0, dialog::ProgramFiles}, {8952011, 0, FileRows},   {8953010, 0, dialog::SystemInfo},
    {8953011, 0, SystemRows},
};

std::string Grouped(int64_t number)
{
    std::string digits = std::to_string(number);
    // Works from the right, so an inserted comma does not shift the places still to come: 1234567
    // becomes 1234,567 and then 1,234,567.
    for (size_t end = digits.size(); end > 3; end -= 3)
        digits.insert(end - 3, 1, ',');
    return digits;
}

// Each half of the version holds two numbers of 16 bits, the upper one first: a `High` of
// 0x00020005 begins the text with "2.5".
std::string Written(TVersion version)
{
    return FormatText("%d.%d.%d.%d",
                      {version.High >> 16, version.High & 0xFFFF, version.Low >> 16, version.Low & 0xFFFF});
}

// A box with a table to read.
class FactsDlg : public ZTDialog
{
public:
    // `columns` has a stop for each cell after the first, so it must keep step with the tabs in
    // the rows.
    FactsDlg(TWindow* parent, uint32_t templateId, uint32_t listId, const std::vector<int>& columns)
        : ZTDialog(parent, templateId), List(this, listId)
    {
        List.SetTabStops(columns);
    }
    std::span<const THelpContext> HelpRows() const override { return Help; }

protected:
    TListBox List;
};

class MoreDlg : public FactsDlg
{
public:
    explicit MoreDlg(TWindow* parent) : FactsDlg(parent, dialog::ProgramFiles, FileRows, {18, 28, 42})
    {
        // A file that is not found still gets its row, with the name from this list, no date, and
        // "Error" in place of the size.
        for (const char* name : {"ztwin32", "crvcor32", "crvinf32", "Peltra32", "Peltrb32"}) {
            const std::optional<FileInfo> file = host::ProgramFile(name);
            List.AddString(
                FormatText("%s\t%s\t%s\t%s", {file ? file->Name : name, GetVersion(name),
                                              file ? GetDateFile(*file) : "", file ? Grouped(file->Size) : "Error"}));
        }
    }

private:
    // The libraries are built together with the program, and have its version.
    static std::string GetVersion(std::string_view name)
    {
        // A library that does not load falls back on the program's own module; the cell is empty
        // only when there is none either.
        const TModule* module = TModule::Load(name);
        module = module ? module : BaseApp->Module();
        return module ? Written(module->Version()) : "";
    }
    static std::string GetDateFile(const FileInfo& file)
    {
        const host::DateTime time = host::ToLocalTime(file.Changed.Seconds);
        return FormatWinDate(time.Day, time.Month, time.Year);
    }
};

class SysInfoDlg : public FactsDlg
{
public:
    SysInfoDlg(TWindow* parent, const MtgDocManager& manager) : FactsDlg(parent, dialog::SystemInfo, SystemRows, {22})
    {
        const std::string& drive = manager.Paths().GetDrive();
        // Either number may be missing. It is then passed on as an empty text, which `AddRow`
        // replaces.
        const std::optional<int64_t> memory = host::MemorySize(), room = host::FreeSpace(drive + '\\');
        AddRow(GetString(text::System), host::SystemName());
        AddRow(GetString(text::Version), host::SystemVersion());
        AddRow(GetString(text::Processor), host::ProcessorName());
        // The division drops the remainder, so the ".0" is fixed text and not a measured digit.
        AddRow(GetString(text::Memory), memory ? std::to_string(*memory / Megabyte) + ".0MB" : "");
        AddRow(GetString(text::FreeSpace) + drive, room ? Space(*room) : "");
    }

private:
    void AddRow(const std::string& label, const std::string& value)
    {
        // The one place where an empty value turns into the text for unknown, so callers need no
        // test of their own.
        List.AddString(label + '\t' + (value.empty() ? GetString(text::Unknown) : value));
    }
    // Rounds down to whole units. 1,023 stays in bytes, 1,024 gives "1KB", 1,023,999 gives "999KB"
    // and 1,024,000 gives "1MB"; since a megabyte is 1000 kilobytes, the KB figure never needs a
    // comma.
    static std::string Space(int64_t bytes)
    {
        if (bytes >= Megabyte)
            return Grouped(bytes / Megabyte) + "MB";
        return bytes < Kilobyte ? Grouped(bytes) + " bytes" : Grouped(bytes / Kilobyte) + "KB";
    }
};

class AboutDlg : public ZTDialog
{
public:
    AboutDlg(TWindow* parent, MtgDocManager& manager) : ZTDialog(parent, dialog::About), Manager(manager)
    {
        Picture.SetPicture(picture::Program, 64);
        SetClosingButton(control::Ok);
    }

    void SetupWindow() override
    {
        // Without a module there is no product name, and neither the title nor the version line is
        // set here.
        if (const TModule* program = BaseApp->Module()) {
            SetTitle(program->ProductName());
            const std::optional<std::string> type = InstallationValue("SystemType");
            // The stored text is a format that takes the product name. The system type follows
            // after a space, and where it is missing the space is left out too.
            SetItemText(VersionText,
                        FormatText(GetString(text::VersionLine), {program->ProductName()}) + (type ? ' ' + *type : ""));
        }
        SetItemText(OwnerText, InstallationValue("InstallName").value_or(""));
        SetItemText(CompanyText, InstallationValue("InstallOrg").value_or(""));
        ZTDialog::SetupWindow();
        Item(control::Ok)->SetFocus(); // Enter closes it
    }

    bool Find(TMessage& message) override
    {
        using Self = AboutDlg;
        static constexpr TResponse<Self> table[] = {
            OnCommand<Self, &Self::CmMore>(MoreButton),
            OnCommand<Self, &Self::CmSysInfo>(SysInfoButton),
        };
        // The two buttons are looked up first; other messages go on to the base, which a new
        // override must keep doing.
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }

    std::span<const THelpContext> HelpRows() const override { return Help; }

private:
    void CmMore() { MoreDlg(this).Execute(); }
    void CmSysInfo() { SysInfoDlg(this, Manager).Execute(); }

    // Held by reference for the system box, so the manager must outlive this dialog.
    MtgDocManager& Manager;
    TStatic Picture{this, ProgramPicture};
};

} // namespace

void RunAboutDlg(TWindow* parent, MtgDocManager& manager)
{
    AboutDlg(parent, manager).Execute();
}
