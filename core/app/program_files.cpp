#include "core/app/program_files.h"

#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "core/util/installation.h"
#include "platform/host/files/files.h"
#include "platform/host/text.h"

namespace {

// Nobody is told when this fails: the program works without, and says so when somebody asks for the text.
void Put(const std::string& path, std::string_view content)
{
    std::string there;
    if (host::ReadWholeFile(path, there) == FileError::None && there == content)
        return;
    host::SetReadOnly(path, false);
    if (host::ReplaceFile(path, content) == FileError::None)
        host::SetReadOnly(path, true);
}

// A book is its own file, followed by the chapters in the folder of its name.
void PutFromModules(const std::vector<TModule*>& modules, const std::string& folder, std::string_view name,
                    std::string_view ext)
{
    const std::string book = "help/" + host::Lower(name);
    std::string content;
    for (const TModule* module : modules)
        content += module->File(book + ".txt");
    for (const TModule* module : modules) {
        for (std::string_view chapter : module->FilesIn(book))
            content.append("\n").append(chapter);
    }
    if (!content.empty())
        Put(folder + std::string(name) + std::string(ext), content);
}

} // namespace

void PutProgramFiles(const zt5xbaseApp& app, const std::vector<TModule*>& modules)
{
    RecordInstallation();
    for (int topic = 0; topic < 10'000'000; topic += 1'000'000)
        PutFromModules(modules, app.GetStartupPath() + std::string(_HlpDirectory),
                       app.GetString(ZtHelpManager::HelpFileOf(topic)), ".HLP");
    for (std::string_view name : {_ReleaseNoteFile, std::string_view("LICENSE"), _TechSupportFile})
        PutFromModules(modules, app.GetStartupPath() + std::string(_DocDirectory), name, _TextFileExt);
}
