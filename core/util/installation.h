#pragma once
// What the registry keeps about this installation: its folders, its owner, its dictionaries.

#include "platform/host/settings.h"

inline constexpr std::string_view InstallationKey = "SOFTWARE\\Corvane\\Zentara\\5.0";

inline std::optional<std::string> InstallationValue(std::string_view name)
{
    return host::ReadRegistry(host::RegistryRoot::LocalMachine, InstallationKey, name);
}

inline bool SetInstallationValue(std::string_view name, std::string_view value)
{
    return host::WriteRegistry(host::RegistryRoot::LocalMachine, InstallationKey, name, value);
}

// No installer has told where the program and its data lie, so the program does. What somebody has set stays.
void RecordInstallation();
