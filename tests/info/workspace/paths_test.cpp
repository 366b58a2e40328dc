/*
 * Checks how folder paths are taken apart and refused, and how the INI files in those folders are
 * read, written and followed at start-up. The path tests create no folders, while the INI tests
 * lay out real ones below the same user folder through the host calls. Each INI test therefore
 * first creates the folder it relies on. The last test joins both halves: every INI file names the
 * next level down, and the path grows along with them.
 */
#include "core/util/files/tool_files.h"
#include "info/workspace/files/ini_path_manager.h"
#include "platform/host/files/files.h"
#include "tests/support/contents.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

const std::string anna = "C:\\ZT5XDATA\\ANNA\\";

} // namespace

TEST(PathModel, RefusesNamesThatLeadElsewhere)
{
    for (std::string name :
         {std::string(".."), std::string("A.B"), std::string("A\\B"), std::string("D:X"), std::string("A*"),
          std::string(" "), std::string(), std::string(256, 'A'), std::string(".CON")}) {
        // A refused name empties the level it was meant for, so each name needs a fresh manager
        // with a full path to lose.
        CPathManager path(anna + "YEAR.CON\\NORTH");
        EXPECT_FALSE(path.SetSubMeetingName(name)) << name;
        EXPECT_EQ(path.GetSubMeetingPath(), "");
        EXPECT_FALSE(path.SetMasterName(name)) << name;
        EXPECT_EQ(path.GetMasterPath(), "");
        EXPECT_FALSE(path.IsValidMaster());
        EXPECT_FALSE(path.SetUserName(name)) << name;
        EXPECT_EQ(path.UserTemplatePath(), "");
    }
}

TEST(PathModel, TakesAPathApartOrStaysAsItIs)
{
    // The drive letter and the extension come back in capitals and the last backslash is dropped,
    // while the other names keep their case.
    CPathManager path("d:\\Data\\Anna\\Year.con\\North\\");
    EXPECT_TRUE(path.InSubMeeting());
    EXPECT_EQ(path.GetShortMtgName(), "Year");
    EXPECT_EQ(path.MasterTemplatePath(true), "D:\\Data\\Anna\\Year.CON\\TEMPLATE\\");
    // These are no path, a bare drive, no drive, one level too many, a step upwards and an empty
    // level. Unlike a refused name, a refused path leaves the earlier one whole.
    for (const char* shape : {"", "C:", "ANNA\\BUDGET", "C:\\R\\U\\M\\S\\DEEPER", "C:\\R\\..\\M", "C:\\R\\\\M"}) {
        EXPECT_FALSE(path.SetPath(shape)) << shape;
        EXPECT_EQ(path.GetPath(), "D:\\Data\\Anna\\Year.CON\\North");
    }
    EXPECT_EQ(CPathManager("e", CPathManager::Kind::Drive).GetPath(true), "E:\\ZT5XDATA\\");

    path.SetUserName({}); // the levels below are named, but lie nowhere
    EXPECT_EQ(path.GetSubMeetingPath(), "");
    EXPECT_EQ(path.GetPath(), "D:\\Data");
}

TEST(IniFiles, AreNotMadeByReadingNorBesideAnArchive)
{
    host::CreateFolder(anna + "BUDGET");
    CMtgIni ini(anna + "BUDGET\\CRVMTG.INI");
    // With no file there, reading gives defaults instead of failing, and must not leave a file
    // behind.
    EXPECT_EQ(ini.GetActiveTool(StartUpMode::LastUsed), CMtgIni::Tool::List);
    EXPECT_EQ(CUsrIni(anna + "CRVUSR.INI").GetTemplateUser(), "MANAGER");
    EXPECT_TRUE(ini.NullFiles());
    EXPECT_THAT(host::ListFolder(anna, "*.INI"), IsEmpty());
    EXPECT_FALSE(ini.Exists());

    // An archive named like its folder stops both creating the file and writing a value. Choosing
    // that master still succeeds, but makes no file.
    host::ReplaceFile(anna + "BUDGET\\BUDGET.MTC", "packed");
    EXPECT_FALSE(ini.Create());
    EXPECT_FALSE(ini.SetActiveRoster("STAFF"));
    EXPECT_TRUE(IniPathManager().SetMaster("ANNA", "BUDGET", "C"));
    EXPECT_FALSE(ini.Exists());
}

