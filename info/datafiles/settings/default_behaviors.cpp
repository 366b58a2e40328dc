/*
 * Fills the behaviour records of five tools with their defaults. Each function first assigns an
 * empty record, which removes whatever the caller had in it, and then sets the fields that need
 * another value. A field that is not listed therefore has the value its record type starts with.
 * The functions share no state and can be called in any order.
 */
#include "info/datafiles/settings/behaviors.h"

void defaultQstBehaviors0x01(tWQMDBEHAVIORS0x01_tag& b)
{
    // Has to come first, as it would wipe any field set before it.
    b = {};
    b.Version = 1;
    b.AdvanceWhenAllVoted = 1;
    b.AvgPageSize = 10;
    b.AvgScaleOption = 1;
    b.AvgLabelMode = 5;
    b.AvgPageSize2 = 10;
    b.Unused1352 = 1;
    b.Unused1360 = -1;
    b.Unused1362 = -1;
    b.DspFirstGraph = 2;
    b.Unused1368 = -1;
    b.SeqFirstGraph = 2;
    b.Unused1374 = -1;
    b.NewMaxKeyLowest = 1;
    b.NewMaxKeyHighest = 10;
    b.ListTitle = "Questions";
    b.ShowSample = 1;
    b.Unused1938 = 1;
    // Titles go by position, and the positions differ between tools: variability is 1 here but 3
    // for lists, where 1 is the average over all criteria.
    b.GraphTitles[0] = "Average Response to all Polls";
    b.GraphTitles[1] = "Variability in Responses";
    b.GraphTitles[2] = "~Cumulative";
    b.GraphTitles[3] = "Percent Correct Answers";
    b.GraphTitles[4] = "Frequency";
    b.GraphTitles[5] = "Results";
}

void defaultListBehaviors0x02(tWLMDBEHAVIORS0x02_tag& b)
{
    b = {};
    b.Version = 2;
    b.PauseRule = 4;
    b.OpenToList = 1;
    b.ThanksText = "Thank you for your response";
    b.AdvanceWhenAllVoted = 1;
    b.AvgPageSize = 10;
    b.AvgScaleMode = 1;
    b.AvgLabelMode = 5;
    b.AvgSecondStatistic = 1;
    b.AvgPageSize2 = 10;
    b.FreqScaleMode = 1;
    b.FreqStatistic = 1;
    // Starts equal to AvgSecondStatistic above.
    b.AvgSecondStatisticCopy = 1;
    b.DspFirstGraph = 1;
    b.DspFirstGraphCrit2 = -1;
    b.DspFirstGraphCrit = -1;
    b.DspFirstGraphKind = 1;
    b.Unused1372 = -1;
    // This is -2, while DspFirstGraphCrit starts at -1; the two do not share a default.
    b.SeqFirstGraphCrit = -2;
    b.SeqFirstGraphKind = 1;
    b.Unused1384 = -1;
    b.ItemViewMode = 1;
    b.ItemViewMode2 = 1;
    b.ItemViewFlagA = 1;
    b.ItemViewFlagB = 1;
    b.ItemViewFlagD = 1;
    b.OutlineDepth = 2;
    b.OutlineMode = 1;
    // Indexes count from 0, so this is the fourth flag; the others stay as the empty record has
    // them.
    b.ItemEditFlags[3] = 1;
    b.WeightsInUse = 1;
    b.CriteriaTitle = "Criteria for Assessing the List";
    b.CritViewMode = 1;
    b.Unused1800 = 1;
    b.ListTitle = "List Items";
    b.GraphTitles[0] = "Average Response to all Polls";
    b.GraphTitles[1] = "Average Response - All Criteria";
    // The tilde is stored as part of the title, here and in the profile title below.
    b.GraphTitles[2] = "~Cumulative";
    b.GraphTitles[3] = "Variability in Responses";
    b.GraphTitles[4] = "~Profile";
}

void defaultGrpBehaviors0x02(tWGMDBEHAVIORS0x02_tag& b)
{
    b = {};
    b.Version = 2;
    b.PauseRule = 4;
    b.AdvanceWhenAllVoted = 1;
    b.SlicingGroup = -1;
    b.Unused1308 = -1;
    b.MinRespondents = 3;
    b.ThresholdMode = 1;
    b.NewExclusive = 1;
    b.CountsText = "Counts";
    b.PercentText = "Percent";
    b.AllText = "All";
    b.NamesTitle = "Grouping Dimensions";
    b.ShowPreview = 1;
    b.Unused2378 = 1;
    b.ExclusiveQuestion = "Which of the following subgroups BEST describes you?";
    // The marker @subgroup@ is stored as it stands; nothing in this function replaces it.
    b.OverlappingQuestion = "Are you a member of the @subgroup@ subgroup?";
    b.LogicalQuestion = "Logical subgroup combinations";
    b.GraphTitle = "Meet your Colleagues";
}

void defaultAgnBehaviors0x01(tWAGNBEHAVIORS0x01_tag& b)
{
    b = {};
    b.Version = 1;
    b.MarksAllowed = 1;
    b.OutlineOption = 4;
    b.Unused10 = 2;
    b.UniformText = 1;
    b.ShowTitle = 1;
    b.LogoPosition = 3;
    b.Title = "Agenda";
}

void defaultParBehaviors0x02(tWPARBEHAVIORS0x02_tag& b)
{
    b = {};
    b.Version = 2;
    b.Unused6 = 1;
    b.Unused14 = 3;
    b.Unused16 = 1;
    b.Unused318 = 1;
    b.UseWeights = 1;
}
