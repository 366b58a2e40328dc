/*
 * Turns a dialog description into a window, runs it and hands back a result. Execute and Create
 * both go through CreateHidden, which leads to SetupWindow: there Parts makes the controls, the
 * layout is hung on the client and Grow finds the first size. The window shows after that, so it
 * is not seen half filled. A modal run waits in a loop on Execute's stack; Destroy and
 * CleanupWindow end it through Dialog->Loop, and the answer lies in Dialog->Result. Commands, keys
 * and the frame's close button come in through Find. Calls by control number go to Parts, which
 * makes a missing control on demand.
 */
#include "platform/window/dialogs/dialog.h"

#include "platform/qt/control.h"
#include "platform/qt/dialog_layout.h"
#include "platform/qt/painter.h"
#include "platform/qt/plain.h"
#include "platform/resource/contents.h"
#include "platform/window/application.h"
#include "platform/window/dialogs/dialog_parts.h"

#include <QAbstractButton>
#include <QApplication>
#include <QLineEdit>
#include <QPushButton>
#include <QScreen>

struct TDialog::DialogImpl
{
    // Parts is built from the member Text, not from the parameter, which has been moved from by
    // then. That needs Text declared before Parts.
    DialogImpl(TWindow& dialog, resource::DialogText text) : Text(std::move(text)), Parts(dialog, Text) {}

    resource::DialogText Text;
    DialogParts Parts;
    QPointer<DialogLayout> Layout; // goes with the widgets
    QSize Given;                   // the size that the layout asked for
    QPoint Centered;               // where it was put
    // Set by the first activation after each creation, so that Find fits the frame to the screen
    // once.
    bool Settled = false;
    uint32_t DefaultButton = 0, ClosingButton = control::Cancel;
    std::vector<std::pair<uint32_t, TWindowHandle>> Placed; // windows over their placeholders
    // Points to a local of Execute while its loop runs, and is null at other times.
    TModalLoop* Loop = nullptr;
    bool Modal = false;
    int Result = 0;
};

namespace {

// The given module wins, then the parent's. The application's is asked only when there is no
// parent, so a parent without a module gives an empty text.
resource::DialogText TextOf(TWindow* parent, TModule* module, uint32_t id)
{
    if (!module && parent)
        module = parent->Module();
    else if (!module && TApplication::Current())
        module = TApplication::Current()->Module();
    return module ? module->Data().Dialog(id) : resource::DialogText();
}

enum class Default
{
    Button, // that Enter presses
    Focus
};

// Searches depth first: what lies inside an item comes before that item's later neighbours. 0
// means that nothing was found.
uint32_t DefaultOf(const std::vector<resource::DialogItem>& items, Default which)
{
    for (const resource::DialogItem& item : items) {
        bool button = item.What == resource::DialogItem::Kind::Button;
        // For Focus the right side is false, so a marked edit field matches and a marked button
        // does not; for Button it is the other way round.
        if (item.Default && button == (which == Default::Button))
            return item.Id;
        if (uint32_t inner = DefaultOf(item.Items, which))
            return inner;
    }
    return 0;
}

bool CanTakeFocus(const TWindow& control)
{
    return control.IsShown() && control.IsEnabled() && Has(control.Style(), WindowStyle::TabStop) &&
           host::Client(control)->focusPolicy() != Qt::NoFocus;
}

// Room for the whole title, which many desktops write larger and in bold, and for the icon and the buttons beside it.
int TitleWidth(const QWidget& outer)
{
    QFont font = outer.font();
    font.setBold(true);
    QFontMetrics metrics(font);
    // A title 200 wide in a font 16 high gives 200 * 11 / 10 + 8 * 16 = 348.
    return metrics.horizontalAdvance(outer.windowTitle()) * 11 / 10 + 8 * metrics.height();
}

// Closed once, it is made anew.
void Revive(TWindow& window)
{
    window.Data().Closing = false;
    for (TWindow* child : window.Children())
        Revive(*child);
}

} // namespace

