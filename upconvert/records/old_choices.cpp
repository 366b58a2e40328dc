/*
 * Lifts response scales of versions 1 to 3, the header of their file and the template record to
 * newer layouts. Each single step fills the new record with defaults, then carries old bytes over
 * them by a table of offsets, so whatever a table leaves out keeps its default. Longer ways are
 * chained from the single steps.
 */
#include "upconvert/records/old_choices.h"

#include "info/conversion/field_map.h"
#include "info/datafiles/tools/choice_templates.h"
#include "info/datafiles/tools/choices.h"
#include "upconvert/records/chain.h"

namespace {

using namespace carry;

// Offsets count from the start of the record, and both ends are included. The tables begin past
// the two bytes of Version, so a new record keeps its own number. Version 2 put Weight at 34, so
// old bytes 34 to 159 land at 36 to 161.
constexpr Carried Choice1To2[] = {Same(2, 33), Moved(34, 159, 36), Text(160, 1024, 162), Text(1184, 256, 1186)};
// Bytes 34 and 35, the Weight, are left out and stay 0.
constexpr Carried Choice2To3[] = {Same(2, 33), Same(36, 161), Text(162, 1024, 162), Text(1186, 256, 1186)};
// Version 4 has four more bytes at 72: old byte 72 goes to 76, and the key labels go from 162 to
// 166.
constexpr Carried Choice3To4[] = {Same(2, 33),        Same(36, 71),         Moved(72, 137, 76),
                                  Reals(138, 6, 142), Text(162, 1024, 166), Text(1186, 256, 1190)};
constexpr Carried Set1To2[] = {Text(4, 25, 6), Moved(29, 32, 31)};
// The gap, 1330 to 2771, is the old choice of 1442 bytes. What follows it moves by 4, as the new
// choice is that much longer.
constexpr Carried TemplateAroundItsChoice[] = {Same(2, 1329), Moved(2772, 3035, 2776)};
constexpr Carried DefaultsThatStayed[] = {Same(2, 33), Same(36, 71)};

template <typename Choice>
void TakeDefaults(Choice& choice, tWPROMPT0x01_tag& prompt, int id)
{
    tWCHOICE0x04_tag current;
    defaultChoice0x04(current, prompt, id);
    choice = {};
    // Weight and everything from byte 72 on stay as the empty record has them.
    CarryFields(choice, current, DefaultsThatStayed);
}

} // namespace

void defaultOldChoice0x02(tWCHOICE0x02_tag& choice, tWPROMPT0x01_tag& prompt, int id)
{
    TakeDefaults(choice, prompt, id);
}

void defaultOldChoice0x03(tWCHOICE0x03_tag& choice, tWPROMPT0x01_tag& prompt, int id)
{
    TakeDefaults(choice, prompt, id);
}

void CvtChoice0x01to0x02(const tWCHOICE0x01_tag& old, tWCHOICE0x02_tag& choice)
{
    tWPROMPT0x01_tag prompt;
    // The -1 lasts until the carried bytes 2 and 3 bring the old Id.
    defaultOldChoice0x02(choice, prompt, -1);
    CarryFields(choice, old, Choice1To2);
}

void CvtChoice0x02to0x03(const tWCHOICE0x02_tag& old, tWCHOICE0x03_tag& choice)
{
    tWPROMPT0x01_tag prompt;
    defaultOldChoice0x03(choice, prompt, -1);
    CarryFields(choice, old, Choice2To3);
}

void CvtChoice0x03to0x04(const tWCHOICE0x03_tag& old, tWCHOICE0x04_tag& choice)
{
    tWPROMPT0x01_tag prompt;
    defaultChoice0x04(choice, prompt, -1);
    CarryFields(choice, old, Choice3To4);
}

void CvtChoice0x01to0x03(const tWCHOICE0x01_tag& old, tWCHOICE0x03_tag& choice)
{
    Chain(old, CvtChoice0x01to0x02, CvtChoice0x02to0x03, choice);
}

void CvtChoice0x02to0x04(const tWCHOICE0x02_tag& old, tWCHOICE0x04_tag& choice)
{
    Chain(old, CvtChoice0x02to0x03, CvtChoice0x03to0x04, choice);
}

void CvtChoice0x01to0x04(const tWCHOICE0x01_tag& old, tWCHOICE0x04_tag& choice)
{
    Chain(old, CvtChoice0x01to0x03, CvtChoice0x03to0x04, choice);
}

void CvtChoiceSet0x01to0x02(const tWCHOICESET0x01_tag& old, tWCHOICESET0x02_tag& set)
{
    defaultChoiceSet0x02(set);
    CarryFields(set, old, Set1To2);
}

void CvtTemplateRecord0x01to0x02(const tWTEMPLATERECORD0x01_tag& old, tWTEMPLATERECORD0x02_tag& record)
{
    defaultTemplateRecord0x02(record);
    CarryFields(record, old, TemplateAroundItsChoice);
    CvtChoice0x03to0x04(old.Choice, record.Choice);
}
