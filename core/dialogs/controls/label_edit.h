#pragma once
// Text of a picture on the screen, edited in place: without a frame, in the colours and the font of the meeting.

#include "platform/window/controls/controls.h"
#include "records/font.h"

class ZtLabelEdit : public TEdit
{
public:
    // What it tells its parent: Tab was pressed, alone or with Shift.
    static constexpr int PreviousField = 100, NextField = 101;

    ZtLabelEdit(TWindow* parent, uint32_t id, int limit, const TRect& bounds = {}, std::string_view text = {});

    void SetDefaultColor(int text, int background); // numbers of the meeting's palette
    void SetDefaultFont(const LOGFONT& font);
    const LOGFONT& GetDefaultFont() const { return TextFont; }
    void MoveWindow(const TRect& place); // becomes one line high
    int GetFontHeight() const;

    bool Find(TMessage& message) override;

private:
    void EvKeyDown(TKeyEvent& event);
    LOGFONT TextFont;
};