TDialog::TDialog(TWindow* parent, uint32_t templateId, TModule* module)
    : TDialog(parent, TextOf(parent, module, templateId), module)
{
}

TDialog::TDialog(TWindow* parent, resource::DialogText content, TModule* module) : TWindow(parent, {}, module)
{
    Dialog = std::make_unique<DialogImpl>(*this, std::move(content));
    const resource::DialogText& text = Dialog->Text;
    Data().Title = text.Title;
    Dialog->DefaultButton = DefaultOf(text.Items, Default::Button);
    // Without a marked button, Enter presses OK if the resource has one; otherwise the number
    // stays 0.
    if (!Dialog->DefaultButton && text.Find(control::Ok))
        Dialog->DefaultButton = control::Ok;
    SetId(text.Id);
    // Visible is a wish at this point: CreateHidden takes it off again, and Create reads it
    // beforehand to know whether to show the window.
    if (!text.Panel)
        SetStyle(WindowStyle::Visible | WindowStyle::Caption | WindowStyle::SystemMenu |
                 (text.Sizable ? WindowStyle::ThickFrame | WindowStyle::MaximizeBox : WindowStyle::None));
}

TDialog::~TDialog()
{
    // The layout is also the context of the connections made in SetupWindow, whose lambdas hold
    // `this`; deleting it cuts them while the dialog is still whole.
    delete Dialog->Layout; // the widgets go a moment later
}

uint32_t TDialog::TemplateId() const
{
    return Dialog->Text.Id;
}

bool TDialog::IsModal() const
{
    return Dialog->Modal;
}

// Life.

int TDialog::Execute()
{
    if (!TemplateId())
        return -1;
    // On a second run the old widgets go, but the window objects stay and get new ones. Given is
    // emptied as well, or the size of the new widget could pass for one that the program chose.
    if (IsCreated()) {
        delete Data().Outer;
        Dialog->Given = {};
        Revive(*this);
        Dialog->Parts.Renew();
    }
    Dialog->Modal = true;
    // The answer if the loop is ended from CleanupWindow without a Destroy of its own.
    Dialog->Result = control::Cancel;
    if (!CreateHidden())
        return -1;
    // The set-up may already have closed the dialog. Then there is no loop, and the result given
    // to Destroy is returned.
    if (!IsClosing()) {
        TModalLoop loop(this);
        Dialog->Loop = &loop;
        Show();
        loop.Run();
        // Cleared before the loop goes out of scope, so that a later Destroy or CleanupWindow does
        // not reach for it.
        Dialog->Loop = nullptr;
        // After a normal close Closing is already set, so this call changes nothing and the result
        // stands.
        Destroy(control::Cancel); // when the program ends
    }
    return Dialog->Result;
}

bool TDialog::Create()
{
    if (IsCreated())
        return true;
    // Read first, because CreateHidden removes the style.
    bool shown = Has(Style(), WindowStyle::Visible);
    if (!TemplateId() || !CreateHidden())
        return false;
    if (shown && !IsClosing())
        Show(ShowAs::Normal);
    return true;
}

bool TDialog::CreateHidden()
{
    Dialog->Settled = false;
    // Keeps the base class from showing the window before it is filled and has its size.
    ChangeStyle(WindowStyle::Visible, WindowStyle::None);
    if (!TWindow::Create())
        return false;
    // SetupWindow has called this already, but an override may go on to fill controls after
    // calling the base.
    Grow(); // for what the set-up has filled in
    // A panel leaves the focus to the window around it.
    if (IsOwnWindow(Style()))
        FocusFirst();
    return true;
}

