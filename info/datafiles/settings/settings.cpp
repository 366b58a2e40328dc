/*
 * Supplies defaults for the smaller settings files and loads and saves them. Each file has one
 * SettingsKind constant that ties its identifier to one or two records and to the functions that
 * fill them with defaults. The load and save functions pass their arguments to that constant and
 * return its filecode unchanged. Where a file has two records, their order in the constant, in
 * Load and in Save must be the same.
 */
#include "info/datafiles/settings/settings.h"

#include "info/datafiles/settings/settings_kind.h"
#include "info/datafiles/tools/choices.h"

namespace {

// The default of a part takes one record, but defaultChoice0x04 fills a criterion and a prompt
// together. This wrapper keeps the criterion and lets the prompt go.
void DefaultCriterion(tWCHOICE0x04_tag& criterion)
{
    tWPROMPT0x01_tag prompt;
    defaultChoice0x04(criterion, prompt, -1);
}

// The counterpart of DefaultCriterion: here the prompt is kept. When both parts need defaults, the
// pair is built twice and each wrapper contributes its half.
void DefaultPrompt(tWPROMPT0x01_tag& prompt)
{
    tWCHOICE0x04_tag criterion;
    defaultChoice0x04(criterion, prompt, -1);
}

constexpr SettingsKind Variables("5.00-VARIABLE", SettingsPart{25, 1, Without::Defaults, defaultVariables0x01});
// Two records in one file, labels first and titles second, each with its own default function.
constexpr SettingsKind Labels("5.00-DSPLABEL", SettingsPart{25, 2, Without::Defaults, defaultDspLabels0x02},
                              SettingsPart{6431, 0, Without::Defaults, defaultDspTitles0x01});
// Declared AsItWas, as are both criterion parts below; the other kinds in this group are declared
// Defaults.
constexpr SettingsKind Subsets("5.00-SUBSET", SettingsPart{25, 2, Without::AsItWas, defaultSubset0x02});
constexpr SettingsKind Criterion("5.00-CRTEDTBEH", SettingsPart{25, 4, Without::AsItWas, DefaultCriterion},
                                 SettingsPart{1471, 1, Without::AsItWas, DefaultPrompt});
constexpr SettingsKind Sounds("5.00-SOUNDS", SettingsPart{25, 0, Without::Defaults, defaultSoundSet0x01});
constexpr SettingsKind ShowModes("5.00-SHOWMODES", SettingsPart{25, 1, Without::Defaults, defaultShowModes0x01});

} // namespace

void defaultDspLabels0x02(tWGRAPHLABELS0x02_tag& labels)
{
    // The position in this list is the slot number in the record, so texts can be reworded but not
    // reordered. "Average" is there twice, in slots 0 and 15.
    static constexpr std::string_view texts[] = {"Average",
                                                 "Percent Correct",
                                                 "Participant Response",
                                                 "Frequency",
                                                 "Percent",
                                                 "Diversity",
                                                 "Consensus",
                                                 "Standard Deviation",
                                                 "Variance",
                                                 "ALL",
                                                 "Yes",
                                                 "No",
                                                 "Please press any key",
                                                 "Abstain",
                                                 "Sample data",
                                                 "Average"};
    // Stops the build when list and record differ in length; otherwise the loop would leave labels
    // unset or write past the end.
    static_assert(std::size(texts) == std::size(tWGRAPHLABELS0x02_tag().Labels));
    // This record is not cleared first, unlike most below: a field that is not assigned here keeps
    // what the caller had in it.
    labels.Version = 2;
    for (size_t i = 0; i < std::size(texts); ++i)
        labels.Labels[i] = texts[i];
    labels.UseGraphAverage = 1;
    labels.Variability = "Variability";
    labels.UseGraphVariability = 1;
    labels.Responses = "Responses";
    labels.Abstains = "Abstains";
    labels.Cumulative = "Cumulative";
    // The reference is needed, as the loop writes to the record's own elements; a copy would leave
    // the old text in place.
    for (auto& unused : labels.Unused5126)
        unused = "";
}

void defaultDspTitles0x01(tWDSPTITLESET0x01_tag& titles)
{
    static constexpr std::string_view texts[] = {"Average Response to all Polls",
                                                 "Average Response - All Criteria",
                                                 "Percent Correct Answers",
                                                 "Response - All Criteria",
                                                 "Results",
                                                 "Variability in Responses",
                                                 "Meet your Colleagues"};
    // The same guard as for the labels: seven texts for seven slots.
    static_assert(std::size(texts) == std::size(tWDSPTITLESET0x01_tag().Titles));
    titles.Version = 1;
    for (size_t i = 0; i < std::size(texts); ++i)
        titles.Titles[i].Text = texts[i];
    // Written out although it is 0, because the titles are not cleared beforehand.
    titles.GroupTitleFromQuestion = 0;
}

