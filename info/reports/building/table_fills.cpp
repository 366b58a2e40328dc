// Tables whose rows are not simply the steps: members of groups, the scores of a quiz, how a tool behaves.
#include "info/reports/building/table_builder.h"

#include "info/reports/building/report_source.h"
#include "info/workspace/documents/tool_set_doc.h"

#include <map>
#include <set>
#include <sstream>

namespace {

constexpr int KeysInMask = 16;
constexpr size_t LongestBehaviorLine = 1023;

// Neighbours that name the same are one run.
std::vector<std::span<const BuildDesc>> RunsOf(std::span<const BuildDesc> steps, int BuildDesc::*field)
{
    std::vector<std::span<const BuildDesc>> runs;
    for (size_t start = 0, end = 0; start < steps.size(); start = end) {
        while (end < steps.size() && steps[end].*field == steps[start].*field)
            ++end;
        runs.push_back(steps.subspan(start, end - start));
    }
    return runs;
}

// A question that was polled several times counts once: in the first run in which somebody has voted.
std::vector<BuildDesc> FirstRuns(std::span<const BuildDesc> steps, ReportSource& source)
{
    std::map<int, std::pair<bool, int>> runs; // by question; those without votes come last
    for (const BuildDesc& step : steps) {
        const std::pair run(!source.HasVotes(step.ItemId, step.CriterionId, step.Run), step.Run);
        const auto [known, isNew] = runs.try_emplace(step.ItemId, run);
        known->second = std::min(known->second, run);
    }
    std::set<std::pair<int, int>> counted; // question and participant
    std::vector<BuildDesc> firsts;
    for (const BuildDesc& step : steps)
        if (step.Run == runs.at(step.ItemId).second && counted.emplace(step.ItemId, step.ParticipantId).second)
            firsts.push_back(step);
    return firsts;
}

} // namespace

bool IsCorrectAnswer(int correctKeys, int response)
{
    return response >= 0 && response < KeysInMask && (correctKeys >> response & 1);
}

void ScoreDefinition::CalcScore(int correctKeys, int response)
{
    if (correctKeys == 0 || response == NoVote)
        return;
    ++Answered;
    Correct += IsCorrectAnswer(correctKeys, response);
}

void TableBuilder::CreateMembershipSubTable(TableData& table)
{
    for (const BuildDesc& step : Steps) {
        if (step.GroupId <= 0 || step.SubGroup < 0 || step.SubGroup > KeysInMask || !LoadInSubset(step))
            continue;
        if (step.SubGroup > 0) {
            const std::vector<int16_t>* members = Source->Membership(Loaded.Group);
            if (!members)
                return;
            const size_t participant = size_t(Loaded.Participant.Id);
            if (participant >= members->size() || (*members)[participant] == NoVote ||
                !((*members)[participant] >> (step.SubGroup - 1) & 1))
                continue;
        }
        table.AddRow(FillRow());
    }
}

// A row of which a step cannot be loaded would show a wrong score, and is left out.
void TableBuilder::CreateQuizSummary(TableData& table, int BuildDesc::*row)
{
    const std::vector<BuildDesc> scored = FirstRuns(Steps, *Source);
    for (std::span<const BuildDesc> steps : RunsOf(scored, row)) {
        ScoreDefinition score;
        const auto count = [&](const BuildDesc& step) {
            const bool loaded = LoadRecords(step);
            score.CalcScore(Loaded.Question.Choice.CorrectKeys, Loaded.Response);
            return loaded;
        };
        if (std::ranges::all_of(steps, count))
            table.AddRow(FillRow(score));
    }
}

// Each participant gets a table, in which each question also shows the score of the whole class.
bool TableBuilder::CreateQuizParFeedback()
{
    const std::vector<BuildDesc> scored = FirstRuns(Steps, *Source);
    std::map<int, ScoreDefinition> classScores;
    for (const BuildDesc& step : scored)
        if (LoadRecords(step))
            classScores[step.ItemId].CalcScore(Loaded.Question.Choice.CorrectKeys, Loaded.Response);
    for (std::span<const BuildDesc> steps : RunsOf(scored, &BuildDesc::ParticipantId)) {
        SubTable part = NewSubTable();
        for (const BuildDesc& step : steps)
            if (LoadRecords(step))
                part.Data.AddRow(FillRow(classScores[step.ItemId]));
        if (part.Data.Rows.empty())
            continue;
        OwnerName = Loaded.Participant.Name;
        MainTable().Parts.push_back(std::move(part));
        Commit();
    }
    return !classScores.empty();
}

void TableBuilder::CreateBehaviorSubTable(TableData& table)
{
    std::vector<std::string> lines;
    Document.GetBehaviorListing(lines);
    for (const std::string& line : lines) {
        RptRow row;
        std::istringstream fields(line.substr(0, LongestBehaviorLine));
        for (std::string field; std::getline(fields, field, '\t');)
            if (!field.empty())
                row.push_back(field);
        if (row.empty())
            continue;
        row.resize(table.Columns.size(), "");
        table.AddRow(std::move(row));
    }
}
