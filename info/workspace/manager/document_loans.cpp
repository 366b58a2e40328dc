#include "info/workspace/manager/document_loans.h"

#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/manager_details.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <utility>

DocLoan::DocLoan(PollingDoc& document) : Lent(&document), Loans(document.Loans)
{
    ++*document.Loans;
}

DocLoan::DocLoan(DocLoan&& other) noexcept : Lent(std::exchange(other.Lent, nullptr)), Loans(std::move(other.Loans)) {}

DocLoan& DocLoan::operator=(DocLoan&& other) noexcept
{
    if (this != &other) {
        GiveBack();
        Lent = std::exchange(other.Lent, nullptr);
        Loans = std::move(other.Loans);
    }
    return *this;
}

void DocLoan::GiveBack()
{
    PollingDoc* document = get();
    Lent = nullptr;
    Loans.reset();
    if (!document || --*document->Loans > 0)
        return;
    document->EndLoans();
    if (document->OpenedToLend && document->Views().empty() && document->HiddenUses == 0)
        document->Manager.CloseDocument(*document);
}

// Polls ask at every screen, so the ini is read again only when one has been written.
std::string MtgDocManager::DesignatedPath(int tool)
{
    if (tool != tool::Roster && tool != tool::Group)
        return {};
    const IniPathManager& paths = Paths();
    Details::Designated& known = tool == tool::Roster ? Own->Roster : Own->Groups;
    const std::string folder = paths.GetPath(true);
    if (!known.Path.empty() && known.Folder == folder && known.IniChanges == CIniBase::Changes() &&
        FindDocument(known.Path))
        return known.Path;

    known = {folder, CIniBase::Changes(), {}};
    return known.Path = PathOf(tool, paths.GetCurrent(tool));
}

std::string MtgDocManager::PathOf(int tool, std::string_view file)
{
    const IniPathManager& paths = Paths();
    if (std::string path = paths.GetPath(true) + std::string(file); !file.empty() && host::FileExists(path))
        return path;
    const bool shared = !file.empty() && tool == tool::Group && paths.InSubMeeting();
    std::string ofMaster = shared ? paths.GetMasterPath(true) + std::string(file) : "";
    return shared && host::FileExists(ofMaster) ? ofMaster : "";
}

DocLoan MtgDocManager::LendParDoc()
{
    return Lend(DesignatedPath(tool::Roster));
}

DocLoan MtgDocManager::LendGrpDoc()
{
    return Lend(DesignatedPath(tool::Group));
}

DocLoan MtgDocManager::Lend(const std::string& path)
{
    const int tool = GetToolId(host::SplitPath(path).Ext);
    if (path.empty() || tool == tool::Agenda)
        return {};
    auto* document = dynamic_cast<PollingDoc*>(FindDocument(path));
    if (const TDocTemplate* made = TemplateOf(tool, TemplateUse::Lending);
        !document && made && _fileExists(path, false)) {
        document = dynamic_cast<PollingDoc*>(CreateDoc(*made, path));
        if (document)
            document->OpenedToLend = true;
    }
    return document ? DocLoan(*document) : DocLoan();
}

bool MtgDocManager::IsDesignatedParDoc(const TDocument* document)
{
    return document && !document->DocPath().empty() &&
           host::SameNoCase(document->DocPath(), DesignatedPath(tool::Roster));
}

void MtgDocManager::EvClearParCount()
{
    for (TDocument* document : Documents())
        if (auto* polling = dynamic_cast<PollingDoc*>(document))
            polling->ClearParCount();
}
