/*
 * Runs property sheets and wizards on one set of state, the Book: the list of pages, the current
 * one, and whether anything was applied. Pages enter themselves from their constructor and get a
 * window only in ShowPage, which also sets the current page. Tabs, Ctrl+Tab and the wizard's
 * buttons first ask the current page through Leave, then call ShowPage. OK and Apply both go
 * through ApplyPages, and the flag that it sets decides the result of Execute.
 */
#include "platform/window/dialogs/sheet.h"

#include "platform/qt/control.h"
#include "platform/qt/painter.h"
#include "platform/qt/tab_pane.h"
#include "platform/resource/dialog_text.h"

#include <algorithm>

using resource::DialogItem;
using resource::DialogText;

namespace {

constexpr uint32_t tabs = 12320;
// One below msg::User, to keep clear of the numbers that start there.
constexpr uint32_t showLater = msg::User - 1;

DialogItem ButtonOf(uint32_t id, const char* text)
{
    return {.What = DialogItem::Kind::Button, .Id = id, .Text = text};
}

DialogText SheetText(std::string_view title, TPropertySheet::Kind kind)
{
    DialogItem pages{.What = DialogItem::Kind::Place, .Id = tabs};
    pages.Lines = 2; // grows with the sheet
    DialogItem buttons{.What = DialogItem::Kind::Buttons};
    bool wizard = kind == TPropertySheet::Kind::Wizard;
    if (wizard)
        buttons.Items = {ButtonOf(control::WizardBack, "&Back"), ButtonOf(control::WizardNext, "&Next"),
                         ButtonOf(control::WizardFinish, "&Finish")};
    else
        buttons.Items = {ButtonOf(control::Ok, "OK"), ButtonOf(control::SheetApply, "&Apply")};
    buttons.Items.push_back(ButtonOf(control::Cancel, "Cancel"));
    DialogItem help = ButtonOf(control::Help, "&Help");
    help.Hidden = true;
    buttons.Items.push_back(help);
    DialogText text{.Id = tabs, .Title = std::string(title), .Items = {pages, buttons}};
    if (wizard)
        text.Items.insert(text.Items.begin() + 1, DialogItem{.What = DialogItem::Kind::Line});
    return text;
}

} // namespace

// The list does not own the pages: a page takes itself out in its destructor. Current is null
// until a page has been shown, and again when the current one is removed, so users of it check
// first.
struct TPropertySheet::SheetImpl
{
    SheetImpl(TPropertySheet& sheet, Kind kind, uint32_t start) : What(kind), Start(start), Tabs(&sheet, tabs) {}

    Kind What;
    uint32_t Start;
    TTabControl Tabs;
    std::vector<TPropertyPage*> Pages;
    TPropertyPage* Current = nullptr;
    bool Applied = false;

    // Gives Pages.size() for a page that is not in the list, and for null; callers compare with
    // the size before they use the result.
    size_t IndexOf(const TPropertyPage* page) const
    {
        return size_t(std::find(Pages.begin(), Pages.end(), page) - Pages.begin());
    }
};

// Pages.

TPropertyPage::TPropertyPage(TPropertySheet& sheet, uint32_t templateId, std::string_view title, TModule* module)
    : TDialog(&sheet, templateId, module), Owner(&sheet)
{
    SetStyle(WindowStyle::Visible);
    if (!title.empty())
        SetTitle(title);
    // Comes last, since AddPage copies the title to the tab at once.
    sheet.AddPage(*this);
}

TPropertyPage::~TPropertyPage()
{
    if (Parent()) // else the sheet is going, too
        Owner->RemovePage(*this);
}

void TPropertyPage::Changed(bool on)
{
    Owner->PageChanged(*this, on);
}

// ShowPage sets Wanted just before it calls this. Until then a call from elsewhere makes no window
// and returns false.
bool TPropertyPage::Create()
{
    return Wanted && TDialog::Create();
}

bool TPropertyPage::Find(TMessage& message)
{
    bool press = message.What == TMessage::Kind::Command && ChildWithId(message.Id);
    bool notice = message.What == TMessage::Kind::Notice && message.Code != notice::Clicked;
    if (!press && !notice)
        return TDialog::Find(message);
    // A probe gets the answer true without EvCommand being run, so asking has no effect. Code 0
    // stands for a pressed button, which EvCommand passes to the sheet; other codes end there
    // unless a page overrides it.
    if (!message.Probe)
        EvCommand(message.Id, press ? 0 : message.Code);
    return true;
}

