#pragma once
// What each kind of table consists of.

#include "info/reports/rendering/table_data.h"
#include "info/reports/settings/decor_labels.h"
#include "info/reports/settings/report_kinds.h"

enum class eStatColumnDesc
{
    FirstKey, // how often key 0 was pressed, then the others
    LastKey = 11,
    Scale,
    Responses,
    Abstentions,
    Average,
    Diversity, // in a layout it stands for whichever of these four measures is chosen
    Consensus,
    Deviation,
    Variance,
    Reference,
    Active,
    Address,
    Port,
    Weight,
    Export,
    Self,
    Score,
    RawScore,
    CorrectKeys,
    ClassScore,
    Name,
    Blank,
    Setting,
    Value,
    Spacer
};

struct StatColumn
{
    eStatDecorLbl Header;
    RptColDesc Format;
};
StatColumn ColumnOf(eStatColumnDesc column);

struct TableProp
{
    enum class Rows
    {
        EachStep,
        Members,
        ScoreOfParticipant,
        ScoreOfQuestion,
        QuizFeedback,
        Behaviors
    };

    eReportDecorLbl Title;
    Rows Fill = Rows::EachStep;
    std::vector<eStatColumnDesc> Columns;
    bool KeyColumns = false;           // behind the others, under a heading of their own
    int NameLevel = 0;                 // whose elements name the rows
    bool SubTables = false;            // one for each segment, under the names of the levels outside
    bool Stats = false, Votes = false; // what its cells need
    bool Cumulative = false;
    bool Handout = false; // the outermost level is the participants
};
const TableProp* GetTableProperties(RptReportTable kind); // null for a kind that makes no table
