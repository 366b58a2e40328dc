#pragma once
// Offers to bring files of earlier releases up to date, and lets the up-converter do it. Each answers true when the
// person agreed and the converter has run; the first also when it could not be started.

#include <string_view>

class MtgDocManager;
class TWindow;

bool ConvertMtgFiles(TWindow* parent, MtgDocManager& manager, std::string_view path, int tool); // false: declined
bool ConvertMtg(TWindow* parent, std::string_view meetingFolder);
bool ConvertOverall(TWindow* parent);
bool ConvertFile(std::string_view path);
