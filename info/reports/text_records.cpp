/*
 * Finds a text by its key, going through the records in order; the first match wins.
 */
#include "info/reports/text_records.h"

#include <algorithm>

bool TextRecordContainer::GetText(std::string& text, uint32_t key) const
{
    const auto found = std::ranges::find(Records, key, &TextRecord::Key);
    if (found != Records.end())
        text = found->Text;
    return found != Records.end();
}
