#pragma once

#include <string>
#include <vector>

void TellLeftOut(const std::vector<std::string>& paths); // by a copy or backup; says nothing when there are none
