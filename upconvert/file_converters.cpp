/*
 * Brings files with records of earlier versions up to the current ones. A converter checks the
 * file's identifier, peeks at the version and returns at once if there is nothing it can convert;
 * otherwise it takes the old records, turns them into current ones and saves them. Taking moves
 * the position in the file and peeking does not, so records have to be taken in the order they are
 * stored. Saving is the last step, after all reading, so a file that cannot be read leaves the
 * destination alone.
 */
#include "upconvert/file_converters.h"

#include "info/conversion/old_file.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/settings/look_feel.h"
#include "info/datafiles/settings/settings.h"
#include "info/datafiles/tools/choice_templates.h"
#include "info/datafiles/tools/choices.h"
#include "info/datafiles/tools/roster.h"
#include "upconvert/records/old_choices.h"
#include "upconvert/records/old_clusters.h"
#include "upconvert/records/old_look_feel.h"
#include "upconvert/records/old_records.h"

#include <optional>

namespace {

using LookFeel = tWMTGLOOKFEEL0x05_tag;
// Goes with the LookFeel alias above. When a newer record comes, both change, and TakeLookFeel
// needs a case for the version that is then an old one.
constexpr int LookFeelVersion = 5;

// Why a record of this version is not converted; nothing for one that is.
std::optional<Outcome> Refusal(int version, int current)
{
    // An empty result means go on. With 2 as the current version, only 1 goes on: 0 is CannotRead,
    // 2 is Current and 3 is Newer. With 1 as the current version, none does.
    if (version >= 1 && version < current)
        return {};
    return version < 1 ? Outcome::CannotRead : version == current ? Outcome::Current : Outcome::Newer;
}

// Opens the file and judges its version in one step. `versionAt` is for files whose first word is
// not the version that matters, such as those that begin with a header.
std::optional<Outcome> OpenOlder(OldFile& file, std::string_view path, std::string_view check, int current,
                                 size_t versionAt = 0)
{
    return file.Read(path, check) ? Refusal(file.PeekWord(versionAt), current) : Outcome::CannotRead;
}

// A header of records tells their version behind its own.
constexpr size_t RecordVersionAt = 2;

Outcome Saved(int code)
{
    return code == filecode::Done ? Outcome::Converted : Outcome::CannotWrite;
}

// Old follows from the parameter of `convert`, so the function passed in also decides which layout
// is read from the file. If the record cannot be taken, `record` stays as it was.
template <typename Old, typename New>
bool TakeAs(OldFile& file, void (*convert)(const Old&, New&), New& record)
{
    Old old;
    if (!file.Take(old))
        return false;
    convert(old, record);
    return true;
}

// The version is only peeked at because it is part of the record that is then taken. The default
// reads a current record without conversion; it would do so for an unknown version too, so callers
// refuse those first.
bool TakeLookFeel(OldFile& file, LookFeel& look)
{
    switch (file.PeekWord()) {
    case 1:
        return TakeAs(file, CvtMtgBehaviors0x01to0x05, look);
    case 2:
        return TakeAs(file, CvtMtgBehaviors0x02to0x05, look);
    case 3:
        return TakeAs(file, CvtMtgBehaviors0x03to0x05, look);
    case 4:
        return TakeAs(file, CvtMtgBehaviors0x04to0x05, look);
    default:
        return file.Take(look);
    }
}

// The behaviours of a tool, and its own look and feel further on.
template <typename Behaviors, typename Old = Behaviors>
struct BehaviorKind
{
    std::string_view Check;
    int (*Save)(std::string_view, const Behaviors&, const LookFeel&);
    void (*FromVersion1)(const Old&, Behaviors&) = nullptr; // none: that is still the current one
    // Counted from the start of the file, identifier included.
    size_t LookFeelAt = 11264;

