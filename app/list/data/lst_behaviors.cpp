/*
 * Describes the behaviours of a list as constant tables and words the stored values for a summary.
 * Each field row ties a dialog control to a byte offset in the behaviour record, with choices or
 * limits where it needs them, and `pages` gathers the rows of a sheet page under its dialog.
 * ListLstBehaviors goes another way: it fills a Summary, which reads the record's members directly
 * and finds their words in the choice tables. Many of these tables serve both uses, so changing
 * their values or order can affect page and summary together.
 */
#include "app/list/data/lst_behaviors.h"

#include "app/list/data/lst_document.h"
#include "app/list/data/lst_poll_selection.h"
#include "app/list/graph/graph_behaviors.h"
#include "app/list/graph/lst_graph_engine.h"
#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/graphs/graph_def.h"
#include "info/workspace/documents/poll_selection.h"

namespace dialog {
constexpr uint32_t Sequence = 1665, FirstGraphInSeries = 1664, Averages = 1669, Distribution = 1670, FirstGraph = 1668;
constexpr uint32_t Spread = 1671, Titles = 1674, Items = 1675, Outline = 1676, ItemEditor = 1677, Keys = 1679;
} // namespace dialog

namespace text {
constexpr uint32_t AfterEach = 19071, AfterCriterion = 19072, AfterItem = 19073, AfterSubset = 19074, AtTheEnd = 19157;
constexpr uint32_t Never = 19084, WholeSeries = 19158, FromList = 19076, FromItem = 19077, PickCriterion = 19078;
constexpr uint32_t PickedCriterion = 19079, OtherAction = 19080;
constexpr uint32_t ByCriterion = 19081, ByItem = 19082, BySubsetAndCriterion = 19159, BySubsetAndItem = 19160;
constexpr uint32_t OneCriterion = 19112, TwoCriteria = 19113, TwoOfAnItem = 19154;
constexpr uint32_t AveragesGraph = 19114, DistributionGraph = 19115, SpreadGraph = 19116, GroupsGraph = 19117;
constexpr uint32_t ProfileGraph = 19162, CumulativeGraph = 19118, OtherGraph = 19161;
constexpr uint32_t FirstCriterion = 19120, CurrentCriterion = 19121, LastPolled = 19122, None = 19124,
                   CurrentSubset = 19166;
constexpr uint32_t ListOrder = 19085, HighestFirst = 19087, LowestFirst = 19086;
constexpr uint32_t Bars = 19088, BarsWithScale = 19091, RankedText = 19092;
constexpr uint32_t Middle = 19096, Average = 19097, AtAverages = 19098, Narrowed = 19099;
constexpr uint32_t Percentages = 19102, Counts = 19103, BarsAlone = 19104, TextForm = 19106;
constexpr uint32_t OnlyVotes = 19107, VoteAverage = 19108, VoteDeviation = 19109, GroupAverages = 19110;
constexpr uint32_t GroupDeviations = 19111, VoteCounts = 19165;
constexpr uint32_t Diversity = 19141, Consensus = 19142, Deviation = 19143, Variance = 19144;
constexpr uint32_t Letters = 19145, Numbers = 19146, Folded = 19163, Unfolded = 19164;
constexpr uint32_t NoAbstaining = 19150, AbstainByTen = 19151, AbstainByZero = 19152;
constexpr uint32_t Asked = 42004, Replaced = 19137, RunAdded = 19138, SeriesAdded = 19139;

constexpr uint32_t ListOpenAction = 19968, ListPauseRule = 19965, ListOrderOfScreens = 19967,
                   ListGraphAfterItem = 19971;
constexpr uint32_t ListGraphAfterCriterion = 19972, ListGraphAfterSubset = 19973, ListGraphAtEnd = 19975,
                   ListOpenToList = 19978, ListClearItems = 19979;
constexpr uint32_t ListAllVoted = 19984, ListTimeOut = 19986, ListFirstGraph = 20016, ListSeriesAxes = 19992;
constexpr uint32_t ListCompare = 19993, ListPrimary = 19994, ListRunMode = 19996, ListKeepMode = 19997;
constexpr uint32_t ListOneAxis = 20002, ListTwoAxes = 20007, ListAlsoShown = 20067, ListSortOrder = 20003,
                   ListCross = 20005;
constexpr uint32_t ListCounts = 20010, ListAverage = 20011, ListAbstentions = 20012, ListRespondents = 20013,
                   ListTrim = 20014;
constexpr uint32_t ListStatistic = 20015, ListAxes = 20018, ListSpread = 20019, ListOwnTitles = 20066;
constexpr uint32_t ListAveragesTitle = 20028, ListSpreadTitle = 20029, ListCriteriaTitle = 20031,
                   ListCumulativeTitle = 20033;
} // namespace text