void TDialog::SetupWindow()
{
    // The order matters: the base set-up needs the complete list of children, and Connect works on
    // their widgets, which it moves and links.
    Dialog->Parts.MakeAll();
    TWindow::SetupWindow();
    Dialog->Parts.Connect();

    Dialog->Layout = new DialogLayout(*host::Client(*this), Dialog->Text, [this](const resource::DialogItem& item) {
        DialogParts::Part part = Dialog->Parts.Of(item);
        auto widget = [](TWindow* window) { return window ? host::Outer(*window) : nullptr; };
        // A tab has no control of its own; the layout gets its page instead.
        return DialogLayout::Widgets{part.Page ? part.Page : widget(part.Control), widget(part.Label),
                                     widget(part.Arrows)};
    });
    Dialog->Layout->Wanted = [this] { Grow(); };
    Dialog->Layout->Arranged = [this] { Arranged(); };
    if (!IsOwnWindow(Style()))
        host::Client(*this)->setAttribute(Qt::WA_OpaquePaintEvent, false);
    // Remembering the present position makes Replace take the dialog for unmoved, so the first
    // Grow centres it. If the program moves it later, the two differ and it stays there.
    Dialog->Centered = host::Outer(*this)->pos();
    Grow();
    MarkDefault();
    QObject::connect(qApp, &QApplication::focusChanged, Dialog->Layout, [this] { MarkDefault(); });
    // A projector may make the screen smaller while it is open.
    QObject::connect(host::Outer(*this)->screen(), &QScreen::availableGeometryChanged, Dialog->Layout,
                     [this] { KeepOnScreen(); });
}

// Makes room for the content, unless the program chose the size itself. What is seen only grows.
void TDialog::Grow()
{
    QWidget* outer = host::Outer(*this);
    if (!Dialog->Layout)
        return;
    bool own = IsOwnWindow(Style());
    // Given holds what Grow set last, so a different size now came from elsewhere: 300 x 200 given
    // and 400 x 200 found means chosen.
    bool chosen = Dialog->Given.isValid() && Dialog->Given != outer->size();
    // A panel that has been placed keeps its size, and so does a fixed dialog whose size was
    // chosen. A sizable one is still widened to what its content needs.
    if ((own || !Data().Placed) && (!chosen || Dialog->Text.Sizable)) {
        QSize least = Dialog->Layout->Needed();
        if (own)
            least = least.expandedTo({TitleWidth(*outer), 0});
        // With 320 x 180 needed and 400 x 150 on the screen the result is 400 x 180: neither side
        // shrinks.
        QSize size = chosen || outer->isVisible() ? least.expandedTo(outer->size()) : least;
        // Taken before the resize, since Replace compares the old edges with the new ones.
        QPoint corner = outer->frameGeometry().bottomRight();
        if (own)
            outer->setMinimumSize(least);
        Dialog->Text.Sizable || !own ? outer->resize(size) : outer->setFixedSize(size);
        static_cast<OuterWidget*>(outer)->LayOut(); // the toolkit waits with it until the window shows
        // Read back rather than copied from `size`, so that a limit applied by the toolkit does
        // not look like a choice next time.
        Dialog->Given = outer->size();
        if (own)
            Replace(corner.x(), corner.y());
    }
    // Needed even when the size stays, because the content may have changed.
    Dialog->Layout->Arrange();
}

void TDialog::KeepOnScreen()
{
    QWidget* outer = host::Outer(*this);
    if (!IsOwnWindow(Style()))
        return;
    TRect work = screen::WorkArea(), place = Bounds();
    // On a work area from 0 to 1024, a dialog 300 wide at 900 goes to 724. One 1200 wide would get
    // -176, and the outer max brings it back to 0: the left and top edges win when it does not
    // fit.
    int left = std::max(work.left, std::min(place.left, work.right - place.Width()));
    int top = std::max(work.top, std::min(place.top, work.bottom - place.Height()));
    if (left != place.left || top != place.top)
        outer->move(left, top);
}

