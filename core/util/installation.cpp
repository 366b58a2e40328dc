#include "core/util/installation.h"

#include "core/util/files/names.h"
#include "platform/host/files/paths.h"

void RecordInstallation()
{
    const host::PathParts program = host::SplitPath(host::ProgramPath());
    if (!InstallationValue("InstallDir"))
        SetInstallationValue("InstallDir", host::FullPath(program.Drive + program.Dir));
    if (!InstallationValue("DataDir"))
        SetInstallationValue("DataDir", program.Drive + '\\' + std::string(_SysDir[0]));
}