    // The two parts are judged separately, because either can be old while the other is current.
    // With a current tool record and a look and feel of version 3, only the look and feel is
    // converted, but both are saved.
    Outcome Convert(std::string_view source, std::string_view destination) const
    {
        OldFile file;
        if (!file.Read(source, Check))
            return Outcome::CannotRead;
        const int version = file.PeekWord();
        // Without FromVersion1 the current version is 1 and Refusal never comes back empty, so the
        // null pointer is never called below.
        const auto ofTool = Refusal(version, FromVersion1 ? 2 : 1);
        // PeekWord counts from the present position, which is just behind the identifier, so the
        // size of the identifier comes off the offset.
        const auto ofLook = Refusal(file.PeekWord(LookFeelAt - BinaryFile::IdentifierSize), LookFeelVersion);
        // CannotRead goes first, so a damaged part outweighs a newer one. Current is not looked
        // for here, since the other part may still need converting.
        for (const Outcome refusal : {Outcome::CannotRead, Outcome::Newer})
            if (ofTool == refusal || ofLook == refusal)
                return refusal;

        Behaviors behaviors;
        LookFeel look;
        // A refusal that got this far can only be Current, so the record is taken as it is.
        const bool read = ofTool ? file.Take(behaviors) : TakeAs(file, FromVersion1, behaviors);
        // Goes to the fixed offset whatever the size of the tool's record was; unlike PeekWord,
        // MoveTo counts from the start of the file.
        file.MoveTo(LookFeelAt);
        if (!read || !TakeLookFeel(file, look))
            return Outcome::CannotRead;
        // Even a file that is current in both parts has been read to here, so one that was cut
        // short gives CannotRead, not Current.
        return ofTool && ofLook ? Outcome::Current : Saved(Save(destination, behaviors, look));
    }
};

// Reads version, name and number of clusters, then for each cluster its name, number of members
// and members. More than MaxClusters counts as damage, and the first cluster that cannot be read
// ends the reading.
bool TakeClusters(OldFile& file, tWCLUSTERSET0x03_tag& set)
{
    uint8_t count = 0;
    if (!file.Take(set.Version) || !file.Take(set.Name) || !file.Take(count) || count > MaxClusters)
        return false;
    set.Clusters.resize(count);
    return std::ranges::all_of(set.Clusters, [&](Cluster& cluster) {
        // `count` is used again for the members; the number of clusters is no longer needed after
        // the resize.
        if (!file.Take(cluster.Name) || !file.Take(count))
            return false;
        cluster.Members.resize(count);
        return file.TakeBytes(cluster.Members.data(), count);
    });
}

// `steps` has what leads from each earlier version to the current one.
using ClusterStep = void (*)(const tWCLUSTERSET0x03_tag&, tWCLUSTERSET0x03_tag&);
// The number of steps sets the current version: two steps make it 3, one makes it 2. All versions
// are read into the same record, so a step starts from a set that is already complete.
Outcome ConvertClusters(std::string_view source, std::string_view destination, const std::vector<ClusterStep>& steps)
{
    OldFile file;
    if (const auto refusal = OpenOlder(file, source, "5.00-CLUSTER", static_cast<int>(steps.size()) + 1))
        return *refusal;
    tWCLUSTERSET0x03_tag old, set;
    if (!TakeClusters(file, old))
        return Outcome::CannotRead;
    // OpenOlder has let through only versions from 1 to the number of steps, so the index is in
    // range: version 2 takes steps[1].
    steps[old.Version - 1](old, set);
    return Saved(saveClusterSet(destination, set));
}

// The prompt is stored right behind its choice and is taken without conversion. The last branch
// stands for version 3, so the caller has to keep other versions away.
bool TakeChoice(OldFile& file, int version, ChoicePrompt& both)
{
    tWCHOICE0x04_tag& choice = both;
    const bool read = version == 1   ? TakeAs(file, CvtChoice0x01to0x04, choice)
                      : version == 2 ? TakeAs(file, CvtChoice0x02to0x04, choice)
                                     : TakeAs(file, CvtChoice0x03to0x04, choice);
    return read && file.Take(both.Prompt);
}

} // namespace

Outcome cvtAgnBehaviors(std::string_view source, std::string_view destination)
{
    // The agenda's record is still at version 1, so only its look and feel can be out of date. It
    // begins at 10240 here, not at the usual offset.
    constexpr BehaviorKind<tWAGNBEHAVIORS0x01_tag> kind = {"5.00-AGNBEH", saveAgnBehaviors, nullptr, 10240};
    return kind.Convert(source, destination);
}

Outcome cvtQstBehaviors(std::string_view source, std::string_view destination)
{
    constexpr BehaviorKind<tWQMDBEHAVIORS0x01_tag> kind = {"5.00-QUESTSTYLE", saveQstBehaviors};
    return kind.Convert(source, destination);
}

Outcome cvtGrpBehaviors(std::string_view source, std::string_view destination)
{
    // The first type is the record that is saved, the second the one that version 1 of the file
    // holds.
    constexpr BehaviorKind<tWGMDBEHAVIORS0x02_tag, tWGMDBEHAVIORS0x01_tag> kind = {"5.00-GRPBEH", saveGrpBehaviors,
                                                                                   CvtGmdBehaviors0x01to0x02};
    return kind.Convert(source, destination);
}

Outcome cvtLmdBehaviors(std::string_view source, std::string_view destination)
{
    constexpr BehaviorKind<tWLMDBEHAVIORS0x02_tag, tWLMDBEHAVIORS0x01_tag> kind = {"5.00-LISTSTYLE", saveLmdBehaviors,
                                                                                   CvtLmdBehaviors0x01to0x02};
    return kind.Convert(source, destination);
}

Outcome cvtParBehaviors(std::string_view source, std::string_view destination)
{
    constexpr BehaviorKind<tWPARBEHAVIORS0x02_tag, tWPARBEHAVIORS0x01_tag> kind = {"5.00-PARTICIPANT", saveParBehaviors,
                                                                                   CvtParBehaviors0x01to0x02};
    return kind.Convert(source, destination);
}

Outcome cvtMtgBehaviors(std::string_view source, std::string_view destination)
{
    OldFile file;
    if (const auto refusal = OpenOlder(file, source, "5.00-MTGSTYLE", LookFeelVersion))
        return *refusal;
    LookFeel look;
    return TakeLookFeel(file, look) ? Saved(saveMtgBehaviors(destination, look)) : Outcome::CannotRead;
}

