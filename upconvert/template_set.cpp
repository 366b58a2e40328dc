/*
 * Merges an old set of three files, with stems, scales and names, into one template file. The
 * scales are first brought up to date in place, then all three are loaded, names are matched to
 * stems by Id, and scales are paired with stems by position. The templates made from them are
 * added to the result, and the old files are removed last, so a failure before that leaves them
 * there.
 */
#include "upconvert/template_set.h"

#include "core/util/files/tool_files.h"
#include "info/conversion/add_templates.h"
#include "info/conversion/old_file.h"
#include "info/datafiles/tools/choice_templates.h"
#include "info/datafiles/tools/questions.h"
#include "upconvert/file_converters.h"

#include <algorithm>
#include <map>

namespace {

// Replaces the last character, so the path of any one file of the set leads to the other two.
std::string EndingIn(std::string_view path, char letter)
{
    return std::string(path.substr(0, path.size() - 1)) + letter;
}

// NotThere also for a file of another kind: an archive of today has the extension that the names once had.
template <typename File, typename Record>
Presence LoadCompanion(const std::string& path, std::vector<Record>& records)
{
    if (!_fileExists(path, false))
        return Presence::NotThere;
    File file;
    if (file.LoadAll(path, records) == filecode::Done)
        return Presence::There;
    // A disk error must not pass for a missing file: the caller goes on without stems or names
    // that are not there, but stops at Unknown.
    return file.DiskFailed() ? Presence::Unknown : Presence::NotThere;
}

// A file that was cut short still loads, with the scales that are whole.
bool IsWhole(const std::string& path, size_t scales)
{
    // Compares the count in the header with the scales that were loaded: 5 announced and 3 loaded
    // means cut short. A negative count is taken as 0.
    OldFile file;
    tWCHOICESET0x02_tag set;
    return file.Read(path, "5.00-CHOICES") && file.Take(set) && size_t(std::max<int>(set.Count, 0)) <= scales;
}

void TakeNames(std::vector<tWSTEM0x01_tag>& stems, const std::vector<tWQMDREC0x01_tag>& names)
{
    std::map<int, std::string_view> byId;
    // The map holds views of the names, so the loop must go by reference; views of a copy would
    // dangle. Of two names with one Id the later wins.
    for (const tWQMDREC0x01_tag& name : names)
        byId[name.Id] = name.Name.View();
    for (tWSTEM0x01_tag& stem : stems)
        if (const auto name = byId.find(stem.Id); name != byId.end())
            stem.Name = name->second;
}

tWTEMPLATERECORD0x02_tag MakeTemplate(ChoicePrompt choice, const tWSTEM0x01_tag* stem, int tool)
{
    tWTEMPLATERECORD0x02_tag record;
    // Without a stem there is no question to build, so the template comes from the scale and its
    // prompt, in a form that depends on the tool.
    if (!stem) {
        const auto convert = tool == tool::Question ? CvtQstChoiceTemplate
                             : tool == tool::Group  ? CvtGrpChoiceTemplate
                                                    : CvtCritTemplate;
        convert(choice, choice.Prompt, record);
        return record;
    }
    tWQUESTION0x01_tag question;
    defaultQuestion0x01(question, stem->Id);
    question.Name = stem->Name;
    question.Stem = *stem;
    question.Choice = choice;
    question.Prompt = choice.Prompt;
    (tool == tool::Group ? CvtGrpTemplate : CvtQstTemplate)(question, record);
    return record;
}

} // namespace

TemplateSet::TemplateSet(std::string_view path)
    : Stems(EndingIn(path, 'S')), Choices(EndingIn(path, 'C')), Names(EndingIn(path, 'M'))
{
}

Outcome cvtOldTemplateToNew(std::string_view path, int tool)
{
    const TemplateSet set(path);
    std::vector<tWSTEM0x01_tag> stems;
    std::vector<tWQMDREC0x01_tag> names;
    std::vector<ChoicePrompt> choices;
    // Other outcomes are not judged here, as loading the scales below shows whether they can be
    // used.
    if (cvtChoiceRecord(set.Choices, set.Choices) == Outcome::CannotWrite)
        return Outcome::CannotWrite;
    const Presence hasStems = LoadCompanion<StemFile>(set.Stems, stems);
    const Presence hasNames = LoadCompanion<QmdFile>(set.Names, names);
    // Scales are required, while stems and names may be missing. The order counts: IsWhole needs
    // the number of scales that the load before it produced.
    if (hasStems == Presence::Unknown || hasNames == Presence::Unknown ||
        LoadCompanion<ChoiceFile>(set.Choices, choices) != Presence::There || !IsWhole(set.Choices, choices.size()))
        return Outcome::CannotRead;
    // An empty file of stems ends the work with all files kept; a missing one does not, and the
    // scales then become templates alone.
    if (hasStems == Presence::There && stems.empty())
        return Outcome::NothingToConvert;

    TakeNames(stems, names);
    std::vector<tWTEMPLATERECORD0x02_tag> templates;
    // With 3 scales and 2 stems, the third template is made without a stem.
    for (size_t i = 0; i < choices.size(); ++i)
        templates.push_back(MakeTemplate(choices[i], i < stems.size() ? &stems[i] : nullptr, tool));
    const std::string result = _changeExt(path, TemplateFileExt);
    cvtTemplateRecord(result, result); // it may be outdated itself
    if (!AddTemplates(result, templates))
        return Outcome::CannotWrite;

    // The scales go first: while they are there, the set is found and converted again.
    const bool gone = removeFile(set.Choices, false) && (hasStems != Presence::There || removeFile(set.Stems, false)) &&
                      (hasNames != Presence::There || removeFile(set.Names, false));
    // The chain stops at the first file that cannot be removed, so if the scales stay, the stems
    // and names stay too. The templates have been added by then, even when this gives CannotWrite.
    return gone ? Outcome::Converted : Outcome::CannotWrite;
}