namespace {

using Record = tWLMDBEHAVIORS0x02_tag;
using namespace field;

constexpr BehaviorChoice pauseRules[] = {{text::AfterEach, pauserule::EachScreen},
                                         {text::AfterCriterion, 1},
                                         {text::AfterItem, 2},
                                         {text::AfterSubset, pauserule::EachSubset},
                                         {text::AtTheEnd, pauserule::AtTheEnd},
                                         {text::Never, pauserule::Never}};
// The summary takes the first three rows by index and gives its own words to the fourth, so a new
// row belongs behind these and needs adding to `actions` too.
constexpr BehaviorChoice openActions[] = {{text::WholeSeries, lstopen::Series},
                                          {text::FromList, lstopen::FromList},
                                          {text::FromItem, lstopen::FromItem},
                                          {text::PickCriterion, lstopen::PickCriterion}};
constexpr BehaviorChoice orders[] = {
    {text::ByCriterion, 0}, {text::ByItem, 1}, {text::BySubsetAndCriterion, 2}, {text::BySubsetAndItem, 3}};
constexpr BehaviorChoice seriesAxes[] = {{text::OneCriterion, 0}, {text::TwoCriteria, 1}, {text::TwoOfAnItem, 2}};
// The page in `firstGraph` offers just one or two criteria, so the third row has to stay last in
// `seriesAxes`.
constexpr auto axes = std::span(seriesAxes).first<2>();
// Six kinds can be stored, but the pages offer the first four. The last two rows exist for the
// summary, and their order counts as well: it takes all six for the series and five for the other
// first graph, so there 6 reads as OtherGraph.
constexpr BehaviorChoice storedGraphs[] = {{text::AveragesGraph, displaytype::Averages},
                                           {text::DistributionGraph, displaytype::Distribution},
                                           {text::SpreadGraph, displaytype::Spread},
                                           {text::GroupsGraph, displaytype::ByGroup},
                                           {text::CumulativeGraph, 10},
                                           {text::ProfileGraph, 6}};
constexpr auto graphs = std::span(storedGraphs).first<4>();
constexpr BehaviorChoice criteria[] = {{text::FirstCriterion, criterionchoice::First},
                                       {text::CurrentCriterion, criterionchoice::Current},
                                       {text::LastPolled, criterionchoice::LastPolled}};
constexpr BehaviorChoice subsets[] = {{text::None, 0}, {text::CurrentSubset, -1}};
constexpr BehaviorChoice sortOrders[] = {{text::ListOrder, 0}, {text::HighestFirst, 1}, {text::LowestFirst, 2}};
constexpr BehaviorChoice pageForms[] = {
    {text::Bars, valuemode::Values}, {text::BarsWithScale, valuemode::Scale}, {text::RankedText, valuemode::TextList}};
// Here too a prefix goes to the page: 0, 1, 4 and 3. The value 2 stays last because the page does
// not offer it, though DescribeCross still names it when a record holds it.
constexpr BehaviorChoice storedCrosses[] = {
    {text::None, 0}, {text::Middle, 1}, {text::AtAverages, 4}, {text::Narrowed, 3}, {text::Average, 2}};
constexpr auto crosses = std::span(storedCrosses).first<4>();
constexpr BehaviorChoice values[] = {{text::Percentages, 0}, {text::Counts, 1}};
constexpr BehaviorChoice forms[] = {{text::BarsAlone, valuemode::Values}, {text::TextForm, valuemode::TextForm}};
constexpr BehaviorChoice statistics[] = {{text::OnlyVotes, 0},     {text::VoteAverage, 1},     {text::VoteDeviation, 2},
                                         {text::GroupAverages, 3}, {text::GroupDeviations, 4}, {text::VoteCounts, 5}};
constexpr BehaviorChoice measures[] = {
    {text::Diversity, 0}, {text::Consensus, 1}, {text::Deviation, 2}, {text::Variance, 3}};
constexpr BehaviorChoice itemLabels[] = {{text::None, 0}, {text::Letters, 1}, {text::Numbers, 2}};
constexpr BehaviorChoice outlineModes[] = {{text::Folded, 1}, {text::Unfolded, 2}};
constexpr BehaviorChoice abstentions[] = {{text::NoAbstaining, 0}, {text::AbstainByTen, 1}, {text::AbstainByZero, 2}};

constexpr int mostOnPage = 78;
constexpr uint32_t ownTitles = 4760;
constexpr size_t titleSize = sizeof(Record::GraphTitles[0]);
// Gives the byte position of one title inside the array, since a field row takes a plain offset:
// title 2 begins twice `titleSize` behind the start of GraphTitles.
constexpr size_t TitleAt(size_t title)
{
    return offsetof(Record, GraphTitles) + title * titleSize;
}
// Flags are counted as 16 bits wide, so flag 3 lies 6 bytes behind the start of NewCritFlags. The
// element size is written out here and has to follow the record if that ever changes.
constexpr size_t FlagAt(size_t flag)
{
    return offsetof(Record, NewCritFlags) + flag * sizeof(int16_t);
}

// The offset says nothing about the member's type, so the builder, such as Combo or Check, has to
// suit the member. The compiler does not notice the offset of a wrong member.
constexpr BehaviorField sequence[] = {
    Combo(4578, offsetof(Record, PauseRule), pauseRules).Help(1110010),
    Combo(4579, offsetof(Record, OpenAction), openActions).Help(1110011),
    Combo(4580, offsetof(Record, SequenceOrder), orders).Help(1110012),
    Check(4583, offsetof(Record, OpenToList)).Help(1110014),
    Check(4584, offsetof(Record, ClearItemsOnReset)).Help(1110015),
    Check(4604, offsetof(Record, AdvanceWhenAllVoted)).Help(8124013),
    Check(4611, offsetof(Record, AdvanceOnTimeout)).Help(8124033),
    Check(4768, offsetof(Record, PollStartMode)).Help(8124016),
};
// These four boxes are bits of one member and thus have no row in `sequence`, where a row stands
// for a whole member. They are listed for their help alone, and their control numbers must follow
// one another from FirstGraphRule.
constexpr THelpContext sequenceHelp[] = {{.Topic = 1110021, .Control = lstcontrol::FirstGraphRule},
                                         {.Topic = 1110022, .Control = lstcontrol::FirstGraphRule + 1},
                                         {.Topic = 1110023, .Control = lstcontrol::FirstGraphRule + 2},
                                         {.Topic = 1110024, .Control = lstcontrol::FirstGraphRule + 3}};
// On both pages of a first graph: the axes, the criterion to compare with, the primary one, and then the rest.
constexpr BehaviorField firstGraphInSeries[] = {
    Combo(4597, offsetof(Record, SeqFirstGraph), seriesAxes).Help(1112021),
    Combo(4598, offsetof(Record, SeqFirstGraphCrit), criteria).Help(1112022),
    Combo(4600, offsetof(Record, SeqFirstGraphCrit2), criteria).Help(1112023),
    Combo(4592, offsetof(Record, SeqFirstGraphKind), graphs).Help(1112011),
    Subset(4594, offsetof(Record, SeqFirstGraphSubset), subsets).Help(1112013),
};
// Has the same rows in the same order as the page for a series, but points to the Dsp members and
// offers `axes`, which leaves out TwoOfAnItem.
constexpr BehaviorField firstGraph[] = {
    Combo(4621, offsetof(Record, DspFirstGraph), axes).Help(1123021),
    Combo(4622, offsetof(Record, DspFirstGraphCrit), criteria).Help(1123022),
    Combo(4624, offsetof(Record, DspFirstGraphCrit2), criteria).Help(1123023),
    Combo(4620, offsetof(Record, DspFirstGraphKind), graphs).Help(1123011),
    Subset(4618, offsetof(Record, DspFirstGraphSubset), subsets).Help(1123013),
};
constexpr BehaviorField averages[] = {
    Combo(4626, offsetof(Record, AvgSortOrder), sortOrders).Help(1121011),
    Combo(4627, offsetof(Record, AvgOrder), pageForms).Help(1121012),
    Number(4632, 4634, offsetof(Record, AvgPageSize), 1, mostOnPage).Help(1121014),
    Combo(4641, offsetof(Record, AvgSecondStatistic), crosses).Help(1121023),
};
// The three check boxes belong to FreqCheckA, FreqCheckC and FreqCheckB in this order, which is
// not that of the letters. FreqCheckD has no row here, while the summary does list it.
constexpr BehaviorField distribution[] = {
    Combo(4647, offsetof(Record, FreqMode), values).Help(1122011),
    Combo(4648, offsetof(Record, FreqKind), forms).Help(1122012),
    Check(4650, offsetof(Record, FreqCheckA)).Help(1122014),
    Check(4651, offsetof(Record, FreqCheckC)).Help(1122015),
    Check(4657, offsetof(Record, FreqCheckB)).Help(1122017),
    Combo(4656, offsetof(Record, FreqStatistic), statistics).Help(1122022),
};
constexpr THelpContext distributionHelp[] = {{.Topic = 1122023, .Control = lstcontrol::CrossShown}};
constexpr BehaviorField spread[] = {
    Combo(4658, offsetof(Record, DataDisplayMode), measures).Help(1124010),
};
// `While` ties the first two titles to the check box for own titles; the title for criteria stands
// without that tie.
constexpr BehaviorField titles[] = {
    Check(ownTitles, offsetof(Record, CustomTitles)).Help(1125010),
    Label(4751, TitleAt(listtitle::AllPolls), titleSize).While(ownTitles, 4752).Help(1125011),
    Label(4753, TitleAt(listtitle::Variability), titleSize).While(ownTitles, 4754).Help(1125012),
    Label(4755, TitleAt(listtitle::AllCriteria), titleSize).Help(1125013),
};
constexpr BehaviorField items[] = {
    Combo(4660, offsetof(Record, ItemViewMode), itemLabels).Help(1140011),
    Check(4661, offsetof(Record, ItemViewFlagA)).Help(1140031),
    Check(4662, offsetof(Record, ItemViewFlagB)).Help(1140032),
};
constexpr BehaviorField outline[] = {
    Check(4667, offsetof(Record, OutlineFlagA)).Help(1141011),
    Check(4668, offsetof(Record, OutlineFlagB)).Help(1141021),
    Check(4669, offsetof(Record, OutlineFlagC)).Help(1141031),
    Number(4670, 4671, offsetof(Record, OutlineDepth), 2, 6).Help(1141041),
    Combo(4672, offsetof(Record, OutlineMode), outlineModes).Help(1141051),
};
constexpr BehaviorField itemEditor[] = {
    Check(4677, offsetof(Record, EnterAddsItem)).Help(1142061),
};
// Apart from slot 0 the flags are addressed through named slots; a switch that moves in the array
// has to be moved in LstFlagOfSwitch and not here.
constexpr BehaviorField newCriteria[] = {
    Combo(4688, offsetof(Record, NewCritDisplay), abstentions).Help(1150031),
    Check(4678, FlagAt(0)).Help(1150011),
    Check(lstcontrol::ZeroKey, FlagAt(LstFlagOfZeroKey)).Help(1150021),
    Check(4689, FlagAt(LstFlagOfSwitch[0])).Help(1150032),
    Check(4681, FlagAt(LstFlagOfSwitch[1])).Help(1150022),
    Check(4682, FlagAt(LstFlagOfSwitch[2])).Help(1150023),
};

// As LstPage counts them.
constexpr BehaviorPageText pages[] = {
    {dialog::Sequence, 1110000, sequence, sequenceHelp},
    {dialog::FirstGraphInSeries, 1112000, firstGraphInSeries},
    {dialog::Averages, 1121000, averages},
    {dialog::Distribution, 1122000, distribution, distributionHelp},
    {dialog::FirstGraph, 1123000, firstGraph},
    {dialog::Spread, 1124000, spread},
    {dialog::Titles, 1125000, titles},
    {dialog::Items, 1140000, items},
    {dialog::Outline, 1141000, outline},
    {dialog::ItemEditor, 1142000, itemEditor},
    {dialog::Keys, 1150000, newCriteria},
};

// Takes the first row whose value matches; without one it falls back to `other`, so a record with
// an unexpected number still gets a word. For `orders`, 2 gives BySubsetAndCriterion, while 9
// gives whatever the caller named.
std::string WordFor(int value, std::span<const BehaviorChoice> choices, uint32_t other)
{
    const auto choice = std::ranges::find(choices, value, &BehaviorChoice::Value);
    return GetString(choice == choices.end() ? other : choice->Text);
}

// Lines of label, tab and value.
struct Summary
{
    // Lines and Of are references and Criteria is a span, so a Summary may not outlive the
    // arguments of ListLstBehaviors.
    std::vector<std::string>& Lines;
    const Record& Of;
    std::span<const tWPICKEMNAME_tag> Criteria;

