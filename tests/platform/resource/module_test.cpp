/*
 * Checks the reading of resources in two ways: through the loaded module "samples", which is asked
 * for texts, menus, keys and pictures by number, and through short texts handed straight to
 * resource::Contents. The first way needs the module to be present with the expected entries. The
 * second brings its own input, so the layout of dialogs and the wording of faults are tried there.
 * A well-formed text must give an empty list from Check, while a faulty one must give a message
 * that starts with file and line.
 */
#include "platform/resource/module.h"

#include "platform/draw/dc.h"
#include "platform/resource/contents.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

// Makes a module of a single file that is called f.txt, which is why the expected faults below
// start with that name.
resource::Contents OneFile(const char* text)
{
    return resource::Contents(std::vector<resource::ModuleFile>{{"f.txt", text}});
}

} // namespace

TEST(Module, AnswersByNumber)
{
    TModule* module = TModule::Load("samples");
    ASSERT_NE(module, nullptr);
    // Loading a name twice gives the same object, so the pointers themselves are compared.
    EXPECT_EQ(TModule::Load("samples"), module);
    EXPECT_EQ(module->ProductName(), "Zentara samples");
    // High packs two numbers of 16 bits: 5 in the upper half and 3 in the lower make 327683.
    EXPECT_EQ(module->Version().High, 5u << 16 | 3);
    EXPECT_EQ(module->Version().Low, 12u);

    // Texts come out with one byte for a character, so the last letter is the single byte E9.
    EXPECT_EQ(module->Text(18510), "Caf\xE9");
    EXPECT_EQ(module->Text(18511), "Two lines,\nand a tab\there");
    EXPECT_EQ(module->Text(18512), "A long text goes on in the next line");
    EXPECT_EQ(module->Text(18513), "");
    EXPECT_TRUE(module->Has(ResourceKind::Dialog, 4000));
    // Numbers are looked up within their kind: 18510 is a text, which does not make it a dialog.
    EXPECT_FALSE(module->Has(ResourceKind::Dialog, 18510));
    EXPECT_TRUE(module->Has(ResourceKind::Picture, 4536) && HasPicture(4536));
    EXPECT_EQ(PictureOf(4536).Pixel({8, 8}), TColor(0x2B, 0x6C, 0xB0));
    EXPECT_THAT(std::string(module->File("texts.txt")), StartsWith("# Texts of the tests."));

    // Both an unknown name and one with a path in it give null.
    EXPECT_EQ(TModule::Load("nosuchmodule"), nullptr);
    EXPECT_EQ(TModule::Load("../bin/samples"), nullptr);
}

TEST(Module, ReadsMenusWithTheirKeys)
{
    TModule* module = TModule::Load("samples");
    TMenu menu = module->Menu(161);
    ASSERT_EQ(menu.Items.size(), 2u);
    EXPECT_EQ(menu.Items[0].Text, "&File");
    EXPECT_EQ(menu.Items[1].Group, 5);
    ASSERT_EQ(menu.Items[0].Items.size(), 4u);
    EXPECT_EQ(menu.Items[0].Items[0].Id, 24331u);
    EXPECT_EQ(menu.Items[0].Items[0].Text, "&Open...\tCtrl+O");
    EXPECT_EQ(menu.Items[0].Items[1].What, TMenuItem::Kind::Separator);
    // The third entry is a popup of its own, so command 4001 lies one level deeper.
    EXPECT_EQ(menu.Items[0].Items[2].Items[0].Id, 4001u);

    TAccelerators keys = module->Accelerators(161);
    ASSERT_EQ(keys.size(), 3u);
    EXPECT_EQ(keys[0].Key, key::PageDown);
    EXPECT_TRUE(keys[0].Ctrl && keys[0].Shift && !keys[0].Alt);
    EXPECT_EQ(keys[0].Command, 945u);
    // A letter key is compared as its capital. Its command is that of the Open item in the menu
    // above, whose text promises the same Ctrl+O.
    EXPECT_EQ(keys[1].Key, 'O');
    EXPECT_EQ(keys[1].Command, 24331u);
}

