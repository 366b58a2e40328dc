#pragma once
// Label painters with the settings of titles, samples and choice lists.

#include "core/richtext/spc_text_out.h"
#include "records/choice.h"

class SpcShowTitle : public SpcTextOut
{
public:
    SpcShowTitle() { SetJustification(VertAlign::Middle, TextAlign::Center); }
    // In the box, after `fill` got the background colour.
    void DrawTitle(TDC& dc, std::string_view title, const TRect& box, const TRect& fill)
    {
        dc.FillRect(fill, BackgroundColor());
        DrawText(dc, title, box);
    }
};

// `sample`: in one font and size, whatever the label says.
class SpcShowSample : public SpcTextOut
{
public:
    explicit SpcShowSample(bool sample) { SetImportLocks(stdLockSetForList(sample)); }
};

class SpcShowSampleCenter : public SpcShowSample
{
public:
    explicit SpcShowSampleCenter(bool sample) : SpcShowSample(sample)
    {
        SetJustification(VertAlign::Middle, TextAlign::Center);
    }
};

class SpcShowSampleTopCenter : public SpcShowSample
{
public:
    explicit SpcShowSampleTopCenter(bool sample) : SpcShowSample(sample)
    {
        SetJustification(VertAlign::Top, TextAlign::Center);
    }
};

// The key labels of a choice with their keys, or the one text of a scale.
class SpcShowChoice : public SpcShowSample
{
public:
    SpcShowChoice(bool sample, const tWCHOICE0x04_tag& choice, bool numbers) : SpcShowSample(sample)
    {
        if (choice.Kind == pollkind::MaximumKey) {
            SetJustification(VertAlign::Top, TextAlign::Center);
            return;
        }
        constexpr int highestOnTop = 1; // among the switches
        bool keys = choice.Kind == pollkind::LabelChoices || choice.Kind == pollkind::CorrectAnswer;
        SetHighChoicesOnTop(keys && choice.DisplaySwitches[highestOnTop] != 0);
        AllowLineObjects(true);
        SetNumbersUsed(numbers);
        SetZeroFlag(choice.ZeroKey != 0);
    }
};
