#pragma once
// Walks through a text from one misspelt word to the next. Positions are those of the text's bytes.

#include "platform/host/spelling.h"

#include <optional>
#include <string>

class SpellBlock
{
public:
    SpellBlock(std::string text, const TSpeller& speller) : Text(std::move(text)), Speller(speller) {}

    struct Word
    {
        int Position;
        std::string Text;
    };
    // The next word that no dictionary knows. Words with digits and placeholders ("@v1@") are not judged.
    std::optional<Word> CheckBlock();
    // After a word: goes on behind it, or behind what took its place in the text.
    void NextBlockWord() { Position += Length; }
    void ReplaceBlockWord(std::string_view by);

private:
    std::string Text;
    const TSpeller& Speller;
    size_t Position = 0, Length = 0; // of the current word
};

// The languages that the installation uses, with the user's own word list.
TSpeller OpenSpeller();
