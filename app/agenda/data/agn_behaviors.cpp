#include "app/agenda/data/agn_behaviors.h"

#include "app/agenda/data/agn_document.h"

namespace dialog {
constexpr uint32_t AgendaDisplay = 1572, AgendaPictures = 1573;
}

namespace text {
constexpr uint32_t NoNumbers = 18670, Letters = 18671, Numbers = 18672;
constexpr uint32_t OneLevel = 18673, TwoLevels = 18674, ThreeLevels = 18675, FourLevels = 18676, AllLevels = 18677;
constexpr uint32_t UpperLeft = 18678, UpperRight = 18679, LowerLeft = 18680, LowerRight = 18681;
constexpr uint32_t Centred = 18745, Stretched = 18746, Tiled = 18747;
constexpr uint32_t ListStyle = 19936, ListLevels = 19937, ListStatusBar = 19941, ListOnlyTicked = 19942;
constexpr uint32_t ListMarks = 19944, ListUniform = 19946, ListTitle = 19947;
} // namespace text

namespace {

using Record = tWAGNBEHAVIORS0x01_tag;
using namespace field;

constexpr BehaviorChoice styles[] = {{text::NoNumbers, 0}, {text::Letters, 1}, {text::Numbers, 2}};
constexpr BehaviorChoice levels[] = {
    {text::OneLevel, 0}, {text::TwoLevels, 1}, {text::ThreeLevels, 2}, {text::FourLevels, 3}, {text::AllLevels, 4}};
constexpr BehaviorChoice corners[] = {
    {text::UpperLeft, 0}, {text::UpperRight, 1}, {text::LowerLeft, 2}, {text::LowerRight, 3}};
constexpr BehaviorChoice watermarks[] = {{text::Centred, 0}, {text::Stretched, 1}, {text::Tiled, 2}};

constexpr BehaviorField display[] = {
    Combo(5581, offsetof(Record, OutlineStyle), styles).Help(4101011),
    Combo(5590, offsetof(Record, OutlineOption), levels).Help(4101013),
    Check(5582, offsetof(Record, MarksAllowed)).Help(4101012),
    Check(5598, offsetof(Record, OnlyTicked)).Help(4101031),
    Check(5585, offsetof(Record, StatusBar)).Help(4101021),
    Check(5587, offsetof(Record, UniformText)).Help(4101023),
    Check(5588, offsetof(Record, ShowTitle)).Help(4101024),
};

constexpr BehaviorField pictures[] = {
    Check(agncontrol::ShowLogo, offsetof(Record, ShowLogo)).Help(4104021),
    Text(agncontrol::LogoFile, offsetof(Record, LogoPath), sizeof(Record::LogoPath)).Help(4104031),
    Combo(5597, offsetof(Record, LogoPosition), corners).Help(4104022),
    Check(agncontrol::ShowWatermark, offsetof(Record, ShowWatermark)).Help(4104011),
    Text(agncontrol::WatermarkFile, offsetof(Record, WatermarkPath), sizeof(Record::WatermarkPath)).Help(4104031),
    Combo(5629, offsetof(Record, WatermarkDisplay), watermarks).Help(4104012),
};
constexpr THelpContext picturesHelp[] = {{.Topic = 4104031, .Control = agncontrol::ChooseLogo},
                                         {.Topic = 4104031, .Control = agncontrol::ChooseWatermark}};

constexpr SummaryLine summary[] = {
    {text::ListStyle, offsetof(Record, OutlineStyle)},  {text::ListLevels, offsetof(Record, OutlineOption)},
    {text::ListMarks, offsetof(Record, MarksAllowed)},  {text::ListOnlyTicked, offsetof(Record, OnlyTicked)},
    {text::ListStatusBar, offsetof(Record, StatusBar)}, {text::ListUniform, offsetof(Record, UniformText)},
    {text::ListTitle, offsetof(Record, ShowTitle)},
};

} // namespace

constexpr BehaviorPageText AgnDisplayPage{dialog::AgendaDisplay, 4101000, display};
constexpr BehaviorPageText AgnPicturesPage{dialog::AgendaPictures, 4104000, pictures, picturesHelp};

bool AgnSetDocument::GetBehaviorListing(std::vector<std::string>& lines)
{
    ListBehaviors(lines, "- Agenda Behaviors -", summary, {&AgnDisplayPage, 1},
                  std::as_bytes(std::span(&Behaviors, 1)));
    lines.emplace_back();
    ListLookFeel(lines, LookFeel);
    return true;
}