    void Add(uint32_t label, std::string_view value) { Lines.push_back(GetString(label).append("\t").append(value)); }
    void Heading(uint32_t label) { Lines.push_back(GetString(label)); }
    // Any number but 0 counts as on, so a masked flag such as 4 can be passed as it is.
    void Switch(uint32_t label, int on) { Add(label, on ? _Yes : _No); }
    void Choice(uint32_t label, int value, std::span<const BehaviorChoice> choices, uint32_t other)
    {
        Add(label, WordFor(value, choices, other));
    }

    // A number up to 0 is a special choice and is worded from `criteria`, with None for an
    // unlisted one. A positive number is the id of a criterion, and gives an empty string when no
    // name has this id.
    std::string CriterionName(int choice) const
    {
        if (choice <= 0)
            return WordFor(choice, criteria, text::None);
        const auto named = std::ranges::find_if(Criteria, [choice](auto& name) { return name.Id == choice; });
        return named == Criteria.end() ? "" : named->Name.Str();
    }

    // Writes the axes, then the criterion to compare with and the primary one, each with the axes
    // repeated in brackets. Without criteria names there is nothing to tell in those two, so the
    // first line stands alone.
    void FirstGraph(uint32_t label, const std::string& shown, int compare, int primary)
    {
        Add(label, shown);
        if (Criteria.empty())
            return;
        Add(text::ListCompare, CriterionName(compare) + " (" + shown + ")");
        Add(text::ListPrimary, CriterionName(primary) + " (" + shown + ")");
    }