void TPropertyPage::EvCommand(uint32_t id, int code)
{
    if (code == 0)
        Owner->SendCommand(id);
}

// The sheet.

TPropertySheet::TPropertySheet(TWindow* parent, std::string_view title, uint32_t startPage, Kind kind, TModule* module)
    : TDialog(parent, SheetText(title, kind), module), Book(std::make_unique<SheetImpl>(*this, kind, startPage))
{
    EnableItem(control::SheetApply, false);
    if (kind == Kind::Wizard)
        SetDefaultButton(control::WizardNext);
}

// Defined here because unique_ptr needs the complete SheetImpl to delete it, and the header only
// declares that type.
TPropertySheet::~TPropertySheet() = default;

const std::vector<TPropertyPage*>& TPropertySheet::Pages() const
{
    return Book->Pages;
}

TPropertyPage* TPropertySheet::CurrentPage() const
{
    return Book->Current;
}

TTabControl& TPropertySheet::Tabs() const
{
    return Book->Tabs;
}

int TPropertySheet::Execute()
{
    if (IsCreated()) { // it ran before
        for (TPropertyPage* page : Book->Pages)
            page->Wanted = page->HasChanged = false;
        EnableItem(control::SheetApply, false);
    }
    Book->Applied = false;
    Book->Current = nullptr;
    int result = TDialog::Execute();
    // Apply and then Cancel ends the dialog with control::Cancel, but the result is still
    // control::Ok, since the changes of that Apply stand.
    return Book->Applied ? control::Ok : result;
}

void TPropertySheet::AddPage(TPropertyPage& page)
{
    if (Book->IndexOf(&page) < Book->Pages.size())
        return;
    Book->Pages.push_back(&page);
    if (Book->What == Kind::Sheet)
        Book->Tabs.Add(page.Title());
    if (!IsCreated())
        return;
    MakeRoom();
    // AddPage runs inside the page's base constructor, where a virtual call such as SetActive
    // would not reach the derived class yet. The posted message lets the constructor finish first.
    if (!Book->Current)
        Post(showLater); // the page is perhaps just being born
}

void TPropertySheet::RemovePage(TPropertyPage& page)
{
    size_t index = Book->IndexOf(&page);
    if (index == Book->Pages.size())
        return;
    Book->Pages.erase(Book->Pages.begin() + ptrdiff_t(index));
    if (Book->What == Kind::Sheet)
        Book->Tabs.Delete(int(index));
    // Comes after the erase, so that Apply goes by the remaining pages alone.
    PageChanged(page, false);
    if (page.IsCreated())
        page.Hide(); // also the one that is just being left
    if (Book->Current != &page)
        return;
    Book->Current = nullptr;
    // The page that moved up into the place is shown, or the last one: with three pages, removing
    // index 2 shows min(2, 1) = 1. The removed page is not asked by KillActive.
    if (IsVisible() && !Book->Pages.empty())
        ShowPage(std::min(index, Book->Pages.size() - 1));
}

// As large as the largest page, also of those that are not made yet: the sheet keeps its size when pages turn.
void TPropertySheet::MakeRoom()
{
    auto& pane = host::WidgetOf<TabPane>(Book->Tabs);
    // Starts from the present minimum, so the pane never shrinks here, even after its largest page
    // was removed.
    QSize largest = pane.minimumSize();
    for (TPropertyPage* page : Book->Pages) {
        TSize needed = page->NeededSize();
        largest = largest.expandedTo(QSize(needed.cx, needed.cy).grownBy(pane.Margins()));
    }
    pane.setMinimumSize(largest.expandedTo({pane.Bar->sizeHint().width(), 0}));
}

void TPropertySheet::SetupWindow()
{
    if (Book->What == Kind::Sheet && !Book->Tabs.GetCount()) { // they went with the widgets of the last run
        for (TPropertyPage* page : Book->Pages)
            Book->Tabs.Add(page->Title());
    }
    MakeRoom();
    TDialog::SetupWindow();
    if (Book->Pages.empty())
        return;
    auto start = std::find_if(Book->Pages.begin(), Book->Pages.end(),
                              [&](TPropertyPage* page) { return page->TemplateId() == Book->Start; });
    ShowPage(start == Book->Pages.end() ? 0 : size_t(start - Book->Pages.begin()));
}

// Turning the pages.

bool TPropertySheet::Leave()
{
    TNotify notify;
    // Without a current page there is nobody to refuse. A GoToPage that KillActive sets is
    // ignored.
    return !Book->Current || Book->Current->KillActive(notify);
}

