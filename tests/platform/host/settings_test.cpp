/*
 * Checks the settings files read and written by TProfile, and the registry values kept by root,
 * key and name. The tests compare either the values that come back or the exact bytes of the file,
 * since comments, order and line ends have to survive a change. Several tests use the same path,
 * so each of them first replaces or deletes the file.
 */
#include "platform/host/files/files.h"
#include "platform/host/settings.h"
#include "tests/support/contents.h"

#include <gtest/gtest.h>
#include <thread>

using namespace host;

namespace {

constexpr const char* Path = "C:\\X.INI";

} // namespace

TEST(Profile, ReadsByTheOldRules)
{
    // Blanks around sections, keys and values fall away, and a pair of quotes is removed but
    // protects the blanks inside. A value starts after the first equals sign and runs to the line
    // end, so path keeps its second equals sign and the semicolon.
    ReplaceFile(Path, "; Name=comment\r\n[ General ]\nname =  Anna Berg \r\nquoted=' x '\nn=-12abc\nempty=\n"
                      "path=a=b ; c\n[Other]\nName=Ben");
    const TProfile ini(Path);
    const std::pair<const char*, const char*> cases[] = {
        {"NAME", "Anna Berg"}, {"quoted", " x "}, {"empty", ""}, {"path", "a=b ; c"}, {"missing", "else"},
    };
    for (const auto& [key, value] : cases)
        EXPECT_EQ(ini.GetString("GENERAL", key, "else"), value) << key;
    EXPECT_EQ(ini.GetString("other", "name"), "Ben");
    // The number is read up to the first character that does not fit: -12abc gives -12 and a plain
    // word gives 0. The default of 7 is used for the empty value.
    EXPECT_EQ(ini.GetInt("General", "n", 7), -12);
    EXPECT_EQ(ini.GetInt("General", "name", 7), 0);
    EXPECT_EQ(ini.GetInt("General", "empty", 7), 7);
    EXPECT_EQ(ini.Sections(), (std::vector<std::string>{"General", "Other"}));
    EXPECT_EQ(ini.Keys("general"), (std::vector<std::string>{"name", "quoted", "n", "empty", "path"}));
    EXPECT_EQ(TProfile("C:\\NO.INI").GetString("a", "b", "else"), "else");
}

TEST(Profile, WritingKeepsCommentsAndOrder)
{
    ReplaceFile(Path, "; mine\r\n[A]\r\nx=1\r\n; about y\r\ny=2\r\n\r\n[B]\r\nz=3\r\n");
    TProfile ini(Path);
    EXPECT_TRUE(ini.WriteInt("a", "Y", 5));
    EXPECT_TRUE(ini.WriteString("A", "new", "n"));
    EXPECT_TRUE(ini.WriteString("C", "k", "v"));
    EXPECT_TRUE(ini.RemoveKey("B", "z"));
    // Y takes the place of y=2 below its comment, with the new spelling. The key new follows the
    // last key of its section, before the blank line, and section C goes to the end after a blank
    // line of its own.
    EXPECT_EQ(ContentOf(Path), "; mine\r\n[A]\r\nx=1\r\n; about y\r\nY=5\r\nnew=n\r\n\r\n[B]\r\n\r\n[C]\r\nk=v\r\n");
    EXPECT_TRUE(ini.RemoveSection("A"));
    // The comment inside section A goes with it, while the one above its heading stays.
    EXPECT_EQ(ContentOf(Path), "; mine\r\n[B]\r\n\r\n[C]\r\nk=v\r\n");
}

TEST(Profile, WhatIsWrittenIsReadAgain)
{
    DeleteFile(Path);
    TProfile ini(Path);
    // Read back by the plain rules, some of these would lose their blanks or quotes, so writing
    // has to protect them. The empty value must come back as empty and not as the default.
    for (const char* value : {"plain", " blanks ", "\"quoted\"", "", "a=b", "[x]", "; no comment"}) {
        EXPECT_TRUE(ini.WriteString("S", "k", value));
        EXPECT_EQ(ini.GetString("S", "k", "?"), value);
    }
    // If the line breaks reached the file, the rest of the value would be read as a section T with
    // a key of its own.
    EXPECT_TRUE(ini.WriteString("S", "k", "one\r\n[T]\r\nevil=1"));
    EXPECT_EQ(ini.Sections(), std::vector<std::string>{"S"});
}

TEST(Profile, AFileThatCannotBeReadIsNotOverwritten)
{
    ReplaceFile(Path, "[A]\r\nx=1\r\n");
    TFile other;
    // While this file is held exclusively, the profile cannot read the old content. If it took
    // that for an empty file, writing would lose section A.
    ASSERT_EQ(other.Open(Path, TFile::Access::Read, TFile::Create::Never, TFile::Share::Exclusive), FileError::None);
    EXPECT_FALSE(TProfile(Path).WriteString("B", "y", "2"));
    // The file has to be released before its content can be read for the comparison.
    other.Close();
    EXPECT_EQ(ContentOf(Path), "[A]\r\nx=1\r\n");
}

TEST(Registry, HoldsValuesByRootKeyAndName)
{
    const auto user = RegistryRoot::CurrentUser;
    EXPECT_TRUE(WriteRegistry(user, "Software\\Zentara", "InstallName", "Anna"));
    EXPECT_TRUE(WriteRegistry(user, "Software\\Zentara\\Deep", "x", "1"));
    // This key only begins with the same letters and is no part of Zentara. Deleting Zentara must
    // take Deep along but leave this one.
    EXPECT_TRUE(WriteRegistry(user, "Software\\Zentara2", "x", "2"));
    // Neither letter case nor a backslash at the end of the key matters.
    EXPECT_EQ(ReadRegistry(user, "SOFTWARE\\zentara\\", "installname"), "Anna");
    EXPECT_EQ(ReadRegistry(RegistryRoot::LocalMachine, "Software\\Zentara", "InstallName"), std::nullopt);
    EXPECT_TRUE(DeleteRegistryValue(user, "Software\\Zentara", "InstallName"));
    EXPECT_EQ(ReadRegistry(user, "Software\\Zentara", "InstallName"), std::nullopt);
    EXPECT_TRUE(DeleteRegistryKey(user, "Software\\Zentara"));
    EXPECT_EQ(ReadRegistry(user, "Software\\Zentara\\Deep", "x"), std::nullopt);
    EXPECT_EQ(ReadRegistry(user, "Software\\Zentara2", "x"), "2");
}

// Each of several programs keeps its own key in one file, while the others read it.
TEST(Profile, ProgramsWriteToOneFileTogether)
{
    DeleteFile(Path);
    std::vector<std::thread> programs;
    for (const char* key : {"a", "b", "c"}) {
        programs.emplace_back([key] {
            // Each thread has its own TProfile, so they meet only in the file. A write that put
            // back an older state of the file would undo the key of another thread, and its next
            // GetInt would show that.
            TProfile ini(Path);
            for (int i = 1; i <= 20; ++i) {
                EXPECT_TRUE(ini.WriteInt("S", key, i));
                EXPECT_EQ(ini.GetInt("S", key), i);
            }
        });
    }
    for (std::thread& program : programs)
        program.join();
    EXPECT_EQ(TProfile(Path).Keys("S").size(), 3u);
}
