#include "core/util/installation.h"

#include "core/util/names.h"
#include "platform/host/paths.h"

void RecordInstallation()
{
    const host::PathParts program = host::SplitPath(host::ProgramPath());
    if (!InstallationValue("InstallDir"))
        SetInstallationValue("InstallDir", host::FullPath(program.Drive + program.Dir));
    if (!InstallationValue("DataDir"))
        SetInstallationValue("DataDir", program.Drive + '\\' + std::string(_SysDir[0]));
}