TEST(Module, ReadsADialog)
{
    // The indentation makes the tree: group and buttons are the two items of the dialog, the row
    // lies in the group, and both edits lie in the row. The spin is no item of its own but a
    // number kept with edit 21.
    resource::Contents contents = OneFile(R"(
dialog 7 "Sheet" sizable
  group 20 "Frame"
    row "&From:"
      edit 21 chars 4 spin 22
      edit 23 "to" disabled
  buttons ok cancel
    button 3026 "&Browse..." default
)");
    EXPECT_THAT(contents.Check(), IsEmpty());
    resource::DialogText dialog = contents.Dialog(7);
    EXPECT_EQ(dialog.Title, "Sheet");
    EXPECT_TRUE(dialog.Sizable);
    ASSERT_EQ(dialog.Items.size(), 2u);
    const resource::DialogItem& row = dialog.Items[0].Items[0];
    EXPECT_EQ(row.Text, "&From:");
    EXPECT_EQ(row.Items[0].Spin, 22u);
    EXPECT_EQ(row.Items[0].Chars, 4);
    EXPECT_TRUE(row.Items[1].Disabled);
    // The words ok and cancel count as items beside the button below them, which makes three;
    // cancel, at index 1, has the number 2.
    ASSERT_EQ(dialog.Items[1].Items.size(), 3u);
    EXPECT_EQ(dialog.Items[1].Items[1].Id, 2u);
    EXPECT_TRUE(dialog.Find(3026)->Default);
}

// What is wrong is named with its file and line.
TEST(Module, NamesEachFault)
{
    struct
    {
        const char* Text;
        const char* Fault;
    } const cases[] = {
        {"1 \"open", "f.txt:1: the text has no closing quote"},
        {"1 \"\\q\"", "f.txt:1: \\q means nothing in a text"},
        {"1 \"\xE6\xBC\xA2\"", "f.txt:1: the text holds a character that Windows-1252 lacks"},
        {"1 word", "f.txt:1: a number needs a text"},
        {"1 \"a\"\n\n1 \"b\"", "f.txt:3: the number 1 is already taken"},
        {"dialogue 1 \"a\"", "f.txt:1: \"dialogue\" begins nothing that a module holds"},
        {"dialog 1 \"a\"\n  chek 2 \"b\"", "f.txt:2: there is no control of the kind \"chek\""},
        {"dialog 1 \"a\"\n  check \"b\"", "f.txt:2: check needs a number"},
        {"dialog 1 \"a\"\n  edit 2 wide", "f.txt:2: there is no setting \"wide\""},
        {"dialog 1 \"a\"\n  edit 2 chars", "f.txt:2: chars needs a number"},
        {"dialog 1 \"a\"\n  edit 2\n  # so\n  list 2", "f.txt:4: the number 2 is already taken in this dialog"},
        {"dialog 1 \"a\"\n  edit 2\n    edit 3", "f.txt:2: nothing can stand below a edit"},
        {"dialog 1 \"a\"\n  row\n    edit 2\n   edit 3", "f.txt:4: is indented unlike its neighbours"},
        {"dialog 1 \"a\"\n  buttons okay", "f.txt:2: there is no known button \"okay\""},
        {"dialog 1 \"a\"\n  tab \"b\"", "f.txt:2: a tab stands in tabs, and nothing else does"},
        {"menu 1\n  item 2 \"a\" key Ctrl+Ä", "f.txt:2: there is no key \"Ctrl+Ä\""},
        {"menu 1\n  popup \"a\" files", "f.txt:2: there is no menu group \"files\""},
        {"keys 1\n  F13 2", "f.txt:2: a key and the number of its command are needed"},
    };
    // Contains lets further faults stand beside the expected one. The text is printed because a
    // failure in the loop would not tell which case it was.
    for (auto& one : cases)
        EXPECT_THAT(OneFile(one.Text).Check(), Contains(one.Fault)) << one.Text;
}
