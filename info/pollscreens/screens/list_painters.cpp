/*
 * Paints the pages that show labels, notes, settings and lists. SetPaintData stores the content,
 * and painting then lays it out anew for the screen it is given. DrawPage puts down grounds, line,
 * frame and title first, and the content goes on top. The agenda and the picklist run measuring
 * and drawing through one Page method, with a null device context for measuring, so both break
 * pages at the same places; a caller passes each answer back as the next `first` until it gets 0.
 */
#include "info/pollscreens/screens/list_painters.h"

#include "core/richtext/sample_painters.h"
#include "info/pollscreens/graphs/graph_def.h"
#include "info/pollscreens/plain_text.h"
#include "info/pollscreens/screens/vote_painters.h"

#include <sstream>

namespace {

struct PageLook
{
    // Numbers into the tables of the ink. Painters without a title leave these three at 0, which
    // does no harm since the title's ground is then empty.
    int Title, TitleGround, TitleFont;
    int Ground, Lines;
};

// Ground, frame, and a title if there is one.
void DrawPage(TDC& dc, const TRect& screen, const ScreenInk& ink, const PageLook& look, std::string_view title)
{
    const ListLayout layout = LayoutListPickem(screen, !title.empty());
    dc.FillRect(screen, ink.Ground(look.Ground));
    dc.FillRect(layout.TitleGround, ink.Ground(look.TitleGround));
    dc.FillRect(layout.Line, ink.Text(look.Lines));
    DrawScreenFrame(dc, screen, ink.Text(look.Lines));
    if (title.empty())
        return;
    SpcShowTitle label;
    ink.Prepare(label, look.Title, look.TitleFont);
    label.DrawText(dc, title, layout.Title);
}

// Two columns in one size; the rows share the box, and keep together when it has room to spare.
void DrawTable(TDC& dc, const TRect& box, int secondColumn, std::span<const std::string> names,
               std::span<const std::string> values, ScreenFont font, TColor color)
{
    if (names.empty())
        return;
    // The box is shared out evenly, but a row gets no more than two and a half lines: 10 rows in
    // 500 could have 50 each, yet with a line height of 16 they get 40. The check above also keeps
    // the division from meeting zero.
    const int row = std::min(box.Height() / int(names.size()), font.LineHeight() * 5 / 2);
    const int firstEnd = secondColumn - PercentOf(box.Width(), 2);
    // The font found for the names is where the search for the values starts, so one font serves
    // both columns. The two spans must be equally long, since the loop below indexes both by the
    // names.
    font = FontForAll(values, {box.right - secondColumn, row}, FontForAll(names, {firstEnd - box.left, row}, font));
    TDCSaver saver(dc);
    dc.SetFont(font.Font());
    dc.SetTextColor(color);
    int top = box.top;
    for (size_t i = 0; i < names.size(); ++i) {
        const int needed = std::max(WrappedHeight(names[i], firstEnd - box.left, dc.Font()),
                                    WrappedHeight(values[i], box.right - secondColumn, dc.Font()));
        // A row ends a third of a line below its taller cell, but no lower than its share, so the
        // rows together cannot outgrow the box.
        const int bottom = top + std::min(row, needed + font.LineHeight() / 3);
        DrawWrapped(dc, names[i], {box.left, top, firstEnd, bottom}, TextAlign::Left, VertAlign::Top);
        DrawWrapped(dc, values[i], {secondColumn, top, box.right, bottom}, TextAlign::Left, VertAlign::Top);
        top = bottom;
    }
}

} // namespace

void PaintLabels::SetPaintData(const tWCHOICE0x04_tag* choice)
{
    Choice = choice ? std::optional(*choice) : std::nullopt;
}

void PaintLabels::Paint(TDC& dc, const TRect& screen) const
{
    const ScreenInk ink = Ink();
    DrawPage(dc, screen, ink, {.Ground = Colors.Ground, .Lines = Colors.Frame}, {});
    if (!Choice)
        return;
    const TRect box = LayoutMaxKeyPoll(screen).Choices;
    if (Choice->Kind == pollkind::MaximumKey) {
        SpcShowTitle label;
        ink.Prepare(label, Colors.Labels, Fonts.Labels);
        label.DrawText(dc, Choice->KeyLabels, box);
        return;
    }
    const std::vector<std::string> labels = BarLabelsOf(*Choice);
    // For paired comparisons the keys stay empty strings; they still have to be there, one for
    // each label, because DrawTable takes its rows from them. Otherwise they count up from the
    // lowest key: from 1 they read "1.", "2." and so on.
    std::vector<std::string> keys(labels.size());
    if (Choice->Kind != pollkind::PairedComparison)
        for (size_t i = 0; i < keys.size(); ++i)
            keys[i] = std::to_string(getMinMaxKey(*Choice).Low + int(i)) + ".";
    const ScreenFont font = ink.Sized(Fonts.Labels);
    const int gutter = TextWidth(font.Font(), "10.") + PercentOf(box.Width(), 3);
    DrawTable(dc, box, box.left + gutter, keys, labels, font, ink.Text(Colors.Labels));
}

