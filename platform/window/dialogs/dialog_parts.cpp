/*
 * Makes the controls that a dialog resource describes and links them with each other. Make creates
 * the objects of one item once and records them in Made under the item's address, so the items
 * must not move while the dialog lives. Find makes single items on demand, MakeAll the rest, and
 * puts the children in resource order. When the widgets exist, Connect moves them onto tab pages,
 * ties labels to fields and groups the radio buttons. For another run of the same dialog, Renew
 * drops the old pages and applies the settings of each kind again.
 */
#include "platform/window/dialogs/dialog_parts.h"

#include "platform/qt/control.h"
#include "platform/qt/tab_pane.h"

#include <QButtonGroup>
#include <QFrame>
#include <QLabel>
#include <QRadioButton>

#include <algorithm>

using resource::DialogItem;
using Kind = DialogItem::Kind;

namespace {

// A thin line across.
class Divider : public TControl
{
public:
    using TControl::TControl;

protected:
    QWidget* NewWidget() override
    {
        auto* line = new Host<QFrame>(*this);
        line->setFrameShape(QFrame::HLine);
        line->setFrameShadow(QFrame::Sunken);
        return line;
    }
};

// Keeps a place; shows nothing.
class Placeholder : public TControl
{
public:
    using TControl::TControl;

protected:
    QWidget* NewWidget() override { return new Host<QWidget>(*this); }
};

// The new control becomes a child of the dialog, which is how ChildWithId finds it later.
TControl* NewControl(TWindow& dialog, const DialogItem& item)
{
    switch (item.What) {
    case Kind::Text:
    case Kind::Picture:
        return new TStatic(&dialog, item.Id);
    case Kind::Line:
        return new Divider(&dialog, item.Id);
    case Kind::Button:
        return new TButton(&dialog, item.Id);
    case Kind::Check:
        return new TCheckBox(&dialog, item.Id);
    case Kind::Radio:
        return new TRadioButton(&dialog, item.Id);
    case Kind::Edit:
        return new TEdit(&dialog, item.Id, item.Limit);
    case Kind::Combo:
        return new TComboBox(&dialog, item.Id);
    case Kind::List:
        return new TListBox(&dialog, item.Id);
    case Kind::Tree:
        return new TTreeWindow(&dialog, item.Id);
    case Kind::Slider:
        return new TSlider(&dialog, item.Id);
    case Kind::Gauge:
        return new TGauge(&dialog, item.Id);
    case Kind::ScrollBar:
        return new TScrollBar(&dialog, item.Id, ScrollBar::Horizontal);
    case Kind::Tabs:
        return new TTabControl(&dialog, item.Id);
    case Kind::Group:
        return new TGroupBox(&dialog, item.Id);
    case Kind::Place:
        return new Placeholder(&dialog, item.Id);
    // Rows and tabs, among others, have no control; MakeControl then returns an empty handle.
    default:
        return nullptr;
    }
}

TextAlign AlignOf(const DialogItem& item)
{
    // Right wins when both are set.
    return item.Right ? TextAlign::Right : item.Center ? TextAlign::Center : TextAlign::Left;
}

void Apply(const DialogItem& item, TStatic& text)
{
    text.SetAlign(AlignOf(item));
    if (item.Picture)
        text.SetPicture(item.Picture);
    if (item.Bold) {
        // Changes a copy of the control's own font, so family and size stay.
        QFont font = text.Widget()->font();
        font.setBold(true);
        text.Widget()->setFont(font);
    }
}

void Apply(const DialogItem& item, TEdit& edit)
{
    edit.SetManyLines(item.Lines > 1);
    // A limit of 0 means none was given, and the field keeps what it has.
    if (item.Limit)
        edit.SetLimit(item.Limit);
    edit.SetReadOnly(item.ReadOnly);
    edit.SetPassword(item.Password);
}

void Apply(const DialogItem& item, TTabControl& tabs)
{
    for (const DialogItem& tab : item.Items)
        tabs.Add(tab.Text);
}

// Runs the settings if the window is of this kind and tells whether it was, so that calls can be
// chained with ||.
template <class Control, class Settings>
bool ApplyTo(TWindow& window, const Settings& settings)
{
    auto* control = dynamic_cast<Control*>(&window);
    if (control)
        settings(*control);
    return control != nullptr;
}

// The settings that only one kind of control has.
void ApplyOwn(const DialogItem& item, TWindow& window)
{
    // The chain stops at the first kind that fits; its final value is not used.
    ApplyTo<TStatic>(window, [&](TStatic& text) { Apply(item, text); }) ||
        ApplyTo<TEdit>(window, [&](TEdit& edit) { Apply(item, edit); }) ||
        ApplyTo<TTabControl>(window, [&](TTabControl& tabs) { Apply(item, tabs); }) ||
        ApplyTo<TButton>(window,
                         [&](TButton& button) {
                             if (item.Picture)
                                 button.SetPicture(item.Picture);
                         }) ||
        ApplyTo<TCheckBox>(window,
                           [&](TCheckBox& box) {
                               box.SetThreeState(item.ThreeState);
                               box.SetCheck(item.Checked ? CheckState::Checked : CheckState::Unchecked);
                           }) ||
        ApplyTo<TRadioButton>(window, [&](TRadioButton& radio) { item.Checked ? radio.Check() : void(); }) ||
        ApplyTo<TComboBox>(window, [&](TComboBox& combo) { item.Editable ? combo.SetEditable() : void(); }) ||
        ApplyTo<TListBox>(window,
                          [&](TListBox& list) {
                              if (item.Many)
                                  list.SetManySelect(true);
                              if (item.ReadOnly)
                                  list.SetReadOnly();
                          }) ||
        ApplyTo<TSlider>(window, [&](TSlider& slider) { slider.SetRange(item.Low, item.High); }) ||
        ApplyTo<TGauge>(window, [&](TGauge& gauge) { gauge.SetRange(item.Low, item.High); });
    // Stands outside the chain so that a control which has already matched there can be sorted
    // too.
    ApplyTo<TListControl>(window, [&](TListControl& list) { item.Sorted ? list.SetSorted(true) : void(); });
}

void ApplySettings(const DialogItem& item, TWindow& window)
{
    // The text of a field belongs to its label, which MakeLabel sets. A title that the program has
    // given is kept.
    if (!item.IsField() && window.Title().empty())
        window.SetTitle(item.Text);
    // Nothing is switched on here, so a control that the program disabled or hid earlier stays
    // that way.
    if (item.Disabled)
        window.Enable(false);
    if (item.Hidden)
        window.Hide();
    if (item.Sunken)
        window.ChangeStyle(WindowStyle::None, WindowStyle::SunkenEdge);
    ApplyOwn(item, window);
}

// A label without a number of its own hides and greys with its field.
class Follower : public QObject
{
public:
    // The label owns the filter, so it goes with the label, and Qt then takes it off the field.
    Follower(QWidget& field, QWidget& label) : QObject(&label), Label(label)
    {
        field.installEventFilter(this);
        // The dialog is still hidden at this point, so isVisible would be false for each field;
        // isHidden tells whether the field itself was hidden.
        label.setVisible(!field.isHidden());
        label.setEnabled(field.isEnabled());
    }
    bool eventFilter(QObject* field, QEvent* event) override
    {
        auto* widget = static_cast<QWidget*>(field);
        // These two events tell of the field's own state. Plain show and hide events also come
        // when the whole dialog or a tab page appears or goes, and the label must not react to
        // those.
        if (event->type() == QEvent::ShowToParent || event->type() == QEvent::HideToParent)
            Label.setVisible(event->type() == QEvent::ShowToParent);
        else if (event->type() == QEvent::EnabledChange)
            Label.setEnabled(widget->isEnabled());
        // The field still gets the event.
        return false;
    }

private:
    QWidget& Label;
};

const DialogItem* FindItem(const std::vector<DialogItem>& items, uint32_t id)
{
    for (const DialogItem& item : items) {
        // The number of a label or of arrows leads to the item that they belong to. Items without
        // them carry 0 there, so a search for 0 would hit the wrong item; Find keeps it out.
        if (item.Id == id || item.LabelId == id || item.Spin == id)
            return &item;
        if (const DialogItem* inner = FindItem(item.Items, id))
            return inner;
    }
    return nullptr;
}

} // namespace

