/*
 * Moves rich text between the fields of records and the editors that show them. Each `GetEditor`
 * ends in `Store`, which fits the formatted label into the field's size and reports whether all
 * characters went in. The choice editors also derive the lowest key, the highest key and the label
 * count, from the items or from the limits they are given. A paired comparison keeps two editors'
 * texts in one field, divided by `_CompareSep`.
 */
#include "core/richtext/editor/field_editors.h"

#include "core/app/base_app.h"
#include "core/richtext/rtf/label_writer.h"
#include "core/util/meeting/compare_labels.h"
#include "core/util/strings.h"

#include <limits>

constexpr uint32_t TooLong = 16999;

FieldEditor::FieldEditor(TWindow* parent, uint32_t id, const TRect& bounds, int sizeRestriction, Enter enter)
    : SpcEdit(parent, id, bounds)
{
    SetSizeRestrictions(sizeRestriction);
    EnterToParent = enter == Enter::GoesToParent;
}

bool FieldEditor::Store(std::string& text, size_t fieldSize, const RichText& content)
{
    // The limit applies to the written label, formatting included, so the number of characters
    // that fit depends on how they are formatted. Comparing that number with the content's length
    // shows whether something was cut.
    FittedLabel label = FitLabel(content, fieldSize);
    text = std::move(label.Text);
    bool whole = label.Characters == content.Length();
    if (!whole) {
        // The field now holds less than the editor, so the text still counts as unsaved. The
        // message names how many characters were kept.
        Modified = true;
        BaseApp->DoMessage(TooLong, {label.Characters});
    }
    return whole;
}

SpcNoteEditor::SpcNoteEditor(TWindow* parent, uint32_t id, const TRect& bounds)
    : FieldEditor(parent, id, bounds, 1024, Enter::StartsItem)
{
    // Notes may have as many items as they like; just the 1024 of `GetEditor` limits them.
    ItemLimit = std::numeric_limits<int>::max();
}

SpcChoiceEditor::SpcChoiceEditor(TWindow* parent, uint32_t id, const TRect& bounds, Enter enter)
    : FieldEditor(parent, id, bounds, 1024, enter)
{
    // Where Enter goes to the parent, the text is no list of items.
    AllowLineObjects(enter == Enter::StartsItem);
}

void SpcChoiceEditor::SetEditor(const tWCHOICE0x04_tag& choice, bool)
{
    SetTextFormatted(choice.KeyLabels);
}

bool SpcChoiceEditor::GetEditor(tWCHOICE0x04_tag& choice, int, int)
{
    return Store(choice.KeyLabels);
}

void SpcKyLblChoiceEditor::SetEditor(const tWCHOICE0x04_tag& choice, bool numbers)
{
    SetZeroFlag(choice.ZeroKey != 0);
    SetKeyRestrictions(choice.ZeroKey != 0 ? 0 : 1, 10);
    SetNumbersUsed(numbers);
    SpcChoiceEditor::SetEditor(choice, numbers);
}

bool SpcKyLblChoiceEditor::GetEditor(tWCHOICE0x04_tag& choice, int, int)
{
    // Trimming works on a copy. The blank lines are read from `Content`, whose indexes stay valid
    // while the copy loses items from its end. The loop stops before item 0, so a blank first item
    // is kept.
    RichText stored = Content; // whoever is still writing keeps the line
    for (int last = GetItemCount() - 1; last > 0 && _isBlank(GetLineObjectText(last)); --last)
        stored.Replace({stored.Item(last - 1).To, stored.Length()}, {}, {});
    const int items = stored.GetItemCount();
    choice.Active = 1;
    choice.LabelCount = int16_t(items);
    // Two items left after trimming give the keys 1 to 2, or 0 to 1 when the scale starts from
    // zero.
    choice.ZeroKey = Rules.FromZero;
    choice.LowestKey = 1 - choice.ZeroKey;
    choice.HighestKey = int16_t(items - choice.ZeroKey);
    return Store(choice.KeyLabels, stored);
}

SpcGrpChoiceEditor::SpcGrpChoiceEditor(TWindow* parent, uint32_t id, const TRect& bounds)
    : SpcKyLblChoiceEditor(parent, id, bounds)
{
    SetKeyRestrictions(1, 9);
}

void SpcGrpChoiceEditor::SetEditor(const tWCHOICE0x04_tag& choice, bool numbers)
{
    // Calls `SpcChoiceEditor::SetEditor` directly, since the version of `SpcKyLblChoiceEditor`
    // would replace the key restrictions set in the constructor.
    SetNumbersUsed(numbers);
    SpcChoiceEditor::SetEditor(choice, numbers);
}

bool SpcMaxKeyChoiceEditor::GetEditor(tWCHOICE0x04_tag& choice, int lowest, int highest)
{
    choice.Active = 1;
    choice.Kind = pollkind::MaximumKey;
    // Keys 0 to 5 make 6 labels, keys 1 to 5 make 5. Any `lowest` other than 0 counts as 1.
    choice.ZeroKey = lowest == 0;
    choice.LowestKey = 1 - choice.ZeroKey;
    choice.HighestKey = int16_t(highest);
    choice.LabelCount = int16_t(highest + choice.ZeroKey);
    return Store(choice.KeyLabels);
}

void SetEditor(tWCHOICE0x04_tag& choice, SpcPrdCmpLabelEditor& first, SpcPrdCmpLabelEditor& second)
{
    std::string_view labels = choice.KeyLabels;
    size_t side = labels.find(_CompareSep);
    // Without a separator `side` is `npos`: the first editor gets the whole text and the second an
    // empty one.
    first.SetTextFormatted(labels.substr(0, side));
    second.SetTextFormatted(side == labels.npos ? std::string_view() : labels.substr(side + _CompareSep.size()));
    choice.Kind = pollkind::PairedComparison;
}

bool GetEditor(tWCHOICE0x04_tag& choice, SpcPrdCmpLabelEditor& first, SpcPrdCmpLabelEditor& second)
{
    std::string one, other;
    bool whole = first.Store(one, 512);
    // The second side may use what the first and the separator leave of the field. `&=` doesn't
    // short-circuit, so this side is stored even when the first was cut.
    whole &= second.Store(other, sizeof choice.KeyLabels - one.size() - _CompareSep.size());
    choice.KeyLabels = one.append(_CompareSep).append(other);
    choice.LabelCount = 12;
    choice.ZeroKey = 0;
    choice.LowestKey = 1;
    choice.HighestKey = 2;
    choice.Active = 1;
    choice.Kind = pollkind::PairedComparison;
    // Bar labels that the choice already has are kept.
    if (choice.BarLabels.Empty())
        choice.BarLabels = _CompareBarLabels;
    return whole;
}
