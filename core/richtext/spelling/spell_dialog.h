#pragma once
// Shows a word that no dictionary knows and asks what shall stand there.

#include "core/dialogs/bases/dialog_base.h"
#include "platform/host/spelling.h"

class SpellDialog : public ZTDialog
{
public:
    SpellDialog(TWindow* parent, TSpeller& speller, std::string word);

    // The word as it shall be: the old one after "Ignore" and "Add to dictionary". Execute answers 2 to end the check.
    const std::string& Word() const { return Text; }

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void CmOk() override;

private:
    void TakeSuggestion();
    void Ignore();
    void Add();

    TSpeller& Speller;
    std::string Text;
    TEdit Change;
    TListBox Suggestions;
};