// After a change of size: in the middle again, or where the program has put it, a corner of the screen among them.
void TDialog::Replace(int right, int bottom)
{
    QWidget* outer = host::Outer(*this);
    // Still hidden and where Center left it, so it may be centred anew for its new size.
    if (Dialog->Centered == outer->pos() && !outer->isVisible()) {
        Center();
        return;
    }
    TRect work = screen::WorkArea();
    // Qt's right edge is the last pixel inside, hence the + 1. With the work area ending at 1920,
    // an edge at 1919 touches it; if it grows to 1999, the dialog moves 80 to the left. Away from
    // the border the top left corner stays.
    int overX = right + 1 >= work.right ? outer->frameGeometry().right() - right : 0;
    int overY = bottom + 1 >= work.bottom ? outer->frameGeometry().bottom() - bottom : 0;
    if (overX || overY)
        outer->move(outer->pos() - QPoint(overX, overY));
}

void TDialog::Arranged()
{
    // Windows are kept by handle, so one that no longer exists is skipped. PlaceOver has made sure
    // that the placeholder is there.
    for (auto& [placeholder, handle] : Dialog->Placed) {
        if (TWindow* window = TWindow::FromHandle(handle))
            window->SetBounds(Item(placeholder)->Bounds());
    }
}

TSize TDialog::NeededSize() const
{
    // Before creation a hidden plain dialog is built from the same text and measured. What a
    // derived class fills in during its set-up is not counted.
    if (!Dialog->Layout) {
        TDialog sample(nullptr, Dialog->Text, Module());
        return sample.CreateHidden() ? sample.NeededSize() : TSize();
    }
    QSize needed = Dialog->Layout->Needed();
    return {needed.width(), needed.height()};
}

// Over the window that it belongs to, and on the screen whole.
void TDialog::Center()
{
    QWidget* outer = host::Outer(*this);
    QWidget* owner = outer->parentWidget();
    TRect over = owner && owner->isVisible() ? FromQt(owner->window()->frameGeometry()) : screen::WorkArea();
    TRect work = screen::WorkArea();
    TSize size = Bounds().Size();
    // An owner from 100 to 900 and a width of 400 give (100 + 900 - 400) / 2 = 300. The inner max
    // keeps the upper limit from falling below the lower one, which std::clamp does not allow.
    int left = std::clamp((over.left + over.right - size.cx) / 2, work.left, std::max(work.left, work.right - size.cx));
    int top = std::clamp((over.top + over.bottom - size.cy) / 2, work.top, std::max(work.top, work.bottom - size.cy));
    outer->move(left, top);
    // Read back after the move, for Replace compares it with pos().
    Dialog->Centered = outer->pos();
}

void TDialog::CloseWindow(int result)
{
    if (!IsClosing() && CanClose())
        Destroy(result);
}

// A dialog that runs is its caller's; any other goes like every window.
void TDialog::Destroy(int result)
{
    if (!Dialog->Modal) {
        TWindow::Destroy(result);
        return;
    }
    // The first result counts. Hide and CleanupWindow below may lead back here, and that call must
    // end at once.
    if (std::exchange(Data().Closing, true))
        return;
    Dialog->Result = result;
    if (Dialog->Loop)
        Dialog->Loop->End(result); // once this handler is done
    Hide();
    CleanupWindow();
}

// Comes here, too, when the window that it belongs to closes: its caller must not wait for ever.
void TDialog::CleanupWindow()
{
    // After Destroy the result is already stored; otherwise it is still the Cancel that Execute
    // began with.
    if (Dialog->Loop)
        Dialog->Loop->End(Dialog->Result);
    Hide();
    TWindow::CleanupWindow();
}

// Commands and keys.