    // The fallback words passed along decide what an unlisted value reads as, and they differ by
    // line: an unknown pause rule is Never, an unknown open action is OtherAction.
    void Polling()
    {
        Lines.emplace_back("- Polling Behaviors -");
        // Differs from `openActions` at the end: the stored PickCriterion reads as
        // PickedCriterion, and the words of PickCriterion go to the value 6.
        constexpr BehaviorChoice actions[] = {openActions[0],
                                              openActions[1],
                                              openActions[2],
                                              {text::PickedCriterion, lstopen::PickCriterion},
                                              {text::PickCriterion, 6}};
        Choice(text::ListOpenAction, Of.OpenAction, actions, text::OtherAction);
        Choice(text::ListPauseRule, Of.PauseRule, pauseRules, text::Never);
        Choice(text::ListOrderOfScreens, Of.SequenceOrder, orders, text::BySubsetAndItem);
        // The four rules share GraphRuleFlags, so each is masked out on its own; the one for
        // subsets follows further down, after the first graph.
        Switch(text::ListGraphAfterItem, Of.GraphRuleFlags & graphrule::AfterItem);
        Switch(text::ListGraphAfterCriterion, Of.GraphRuleFlags & graphrule::AfterCriterion);
        Switch(text::ListGraphAtEnd, Of.GraphRuleFlags & graphrule::AtEnd);
        Switch(text::ListOpenToList, Of.OpenToList);
        Switch(text::ListClearItems, Of.ClearItemsOnReset);
        Switch(text::ListAllVoted, Of.AdvanceWhenAllVoted);
        Switch(text::ListTimeOut, Of.AdvanceOnTimeout);
        Choice(text::ListFirstGraph, Of.SeqFirstGraphKind, storedGraphs, text::OtherGraph);
        FirstGraph(text::ListSeriesAxes, WordFor(Of.SeqFirstGraph, seriesAxes, text::TwoOfAnItem), Of.SeqFirstGraphCrit,
                   Of.SeqFirstGraphCrit2);
        Switch(text::ListGraphAfterSubset, Of.GraphRuleFlags & graphrule::AfterSubset);
        // 0 means that the user is asked, AddRun that data are added, and whatever else that they
        // are replaced. The words for adding come from the caller, as they differ between a run
        // and a series.
        auto handling = [](int mode, uint32_t added) {
            return GetString(mode == 0 ? text::Asked : mode == int(DataExists::AddRun) ? added : text::Replaced);
        };
        Add(text::ListRunMode, handling(Of.PollDataRunMode, text::RunAdded));
        Add(text::ListKeepMode, handling(Of.PollDataKeepMode, text::SeriesAdded));
    }

