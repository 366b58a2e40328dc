#pragma once
// The main window's status line. Beside the user's name it says how to go on from the view in front.

#include "platform/window/frames/gadgets.h"

class zt5xbaseFrame;

namespace msg {
inline constexpr uint32_t AskGuide = 49200; // sent to the view in front; answers the number of a text, or 0
}

// For the `Find` of a view whose guide never changes.
bool AnswerGuide(TMessage& message, uint32_t text);

class MainStatusLine : public TStatusBar
{
public:
    explicit MainStatusLine(zt5xbaseFrame& frame);

    bool IdleAction(long count) override;

private:
    std::string Guide() const;

    zt5xbaseFrame& Main;
};
