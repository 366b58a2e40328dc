// A list of 10,000 items, each a few lines of rich text, in an outline that fills a large screen.

#include "bench/best_time.h"
#include "bench/limits.h"
#include "core/outline/record_list_box.h"
#include "platform/resource/module.h"
#include "platform/window/application.h"

// Loads a long list into an outline box and then pages through it. List prepares the records
// outside the measured time, and both measurements call Update, so that painting counts as well.
constexpr int Items = 10000;

static std::vector<tWSTEM0x01_tag> List()
{
    std::vector<tWSTEM0x01_tag> stems(Items);
    for (int i = 0; i < Items; ++i) {
        stems[i].Id = stems[i].Order = int16_t(i);
        std::string text = R"({\rtf1\ansi{\fonttbl{\f0\fswiss Arial;}{\f1\froman Times New Roman;}}\f0\fs24 Item )";
        // Takes 12 to 16 pieces, so the texts differ in length. Each fourth piece is bold and in
        // the other font: with 12 pieces, those are 0, 4 and 8. The brace opened above is closed
        // only after the loop.
        for (int words = 0; words < 12 + i % 5; ++words)
            text += words % 4 ? "with a few more words " : R"(and \b bold \b0\f1 ones \f0 )";
        stems[i].Text = text + "}";
    }
    return stems;
}

int main()
{
    TModule::Load("Peltra32"); // the marks
    TWindow around;
    around.SetStyle(WindowStyle::Popup | WindowStyle::Visible);
    around.SetBounds({0, 0, 1920, 1080});
    auto& outline = *new StemListBox(&around, 102, {0, 0, 1920, 1080});
    around.Create();
    PumpMessages();
    outline.SetNodeViewProp(IdString::Numbers);

    std::vector<tWSTEM0x01_tag> list = List();
    double load = BestMilliseconds(
        [&] {
            outline.LoadItems(list);
            outline.Update();
        },
        5);
    Report("loading 10,000 items and showing them", load, 10 * FrameMs);

    int top = 0, page = 0;
    double scroll = BestMilliseconds([&] {
        // Counts the items from the top that have a place on the screen, until the first without
        // one. Texts differ in length, so the page is counted anew in each round; the count is
        // part of the time.
        for (page = 0; !outline.ItemRect(top + page).IsEmpty(); ++page)
            ;
        outline.SetTopIndex(top += page);
        outline.Update();
    });
    Report("scrolling a page", scroll, FrameMs);
}
