/*
 * Runs the two dialogs that come before an export: one picks kind, format and file name, the other
 * what shall be included. The table of formats serves the list texts, extensions and delimiters
 * alike, and its row number is the enum value, so the combo boxes carry it as their row data. Each
 * dialog gathers the answers in its own public members, and the Get functions copy them to the
 * caller after OK only. Cancelling leaves the caller's variables untouched.
 */
#include "info/toolfiles/export_dialogs.h"

#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/controls/data_lists.h"
#include "core/dialogs/controls/validators.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/names.h"
#include "platform/host/files/paths.h"

namespace dialog {
constexpr uint32_t ExportSettings = 1872, ExportFile = 1873;
}
namespace text {
constexpr uint32_t Commas = 19705, Blanks = 19706, Tabs = 19707;
}

namespace {

constexpr uint32_t formatList = 7381;

struct FormatText
{
    uint32_t Text;
    std::string_view Extension;
    char Delimiter;
};
// The order must follow ExportFormat, whose values serve as indexes: Blanks is 1 and finds ".PRN"
// with a space. A new format needs its row at the same position.
constexpr FormatText formats[] = {{text::Commas, ".CSV", ','}, {text::Blanks, ".PRN", ' '}, {text::Tabs, ".TXT", '\t'}};

const FormatText& TextOf(ExportFormat format)
{
    // A value outside the table falls back to the row for commas. This covers negative ones too:
    // -1 becomes a huge size_t and fails the same comparison.
    return formats[size_t(format) < std::size(formats) ? size_t(format) : 0];
}

void OfferFormats(ZTDataCombo& list, ExportFormat chosen)
{
    // The data of a row is its index in `formats`; GetSelData gives it back later, to be cast to
    // ExportFormat.
    for (size_t i = 0; i < std::size(formats); ++i)
        list.SetItemTextData(-1, formats[i].Text, intptr_t(i));
    // The distance from the start of the table is the row's index, so an invalid format selects
    // row 0.
    list.SetSelIndex(int(&TextOf(chosen) - formats));
}

// Asks what goes into the export. Settings keeps its defaults until CmOk fills it from the
// controls.
class MtgExport : public ZTDialog
{
public:
    MtgExport(TWindow* parent, ExportFormat format, ExportTool tool, std::string dataSet)
        : ZTDialog(parent, dialog::ExportSettings), Formats(this, formatList), Tool(tool), DataSet(std::move(dataSet))
    {
        OfferFormats(Formats, format);
    }

    tWEXPSETTINGS_tag Settings;

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        SetItemText(dataSetText, DataSet);
        // These controls are only hidden, not removed; CmOk reads them like the others.
        if (Tool == ExportTool::Group)
            for (uint32_t id : {textsGroup, itemTexts, headings, groupData})
                ShowItem(id, false);
        if (Tool == ExportTool::Question) {
            // For questions the same controls get other words, so ItemTexts then stands for the
            // question text.
            SetItemText(textsGroup, "&Question information");
            SetItemText(itemTexts, "Include question text");
            ShowItem(headings, false);
        }
    }

    void CmOk() override
    {
        // Filled by position, so the order must match the members of tWEXPSETTINGS_tag. All but
        // the last are bool, and two swapped ones would still compile.
        Settings = {ZTIsChecked(votersOnly), ZTIsChecked(weightedOnly),
                    ZTIsChecked(activeOnly), ZTIsChecked(selectedOnly),
                    ZTIsChecked(itemTexts),  ZTIsChecked(headings),
                    ZTIsChecked(names),      ZTIsChecked(weights),
                    ZTIsChecked(groupData),  ZTIsChecked(groupDefinitions),
                    ZTIsChecked(unused),     ExportFormat(Formats.GetSelData())};
        ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 8212100, .Control = dialog::ExportSettings},
            {.Topic = 8212111, .Control = votersOnly},
            {.Topic = 8212112, .Control = weightedOnly},
            {.Topic = 8212113, .Control = activeOnly},
            {.Topic = 8212114, .Control = selectedOnly},
            {.Topic = 8212121, .Control = itemTexts},
            {.Topic = 8212122, .Control = headings},
            {.Topic = 8212131, .Control = names},
            {.Topic = 8212132, .Control = weights},
            {.Topic = 8212141, .Control = groupData},
            {.Topic = 8212142, .Control = groupDefinitions},
            {.Topic = 8212151, .Control = formatList},
        };
        return rows;
    }

private:
    static constexpr uint32_t votersOnly = 7369, weightedOnly = 7370, activeOnly = 7371, selectedOnly = 7390;
    static constexpr uint32_t textsGroup = 7375, itemTexts = 7376, headings = 7377, names = 7373, weights = 7374;
    static constexpr uint32_t groupData = 7379, groupDefinitions = 7380, unused = 7382, dataSetText = 7392;

    ZTDataCombo Formats;
    ExportTool Tool;
    std::string DataSet;
};

