// The votes of 10,000 participants on 100 questions, in a grid that fills a large screen.

#include "bench/best_time.h"
#include "bench/limits.h"
#include "core/grid/grid_wnd.h"
#include "platform/window/application.h"

#include <malloc.h>

namespace {

// Fills a grid with a million votes and measures opening, scrolling and memory. Room holds the
// window and its grid; Open adds the rows and columns, and Vote then fills the cells they make.
// Whoever calls Open again must empty the grid with DeleteAll first, as the measurements here do.
constexpr int Participants = 10000, Questions = 100;

double Megabytes()
{
    // Adds the bytes in use on the heap to those in blocks mapped on their own, which glibc counts
    // apart.
    struct mallinfo2 used = mallinfo2();
    return double(used.uordblks + used.hblkhd) / (1 << 20);
}

class Room
{
public:
    TWindow Around;
    GridWnd& Grid = *new GridWnd(&Around, {0, 0, 1920, 1080}, 100);

    Room()
    {
        Around.SetStyle(WindowStyle::Popup | WindowStyle::Visible);
        Around.SetBounds({0, 0, 1920, 1080});
        Around.Create();
        PumpMessages();
    }
    GridPane& Pane() { return *Grid.GetCurGrid(); }

    void Open(int height)
    {
        Grid.AddGrid("Questions", 1);
        Pane().DeferLayout(true);
        for (int row = 0; row < Participants; ++row)
            Pane().AddRow(row, "Anonymous " + std::to_string(row + 1), height);
        for (int column = 0; column < Questions; ++column)
            Pane().AddCol(column, std::to_string(column), 70, CellType::Vote, column);
        Pane().DeferLayout(false);
    }
    void Vote()
    {
        Pane().DeferLayout(true);
        // Votes run from 1 to 10: row 7 in column 5 gets 12 % 10 + 1 = 3.
        for (int column = 0; column < Questions; ++column)
            for (int row = 0; row < Participants; ++row)
                Pane().SetData({GridColumn(column), GridRow(row)}, std::to_string((row + column) % 10 + 1));
        Pane().DeferLayout(false);
    }
};

} // namespace

int main()
{
    Room room;
    double open = BestMilliseconds(
        [&] {
            room.Grid.DeleteAll();
            PumpMessages();
            room.Open(18);
            room.Vote();
            room.Pane().Update();
        },
        5);
    Report("opening with 1,000,000 votes", open, 10 * FrameMs);

    int page = room.Pane().Rows().LastVisible();
    // Starts from the current first row, so successive rounds move on by a page instead of
    // repeating one position.
    double scroll =
        BestMilliseconds([&] { room.Pane().Scroll(ScrollBar::Vertical, room.Pane().Rows().First() + page); });
    Report("scrolling a page", scroll, FrameMs);

    // C++ leaves open which of the two calls below runs first, so each empties the grid and takes
    // its own starting figure. The limit of 1.1 means that memory must hardly depend on the height
    // of rows in pixels.
    const auto memory = [&](int rowHeight) {
        room.Grid.DeleteAll();
        PumpMessages();
        const double before = Megabytes();
        room.Open(rowHeight);
        room.Vote();
        return Megabytes() - before;
    };
    ReportRatio("memory with rows ten times as high", memory(180), memory(18), 1.1);
}
