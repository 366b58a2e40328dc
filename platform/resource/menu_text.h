#pragma once
// Menus and keyboard short cuts in a module's text. A command's key is written once, at its menu item; commands that
// stand in no menu have theirs in the `keys` of the same number.
//
//     menu 161
//       popup "&File" file
//         item 24331 "&Open..." key Ctrl+O
//         line
//         item 24310 "E&xit"
//     keys 161
//       F5 945

#include "platform/resource/statement.h"
#include "platform/window/frames/menu.h"

#include <optional>

namespace resource {

TMenu ReadMenu(const Statement& block, const Faults& faults);
TAccelerators ReadMenuKeys(const Statement& menu, const Faults& faults);
TAccelerators ReadKeys(const Statement& block, const Faults& faults);
std::optional<TAccelerator> ReadKey(std::string_view name); // "Ctrl+Shift+F5"

} // namespace resource
