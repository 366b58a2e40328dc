#pragma once

#include <functional>

// Serves windows and messages until that is so, or the program ends. Keys and clicks do nothing meanwhile.
void WaitUntil(const std::function<bool()>& done);