void TPropertySheet::ShowFirst()
{
    // Both are checked again, as a page may have been shown or removed between the posting and the
    // arrival of the message.
    if (!Book->Current && !Book->Pages.empty())
        ShowPage(0);
}

size_t TPropertySheet::IndexWith(uint32_t templateId) const
{
    auto& pages = Book->Pages;
    return size_t(std::find_if(pages.begin(), pages.end(),
                               [&](TPropertyPage* page) { return page->TemplateId() == templateId; }) -
                  pages.begin());
}

// Shows the page, or the one that it sends on to.
void TPropertySheet::ShowPage(size_t index)
{
    // The count of tries ends a circle of pages that send on to each other: three pages get at
    // most four tries. A refusal without GoToPage moves on by one, so if page 1 refuses, page 2 is
    // tried. When the tries run out or the index leaves the list, the page tried last is shown all
    // the same. With no current page the index must be valid, since Current is used below without
    // a check.
    for (size_t tries = 0; tries <= Book->Pages.size() && index < Book->Pages.size(); tries++) {
        TPropertyPage* page = Book->Pages[index];
        // Set before SetActive, so that the page already finds itself current there, and so that a
        // nested ShowPage can be noticed afterwards.
        Book->Current = page;
        page->Wanted = true;
        if (!page->IsCreated()) {
            // Made hidden: it must not appear before SetActive has accepted and Arranged has given
            // it its bounds.
            page->ChangeStyle(WindowStyle::Visible, WindowStyle::None);
            page->Create();
            page->SetTabAfter(&Book->Tabs);
        }
        TNotify notify;
        bool accepted = page->SetActive(notify);
        if (Book->Current != page)
            return; // it has chosen another itself
        if (accepted && (!notify.GoToPage || notify.GoToPage == page->TemplateId()))
            break;
        index = notify.GoToPage ? IndexWith(notify.GoToPage) : index + 1;
    }

    for (TPropertyPage* page : Book->Pages) {
        if (page != Book->Current)
            page->Hide(); // also where several pages have sent on
    }
    Arranged();
    Book->Current->Show();
    // The page may have been sent on to, so the tab that was clicked need not be the right one.
    if (Book->What == Kind::Sheet)
        Book->Tabs.SetSel(int(Book->IndexOf(Book->Current)));
    // Focus stays on the tabs if it is there, so that a user can go on turning pages from them.
    if (!Book->Tabs.HasFocus())
        FocusFirst();
}

void TPropertySheet::Arranged()
{
    TDialog::Arranged();
    auto& pane = host::WidgetOf<TabPane>(Book->Tabs);
    // Pages are children of the sheet, not of the pane, so they have to be laid over its inner
    // area each time the layout changes.
    if (Book->Current && Book->Current->IsCreated())
        Book->Current->SetBounds(FromQt(pane.geometry().marginsRemoved(pane.Margins())));
}

void TPropertySheet::FocusFirst()
{
    if (Book->Current && Book->Current->IsCreated())
        Book->Current->FocusFirst();
}

bool TPropertySheet::SelectPage(int index)
{
    if (index < 0 || size_t(index) >= Book->Pages.size())
        return false;
    TPropertyPage* page = Book->Pages[size_t(index)];
    if (page != Book->Current && Leave())
        ShowPage(size_t(index));
    // Also after a refusal: a click has already moved the tab, and this brings it back to the page
    // that is still shown.
    Book->Tabs.SetSel(int(Book->IndexOf(Book->Current)));
    return page == Book->Current;
}

bool TPropertySheet::SelectPage(TPropertyPage& page)
{
    return SelectPage(int(Book->IndexOf(&page)));
}

void TPropertySheet::TabChosen()
{
    SelectPage(Book->Tabs.GetSel());
}

// Buttons.

// Asks every page that exists; one that refuses is shown.
bool TPropertySheet::ApplyPages()
{
    if (!Leave())
        return false;
    // Goes through a copy, since Apply of a page may add or remove others. A page from the copy is
    // looked up in the real list before it is touched, as it may be gone. If the second of three
    // refuses, the first has applied already and the third is not asked.
    for (TPropertyPage* page : std::vector(Book->Pages)) {
        bool exists = Book->IndexOf(page) < Book->Pages.size() && page->IsCreated();
        TNotify notify;
        if (exists && !page->Apply(notify)) {
            ShowPage(Book->IndexOf(page));
            return false;
        }
    }
    Book->Applied = true;
    return true;
}

