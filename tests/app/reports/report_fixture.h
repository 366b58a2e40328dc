/*
 * Sets up a program with a voted meeting for report tests, and points the settings of a report at
 * one kind of table or graph. The fixture starts the program first, because the meeting is made
 * through its manager. The two choosers differ only in the list whose rotation word they read and
 * write.
 */
#pragma once

#include "info/reports/report_object.h"
#include "platform/host/files/files.h"
#include "tests/support/contents.h"
#include "tests/support/program_fixture.h"
#include "tests/support/voted_meeting.h"

class ReportFixture : public ProgramFixture
{
protected:
    VotedMeeting Meeting;

    void SetUp() override
    {
        ProgramFixture::SetUp();
        Meeting.Make(Manager());
    }

    ToolSetDoc& Document(const std::string& file)
    {
        auto* document = dynamic_cast<ToolSetDoc*>(Manager().FindDocument(Folder + file));
        /* A document that is already open is used again; otherwise it is opened hidden. */
        document = document ? document : Open(Folder + file, runmode::Hidden);
        if (!document)
            throw std::runtime_error(file + " did not open");
        return *document;
    }
};

inline void ChooseTables(PrintSettings& settings, RptReportTable kind, RotationLevels levels = {})
{
    /* Empty levels are filled with the defaults for this kind. */
    if (levels == RotationLevels()) {
        levels = LevelsOf(settings.TableList.RotationWord);
        SetDefaultLevels(levels, kind, settings.Tool());
    }
    settings.PrintWhat = printwhat::Tables;
    settings.TableType = kind;
    settings.TableList.RotationWord = WordOf(levels);
}

inline void ChooseGraphs(PrintSettings& settings, RptGraphTable kind, RotationLevels levels = {})
{
    if (levels == RotationLevels()) {
        levels = LevelsOf(settings.GraphList.RotationWord);
        SetDefaultLevels(levels, kind, settings.Tool());
    }
    settings.PrintWhat = printwhat::Graphs;
    settings.GraphType = kind;
    settings.GraphList.RotationWord = WordOf(levels);
}
