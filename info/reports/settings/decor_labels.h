#pragma once
// The print labels of the open meeting as reports use them. Each set is read when it is first taken and lives while
// somebody holds it, so one report has one wording and the next sees what was edited meanwhile.

#include <map>
#include <memory>
#include <string>

// Around the pages: header, footer, captions, titles.
enum class eReportDecorLbl
{
    None,
    Meeting,
    Date,
    Page,
    DataSet,
    GroupFile,
    QuestionFile,
    ListFile,
    AgendaFile,
    RosterFile,
    Participant,
    SubGroups,
    Confidential,
    Figure = 14,
    Table,
    FooterNote,
    NoTitle,
    StudentReport,
    ClassReport,
    CorrectBySubGroup,
    Roster,
    Averages,
    QuestionAverages,
    ItemAverages,
    CumulativeCriteria,
    Diversity,
    QuestionDiversity,
    ItemDiversity,
    SubGroupComparisons,
    Distributions,
    DataTables,
    Membership,
    Behaviors,
    Definitions,
};

// Inside the tables.
enum class eStatDecorLbl
{
    None,
    FirstKey,
    LastKey = 12,
    Scale,
    Responses,
    Abstentions,
    Average,
    Diversity,
    Consensus,
    Deviation,
    Variance,
    Frequencies,
    Reference,
    Active,
    Address,
    Port,
    Weight,
    Export,
    Yes,
    No,
    Score,
    OwnScore,
    RawScore,
    Correct,
    ClassScore,
    Self = 36,
    Of,
    MarkExplained,
    CorrectMark,
    AllParticipants = 41,
    Subset,
    Item,
    Criterion,
    SubGroup,
    Question,
    ParticipantName,
};

template <class Label>
class DecorLabels
{
public:
    static std::shared_ptr<const DecorLabels> GetInstance();
    const std::string& GetLabelText(Label label) const; // empty for one that has no text

private:
    std::map<Label, std::string> Texts;
};

using ReportDecorLabels = DecorLabels<eReportDecorLbl>;
using StatDecorLabels = DecorLabels<eStatDecorLbl>;