TWindow* DialogParts::Find(uint32_t id)
{
    if (const DialogItem* item = id ? FindItem(Text.Items, id) : nullptr)
        Make(*item);
    // Asked even when no item has the number, so children that the program added itself are found
    // too.
    return Dialog.ChildWithId(id);
}

DialogParts::Part DialogParts::Of(const Item& item) const
{
    auto made = Made.find(&item);
    if (made == Made.end())
        return {};
    // Handles are resolved anew at each call: a window that is gone or has got another parent
    // counts as missing.
    auto own = [this](TWindowHandle handle) {
        TWindow* window = TWindow::FromHandle(handle);
        return window && window->Parent() == &Dialog ? window : nullptr;
    };
    const Handles& handles = made->second;
    return {own(handles.Control), own(handles.Label), own(handles.Arrows), handles.Page};
}

TWindowHandle DialogParts::MakeLabel(const Item& item)
{
    // Fields and rows have their text beside them; for other kinds it is the control's own title.
    if (item.Text.empty() || (!item.IsField() && item.What != Kind::Row))
        return {};
    TWindow* label = item.LabelId ? Dialog.ChildWithId(item.LabelId) : nullptr;
    if (!label)
        label = new TStatic(&Dialog, item.LabelId);
    if (label->Title().empty())
        label->SetTitle(item.Text);
    return label->Handle();
}

