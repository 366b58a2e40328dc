#include "convert4/engine/styles.h"

#include "convert4/engine/dos_text.h"
#include "convert4/old/loaders.h"
#include "core/util/files/tool_files.h"
#include "core/util/strings.h"
#include "info/conversion/field_map.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/settings/look_feel.h"
#include "info/datafiles/tools/text_substitution.h"

namespace {

using carry::Word;

void AsDosText(std::string_view from, std::span<char> to)
{
    carry::AsText(VBtoCString(from), to);
}

void AsDosLabel(std::string_view from, std::span<char> to)
{
    carry::AsText(labels::FromPlain(VBtoCString(from), to.size()), to);
}

// Without one the default stays, or a blank page would stand before the room after each item.
void AsThanks(std::string_view from, std::span<char> to)
{
    if (!_isBlank(VBtoCString(from)))
        AsDosLabel(from, to);
}

constexpr Carried Label(size_t from, size_t size, size_t to, size_t room)
{
    return {from, size, to, room, AsDosLabel};
}
constexpr Carried Text(size_t from, size_t size, size_t to, size_t room)
{
    return {from, size, to, room, AsDosText};
}

// From the part of a style that tells how to poll, from that for graphs, and into the look and feel.
constexpr Carried QuestionPolling[] = {Word(10, 1658), Word(14, 1380), Word(16, 1382),        Word(18, 1384),
                                       Word(22, 4),    Word(24, 8088), Text(34, 12, 14, 260), Text(46, 64, 274, 260)};
constexpr Carried QuestionGraphs[] = {Word(297, 2),    Word(307, 8094), Word(309, 1310),           Word(311, 8096),
                                      Word(313, 8618), Word(315, 8622), Label(37, 256, 1942, 1024)};
constexpr Carried QuestionLook[] = {Word(26, 19), Word(28, 21), Word(30, 23), Word(32, 15)};

constexpr Carried ListPolling[] = {Label(45, 256, 1804, 1024),
                                   Word(307, 1430),
                                   Word(311, 1390),
                                   Word(313, 1392),
                                   Word(315, 1394),
                                   Word(319, 4),
                                   Word(301, 7954),
                                   Word(327, 7950),
                                   Word(329, 8),
                                   Word(331, 7952),
                                   Text(341, 12, 18, 260),
                                   {353, 12, 278, 1024, AsThanks}};
constexpr Carried ListGraphs[] = {Word(435, 2),
                                  Word(433, 1344),
                                  Word(437, 1342),
                                  Word(439, 1354),
                                  Word(445, 7956),
                                  Word(447, 1314),
                                  Word(449, 7958),
                                  Word(453, 8480),
                                  Word(455, 8482),
                                  Word(457, 8484),
                                  Label(37, 256, 2828, 1024),
                                  Text(295, 64, 7964, 256),
                                  Text(361, 64, 8224, 256)};
constexpr Carried ListLook[] = {Word(333, 19), Word(335, 21), Word(337, 23), Word(339, 15)};

constexpr Carried GroupPolling[] = {Label(45, 256, 2382, 1024),
                                    Label(338, 256, 3406, 1024),
                                    Word(596, 1341),
                                    Word(602, 4),
                                    Word(604, 6488),
                                    Word(608, 6482)};
constexpr Carried GroupGraphs[] = {Word(2, 1316), Word(4, 2),     Word(6, 1314),
                                   Word(8, 1310), Word(10, 6490), Word(14, 7012)};

constexpr Carried RosterStyle[] = {Text(2, 25, 20, 26), Text(29, 64, 50, 256), Word(93, 306),
                                   carry::Moved(95, 108, 310)};
constexpr Carried AgendaStyle[] = {Label(37, 256, 568, 1024)};

template <typename Style, typename Behaviors>
struct StyleKind
{
    int (*Load)(std::string_view, Style&);
    void (*Default)(Behaviors&);
    int (*Save)(std::string_view, const Behaviors&, const tWMTGLOOKFEEL0x05_tag&);
    std::span<const Carried> Polling, Graphs = {}, Look = {};

    ConvertedStyle Convert(std::string_view source, std::string_view target) const
    {
        Style style;
        const int code = Load(source, style);
        if (code == filecode::Nothing)
            return {false, false};
        Behaviors behaviors;
        tWMTGLOOKFEEL0x05_tag look;
        Default(behaviors);
        defaultMtgBehaviors0x05(look);
        CarryFields(behaviors, style, Polling);
        CarryFields(look, style, Look);
        if constexpr (requires { style.Graphs; })
            CarryFields(behaviors, style.Graphs, Graphs);
        return {code == filecode::Done, Save(target, behaviors, look) == filecode::Done};
    }
};

constexpr StyleKind<DosQuestionStyle, tWQMDBEHAVIORS0x01_tag> Question = {
    loadZT4QmdStyle, defaultQstBehaviors0x01, saveQstBehaviors, QuestionPolling, QuestionGraphs, QuestionLook};
constexpr StyleKind<DosListStyle, tWLMDBEHAVIORS0x02_tag> List = {
    loadZT4LmdStyle, defaultListBehaviors0x02, saveLmdBehaviors, ListPolling, ListGraphs, ListLook};
constexpr StyleKind<DosGroupStyle, tWGMDBEHAVIORS0x02_tag> Group = {loadZT4GmdStyle, defaultGrpBehaviors0x02,
                                                                    saveGrpBehaviors, GroupPolling, GroupGraphs};
constexpr StyleKind<tDPARSTYLES_tag, tWPARBEHAVIORS0x02_tag> Roster = {loadZT4ParStyle, defaultParBehaviors0x02,
                                                                       saveParBehaviors, RosterStyle};
constexpr StyleKind<tDAGNGSTYLE_tag, tWAGNBEHAVIORS0x01_tag> Agenda = {loadZT4AgnStyle, defaultAgnBehaviors0x01,
                                                                       saveAgnBehaviors, AgendaStyle};

} // namespace

ConvertedStyle CvtBehaviorFile(int tool, std::string_view source, std::string_view target)
{
    switch (tool) {
    case tool::Question:
        return Question.Convert(source, target);
    case tool::List:
        return List.Convert(source, target);
    case tool::Group:
        return Group.Convert(source, target);
    case tool::Roster:
        return Roster.Convert(source, target);
    default:
        return Agenda.Convert(source, target);
    }
}
