#pragma once
// The windows of a dialog's resource: those that the program made with the number of a control, and the others, which
// are made here.

#include "platform/resource/dialog_text.h"
#include "platform/window/controls/controls.h"

#include <array>
#include <unordered_map>

class DialogParts
{
public:
    // Null for what the item has not, and for what the program has freed or handed to another window.
    struct Part
    {
        TWindow* Control = nullptr;
        TWindow* Label = nullptr;
        TWindow* Arrows = nullptr;
        QWidget* Page = nullptr; // of a tab
        std::array<TWindow*, 3> Windows() const { return {Label, Control, Arrows}; }
    };

    DialogParts(TWindow& dialog, const resource::DialogText& text) : Dialog(dialog), Text(text) {}

    TWindow* Find(uint32_t id); // made when it is first asked for; null for a number that the resource lacks
    void Renew();               // the widgets have gone: tells the new ones what the resource says
    void MakeAll();             // in the order of the resource, which is the tab order
    void Connect();             // once they have their widgets: labels, groups of radio buttons, pages
    Part Of(const resource::DialogItem& item) const;

private:
    using Item = resource::DialogItem;

    void Make(const Item& item);
    TWindowHandle MakeLabel(const Item& item);
    TWindowHandle MakeControl(const Item& item);
    TWindowHandle MakeArrows(const Item& item, TEdit* buddy);
    void MoveInto(QWidget& around, const Part& part);
    void Collect(const std::vector<Item>& items, std::vector<TWindow*>& order);
    void Connect(const std::vector<Item>& items, QWidget& around);
    void TurnPages(const Item& tabs);
    void Group(const std::vector<Item>& items, class QButtonGroup& group);

    TWindow& Dialog;
    const resource::DialogText& Text;
    struct Handles
    {
        TWindowHandle Control{}, Label{}, Arrows{};
        QWidget* Page = nullptr;
    };
    std::unordered_map<const Item*, Handles> Made;
};
