#pragma once
// Brings a stored label into a text: the whole of it, or what is pasted at its insertion point.

#include "core/richtext/edit_locks.h"
#include "core/richtext/rich_text.h"
#include "core/richtext/rtf/rtf_codec.h"

#include <limits>
#include <map>

class LabelReader : private RtfCodec
{
public:
    explicit LabelReader(RichText& text, const EdtImportLocks& locks = {}) : Text(text), Locks(locks) {}

    RtfError SetTextFormatted(std::string_view label);
    // Replaces the selection; false when there is no room. Item ends beyond `itemEnds` are left out, their texts join.
    bool InsertFormatted(std::string_view label, int itemEnds = std::numeric_limits<int>::max());

    using RtfCodec::IsRtf;
    const CharFormat& FirstFormat() const { return First; } // that the last label started with, before any lock

private:
    RtfError Read(std::string_view label);
    void DefaultRtf() override;
    void InitDocument() override;
    void AddLogFont(int number, const LOGFONT& font) override;
    void PrintChar(char c) override;
    CharFormat FormatOf(const RtfCharProps& props, const RtfFontProps& font) const;

    RichText& Text;
    EdtImportLocks Locks;
    bool Pasting = false;
    int ItemEndsLeft = 0;
    std::map<int, uint8_t> FontOf; // the label's font numbers in the text's table
    CharFormat First;
    std::string Characters;
    std::vector<CharFormat> Formats;
};
