#pragma once
// One running program of a name for each user and data folder: a second start hands over what it wants and leaves.

#include <functional>
#include <string>
#include <string_view>

namespace instance {

// True when a program of that name runs. It gets the message as soon as it is not busy.
bool Tell(std::string_view name, std::string_view message);
// From now on this program is the one. `told` runs in the thread of the windows. False: another one is.
bool Listen(std::string_view name, std::function<void(const std::string&)> told);
// This program ends: the next start finds nobody, however long the rest takes.
void Leave();

} // namespace instance