bool TPropertySheet::Apply()
{
    if (!ApplyPages())
        return false;
    for (TPropertyPage* page : Book->Pages)
        page->HasChanged = false;
    EnableItem(control::SheetApply, false);
    // Leave has called KillActive for the current page, which stays in front; this gives it the
    // SetActive that belongs to it.
    if (Book->Current)
        ShowPage(Book->IndexOf(Book->Current));
    return true;
}

void TPropertySheet::CmOk()
{
    if (ApplyPages())
        Destroy(control::Ok);
}

void TPropertySheet::CmCancel()
{
    TNotify notify;
    if (Book->Current && Book->Current->QueryCancel(notify))
        return;
    for (TPropertyPage* page : std::vector(Book->Pages)) {
        if (page->IsCreated())
            page->Reset(notify);
    }
    Destroy(control::Cancel);
}

void TPropertySheet::CmHelp()
{
    TNotify notify;
    if (Book->Current)
        Book->Current->Help(notify);
}

void TPropertySheet::PageChanged(TPropertyPage& page, bool changed)
{
    page.HasChanged = changed;
    // Looks at all pages: if two have changed and one takes it back, Apply stays enabled for the
    // other.
    bool any = std::any_of(Book->Pages.begin(), Book->Pages.end(), [](auto* one) { return one->HasChanged; });
    EnableItem(control::SheetApply, any);
}

// Wizards.

void TPropertySheet::SetWizardButtons(bool back, bool next, bool finish)
{
    EnableItem(control::WizardBack, back);
    EnableItem(control::WizardNext, next);
    EnableItem(control::WizardFinish, finish);
    // With only Finish on, Next is hidden; with both off, Next stays visible but disabled. With
    // both on, both show and Finish is the default.
    ShowItem(control::WizardNext, next || !finish); // the last page has Finish in its place
    ShowItem(control::WizardFinish, finish);
    SetDefaultButton(finish ? control::WizardFinish : control::WizardNext);
}

void TPropertySheet::Turn(bool forward)
{
    TPropertyPage* page = Book->Current;
    TNotify notify;
    if (!page || !(forward ? page->WizNext(notify) : page->WizBack(notify)))
        return;
    // Adding size_t(-1) wraps around to one less: 2 becomes 1, while 0 becomes the largest size_t
    // and fails the range check below. An unknown GoToPage gives Pages.size() and fails it, too,
    // so the wizard stays where it is.
    size_t index = Book->IndexOf(page) + (forward ? 1 : size_t(-1));
    if (notify.GoToPage)
        index = IndexWith(notify.GoToPage);
    if (index < Book->Pages.size() && Leave())
        ShowPage(index);
}

void TPropertySheet::CmFinish()
{
    TNotify notify;
    // Finish asks the current page alone, by WizFinish and then KillActive. Apply is not called
    // for any page, so a wizard must do its work in WizFinish or after Execute.
    if (!Book->Current || !Book->Current->WizFinish(notify) || !Leave())
        return;
    Book->Applied = true;
    Destroy(control::Ok);
}

bool TPropertySheet::Find(TMessage& message)
{
    using Self = TPropertySheet;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::ShowFirst>(showLater),        OnNotice<Self, &Self::TabChosen>(tabs, notice::Selected),
        OnCommand<Self, &Self::Apply>(control::SheetApply),  OnCommand<Self, &Self::CmBack>(control::WizardBack),
        OnCommand<Self, &Self::CmNext>(control::WizardNext), OnCommand<Self, &Self::CmFinish>(control::WizardFinish),
        OnCommand<Self, &Self::CmHelp>(control::Help),
    };
    return Answer(table, *this, message) || TDialog::Find(message);
}

bool TPropertySheet::PreProcessMsg(TMessage& message)
{
    auto* press = message.Id == msg::KeyDown ? static_cast<TKeyEvent*>(message.Event) : nullptr;
    int count = int(Book->Pages.size());
    if (!press || !press->Ctrl || press->Key != key::Tab || Book->What == Kind::Wizard || count < 2)
        return TDialog::PreProcessMsg(message);
    // Going back adds count - 1 instead of subtracting 1, which keeps the remainder from being
    // negative: with four pages, index 0 goes to 3 % 4 = 3, and forward from 3 to 4 % 4 = 0. The
    // key counts as handled even if the page refuses to be left.
    SelectPage((int(Book->IndexOf(Book->Current)) + (press->Shift ? count - 1 : 1)) % count);
    return true;
}