    // Headings without a value announce the lines behind them. The one for one axis and the one
    // for two each appear twice, first for the averages and then for the distribution.
    void Graphs()
    {
        Lines.emplace_back("- Graph Behaviors -");
        Heading(text::ListOneAxis);
        Choice(text::ListSortOrder, Of.AvgSortOrder, sortOrders, text::LowestFirst);
        Heading(text::ListTwoAxes);
        Add(text::ListCross, DescribeCross(Of));
        Heading(text::ListOneAxis);
        Choice(text::ListCounts, Of.FreqMode, values, text::Counts);
        Heading(text::ListAlsoShown);
        Switch(text::ListAverage, Of.FreqCheckA);
        Switch(text::ListAbstentions, Of.FreqCheckC);
        Switch(text::ListRespondents, Of.FreqCheckB);
        Switch(text::ListTrim, Of.FreqCheckD);
        Heading(text::ListTwoAxes);
        Choice(text::ListStatistic, Of.FreqStatistic, statistics, text::VoteCounts);
        Choice(text::ListFirstGraph, Of.DspFirstGraphKind, std::span(storedGraphs).first<5>(), text::OtherGraph);
        // `axes` has no row for 2, so such a record reads as TwoCriteria here, whereas in a series
        // it reads as TwoOfAnItem.
        FirstGraph(text::ListAxes, WordFor(Of.DspFirstGraph, axes, text::TwoCriteria), Of.DspFirstGraphCrit,
                   Of.DspFirstGraphCrit2);
        Choice(text::ListSpread, Of.DataDisplayMode, measures, text::Variance);
        Switch(text::ListOwnTitles, Of.CustomTitles);
        // The titles are listed even when the switch above reads No. The cumulative one has no row
        // in `titles` but is told as well.
        Add(text::ListAveragesTitle, labels::Plain(Of.GraphTitles[listtitle::AllPolls]));
        Add(text::ListSpreadTitle, labels::Plain(Of.GraphTitles[listtitle::Variability]));
        Add(text::ListCriteriaTitle, labels::Plain(Of.GraphTitles[listtitle::AllCriteria]));
        Add(text::ListCumulativeTitle, labels::Plain(Of.GraphTitles[listtitle::Cumulative]));
    }
};

} // namespace

const BehaviorPageText& LstPageText(LstPage page)
{
    // The position in `pages` has to equal the number in LstPage: FirstGraph is 4 and finds the
    // fifth row. A page put into the enumeration needs its row at the same place.
    return pages[size_t(page)];
}

// The summary calls this too, so both give the same words. Values 0 to 4 all have a row in
// `storedCrosses`; one outside them, say 7, is described as Narrowed.
std::string DescribeCross(const Record& behaviors)
{
    return WordFor(behaviors.AvgSecondStatistic, storedCrosses, text::Narrowed);
}

// Appends to `lines` without clearing it: polling, an empty line, graphs, an empty line, then the
// look and feel. The names serve to word positive criterion ids in CriterionName.
void ListLstBehaviors(std::vector<std::string>& lines, const Record& behaviors, const tWMTGLOOKFEEL0x05_tag& look,
                      std::span<const tWPICKEMNAME_tag> names)
{
    Summary summary{lines, behaviors, names};
    summary.Polling();
    lines.emplace_back();
    summary.Graphs();
    lines.emplace_back();
    ListLookFeel(lines, look);
}
