// The whole program at a real keyboard: what a person writes is what the file holds.

#include "app/polling/graph/graph_view.h"
#include "app/question/views/qst_names_view.h"
#include "app/roster/data/par_document.h"
#include "app/roster/views/par_names_view.h"
#include "info/datafiles/tools/text_substitution.h"
#include "tests/app/question/question_fixture.h"
#include "tests/x11/desktop.h"

#include <QProcess>

using desktop::Until;

namespace {

// All that a file can hold of it.
std::string EveryCharacter()
{
    const std::string_view unused = "\x7F\x81\x8D\x8F\x90\x9D";
    std::string characters;
    for (int c = ' '; c < 0x100; ++c)
        if (unused.find(char(c)) == unused.npos)
            characters += char(c);
    return characters;
}

} // namespace

using Typing = QuestionFixture;

TEST_F(Typing, PutsEveryCharacterIntoTheMiddleOfAText)
{
    const std::string path = Set->DocPath();
    static constexpr struct
    {
        const char *Country, *DeadKeys, *Composed;
    } layouts[] = {
        {"us", "", ""},
        {"de", "dead_acute e dead_grave A dead_circumflex space", "\xE9\xC0^"},
        {"fr", "dead_circumflex e dead_diaeresis i", "\xEA\xEF"},
    };
    for (const auto& [country, deadKeys, composed] : layouts) {
        desktop::SetLayout(country);
        const int id = Add(country); // whose text is "us?"
        desktop::Press("Return");
        ASSERT_TRUE(Until([&] { return !ActiveView<QstNamesVw>(); }));
        desktop::Press("Home Right");
        desktop::Type(EveryCharacter());
        desktop::Press(deadKeys);
        desktop::Press("F5");
        ASSERT_TRUE(Until([&] { return ActiveView<QstNamesVw>(); }));

        Command(cmd::CloseDocument);
        Set = Open<QstSetDocument>(path);
        EXPECT_EQ(labels::Plain(Stored(id).Stem.Text), country[0] + EveryCharacter() + composed + country[1] + "?");
    }
}

// Another document would come to the front, and take what is typed next.
TEST_F(Typing, GoesOnInACellAfterAVisitToAnotherProgram)
{
    Open<ParSetDocument>(MakeRoster("TEAM", 3));
    auto& sheet = *ActiveView<ParNamesVw>()->Sheet();
    sheet.SetCurrent(ParCell(ParColumn::Address, 0));
    desktop::Type("1");
    QProcess other;
    other.start("xmessage", {"Hello"});
    ASSERT_TRUE(Until([] { return !TWindow::ActiveWindow(); }));
    App->ComeToFront();
    ASSERT_TRUE(Until([] { return TWindow::ActiveWindow(); }));
    desktop::Type("7");
    desktop::Press("Return");
    EXPECT_TRUE(Until([&] { return sheet.GetData(ParCell(ParColumn::Address, 0)) == "17"; }));
    other.kill();
    other.waitForFinished();
}

// The digit is the key's place: the second in the row types an accented letter in France.
TEST_F(Typing, ChoosesAmongManyGraphsByDigitAndLetter)
{
    for (int i = 0; i < 30; ++i)
        Vote(Add("Colour"), {1, 2, 3, 3});
    desktop::Press("F6");
    ASSERT_TRUE(Until([&] { return ActiveView<GraphView>(); }));
    for (const char* country : {"us", "fr"}) {
        desktop::SetLayout(country);
        desktop::Press("ctrl+11 c");
        EXPECT_TRUE(Until([&] { return ActiveView<GraphView>()->Engine().GetCurrentItem() == 28; })) << country;
        desktop::Press("ctrl+10 b");
        EXPECT_TRUE(Until([&] { return ActiveView<GraphView>()->Engine().GetCurrentItem() == 1; })) << country;
    }
}