bool TDialog::Find(TMessage& message)
{
    using Self = TDialog;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvClose>(msg::Close),
        OnMessage<Self, &Self::EvKeyLeft>(msg::KeyLeft),
        OnCommand<Self, &Self::CmOk>(control::Ok),
        OnCommand<Self, &Self::CmCancel>(control::Cancel),
    };
    // What a panel does not answer goes on to the window around it, whose ground shows through.
    if (!IsOwnWindow(Style())) {
        // Saying that the ground is answered leaves it unpainted.
        bool ground = message.What == TMessage::Kind::Message && message.Id == msg::EraseBackground;
        return (ground && !Data().Background) || TWindow::Find(message);
    }
    if (Answer(table, *this, message))
        return true;

    // The desktop tells how wide its frame is only once the window shows.
    if (message.What == TMessage::Kind::Message && message.Id == msg::Activate && message.Param1 &&
        !std::exchange(Dialog->Settled, true))
        KeepOnScreen();
    bool press = message.What == TMessage::Kind::Command;
    // A click is left out of the notices because EvCommand gets presses as commands, with code 0.
    bool notice = message.What == TMessage::Kind::Notice && message.Code != notice::Clicked;
    if (!press && !notice)
        return TWindow::Find(message);
    // A probe asks only whether there is an answer, so the handler must not run.
    if (!message.Probe)
        EvCommand(message.Id, press ? 0 : message.Code);
    return true;
}

void TDialog::CmOk()
{
    CloseWindow(control::Ok);
}

void TDialog::CmCancel()
{
    // Unlike CmOk this goes past CanClose, so bad input can't hold the person in the dialog.
    Destroy(control::Cancel);
}

void TDialog::EvCommand(uint32_t id, int code)
{
    // Yes closes with 6, while Help, 9, leaves the dialog open. CanClose is not asked here either.
    if (code == 0 && id >= control::Ok && id <= control::Close)
        Destroy(int(id));
}

// Where Cancel can't be pressed, neither can the frame's close button.
void TDialog::EvClose()
{
    TWindow* button = Item(Dialog->ClosingButton);
    // A missing button does not block closing: the command is sent all the same. Only one that is
    // hidden or disabled does.
    if (!button || (button->IsShown() && button->IsEnabled()))
        SendCommand(Dialog->ClosingButton);
}

// Where no text is written, the underlined letter of a button needs no Alt.
static bool PressByLetter(QWidget& window, int key)
{
    for (auto* button : window.findChildren<QAbstractButton*>()) {
        // For "&Yes" Qt answers Alt+Y; key() drops the Alt and leaves the code of 'Y', which is
        // what a letter key brings.
        QKeySequence letter = QKeySequence::mnemonic(button->text());
        if (letter.isEmpty() || letter[0].key() != key || !button->isVisible() || !button->isEnabled())
            continue;
        button->setFocus();
        button->click();
        // Leaves at once, since the click may have closed the dialog.
        return true;
    }
    return false;
}

bool TDialog::EvKeyLeft(TKeyEvent& event)
{
    // A key held down counts once, so it does not press button after button.
    if (event.Ctrl || event.Alt || event.Shift || event.Repeated)
        return false;
    if (event.Key >= 'A' && event.Key <= 'Z')
        return PressByLetter(*host::Outer(*this), event.Key);
    TButton* button = nullptr;
    if (event.Key == key::Escape)
        button = dynamic_cast<TButton*>(Item(Dialog->ClosingButton));
    else if (event.Key == key::Enter) {
        // A focused button comes before the default one, as MarkDefault shows it.
        button = dynamic_cast<TButton*>(FocusWindow());
        if (!button)
            button = dynamic_cast<TButton*>(Item(Dialog->DefaultButton));
    }
    if (!button || !button->IsVisible() || !button->IsEnabled())
        return false;
    host::Press(*button);
    return true;
}

void TDialog::SetDefaultButton(uint32_t id)
{
    Dialog->DefaultButton = id;
    MarkDefault();
}

void TDialog::SetClosingButton(uint32_t id)
{
    Dialog->ClosingButton = id;
}

