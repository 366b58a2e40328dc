/*
 * Asks what to do with one misspelt word. Text holds that word until CmOk puts the content of the
 * Change field in its place. Ignore and Add hand the word to the speller and close with
 * control::Ignore instead.
 */
#include "core/richtext/spelling/spell_dialog.h"

#include "core/app/base_app.h"

constexpr uint32_t Template = 1757, WordText = 6302, ChangeEdit = 6303, SuggestionList = 6304, IgnoreButton = 6305,
                   AddButton = 6306;
constexpr uint32_t WordNotKept = 16998;

SpellDialog::SpellDialog(TWindow* parent, TSpeller& speller, std::string word)
    : ZTDialog(parent, Template), Speller(speller), Text(std::move(word)), Change(this, ChangeEdit),
      Suggestions(this, SuggestionList)
{
    Place = OpensAt::LowerRight; // the text stays in sight
}

void SpellDialog::SetupWindow()
{
    ZTDialog::SetupWindow();
    SetItemText(WordText, Text);
    for (const std::string& suggestion : Speller.Suggest(Text))
        Suggestions.AddString(suggestion);
    Suggestions.SetSelIndex(0);
    // Without a suggestion the word itself is offered for editing.
    Change.SetText(Suggestions.GetCount() > 0 ? Suggestions.GetSelString() : Text);
    Change.SetSelection(0, -1);
}

bool SpellDialog::Find(TMessage& message)
{
    using Self = SpellDialog;
    // A double click runs CmOk, which reads the Change field and not the list, so it relies on the
    // selection having filled that field first.
    static constexpr TResponse<Self> table[] = {
        OnNotice<Self, &Self::TakeSuggestion>(SuggestionList, notice::Selected),
        OnNotice<Self, &Self::CmOk>(SuggestionList, notice::DoubleClicked),
        OnNotice<Self, &Self::Ignore>(IgnoreButton, notice::Clicked),
        OnNotice<Self, &Self::Add>(AddButton, notice::Clicked),
    };
    return Answer(table, *this, message) || ZTDialog::Find(message);
}

void SpellDialog::TakeSuggestion()
{
    Change.SetText(Suggestions.GetSelString());
}

void SpellDialog::CmOk()
{
    Text = Change.GetText();
    ZTDialog::CmOk();
}

void SpellDialog::Ignore()
{
    Speller.Ignore(Text);
    CloseWindow(control::Ignore);
}

void SpellDialog::Add()
{
    // The word as it was found is learnt, not what was typed in Change. A failure is reported, and
    // the dialog closes all the same.
    if (!Speller.Learn(Text))
        BaseApp->DoMessage(WordNotKept);
    CloseWindow(control::Ignore);
}