TWindowHandle DialogParts::MakeControl(const Item& item)
{
    // An object that the program has already made with this number is used instead of a new one,
    // as with a TEdit member of a derived dialog. It gets the settings of the resource all the
    // same.
    TWindow* control = item.Id ? Dialog.ChildWithId(item.Id) : nullptr;
    if (!control)
        control = NewControl(Dialog, item);
    if (!control)
        return {};
    ApplySettings(item, *control);
    return control->Handle();
}

TWindowHandle DialogParts::MakeArrows(const Item& item, TEdit* buddy)
{
    if (!item.Spin)
        return {};
    auto* arrows = dynamic_cast<TUpDown*>(Dialog.ChildWithId(item.Spin));
    if (!arrows) {
        arrows = new TUpDown(&Dialog, item.Spin, buddy);
        // Only new arrows get the range of the resource; those that the program made keep their
        // own.
        arrows->SetRange(item.Low, item.High);
    }
    arrows->SetBuddy(buddy);
    return arrows->Handle();
}

void DialogParts::Make(const Item& item)
{
    // Later calls return here, so settings are not applied twice over the program's changes. It
    // also means that an object added with the same number after this is not taken up.
    auto [made, isNew] = Made.try_emplace(&item);
    if (!isNew)
        return;
    Handles& handles = made->second;
    handles.Label = MakeLabel(item);
    handles.Control = MakeControl(item);
    // Comes last, because the arrows need the edit field made just before.
    handles.Arrows = MakeArrows(item, TWindow::FromHandle<TEdit>(handles.Control));
}

void DialogParts::Renew()
{
    for (auto& [item, handles] : Made) {
        // The page was a child of the old widgets and went with them.
        handles.Page = nullptr;
        Part part = Of(*item);
        // ApplyOwn rather than ApplySettings: title, disabled and hidden are left as the program
        // last had them.
        if (part.Control)
            ApplyOwn(*item, *part.Control);
        if (part.Arrows)
            static_cast<TUpDown*>(part.Arrows)->SetBuddy(dynamic_cast<TEdit*>(part.Control));
    }
}

void DialogParts::Collect(const std::vector<Item>& items, std::vector<TWindow*>& order)
{
    for (const Item& item : items) {
        Make(item);
        for (TWindow* window : Of(item).Windows()) {
            if (window)
                order.push_back(window);
        }
        // What an item contains follows directly after it, before its next neighbour.
        Collect(item.Items, order);
    }
}

