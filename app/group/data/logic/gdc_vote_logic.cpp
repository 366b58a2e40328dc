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
template <class Visit>
void ForOperands(std::string& equation, Visit visit)
{
    // The visitor gets the choice by reference and may replace it in place. It is one character,
    // so the text keeps its length and the search can go on.
    for (size_t at = equation.find(':'); at != equation.npos; at = equation.find(':', at + 1))
        if (at > 0 && at + 1 < equation.size())
            visit(equation[at - 1] - '0', equation[at + 1]);
}

// The equations of a group that has so many lines now. `moved` tells their keys, which count from 1.
void FollowLines(LogicEquations& equations, const std::map<int, int>& moved, int count)
{
    // Lines may trade places, so the equations are taken from a copy. With 1 to 2 and 2 to 1, the
    // choices 0 and 1 are both erased and then filled from the old state; a line without an
    // equation leaves its new place empty.
    const LogicEquations old = equations;
    for (const auto& [from, to] : moved) {
        equations.erase(from - 1);
        equations.erase(to - 1);
    }
    for (const auto& [from, to] : moved)
        if (const auto equation = old.find(from - 1); equation != old.end())
            equations[to - 1] = equation->second;
    // Equations of choices that no longer exist go: a count of 3 keeps 0 to 2.
    equations.erase(equations.lower_bound(count), equations.end());
}

LogicEvaluator OrdinaryGroupsOf(const QstRecordContainer& groups, const Memberships& all, size_t people)
{
    LogicEvaluator evaluator(people);
    // Logical groups are left out, as their memberships are yet to be worked out. A group without
    // stored votes stays unknown to the evaluator and has no members there.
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
    // Without a logic file there are simply no equations yet: that is a success with an empty
    // text.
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
    // Equations need a change only if a line moved or subgroups were lost.
    if ((lines.empty() && SubgroupCount(now) >= SubgroupCount(before)) || !Doc.CheckSetManager())
        return true;
    const auto follow = [&](int owner, LogicEquations& equations) {
        const LogicEquations old = equations;
        for (auto& [line, equation] : equations)
            ForOperands(equation, [&](int group, char& choice) {
                if (const auto moved = lines.find(choice - '0' + 1); group == now.Id && moved != lines.end())
                    choice = char('0' + moved->second - 1);
            });
        // Only the changed group has equations that belong to its own lines; in other groups just
        // the operands follow.
        if (owner == now.Id)
            FollowLines(equations, lines, SubgroupCount(now));
        return equations != old;
    };
    if (changeLogicEquations(Doc.GetLogicalPath(), follow))
        return true;
    BaseApp->UserError(text::LogicFileFailed);
    return false;
}

// Bounded by the roster and by the rows of the records, so that neither is exceeded.
size_t GdcVote::PeopleIn(const Memberships& all)
{
    return size_t(std::clamp(Doc.GetRosterCount(), 0, all.Participants()));
}

// False when the equation cannot be read. A faulty one takes in nobody.
bool GdcVote::EvaluateChoice(const LogicEvaluator& evaluator, int groupId, int choice, MembershipWords& words,
                             Faults faults)
{
    std::string equation;
    // The quiet way skips the messages of `LoadLogicEquation`, and with them its check for a
    // missing file, which `EvaluateLogicalGroups` has made beforehand.
    if (faults == Faults::Told ? !LoadLogicEquation(equation, groupId, choice)
                               : !loadLogicEquation(Doc.GetLogicalPath(), equation, groupId, choice))
        return false;
    const EquationFault fault = evaluator.EvaluateChoice(equation, choice, words);
    if (faults == Faults::Told)
        ReportEquationFault(fault);
    return true;
}

bool GdcVote::EvaluateLogicalGroups(Memberships& all, Faults faults)
{
    QstRecordContainer groups;
    // Groups that cannot be read are a failure only if the document has any.
    if (!Doc.GetAllItems(groups))
        return !Doc.HasItems();
    const auto isLogical = [](const tWQUESTION0x01_tag& group) { return IsLogicalGroup(group.Kind); };
    if (std::ranges::none_of(groups, isLogical) || !_fileExists(Doc.GetLogicalPath(), false))
        return true;
    const size_t people = PeopleIn(all);
    ParRecordContainer roster;
    Doc.GetAllParticipants(roster);
    LogicEvaluator evaluator = OrdinaryGroupsOf(groups, all, people);
    // The order of the groups matters: an equation sees the ordinary groups and the logical ones
    // worked out before it. One that names its own group or a later logical group finds nobody
    // there.
    for (const tWQUESTION0x01_tag& group : groups) {
        if (!isLogical(group) || SubgroupCount(group) == 0)
            continue;
        MembershipWords words(people);
        // Each choice sets its own bit in the shared words. If an equation cannot be read, the
        // groups done so far stay changed in `all`, so the caller must not store it.
        for (int choice = 0; choice < SubgroupCount(group); ++choice)
            if (!EvaluateChoice(evaluator, group.Id, choice, words, faults))
                return false;
        for (const tWPARTICIPANT0x02_tag& row : roster) // who is nobody is not "not North" either
            if (IsEmptyRow(row) && size_t(row.Id) < people)
                words[size_t(row.Id)] = 0;
        all.PutWords(group.Id, group.Kind, SubgroupCount(group), words);
        evaluator.SetGroup(group.Id, words); // for those behind it
    }
    return true;
}

bool GdcVote::RecomputeLogicalGroups()
{
    std::optional<Memberships> all = LoadStored(true);
    // Nothing is stored after a failed evaluation, and with nobody to store for, that step is
    // skipped and counts as success.
    return all && EvaluateLogicalGroups(*all, Faults::Told) && (PeopleIn(*all) == 0 || Store(*all));
}