void defaultShowModes0x01(tWAPPMODE0x01_tag& modes)
{
    // The modes start from an empty record, so the entries of Unused44 and Unused72 that are not
    // set below have its initial values.
    modes = {};
    modes.Version = 1;
    modes.Design = {1, 1, 1, 1, 1, 1, 1};
    modes.DesignMaximised = 1;
    modes.DisplayNotice = 1;
    modes.MainWindow = 2;
    modes.Unused16[0] = modes.Unused16[1] = 1;
    modes.Unused44[0] = 1;
    modes.Unused44[5] = 2;
    modes.PointerStays = 1;
    std::ranges::fill(modes.Unused51, uint8_t(1));
    modes.PointerToCorner = 1;
    modes.ConfirmExit = 1;
    modes.Unused72[0] = 1;
}

void defaultVariables0x01(tWVARIABLESET0x01_tag& variables)
{
    static constexpr std::string_view names[] = {"Client name",  "Date of event",   "City of event",
                                                 "Company name", "Department name", "Project name"};
    variables = {};
    variables.Version = 1;
    // The first six variables have real names and the rest are numbered by place, counting from 1:
    // index 5 is "Project name" and index 6 is "V7". Both branches are made std::string, as the
    // conditional needs one type.
    for (size_t i = 0; i < std::size(variables.Variables); ++i)
        variables.Variables[i].Name = i < std::size(names) ? std::string(names[i]) : "V" + std::to_string(i + 1);
}

void defaultSoundSet0x01(tWSOUNDSET0x01_tag& sounds)
{
    sounds = {};
    // Version and RecordVersion are separate fields, and both start at 1.
    sounds.Version = 1;
    sounds.RecordVersion = 1;
    // Names count from 1, so index 0 is "sound 1".
    for (size_t i = 0; i < std::size(sounds.Sounds); ++i)
        sounds.Sounds[i].Name = "sound " + std::to_string(i + 1);
}

void defaultSubset0x02(tWSUBSET0x02_tag& subsets)
{
    subsets = {};
    subsets.Version = 2;
    subsets.Exclusive = 1;
    // Each subset starts active, so this has to come after the clear above.
    for (tWSUBSETNAME0x02_tag& subset : subsets.Subsets)
        subset.Active = 1;
}

int loadVariables(std::string_view path, tWVARIABLESET0x01_tag& variables)
{
    return Variables.Load(path, variables);
}

int saveVariables(std::string_view path, const tWVARIABLESET0x01_tag& variables)
{
    return Variables.Save(path, variables);
}

int loadGraphLabels(std::string_view path, tWGRAPHLABELS0x02_tag& labels, tWDSPTITLESET0x01_tag& titles)
{
    // Labels before titles, in the order of the two parts; saveGraphLabels has to match.
    return Labels.Load(path, labels, titles);
}

int saveGraphLabels(std::string_view path, const tWGRAPHLABELS0x02_tag& labels, const tWDSPTITLESET0x01_tag& titles)
{
    return Labels.Save(path, labels, titles);
}

int loadSubsets(std::string_view path, tWSUBSET0x02_tag& subsets)
{
    return Subsets.Load(path, subsets);
}

int saveSubsets(std::string_view path, const tWSUBSET0x02_tag& subsets)
{
    return Subsets.Save(path, subsets);
}

int loadSoundSet(std::string_view path, tWSOUNDSET0x01_tag& sounds)
{
    return Sounds.Load(path, sounds);
}

int saveSoundSet(std::string_view path, const tWSOUNDSET0x01_tag& sounds)
{
    return Sounds.Save(path, sounds);
}

int loadShowModes(std::string_view path, tWAPPMODE0x01_tag& modes)
{
    return ShowModes.Load(path, modes);
}

int saveShowModes(std::string_view path, const tWAPPMODE0x01_tag& modes)
{
    return ShowModes.Save(path, modes);
}

int loadCritEditBeh(std::string_view path, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt)
{
    // The criterion is the first part and the prompt the second. Both are passed in by the caller
    // and, being declared AsItWas, should hold something usable before the call.
    return Criterion.Load(path, criterion, prompt);
}

int saveCritEditBeh(std::string_view path, const tWCHOICE0x04_tag& criterion, const tWPROMPT0x01_tag& prompt)
{
    return Criterion.Save(path, criterion, prompt);
}