// Asks for kind, format and name of the file. The list shows the files in Folder that have the
// chosen format's extension, as a help for finding a name.
class MtgExpImpType : public ZTDialog
{
public:
    MtgExpImpType(TWindow* parent, std::string folder)
        : ZTDialog(parent, dialog::ExportFile), NameEdit(this, nameEdit, nameLimit), Files(this, fileList),
          Formats(this, formatList), Folder(std::move(folder))
    {
        NameEdit.SetValidator(std::make_unique<CRVFilterValidator>(_NameChars));
        // Format still has its default here, so the dialog starts with Commas; the caller's format
        // is written after OK but not read.
        OfferFormats(Formats, Format);
    }

    ExportKind Kind = ExportKind::Votes;
    ExportFormat Format = ExportFormat::Commas;
    std::string Name;

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        SetItemText(folderText, Folder);
        // ListFiles comes first to take over the format and fill the list; NameChanged then sets
        // OK for the name the field starts with.
        ListFiles();
        NameChanged();
    }

    bool Find(TMessage& message) override
    {
        using Self = MtgExpImpType;
        // A double click does the same as a single one: it takes over the name and leaves the
        // dialog open.
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::NameChanged>(nameEdit, notice::Changed),
            OnNotice<Self, &Self::TakeFile>(fileList, notice::Selected),
            OnNotice<Self, &Self::TakeFile>(fileList, notice::DoubleClicked),
            OnNotice<Self, &Self::ListFiles>(formatList, notice::Selected),
        };
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }

    void CmOk() override
    {
        // The position of a button is its ExportKind: 7384 stands at index 1 and gives
        // ImportVotes. With none checked, Kind stays Votes.
        for (size_t i = 0; i < std::size(kindButtons); ++i)
            if (ZTIsChecked(kindButtons[i]))
                Kind = ExportKind(i);
        Name = NameEdit.GetStrippedText();
        ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 8212000, .Control = dialog::ExportFile}, {.Topic = 8212011, .Control = kindButtons[0]},
            {.Topic = 8212012, .Control = kindButtons[1]},     {.Topic = 8212014, .Control = kindButtons[2]},
            {.Topic = 8212013, .Control = kindButtons[3]},     {.Topic = 8212021, .Control = nameEdit},
            {.Topic = 8212022, .Control = fileList},           {.Topic = 8212023, .Control = formatList},
        };
        return rows;
    }

private:
    static constexpr uint32_t nameEdit = 7388, fileList = 7389, folderText = 7391;
    static constexpr uint32_t kindButtons[] = {7386, 7384, 7387, 7385}; // as ExportKind counts
    static constexpr int nameLimit = 20;

    void ListFiles()
    {
        // Format is kept up to date here and not in CmOk, so this has to run at setup and whenever
        // another format is selected.
        Format = ExportFormat(Formats.GetSelData());
        Files.ClearList();
        // The extension comes as ".CSV"; substr(1) leaves "CSV" for the search. The list gets the
        // bare names, which can go into the name field as they are.
        for (const std::string& file : FileList(Folder, ExportExtension(Format).substr(1), true))
            Files.AddString(host::SplitPath(file).Name);
    }
    // A longer file name is cut to the 20 characters that the field is limited to.
    void TakeFile() { NameEdit.SetText(Files.GetSelString().substr(0, nameLimit)); }
    // Works on the stripped text, as CmOk does, so blanks alone do not enable OK.
    void NameChanged() { EnableItem(control::Ok, !NameEdit.GetStrippedText().empty()); }

    TEdit NameEdit;
    TListBox Files;
    ZTDataCombo Formats;
    std::string Folder;
};

} // namespace

std::string_view ExportExtension(ExportFormat format)
{
    return TextOf(format).Extension;
}

char ExportDelimiter(ExportFormat format)
{
    return TextOf(format).Delimiter;
}

bool GetExpImpType(TWindow* parent, ExportKind& kind, std::string& name, std::string_view path, ExportFormat& format)
{
    // Cuts at the last backslash: both "C:\M\A.CSV" and "C:\M\" give "C:\M". A folder must
    // therefore come with its final backslash, or its last part is lost. A path without any
    // backslash is taken whole.
    MtgExpImpType dialog(parent, std::string(path.substr(0, path.rfind('\\'))));
    if (dialog.Execute() != int(control::Ok))
        return false;
    kind = dialog.Kind;
    format = dialog.Format;
    name = dialog.Name;
    // An empty name counts as no answer, although the caller's variables have been set by then.
    return !name.empty();
}

bool GetExpSettings(TWindow* parent, tWEXPSETTINGS_tag& settings, ExportFormat format, ExportTool tool,
                    const std::string& dataSet)
{
    MtgExport dialog(parent, format, tool, dataSet);
    if (dialog.Execute() != int(control::Ok))
        return false;
    settings = dialog.Settings;
    return true;
}
