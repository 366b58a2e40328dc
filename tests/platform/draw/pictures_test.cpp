/*
 * Checks the table that ties picture numbers to names, and the loading of picture files.
 * AddPictures reads the table and gets a module's own pictures through a callback; PictureOf then
 * yields them at the height asked for. The file tests write small pictures to the disk first and
 * load them back.
 */
#include "platform/draw/pictures.h"

#include "platform/draw/picture_file.h"
#include "platform/host/files/files.h"

#include <gtest/gtest.h>

namespace {

// Modules keep their numbers apart, so these are nobody else's.
constexpr uint32_t Own = 900001, Strip = 900002, Missing = 900003, Themed = 900004, Unknown = 900009;

// Plays the module: it knows one name and answers with nothing for the others, which must then
// come from elsewhere.
std::string_view RedSquare(std::string_view name)
{
    return name == "red.svg" ? "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 8 8'>"
                               "<rect width='8' height='8' fill='#ff0000'/></svg>"
                             : "";
}

// Draws on a ground of an unlikely colour and looks for a pixel that changed, so a wholly
// transparent picture counts as nothing.
bool ShowsSomething(const TBitmap& picture)
{
    TBitmap ground(picture.Size(), TColor(1, 2, 3));
    // The temporary context ends with this statement, before the pixels are read.
    TMemoryDC(ground).DrawBitmap(picture, TPoint{0, 0});
    for (int y = 0; y < ground.Size().cy; ++y)
        for (int x = 0; x < ground.Size().cx; ++x)
            if (ground.Pixel({x, y}) != TColor(1, 2, 3))
                return true;
    return false;
}

} // namespace

TEST(Pictures, ComeFromTheModuleOrTheThemeAndAMissingOneHasAStandIn)
{
    // Comments, empty lines and both line ends are allowed. The line without a number and the one
    // without a name are passed over, so Unknown stays out of the list.
    std::vector<uint32_t> listed = AddPictures("# what tests use\n"
                                               "900001 = red.svg\n"
                                               "\n"
                                               "900002 = folder red.svg   # two in a row\n"
                                               "900003 = no-such-icon\r\n"
                                               "900004 = document-print\n"
                                               "no number = folder\n"
                                               "900009 =\n",
                                               RedSquare);
    EXPECT_EQ(listed, (std::vector{Own, Strip, Missing, Themed}));
    EXPECT_TRUE(HasPicture(Own));
    EXPECT_FALSE(HasPicture(Unknown));

    EXPECT_EQ(PictureOf(Own, 24).Pixel({12, 12}), TColor(255, 0, 0));
    EXPECT_EQ(PictureOf(Strip, 16).Size(), (TSize{32, 16}));
    // Two names make a strip of two squares; x 24 is the middle of the second, which runs from 16
    // to 32.
    EXPECT_EQ(PictureOf(Strip, 16).Pixel({24, 8}), TColor(255, 0, 0));
    for (uint32_t id : {Missing, Themed, Unknown})
        EXPECT_TRUE(ShowsSomething(PictureOf(id, 16))) << id;
}

TEST(PictureFile, ThatShowsItselfIsNone)
{
    const std::string head = "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' "
                             "width='9' height='9'>";
    const std::string within = "<rect width='9' height='9'/></svg>";
    host::ReplaceFile("C:\\PLAIN.SVG", head + within);
    // The file exists before its host path is asked for, since that path goes into its own
    // content.
    host::ReplaceFile("C:\\SELF.SVG", "");
    host::ReplaceFile("C:\\SELF.SVG", head + "<image width='9' height='9' xlink:href='" +
                                          host::NativePath("C:\\SELF.SVG") + "'/></svg>");
    // Shows that the frame itself loads, so the other file comes out empty because of the image in
    // it.
    EXPECT_FALSE(LoadPicture("C:\\PLAIN.SVG").IsEmpty());
    EXPECT_TRUE(LoadPicture("C:\\SELF.SVG").IsEmpty());
}

TEST(PictureFile, StandsUprightAsItsCameraWasHeld)
{
    using namespace std::string_literals;
    // The suffix s keeps the zero bytes; a plain literal turned into a string would end at the
    // first.
    const std::string head =
        "\xFF\xD8\xFF\xE1\x00\x22\x45\x78\x69\x66\x00\x00\x4D\x4D\x00\x2A\x00\x00\x00\x08\x00\x01\x01\x12\x00\x03"
        "\x00\x00\x00\x01\x00\x06\x00\x00\x00\x00\x00\x00\xFF\xDB\x00\x43\x00"s;
    const std::string tail =
        "\xFF\xC0\x00\x0B\x08\x00\x10\x00\x08\x01\x01\x11\x00\xFF\xC4\x00\x15\x00\x01\x01\x00\x00\x00\x00\x00\x00"
        "\x00\x00\x00\x00\x00\x00\x00\x00\x00\x04\xFF\xC4\x00\x14\x10\x01\x00\x00\x00\x00\x00\x00\x00\x00\x00\x00"
        "\x00\x00\x00\x00\x00\x00\xFF\xDA\x00\x08\x01\x01\x00\x00\x3F\x00\xB4\x7F\xFF\xD9"s;
    host::ReplaceFile("C:\\PHOTO.JPG", head + std::string(64, '\1') + tail); // 8 pixels wide and 16 high, and turned
    // Width and height have changed places against the stored picture.
    EXPECT_EQ(LoadPicture("C:\\PHOTO.JPG").Size(), (TSize{16, 8}));
}
