#pragma once
// What the pages for colours and for fonts share: a person picks a screen or a cluster, then one of its elements or all
// of them.

#include "info/settings/look_feel/look_feel_page.h"

class LAFColorFont : public LAFPage
{
public:
    LAFColorFont(MtgLAFPropDlg& sheet, uint32_t templateId, const LookPart& part, uint32_t toolHelpId, ElementKind kind,
                 uint32_t selectorId);

    void SetupWindow() override;
    void EvCommand(uint32_t id, int code) override;

protected:
    void TransferToControls() override;
    virtual void ShowCurrent() = 0;

    const std::vector<uint8_t>& Chosen() const; // the elements that a change goes to
    bool AllFontsChosen() const;                // then only their face can be changed

    // The value that all chosen elements have, if they agree.
    template <class Get>
    auto Common(Get valueOf) const -> std::optional<decltype(valueOf(0))>
    {
        const std::vector<uint8_t>& chosen = Chosen();
        auto differs = [&](int element) { return valueOf(element) != valueOf(chosen.front()); };
        if (chosen.empty() || std::ranges::any_of(chosen, differs))
            return std::nullopt;
        return valueOf(chosen.front());
    }

private:
    struct Entry
    {
        std::string Name;
        std::vector<uint8_t> Elements;
    };

    bool ByCluster() const;
    void FillSelector(int select);
    void FillElements(int select);
    std::vector<Entry> EntriesOfChoice();

    const ElementKind Kind;
    TComboBox Selector, Elements;
    std::vector<Entry> Entries;
};