// Marks the button that Enter would press now.
void TDialog::MarkDefault()
{
    QWidget* outer = host::Outer(*this);
    // SetDefaultButton may be called before there are widgets; SetupWindow marks the button then.
    if (!outer || IsClosing())
        return;
    auto* focused = qobject_cast<QPushButton*>(QApplication::focusWidget());
    // Focus in another window does not count, and the set default button keeps its mark.
    bool here = focused && outer->window() == focused->window();
    for (TWindow* child : Children()) {
        if (auto* button = dynamic_cast<TButton*>(child); button && button->Widget())
            button->SetDefault(here ? button->Widget() == focused : button->Id() == Dialog->DefaultButton);
    }
}

// Controls by number.

TWindow* TDialog::Item(uint32_t id) const
{
    // May make the control, so it also works before the window is created. Null for a number that
    // nobody has.
    return Dialog->Parts.Find(id);
}

std::string TDialog::GetItemText(uint32_t id) const
{
    TWindow* item = Item(id);
    if (auto* combo = dynamic_cast<TComboBox*>(item))
        return combo->GetText();
    return item ? item->Title() : "";
}

void TDialog::SetItemText(uint32_t id, std::string_view text)
{
    TWindow* item = Item(id);
    if (auto* combo = dynamic_cast<TComboBox*>(item))
        combo->SetText(text);
    else if (item)
        item->SetTitle(text);
}

void TDialog::EnableItem(uint32_t id, bool on)
{
    if (TWindow* item = Item(id))
        item->Enable(on);
}

void TDialog::ShowItem(uint32_t id, bool on)
{
    if (TWindow* item = Item(id))
        item->Show(on ? ShowAs::Normal : ShowAs::Hidden);
}

CheckState TDialog::GetItemCheck(uint32_t id) const
{
    TWindow* item = Item(id);
    if (auto* radio = dynamic_cast<TRadioButton*>(item))
        return radio->IsChecked() ? CheckState::Checked : CheckState::Unchecked;
    auto* box = dynamic_cast<TCheckBox*>(item);
    return box ? box->GetCheck() : CheckState::Unchecked;
}

void TDialog::SetItemCheck(uint32_t id, CheckState state)
{
    TWindow* item = Item(id);
    // A radio button has two states: whatever is not Checked unchecks it.
    if (auto* radio = dynamic_cast<TRadioButton*>(item))
        state == CheckState::Checked ? radio->Check() : radio->Uncheck();
    else if (auto* box = dynamic_cast<TCheckBox*>(item))
        box->SetCheck(state);
}

void TDialog::PlaceOver(uint32_t placeholder, TWindow& window)
{
    TWindow* place = Item(placeholder);
    if (!place)
        return;
    // Remembered so that Arranged can move the window along with the layout.
    Dialog->Placed.emplace_back(placeholder, window.Handle());
    window.SetBounds(place->Bounds());
    // The window takes the placeholder's turn in the tab order; the hidden placeholder still keeps
    // the room.
    window.SetTabAfter(place);
    place->Hide();
}

void TDialog::FocusFirst()
{
    // If the set-up has already given a control the focus, that choice stands.
    QWidget* last = host::Outer(*this)->focusWidget();
    if (last && host::Outer(*this)->isAncestorOf(last)) {
        last->setFocus();
        return;
    }
    uint32_t wanted = DefaultOf(Dialog->Text.Items, Default::Focus);
    TWindow* first = wanted ? Item(wanted) : nullptr;
    if (!first || !CanTakeFocus(*first)) {
        // The children are in the order of the resource, which MakeAll has set.
        auto& children = Children();
        auto found =
            std::find_if(children.begin(), children.end(), [](TWindow* child) { return CanTakeFocus(*child); });
        if (found == children.end())
            return;
        first = *found;
    }
    host::Client(*first)->setFocus();
    // Typing then replaces the old text.
    if (auto* edit = qobject_cast<QLineEdit*>(host::Client(*first)))
        edit->selectAll();
}
