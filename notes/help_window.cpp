/*
 * Runs the help window, where a tree of books and pages stands beside the text of the current
 * page. Links and choices in the tree go through Open, which adds to Seen, the way back, while
 * ShowTopic shows a topic without touching it. ShowShelf replaces the books and starts Seen anew,
 * both at setup and when other help is wanted later.
 */
#include "notes/help_window.h"

#include "notes/side_window.h"
#include "notes/texts.h"
#include "platform/window/application.h"

#include <algorithm>

namespace {

constexpr uint32_t tree = 100, back = 1;
constexpr int treeChars = 34; // of average width

} // namespace

HelpWindow::HelpWindow(HelpShelf shelf, uint32_t topic)
    : TDecoratedFrame(nullptr, TextOf(text::Help)), Shelf(std::move(shelf)), Seen{topic},
      Tree(new TTreeWindow(this, tree)), View(new PageView(this, PageKind::Page, [this](uint32_t to) { Open(to); }))
{
    SetIcon(picture::Help);
    SetClientWindow(View);
    SetAccelerators(Texts().Accelerators(1));
    auto* bar = new TControlBar;
    bar->Add<TButtonGadget>(picture::Back, back)->Text = TextOf(text::Back);
    Insert(*bar);

    SetBounds(AtTheSide({120, 85}, 3));
}

bool HelpWindow::Find(TMessage& message)
{
    using Self = HelpWindow;
    static constexpr TResponse<Self> table[] = {
        OnNotice<Self, &Self::EvChosen>(tree, notice::Selected),
        OnCommand<Self, &Self::CmBack, &Self::CeBack>(back),
    };
    return Answer(table, *this, message) || TDecoratedFrame::Find(message);
}

void HelpWindow::SetupWindow()
{
    TDecoratedFrame::SetupWindow();
    // The shelf is moved out and comes back through ShowShelf, which fills the tree and checks the
    // topic given to the constructor.
    ShowShelf(std::move(Shelf), Seen.back());
    View->SetFocus();
}

void HelpWindow::Layout()
{
    TDecoratedFrame::Layout();
    // The base layout has just given View its room, which is now shared with the tree. With
    // characters 7 wide and a room of 1000, the tree gets 34 * 7 = 238; in a room of 500 it is
    // held to 200.
    TRect room = View->Bounds();
    int middle = std::min(treeChars * MetricsOf(DialogFont()).AverageWidth, room.Width() * 2 / 5);
    Tree->SetBounds({room.left, room.top, middle, room.bottom});
    View->SetBounds({middle, room.top, room.right, room.bottom});
}

void HelpWindow::ShowShelf(HelpShelf shelf, uint32_t topic)
{
    Shelf = std::move(shelf);
    FillTree();
    // An unknown topic falls back to the title page of the opened file. Seen holds one entry from
    // here on, which Open and CmBack rely on when they read its end.
    Seen = {Shelf.Page(topic) ? topic : Shelf.Opened()};
    ShowTopic(Seen.back());
}

void HelpWindow::FillTree()
{
    Tree->Clear();
    for (const HelpBook& book : Shelf.Books()) {
        // The first page of a book is its node at the top, and the other pages hang below it. The
        // topic kept with a node is what EvChosen opens.
        TTreeWindow::Node title = Tree->Add(0, book.front().Title, book.front().Topic);
        for (size_t page = 1; page < book.size(); ++page)
            Tree->Add(title, book[page].Title, book[page].Topic);
    }
}

void HelpWindow::Open(uint32_t topic)
{
    // Choosing what is already shown adds no step to the way back, and a topic that no book knows
    // leaves the page as it is.
    if (topic == Seen.back() || !Shelf.Page(topic))
        return;
    Seen.push_back(topic);
    ShowTopic(topic);
}

void HelpWindow::ShowTopic(uint32_t topic)
{
    const HelpPage* page = Shelf.Page(topic);
    if (!page)
        return;
    View->ShowText(*page, page->Items, topic);
    for (auto book = Tree->FirstChild(); book; book = Tree->NextSibling(book)) {
        // The tree has nodes for pages, not for items, so the topic of the page is compared and
        // not the one asked for.
        if (Tree->GetItemData(book) == page->Topic)
            Tree->Select(book);
        for (auto node = Tree->FirstChild(book); node; node = Tree->NextSibling(node))
            if (Tree->GetItemData(node) == page->Topic)
                Tree->Select(node);
    }
    Tree->Expand(Tree->GetSel());
}

void HelpWindow::EvChosen()
{
    if (TTreeWindow::Node chosen = Tree->GetSel())
        Open(uint32_t(Tree->GetItemData(chosen)));
}

void HelpWindow::CmBack()
{
    // Needs two entries, which CeBack sees to by enabling the command. From {10, 20} the 20 goes
    // and 10 is shown, without being added again.
    Seen.pop_back();
    ShowTopic(Seen.back());
}
void HelpWindow::CeBack(TCommandEnabler& enabler)
{
    enabler.Enable(Seen.size() > 1);
}
