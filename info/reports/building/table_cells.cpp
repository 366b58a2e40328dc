// The texts of a table's cells.
#include "info/reports/building/table_builder.h"

#include "core/util/files/tool_files.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/item_letters.h"
#include "info/datafiles/base/pick_names.h"
#include "info/datafiles/results/figures.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/graphs/graph_def.h"
#include "platform/draw/geometry.h"

namespace {

constexpr int HighestKey = 10;

// Lists the keys whose bits are set, in rising order: a mask of 6 has bits 1 and 2 and gives
// "1,2". Bits above the highest key are not shown.
std::string CorrectKeysText(int correctKeys)
{
    std::string text;
    for (int key = 0; key <= HighestKey; ++key)
        if (IsCorrectAnswer(correctKeys, key))
            text += (text.empty() ? "" : ",") + std::to_string(key);
    return text;
}

// Works on a copy, since filling the placeholders changes the item.
std::string PlainText(tWSTEM0x01_tag item)
{
    subVar(item);
    std::string text = labels::Plain(item.Text);
    // If nothing but line breaks is found, npos + 1 wraps to 0 and the whole text is erased.
    text.erase(text.find_last_not_of("\r\n") + 1);
    return text;
}

} // namespace

// Gives one cell per entry of Columns, in the same order, so that rows match the formats and
// headers. The order of eStatColumnDesc decides who writes a cell: everything up to Variance, the
// keys included, comes from the statistics. A new column must be put on the right side of that
// border.
RptRow TableBuilder::FillRow(const ScoreDefinition& score) const
{
    RptRow row;
    row.reserve(Columns.size());
    for (eStatColumnDesc column : Columns)
        row.push_back(column <= eStatColumnDesc::Variance ? StatisticsCell(column) : CellText(column, score));
    return row;
}

std::string TableBuilder::StatisticsCell(eStatColumnDesc column) const
{
    const tWGRAPHSTATS0x01_tag& stats = Loaded.Stats.Statistics;
    const int group = Loaded.SubGroup, key = int(column);
    // The arrays have no place for such a subgroup, so its cells stay blank.
    if (group >= tWGRAPHSTATS0x01_tag::Groups)
        return {};
    switch (column) {
    case eStatColumnDesc::Scale:
        // Both ends count: a scale from 1 to 5 gives 5.
        return std::to_string(stats.Highest - stats.Lowest + 1);
    case eStatColumnDesc::Responses:
        return std::to_string(stats.Responses[group]);
    case eStatColumnDesc::Abstentions:
        return std::to_string(stats.Counts[group][tWGRAPHSTATS0x01_tag::Abstentions]);
    case eStatColumnDesc::Average:
        // Without responses there is no average to show, so NoFigure is passed in its place.
        return FigureText(stats.Responses[group] > 0 ? +stats.Average[group] : NoFigure, 1);
    case eStatColumnDesc::Diversity:
    case eStatColumnDesc::Consensus:
        // Measure selects the figure, not the column; ChooseColumns keeps the two in step by
        // exchanging the column.
        return FigureText(getGraphStatDiversity(stats, group, Measure), 0);
    case eStatColumnDesc::Deviation:
    case eStatColumnDesc::Variance: {
        const double spread = getGraphStatDiversity(stats, group, Measure);
        return FigureText(spread, spread < 100 ? 2 : 0); // the variance of scores leaves no room for decimals
    }
    default:
        // The key columns end up here, with the column's number as the key. Keys outside the scale
        // are blank rather than 0: on a scale from 1 to 5, key 0 and those from 6 up show nothing.
        return key < Loaded.Keys.Low || key > Loaded.Keys.High ? "" : std::to_string(stats.Counts[group][key]);
    }
}

std::string TableBuilder::CellText(eStatColumnDesc column, const ScoreDefinition& score) const
{
    using enum eStatColumnDesc;
    const tWPARTICIPANT0x02_tag& participant = Loaded.Participant;
    const int correctKeys = Loaded.Question.Choice.CorrectKeys;
    const auto yesOrNo = [this](bool yes) { return Label(yes ? eStatDecorLbl::Yes : eStatDecorLbl::No); };
    switch (column) {
    case Name:
        return NameOf(Levels[size_t(Table->NameLevel)]);
    case Reference:
        // Ids count from 0, the printed reference from 1.
        return std::to_string(participant.Id + 1);
    case Active:
        return yesOrNo(participant.Active);
    case Address:
        return std::to_string(participant.Address);
    case Port:
        return std::to_string(participant.Port);
    case Weight:
        return std::to_string(participant.Weight);
    case Export:
        return yesOrNo(participant.Selected);
    case Self: {
        if (Loaded.Response == NoVote)
            return "";
        // Just the feedback on a quiz marks correct answers; other tables show the bare key.
        const bool marked = Fills(TableProp::Rows::QuizFeedback) && IsCorrectAnswer(correctKeys, Loaded.Response);
        return (marked ? Label(eStatDecorLbl::CorrectMark) : "") + std::to_string(Loaded.Response);
    }
    case Score:
    case ClassScore:
        // A percentage of the answered questions: 3 correct of 4 give 75. With none answered the
        // cell is blank, which also avoids a division by zero. Both columns share this because the
        // caller decides whose score it passes: CreateQuizParFeedback hands over that of the
        // class.
        return score.Answered ? std::to_string(MulDiv(score.Correct, 100, score.Answered)) : "";
    case RawScore:
        return score.Answered ? std::to_string(score.Correct) + ' ' + Label(eStatDecorLbl::Of) + ' ' +
                                    std::to_string(score.Answered)
                              : "";
    case CorrectKeys:
        return CorrectKeysText(correctKeys);
    // Among others the spacer, which has no text. The cells of Setting and Value are filled by
    // CreateBehaviorSubTable.
    default:
        return {};
    }
}

std::string TableBuilder::NameOf(RptRotationObj kind) const
{
    switch (kind) {
    case RptRotationObj::Items:
        // A list puts the letter for its position before the item's text; other tools show the
        // name of the question.
        return Tool == tool::List ? createFamilyLetterStr(Loaded.ListPosition) + PlainText(Loaded.Stem)
                                  : PickName(Loaded.Question).Name.Str();
    case RptRotationObj::Groups: {
        // Subgroup 0 stands for everybody. The others count from 1, so subgroup 2 takes names[1],
        // and one beyond the list of names has an empty name.
        if (Loaded.SubGroup == 0)
            return Label(eStatDecorLbl::AllParticipants);
        const std::vector<std::string> names = getGroupChoices(Loaded.Group);
        return size_t(Loaded.SubGroup) <= names.size() ? names[size_t(Loaded.SubGroup - 1)] : "";
    }
    case RptRotationObj::Criteria:
        return PickName(Loaded.Criterion).Name.Str();
    case RptRotationObj::Subsets:
        return Loaded.Subset.Name.Str();
    case RptRotationObj::Participants:
        return Loaded.Participant.Name.Str();
    default:
        return {};
    }
}

eStatDecorLbl TableBuilder::LabelOf(RptRotationObj kind) const
{
    switch (kind) {
    case RptRotationObj::Items:
        return Tool == tool::List ? eStatDecorLbl::Item : eStatDecorLbl::Question;
    case RptRotationObj::Groups:
        return eStatDecorLbl::SubGroup;
    case RptRotationObj::Criteria:
        return eStatDecorLbl::Criterion;
    case RptRotationObj::Participants:
        return eStatDecorLbl::ParticipantName;
    // Subsets come here as well; CreateSubDecorator supplies their label itself.
    default:
        return eStatDecorLbl::None;
    }
}
