#pragma once
// Help for every control, command and window: finds the topic, and the help file that it lies in.

#include "platform/window/help.h"
#include "platform/window/message.h"

#include <cstdint>
#include <string>

namespace msg {
inline constexpr uint32_t PageHelp = 31264; // THelpInfo: shown in the help window, not as a pop-up
}

class ZtHelpManager
{
public:
    enum class Place
    {
        PopUp,
        HelpWindow
    };

    void HelpContents();
    void DeactivateHelp(); // closes the help window when this program has used it
    void HelpDisplay(const THelpInfo& info, Place where);

    // The topic's file: one for each million, else the main one.
    static uint32_t HelpFileOf(int topic);
    void SetHelpPath(uint32_t fileText);
    uint32_t FindTopic(const THelpInfo& info) const; // 0 none

    THelpContexts Contexts; // entered by windows while they exist
    bool Diagnose = false;  // for those who write pages: each request first tells where its topic comes from

private:
    void HelpUFindHook(uint32_t topic, const THelpInfo& info, Place where);
    std::string Path;
};
