// The memberships of logical groups.

#include "app/group/data/gdc_vote.h"

#include "app/group/data/group_kinds.h"
#include "app/group/data/logic/equation_messages.h"
#include "app/group/data/logic/logic_evaluator.h"
#include "core/app/base_app.h"
#include "core/util/meeting/moved_answers.h"
#include "info/datafiles/results/item_statistics.h"
#include "info/datafiles/tools/groups.h"
#include "info/datafiles/tools/roster.h"
#include "info/workspace/documents/polling_doc.h"

namespace text {
constexpr uint32_t LogicalGroupNotStored = 18828, LogicFileFailed = 18836;
} // namespace text

namespace {

// Calls `visit(group, choice)` for each subgroup that an equation names, with the place of its choice: "1:0" is the
// first one of group 1.
template <class Text, class Visit>
void ForOperands(Text& equation, Visit visit)
{
    for (size_t at = equation.find(':'); at != equation.npos; at = equation.find(':', at + 1))
        if (at > 0 && at + 1 < equation.size())
            visit(equation[at - 1] - '0', equation[at + 1]);
}

// The ordinary groups that a logical one is made of, also by way of others.
std::set<int> PartsOf(const std::string& equation, const std::map<int, std::set<int>>& logical)
{
    std::set<int> parts;
    ForOperands(equation, [&](int group, char) {
        if (const auto further = logical.find(group); further != logical.end())
            parts.insert(further->second.begin(), further->second.end());
        else
            parts.insert(group);
    });
    return parts;
}

bool AreAllKnown(const std::string& equation, const QstRecordContainer& groups, const Memberships& all)
{
    bool known = true;
    ForOperands(equation, [&](int id, char choice) {
        const tWQUESTION0x01_tag* group = groups.Find(id);
        known = known && (!group || all.IsKnown(id, group->Kind, choice - '0'));
    });
    return known;
}

LogicEvaluator OrdinaryGroupsOf(const QstRecordContainer& groups, const Memberships& all, size_t people)
{
    LogicEvaluator evaluator(people);
    for (const tWQUESTION0x01_tag& group : groups)
        if (const auto words = IsLogicalGroup(group.Kind) ? std::nullopt : all.Words(group.Id, group.Kind))
            evaluator.SetGroup(group.Id, *words);
    return evaluator;
}

} // namespace

bool GdcVote::LoadLogicEquation(std::string& text, int groupId, int choice)
{
    text.clear();
    if (!Doc.CheckSetManager())
        return false;
    const std::string path = Doc.GetLogicalPath();
    if (!_fileExists(path, false) || loadLogicEquation(path, text, groupId, choice))
        return true;
    BaseApp->UserError(text::LogicFileFailed);
    return false;
}

bool GdcVote::SaveLogicEquation(const std::string& text, int16_t& groupId, int choice)
{
    if (!Doc.CheckSetManager())
        return false;
    const int highest = getMaxGroup(Doc.GetDefPath()); // a guess would give a new group the equations of another
    if (highest >= 0 && saveLogicEquation(Doc.GetLogicalPath(), text, groupId, highest + 1, choice))
        return true;
    BaseApp->UserError(text::LogicFileFailed);
    return false;
}

bool GdcVote::MoveEquations(const tWQUESTION0x01_tag& before, const tWQUESTION0x01_tag& now)
{
    const std::map<int, int> lines = MovedAnswers(before.Choice, now.Choice); // by key; they count from 1
    if (lines.empty() || !Doc.CheckSetManager())
        return true;
    const auto follow = [&](int, LogicEquations& equations) {
        const LogicEquations old = equations;
        for (auto& [line, equation] : equations)
            ForOperands(equation, [&](int group, char& choice) {
                if (const auto moved = lines.find(choice - '0' + 1); group == now.Id && moved != lines.end())
                    choice = char('0' + moved->second - 1);
            });
        return equations != old;
    };
    if (changeLogicEquations(Doc.GetLogicalPath(), follow))
        return true;
    BaseApp->UserError(text::LogicFileFailed);
    return false;
}

size_t GdcVote::PeopleIn(const Memberships& all)
{
    return size_t(std::clamp(Doc.GetRosterCount(), 0, all.Participants()));
}

// The equation; nothing when it cannot be read. A faulty one takes in nobody.
std::optional<std::string> GdcVote::EvaluateChoice(const LogicEvaluator& evaluator, int groupId, int choice,
                                                   MembershipWords& words, Faults faults)
{
    std::string equation;
    if (faults == Faults::Told ? !LoadLogicEquation(equation, groupId, choice)
                               : !loadLogicEquation(Doc.GetLogicalPath(), equation, groupId, choice))
        return {};
    const EquationFault fault = evaluator.EvaluateChoice(equation, choice, words);
    if (faults == Faults::Told)
        ReportEquationFault(fault);
    return equation;
}

bool GdcVote::EvaluateLogicalGroups(Memberships& all, Faults faults)
{
    QstRecordContainer groups;
    if (!Doc.GetAllItems(groups))
        return !Doc.HasItems();
    const auto isLogical = [](const tWQUESTION0x01_tag& group) { return IsLogicalGroup(group.Kind); };
    if (std::ranges::none_of(groups, isLogical) || !_fileExists(Doc.GetLogicalPath(), false))
        return true;
    const size_t people = PeopleIn(all);
    ParRecordContainer roster;
    Doc.GetAllParticipants(roster);
    LogicEvaluator evaluator = OrdinaryGroupsOf(groups, all, people);
    std::map<int, std::set<int>> parts; // of each logical group
    all.Unknown.clear();
    for (const tWQUESTION0x01_tag& group : groups) {
        if (!isLogical(group) || SubgroupCount(group) == 0)
            continue;
        MembershipWords words(people);
        for (int choice = 0; choice < SubgroupCount(group); ++choice) {
            const auto equation = EvaluateChoice(evaluator, group.Id, choice, words, faults);
            if (!equation)
                return false;
            parts[group.Id].merge(PartsOf(*equation, parts));
            if (!AreAllKnown(*equation, groups, all)) {
                all.Unknown[group.Id].insert(choice);
                evaluator.EvaluateChoice({}, choice, words); // takes in nobody
            }
        }
        std::vector<bool>& there = all.Respondents[group.Id] = all.VotersIn(parts[group.Id]);
        for (const tWPARTICIPANT0x02_tag& row : roster) {
            const size_t who = size_t(row.Id);
            if (who >= people)
                continue;
            if (IsEmptyRow(row) || !(there[who] || HasOwnName(row))) // a spare keypad is not "not North" either
                words[who] = 0;
            there[who] = !IsEmptyRow(row) && (there[who] || words[who] != 0);
        }
        all.PutWords(group.Id, group.Kind, SubgroupCount(group), words);
        evaluator.SetGroup(group.Id, words); // for those behind it
    }
    return true;
}

bool GdcVote::RecomputeLogicalGroups()
{
    std::optional<Memberships> all = LoadStored(true);
    return all && EvaluateLogicalGroups(*all, Faults::Told) && (PeopleIn(*all) == 0 || Store(*all));
}