Outcome cvtGraphLabels(std::string_view source, std::string_view destination)
{
    OldFile file;
    if (const auto refusal = OpenOlder(file, source, "5.00-DSPLABEL", 2))
        return *refusal;
    tWGRAPHLABELS0x02_tag labels;
    tWDSPTITLESET0x01_tag titles;
    // The titles follow the labels in the same file. They have kept their layout, but must be read
    // along because both are saved together.
    const bool read = TakeAs(file, CvtGraphLabels0x01to0x02, labels) && file.Take(titles);
    return read ? Saved(saveGraphLabels(destination, labels, titles)) : Outcome::CannotRead;
}

Outcome cvtSubsets(std::string_view source, std::string_view destination)
{
    OldFile file;
    if (const auto refusal = OpenOlder(file, source, "5.00-SUBSET", 2))
        return *refusal;
    tWSUBSET0x02_tag subsets;
    return TakeAs(file, CvtSubset0x01to0x02, subsets) ? Saved(saveSubsets(destination, subsets)) : Outcome::CannotRead;
}

Outcome cvtColorClusterSet(std::string_view source, std::string_view destination)
{
    return ConvertClusters(source, destination, {CvtColorClusterSet0x01to0x03, CvtColorClusterSet0x02to0x03});
}

Outcome cvtFontClusterSet(std::string_view source, std::string_view destination)
{
    // A single step makes 2 the current version for fonts, although they share a record type with
    // the colours, which are at 3.
    return ConvertClusters(source, destination, {CvtFontClusterSet0x01to0x02});
}

Outcome cvtParFile(std::string_view source, std::string_view destination)
{
    OldFile file;
    if (const auto refusal = OpenOlder(file, source, "5.00-PARTICIPANT", 2, RecordVersionAt))
        return *refusal;
    tWPARSET0x02_tag set;
    // The header has a version of its own, apart from that of the participants, and only its
    // version 1 can be read here.
    if (file.PeekWord() != 1 || !TakeAs(file, CvtParSet0x01to0x02, set) || set.Count < 0)
        return Outcome::CannotRead;

    // Of a file that was cut, those who are whole are kept.
    Participants participants;
    tWPARTICIPANT0x02_tag participant;
    while (std::ssize(participants) < set.Count && TakeAs(file, CvtParticipant0x01to0x02, participant)) {
        // Numbers the participants from 1 in the order of the file, whatever order they had
        // before.
        participant.Order = static_cast<int16_t>(participants.size() + 1);
        participants.push_back(participant);
    }
    return Saved(ParticipantFile().Create(destination, set, participants));
}

Outcome cvtChoiceRecord(std::string_view source, std::string_view destination)
{
    tWCHOICESET0x02_tag current, set;
    // Filled only for its two version numbers, which say what counts as current below.
    defaultChoiceSet0x02(current);
    OldFile file;
    if (const auto refusal = OpenOlder(file, source, "5.00-CHOICES", current.RecordVersion, RecordVersionAt))
        return *refusal;
    const int version = file.PeekWord(RecordVersionAt);
    // A header can be up to date while its choices are not. Only one whose own version is also
    // behind has the old layout; any other is taken directly.
    const bool shortHeader = version == 1 && file.PeekWord() < current.Version;
    if (!(shortHeader ? TakeAs(file, CvtChoiceSet0x01to0x02, set) : file.Take(set)) || set.Count < 0)
        return Outcome::CannotRead;
    // A header taken directly still has the record version of its old choices, so both numbers are
    // set before saving.
    set.Version = current.Version;
    set.RecordVersion = current.RecordVersion;

    std::vector<ChoicePrompt> choices;
    choices.reserve(set.Count);
    // Each choice starts with its own version, and one that is not below the current version
    // cannot belong here. The layout itself goes by the version in the header. Unlike a cut
    // roster, one missing choice fails the whole file.
    while (std::ssize(choices) < set.Count)
        if (file.PeekWord() >= current.RecordVersion || !TakeChoice(file, version, choices.emplace_back()))
            return Outcome::CannotRead;
    return Saved(ChoiceFile().Create(destination, set, choices));
}

Outcome cvtTemplateRecord(std::string_view source, std::string_view destination)
{
    OldFile file;
    tWTEMPLATEHEADER0x01_tag header;
    if (!file.Read(source, "5.00-CHTEMPLATE") || !file.Take(header))
        return Outcome::CannotRead;
    // The version is found in the records, not in the header, so a file without records has none
    // to judge and counts as current.
    if (header.Count <= 0)
        return Outcome::Current;
    if (const auto refusal = Refusal(file.PeekWord(), 2))
        return *refusal;
    std::vector<tWTEMPLATERECORD0x02_tag> records;
    // One record that cannot be read gives up the file, and nothing is saved.
    while (std::ssize(records) < header.Count)
        if (!TakeAs(file, CvtTemplateRecord0x01to0x02, records.emplace_back()))
            return Outcome::CannotRead;
    return Saved(SaveChoiceTemplateFile(destination, records));
}
