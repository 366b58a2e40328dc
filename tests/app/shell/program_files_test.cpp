/*
 * Puts the texts and help books of the program in place and checks them on the disk. One test runs
 * PutProgramFiles three times: into place, over a changed and a deleted file, and with nothing
 * left to do. The other reads all help books, gathers their topics and links, and compares the two
 * once everything is read. Both rely on the fixture, which loads the modules and derives the
 * folders from the program's start path.
 */
#include "app/shell/zentara_app.h"
#include "core/app/help_manager.h"
#include "core/app/program_files.h"
#include "notes/help_file.h"
#include "platform/host/files/files.h"
#include "tests/support/contents.h"

#include <gmock/gmock.h>
#include <set>

using namespace testing;

namespace {

class ProgramFiles : public Test
{
protected:
    // The order of these members matters: Program is built from Modules, and the paths below ask
    // Program. If the modules can't be loaded, value() throws and the test fails at once.
    ProgramModules Modules = LoadModules().value();
    ZentaraApp Program{Modules};
    std::string Help = Program.GetStartupPath() + "HELP\\", Texts = Program.GetStartupPath() + "DOC\\";
};

} // namespace

TEST_F(ProgramFiles, ArePutInPlaceWhenTheyAreMissingOrOfAnotherRelease)
{
    PutProgramFiles(Program, Modules.Resources);
    for (std::string name : {"README", "LICENSE", "TECHSUPT"})
        EXPECT_THAT(ContentOf(Texts + name + ".TXT"), StartsWith("ZENTARA 5.3")) << name;
    std::string help = ContentOf(Help + "ZENTARA.HLP");
    EXPECT_THAT(help, StartsWith("page "));

    // The files are kept read-only, so the protection is lifted for the change and then set again.
    // PutProgramFiles must get past it by itself to replace the file.
    host::SetReadOnly(Help + "ZENTARA.HLP", false);
    host::ReplaceFile(Help + "ZENTARA.HLP", "page 1 \"Of another release\"");
    host::SetReadOnly(Help + "ZENTARA.HLP", true);
    host::SetReadOnly(Help + "LIST.HLP", false);
    host::DeleteFile(Help + "LIST.HLP");
    PutProgramFiles(Program, Modules.Resources);
    EXPECT_EQ(ContentOf(Help + "ZENTARA.HLP"), help);
    EXPECT_TRUE(host::FileExists(Help + "LIST.HLP"));

    // The calls above have written files, so the count starts anew here and covers the third call
    // alone.
    host::testing::FailOperation(0);
    PutProgramFiles(Program, Modules.Resources);
    EXPECT_EQ(host::testing::CountOperations(), 0); // nothing is written twice
}

// A page lies in the file in which it is looked for, stands there once, and its links lead somewhere.
TEST_F(ProgramFiles, HoldHelpThatCanBeFound)
{
    PutProgramFiles(Program, Modules.Resources);
    std::set<uint32_t> topics, links;
    // Serves pages and the items on them alike, as both have a topic, a title and paragraphs.
    // Links are only collected here, because one may lead to a page in a book that is read later.
    auto check = [&](const HelpText& text, const std::string& file) {
        EXPECT_TRUE(topics.insert(text.Topic).second) << text.Topic << " stands twice";
        EXPECT_EQ(Program.GetString(ZtHelpManager::HelpFileOf(int(text.Topic))) + ".HLP", file) << text.Topic;
        EXPECT_FALSE(text.Title.empty() || text.Paragraphs.empty()) << text.Topic << " is empty";
        for (const HelpParagraph& paragraph : text.Paragraphs)
            for (const HelpPart& part : paragraph.Parts)
                if (part.Topic)
                    links.insert(part.Topic);
    };
    for (const FileInfo& file : host::ListFolder(Help))
        for (const HelpPage& page : ReadHelpBook(ContentOf(Help + file.Name))) {
            check(page, file.Name);
            for (const HelpText& item : page.Items)
                check(item, file.Name);
        }
    // With an empty help folder the loops would check nothing and pass.
    EXPECT_THAT(topics, SizeIs(Gt(30)));
    for (uint32_t link : links)
        EXPECT_TRUE(topics.contains(link)) << "a link to " << link << " leads nowhere";
}