TEST(IniFiles, KeepTheSevenNumbersOfAFile)
{
    host::CreateFolder(anna);
    CMtgIni ini(anna + "CRVMTG.INI");
    ASSERT_TRUE(ini.SaveFile({.Name = "QUIZ.WQM", .Criterion = 3, .Item = 17}, dataset::LookForOne));
    // Fields left unset are written as -1: Criterion 3 comes second, Item 17 fifth and the data
    // set last.
    EXPECT_THAT(ContentOf(ini.GetIniPath()), HasSubstr("QUIZ.WQM=-1,3,-1,-1,17,-1,65535"));
    // The old key is found whatever its case.
    ASSERT_TRUE(ini.RenameFileData("quiz.wqm", "TEST.WQM"));
    tWFILEINFO_tag info;
    int dataSet = 0;
    EXPECT_FALSE(ini.GetFile("QUIZ.WQM", info, dataSet));
    ASSERT_TRUE(ini.GetFile("TEST.WQM", info, dataSet));
    EXPECT_EQ(std::tuple(info.Criterion, info.Item, dataSet), std::tuple(3, 17, 65535));

    // Six numbers instead of seven make the entry unreadable.
    TProfile(ini.GetIniPath()).WriteString("Files", "TEST.WQM", "1,2,3,4,5,6");
    EXPECT_EQ(ini.GetFileSet("TEST.WQM"), -1);
}

TEST(IniFiles, FindAKeyInAnOldSectionAndLeaveNoneThere)
{
    host::CreateFolder(anna);
    host::ReplaceFile(anna + "CRVUSR.INI", "[Preferences]\r\nAccess=3\r\nProtect=sesame\r\n");
    CUsrIni ini(anna + "CRVUSR.INI");
    EXPECT_EQ(ini.GetTemplateAccess(), 3);
    EXPECT_EQ(ini.GetPassword(), "sesame");
    ASSERT_TRUE(ini.SetPassword("$hash"));
    EXPECT_EQ(ini.GetPassword(), "$hash");
    // The new value must not merely hide the old line, or the plain password would stay in the
    // file.
    EXPECT_THAT(ContentOf(ini.GetIniPath()), Not(HasSubstr("sesame")));
}

TEST(IniFiles, LeadTheStartFromTheSystemDownToTheToolFile)
{
    host::CreateFolder(anna + "YEAR.CON\\NORTH");
    IniPathManager paths("C:\\ZT5XWIN\\");
    ASSERT_TRUE(paths.InitCrvSys());
    EXPECT_FALSE(paths.UsrStartup());
    EXPECT_EQ(paths.MissingPath, "");

    ASSERT_TRUE(paths.SetSubMtg("ANNA", "YEAR.CON", "NORTH", "C"));
    constexpr StartUpMode mode = StartUpMode::StartUp;
    // The start follows system to user to master to submeeting to tool, so all four files need the
    // same mode before any names its successor.
    for (CIniBase* ini :
         std::initializer_list<CIniBase*>{paths.SysIni(), paths.UsrIni(), paths.MasterIni(), paths.SubIni()})
        ini->SetStartUpMode(mode);
    paths.SysIni()->SetUsr(mode, "ANNA");
    TProfile(paths.SysIni()->GetIniPath()).WriteString("System", "DataDrive", "Q:"); // is gone
    paths.UsrIni()->SetMtg(mode, "YEAR.CON");
    paths.MasterIni()->SetSubMtg(mode, "NORTH");
    paths.SubIni()->SetActiveTool(CMtgIni::Tool::Agenda, mode);
    paths.SubIni()->SetTool(CMtgIni::Tool::Agenda, mode, "DAY.WAM");
    ASSERT_TRUE(paths.UsrStartup());
    EXPECT_EQ(paths.GetPath(), anna + "YEAR.CON\\NORTH");
    EXPECT_EQ(std::pair(paths.GetTool(), paths.ToolFile()), std::pair(int(tool::Agenda), std::string("DAY.WAM")));

    // The failed start reports the folder and INI file it stopped at, and drops the submeeting's
    // name.
    host::RemoveTree(anna + "YEAR.CON\\NORTH");
    EXPECT_FALSE(paths.UsrStartup());
    EXPECT_EQ(paths.MissingPath + " " + paths.MissingIni, anna + "YEAR.CON\\NORTH CRVMTG.INI");
    EXPECT_EQ(paths.GetSubMeetingName(), "");
}