void PaintAgenda::SetPaintData(const tWAGNTOPIC0x01_tag* topic, std::string_view note)
{
    Topic = topic ? topic->Text.Str() : "";
    Note = note;
}

int PaintAgenda::Page(TDC* dc, const TRect& screen, int first) const
{
    const ScreenInk ink = Ink();
    if (dc)
        DrawPage(*dc, screen, ink, {Colors.Topics, Colors.Ground, Fonts.Topics, Colors.NoteGround, Colors.Lines},
                 Topic);
    SpcTextOut note;
    ink.Prepare(note, Colors.Note, Fonts.Note);
    const TRect room = LayoutListPickem(screen, !Topic.empty()).List;
    note.GetSize(Note, room);
    const std::vector<LineInfo> lines = note.TextLines().Lines();
    // A start outside the note, or an empty note, ends the paging; the page itself has been drawn
    // by then.
    if (first < 0 || size_t(first) >= lines.size())
        return 0;
    const int top = lines[size_t(first)].At.y;
    size_t next = size_t(first) + 1;
    while (next < lines.size() && lines[next].Bounds().bottom - top <= room.Height())
        ++next;
    if (dc)
        note.DrawLines(*dc, Note, room, first, int(next));
    return next < lines.size() ? int(next) : 0;
}

void PaintTopicSettings::Paint(TDC& dc, const TRect& screen) const
{
    std::vector<std::string> names, values;
    std::istringstream lines(Text);
    for (std::string line; std::getline(lines, line);) {
        std::erase(line, '\r');
        // Without a tab, find answers npos; cut to the length of the line, it makes the whole line
        // the name and leaves the value empty.
        const size_t tab = std::min(line.find('\t'), line.size());
        names.push_back(line.substr(0, tab));
        values.push_back(line.substr(tab));
    }
    const ScreenInk ink = Ink();
    DrawPage(dc, screen, ink, {.Ground = Colors.NoteGround, .Lines = Colors.Lines}, {});
    DrawTable(dc, LayoutListPickem(screen, false).List, screen.left + PercentOf(screen.Width(), 45), names, values,
              ink.Sized(Fonts.Note), ink.Text(Colors.Note));
}

void PaintPicklist::SetPaintData(std::span<const tWSTEM0x01_tag> items, std::string_view title, int itemLabelStyle,
                                 bool uniform)
{
    Items.clear();
    for (const tWSTEM0x01_tag& item : items)
        Items.push_back(item.Text.Str());
    Title = title;
    LabelStyle = itemLabelStyle;
    Uniform = uniform;
}

int PaintPicklist::Page(TDC* dc, const TRect& screen, int first) const
{
    const ScreenInk ink = Ink();
    if (dc)
        DrawPage(*dc, screen, ink, {Colors.Title, Colors.TitleGround, Fonts.Title, Colors.Ground, Colors.Lines}, Title);

    SpcTextOut label;
    ink.Prepare(label, Colors.Items, Fonts.Items, Uniform);
    TRect room = LayoutListPickem(screen, !Title.empty()).List;
    first = std::max(first, 0);
    for (int item = first; item < int(Items.size()); ++item) {
        // The label comes from the place in the whole list, so lettering and numbering go on
        // across pages.
        const std::string id = ItemLabelText(LabelStyle, item);
        label.AllowIdObject(id.empty() ? std::nullopt : std::optional(id));
        const std::string& text = Items[size_t(item)].empty() ? " " : Items[size_t(item)];
        const int height = label.GetSize(text, room).cy;
        // Only an item after the first may move to the next page. The answer is therefore above 0
        // and cannot be mistaken for the end.
        if (height > room.Height() && item > first)
            return item;
        if (dc)
            label.DrawText(*dc, text, room);
        // The room shrinks from the top with each item, so the next one is measured against what
        // is left.
        room.top += height + PercentOf(screen.Height(), 1);
    }
    return 0;
}