void DialogParts::MakeAll()
{
    std::vector<TWindow*> order;
    Collect(Text.Items, order);
    // Children that the resource does not know keep their order and go to the end, so none is lost
    // when the list is replaced.
    for (TWindow* child : Dialog.Children()) {
        if (std::find(order.begin(), order.end(), child) == order.end())
            order.push_back(child);
    }
    // Find may have made controls in a different order; this puts them back into that of the
    // resource, on which FocusFirst relies.
    Dialog.Data().Children = order;
}

void DialogParts::Connect()
{
    QWidget& client = *host::Client(Dialog);
    Connect(Text.Items, client);
    // The client owns the groups, so they go with the widgets and each run makes new ones.
    Group(Text.Items, *new QButtonGroup(&client));
}

void DialogParts::Connect(const std::vector<Item>& items, QWidget& around)
{
    for (const Item& item : items) {
        Part part = Of(item);
        MoveInto(around, part);
        if (part.Label && part.Control) {
            auto* label = static_cast<QLabel*>(host::Outer(*part.Label));
            // The underlined letter of the label then leads to the field.
            label->setBuddy(host::Client(*part.Control));
            // A label with a number is left to the program, which can hide or disable it by that
            // number.
            if (!item.LabelId)
                new Follower(*host::Outer(*part.Control), *label);
        }
        QWidget* page = item.What == Kind::Tab ? new QWidget(&around) : nullptr;
        Made[&item].Page = page;
        // The items of a tab go onto its page; those of other containers stay on the same widget
        // as the container.
        Connect(item.Items, page ? *page : around);
        if (item.What == Kind::Row && part.Label && !item.Items.empty()) {
            if (TWindow* first = Of(item.Items.front()).Control) // the letter of a row's label leads there
                static_cast<QLabel*>(host::Outer(*part.Label))->setBuddy(host::Client(*first));
        }
        // After the call for the inner items, which has made the pages.
        if (item.What == Kind::Tabs)
            TurnPages(item);
    }
}

// What belongs to a tab lies on its page.
void DialogParts::MoveInto(QWidget& around, const Part& part)
{
    for (TWindow* window : part.Windows()) {
        QWidget* widget = window ? host::Outer(*window) : nullptr;
        if (!widget || widget->parentWidget() == &around)
            continue;
        // Qt hides a widget when its parent changes, so its state is read before and restored
        // after.
        bool hidden = widget->isHidden();
        widget->setParent(&around);
        widget->setVisible(!hidden);
    }
}

// The page of the chosen tab is seen, whoever chose it.
void DialogParts::TurnPages(const Item& tabs)
{
    std::vector<QWidget*> pages;
    for (const Item& tab : tabs.Items)
        pages.push_back(Made[&tab].Page);
    QTabBar* bar = host::WidgetOf<TabPane>(static_cast<TTabControl&>(*Of(tabs).Control)).Bar;
    auto show = [pages](int chosen) {
        for (int i = 0; i < int(pages.size()); i++)
            pages[size_t(i)]->setVisible(i == chosen);
    };
    // The first page is the context, so the connection ends when the pages go.
    QObject::connect(bar, &QTabBar::currentChanged, pages.front(), show);
    // The signal comes only on a change, so the pages have to be set once by hand. With no current
    // tab the index is -1 and each page is hidden.
    show(bar->currentIndex());
}

// The radio buttons of a frame or column are one group, also those that stand in rows.
void DialogParts::Group(const std::vector<Item>& items, QButtonGroup& group)
{
    for (const Item& item : items) {
        if (auto* radio = dynamic_cast<TRadioButton*>(Of(item).Control))
            group.addButton(&host::WidgetOf<QRadioButton>(*radio));
        // A frame with two rows of two radio buttons gets one group of four, because rows pass on
        // the group they are in; other items start a new one for what they contain.
        Group(item.Items, item.What == Kind::Row ? group : *new QButtonGroup(group.parent()));
    }
}
