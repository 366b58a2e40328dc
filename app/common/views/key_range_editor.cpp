#include "app/common/views/key_range_editor.h"

#include "core/app/base_app.h"
#include "core/util/meeting/screen_colors.h"
#include "core/util/strings.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/layouts.h"

#include <algorithm>

namespace text {
constexpr uint32_t HowToWrite = 44040, WriteScale = 49303;
}

namespace {

constexpr uint32_t hintId = 104;
constexpr int hintShare = 12; // it has that part of the height of the scale
constexpr int lastKey = 10;
constexpr KeyRange noKeys{lastKey + 1, -1};

bool Names(std::string_view text, int key)
{
    const std::string number = std::to_string(key) + "@";
    return _strstrfd(text, "@" + number, false) != text.npos || _strstrfd(text, "@hide" + number, false) != text.npos;
}

} // namespace

std::optional<KeyRange> KeysNamedIn(std::string_view text)
{
    KeyRange keys = noKeys;
    for (int key = 0; key <= lastKey; ++key) {
        if (!Names(text, key))
            continue;
        if (key <= 1)
            keys.Low = std::min(keys.Low, key);
        if (key > 0)
            keys.High = key;
    }
    return keys == noKeys ? std::nullopt : std::optional(keys);
}

KeyRangeEditor::KeyRangeEditor(PollingDoc& document, const ToolViews& views, const ScaleEditorText& text,
                               std::unique_ptr<ScaledItems> items)
    : ScaleEditor(document, views, text, std::move(items)), Scale(this, text.ChoiceId), Prompt(this, text.PromptId),
      Hint(this, hintId)
{
    Hint.SetText(GetString(::text::HowToWrite));
    Hint.SetJustification(VertAlign::Middle, TextAlign::Center);
    Hint.Enable(false);
    Scale.SetHint(GetString(::text::WriteScale));
    Prompt.SetHint(GetString(::text::WritePrompt));
    AddField(Scale);
    AddField(Prompt);
}

void KeyRangeEditor::LoadEditors()
{
    Scale.SetEditor(Item.Choice, false);
    Prompt.SetEditor(Item.Prompt);
}

// Enter leads from the scale to the prompt, so a new range may stand there. One key alone is none: "Press @0@ if you
// cannot tell".
KeyRange KeyRangeEditor::WrittenKeys()
{
    if (const auto keys = KeysNamedIn(Scale.Text().Chars()))
        return *keys;
    const auto keys = KeysNamedIn(Prompt.Text().Chars());
    const bool isNewRange = keys && keys->Low < keys->High && keys != KeysNamedIn(labels::Plain(Item.Prompt.Text));
    return isNewRange ? *keys : getMinMaxKey(Item.Choice);
}

std::optional<KeyRange> KeyRangeEditor::FindKeyRange()
{
    const KeyRange keys = WrittenKeys();
    const ScaledItemTexts& texts = Items->Texts;
    const uint32_t fault = keys.Low < 0 || keys.Low > 1 ? texts.Keys.BadLowest
                           : keys.High < 0              ? texts.NoHighestKey
                           : keys.High <= keys.Low      ? texts.Keys.NotBelow
                           : keys.High > lastKey        ? texts.Keys.BadHighest
                                                        : 0;
    if (!fault)
        return keys;
    BaseApp->UserError(fault);
    return std::nullopt;
}

bool KeyRangeEditor::ReadFields()
{
    const std::optional<KeyRange> keys = FindKeyRange();
    if (!keys)
        return false;
    if (Item.Id > 0 && *keys != getMinMaxKey(Item.Choice) && !Items->HasVotes(Item))
        BaseApp->UserInfo(Items->Texts.Keys.Changed);
    return Scale.GetEditor(Item.Choice, keys->Low, keys->High) && Prompt.GetEditor(Item.Prompt);
}

void KeyRangeEditor::ApplyLook()
{
    SetBackground(ScreenColor(Colour(lookcolor::PollGround)));
    StyleField(Scale, lookcolor::Choices, lookcolor::PollGround, lookfont::Choices);
    StyleField(Prompt, lookcolor::Prompt, lookcolor::PollGround, lookfont::Prompt);
    Hint.SetDefaultColor(Colour(lookcolor::Choices), Colour(lookcolor::PollGround));
}

void KeyRangeEditor::Layout(const TRect& screen)
{
    const PollLayout layout = LayoutMaxKeyPoll(screen, Ids.BelowItem);
    // The hint stands above the scale: in the empty place of the item, where there is one.
    TRect scale = layout.Choices;
    const int height = scale.Height() / hintShare;
    if (!Ids.BelowItem)
        scale.top += height;
    Hint.SetBounds(TRect(scale.left, scale.top - height, scale.right, scale.top - 1));
    Scale.SetBounds(scale);
    Prompt.SetBounds(layout.Prompt);
}
