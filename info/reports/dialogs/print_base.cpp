/*
 * Stores a page of the print set-up into the shared settings when it is left, and finds the names
 * by which selected elements are shown.
 */
#include "info/reports/dialogs/print_base.h"

namespace text {
constexpr uint32_t PrintSetUp = 20081;
}

PrintBaseDlg::PrintBaseDlg(TWindow* parent, PrintSettings& settings)
    : ZTPropertySheet(parent, text::PrintSetUp,
                      {.HelpButton = true, .ApplyButton = false, .HelpId = dialog::PrintWhat}),
      Settings(settings)
{
}

PrintBasePage::PrintBasePage(PrintBaseDlg& sheet, uint32_t templateId)
    : ZTPropertyPage(sheet, templateId), Settings(sheet.Settings)
{
}

bool PrintBasePage::KillActive(TNotify& notify)
{
    // Asked before saving, so that what a page turns down does not reach the settings.
    if (!CanSaveSettings())
        return false;
    SaveSettings();
    return ZTPropertyPage::KillActive(notify);
}

std::vector<std::string> NamesOf(const PrintSettings& settings, const Rotations& elements)
{
    TextRecordContainer texts;
    // The texts are fetched once for the whole list, by the kind of its first element, so a list
    // must not mix group and stem contexts.
    if (!elements.empty() && elements.front().IsGroupContext())
        texts = settings.GetGroupText(elements);
    else if (!elements.empty() && elements.front().IsStemContext())
        texts = settings.GetStemText(elements);

    std::vector<std::string> names;
    for (const RotationDesc& element : elements) {
        const auto [id, subGroup] = KeyOf(element);
        // Added before any look-up, so that an element without a name still takes its place and
        // the names match the elements by index.
        std::string& name = names.emplace_back();
        if (element.IsGroupContext())
            texts.GetSubGrpText(name, id, subGroup);
        else if (element.IsStemContext())
            texts.GetText(name, uint32_t(id));
        else if (tWPICKEMNAME_tag entry; element.GetPickemName(entry))
            name = entry.Name;
        else if (tWPARTICIPANT0x02_tag participant; element.GetParticipant(participant))
            name = participant.Name;
        else if (tWSUBSETNAME0x02_tag subset; element.GetSubsetName(subset))
            name = subset.Name;
        std::ranges::replace(name, '\n', ' ');
    }
    return names;
}
