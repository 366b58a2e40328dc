#pragma once
// The sheet and pages for the scale of one question or criterion. With its check box on, a page calls `MakeDefault`
// each time it has been read: the tool then takes what it wants for new ones into the sheet's behaviours.

#include "app/common/behaviors/behavior_sheet.h"
#include "records/choice.h"

class TSlider;

class ScaleSheet : public BehaviorSheet
{
public:
    // The caller's scale takes the copy at each Apply; saving it is the caller's business.
    ScaleSheet(TWindow* parent, std::string_view caption, BehaviorSource source, tWCHOICE0x04_tag& choice,
               bool hasVotes);

    tWCHOICE0x04_tag Choice;
    const bool HasVotes; // then its answers must stay at their keys

    bool Commit() override;

private:
    tWCHOICE0x04_tag& Callers;
};

struct ScalePageText
{
    uint32_t Dialog, Topic;
    uint32_t DefaultCheck;
    void (*MakeDefault)(ScaleSheet& sheet);
    std::span<const THelpContext> Help;
};

class ScalePage : public BehaviorPage
{
public:
    using SheetKind = ScaleSheet;

protected:
    ScalePage(ScaleSheet& sheet, const ScalePageText& text);
    void ReadControls() final;
    virtual void ReadScale() = 0;

    ScaleSheet& Scale;
    tWCHOICE0x04_tag& Choice;

private:
    ScalePageText Text;
};

// Of a scale with a label for each key.
struct KeySettingsControls
{
    ScalePageText Page;
    uint32_t ZeroKey, Switches[5], UseColour; // check boxes; the switches as the record counts them
    uint32_t Abstain, AbstainTexts[3];        // a combo: none, key 10, key 0
    uint32_t KeysHaveVotes;                   // the message when the keys may not move
};

class KeySettingsPage : public ScalePage
{
public:
    static constexpr uint32_t ColourButton = 3031;

    KeySettingsPage(ScaleSheet& sheet, const KeySettingsControls& controls);
    void SetupWindow() override;

protected:
    void ShowRecord() override;
    bool CheckControls() override;
    void ReadScale() override;
    void ControlUsed(uint32_t id) override;

private:
    void FollowColourSwitch();
    void ChooseColour();
    void CheckAbstainConflict();
    int HighestKey() const; // as the check box would have it

    KeySettingsControls Ids;
};

// Of a scale from a lowest to a highest key.
struct KeyRangeTexts
{
    uint32_t NotBelow, BadLowest, BadHighest, Changed, HaveVotes; // messages
};

struct KeyRangeControls
{
    ScalePageText Page;
    uint32_t Lowest, LowestSpin, Highest, HighestSpin;
    uint32_t Option; // a check box, or 0
    KeyRangeTexts Texts;
};

class KeyRangePage : public ScalePage
{
public:
    KeyRangePage(ScaleSheet& sheet, const KeyRangeControls& controls) : ScalePage(sheet, controls.Page), Ids(controls)
    {
    }
    void SetupWindow() override;

protected:
    void ShowRecord() override;
    bool CheckControls() override;
    void ReadScale() override;

private:
    bool Refuse(uint32_t message, uint32_t edit);

    KeyRangeControls Ids;
};

// The three colours that a bar takes by its average.
struct ColourBandControls
{
    ScalePageText Page;
    uint32_t Switch, Sliders[2];
    uint32_t LowestText, HighestText, BandTexts[3];
};

class ColourBandPage : public ScalePage
{
public:
    ColourBandPage(ScaleSheet& sheet, const ColourBandControls& controls)
        : ScalePage(sheet, controls.Page), Ids(controls)
    {
    }
    bool Find(TMessage& message) override;

protected:
    void ShowRecord() override;
    void ReadScale() override;
    void ControlUsed(uint32_t id) override;

private:
    TSlider& Slider(int which) const;
    void SliderMoved();
    void ShowBands();

    ColourBandControls Ids;
};

// The page that fits the kind of the sheet's scale, and that of its colours.
void AddScalePages(ScaleSheet& sheet, const KeySettingsControls& labels, const KeyRangeControls& range,
                   const ColourBandControls& bands);

// Lets the labels begin at key 0 or at key 1; the highest key and the correct ones move with them.
void MoveKeys(tWCHOICE0x04_tag& choice, bool zeroKey);
