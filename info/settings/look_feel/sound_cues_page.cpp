// The page for what sounds during a poll.

#include "core/util/files/names.h"
#include "core/util/meeting/open_meeting.h"
#include "info/settings/look_feel/look_feel_page.h"
#include "info/workspace/sound_cues.h"

namespace {

namespace dialog {
constexpr uint32_t SoundCues = 1912;
}
constexpr uint32_t ToolHelp = 1921, SoundsOnBox = 7457, SoundsOffText = 49311, FilesButton = 7487, TunesButton = 7488;
constexpr int Tunes = 4;

using Record = tWMTGLOOKFEEL0x05_tag;
// Only fields that these ranges cover are stored or put in a template. The first runs from
// SoundFiles up to, but not including, Unused27; the second is the single byte of SoundsOn.
constexpr LookPart SoundPart = {
    &Record::LocalSounds,
    {{offsetof(Record, SoundFiles), offsetof(Record, Unused27) - offsetof(Record, SoundFiles)},
     {offsetof(Record, SoundsOn), 1}}};

// One sound choice and its controls. A row of this table is enough for the page to create, show,
// play and store it.
struct Cue
{
    uint32_t Box, Label, Test, Topic;
    size_t Offset; // of the number of its sound, which is its row in the box; 0 none
};
constexpr Cue Cues[] = {
    {7453, 7482, 3344, 8125011, offsetof(Record, ScreenCue)},
    {7454, 7483, 3345, 8125012, offsetof(Record, QuarterCue)},
    {7455, 7484, 3346, 8125013, offsetof(Record, EndCue)},
};

// Edits the sounds of a poll in Copy. The cues are handled by looping over Cues; the choice
// between files and tunes decides how many rows their boxes offer.
class LAFSounds : public LAFPage
{
public:
    explicit LAFSounds(MtgLAFPropDlg& sheet) : LAFPage(sheet, dialog::SoundCues, &SoundPart, ToolHelp)
    {
        AddHelp(8125000, {dialog::SoundCues});
        AddHelp(8125500, {ToolHelp});
        AddHelp(8125021, {SoundsOnBox});
        AddHelp(8125031, {FilesButton});
        AddHelp(8125032, {TunesButton});
        for (const Cue& cue : Cues) {
            // The page owns the box. BoxOf finds it again by its number and may cast it because it
            // is made as a TComboBox here.
            new TComboBox(this, cue.Box);
            AddHelp(cue.Topic, {cue.Box});
            AddHelp(8125041, {cue.Test});
        }
    }

    void EvCommand(uint32_t id, int code) override
    {
        for (const Cue& cue : Cues) {
            if (id == cue.Test && code == notice::Clicked)
                return PlayCue(SoundSetPath(), BoxOf(cue).GetSelIndex(), Copy.SoundFiles);
            if (id == cue.Box && code == notice::Selected) {
                Set(cue, BoxOf(cue).GetSelIndex());
                return Edited();
            }
        }
        if (code != notice::Clicked)
            return;
        // The box is hidden in a tool, so its state must not reach the copy.
        if (!Owner.Doc)
            Copy.SoundsOn = ZTIsChecked(SoundsOnBox);
        Copy.SoundFiles = ZTIsChecked(FilesButton);
        // Going from files to tunes shortens the list. With 4 tunes, a cue on sound 9 falls back
        // to 0, none, while one on 3 keeps its number.
        for (const Cue& cue : Cues) {
            if (Get(cue) > Offered())
                Set(cue, 0);
        }
        Edited();
        Refresh();
    }

private:
    TComboBox& BoxOf(const Cue& cue) const { return static_cast<TComboBox&>(*Item(cue.Box)); }
    int Offered() const { return Copy.SoundFiles ? int(std::size(Owner.Sounds.Sounds)) : Tunes; }
    int Get(const Cue& cue) const
    {
        // Copied by bytes, as the field is known only by its offset. It has to be a 16-bit number.
        int16_t sound;
        std::memcpy(&sound, reinterpret_cast<const char*>(&Copy) + cue.Offset, sizeof sound);
        return sound;
    }
    void Set(const Cue& cue, int row)
    {
        // A box without a selection answers -1, which is stored as none.
        const auto sound = int16_t(std::max(row, 0));
        std::memcpy(reinterpret_cast<char*>(&Copy) + cue.Offset, &sound, sizeof sound);
    }

    void TransferToControls() override
    {
        ShowItem(SoundsOnBox, !Owner.Doc);
        ShowItem(SoundsOffText, Owner.Doc && !_MtgLookFeel.SoundsOn);
        ZTCheck(SoundsOnBox, Copy.SoundsOn);
        ZTCheck(Copy.SoundFiles ? FilesButton : TunesButton, true);
        EnableItems({FilesButton, TunesButton}, IsEditable());
        for (const Cue& cue : Cues) {
            TComboBox& box = BoxOf(cue);
            box.ClearList();
            box.AddString(_None);
            for (int sound = 0; sound < Offered(); ++sound)
                box.AddString(Owner.Sounds.Sounds[sound].Name);
            // A stored number beyond the list shows as no selection and stays in the copy until a
            // row is chosen.
            box.SetSelIndex(Get(cue) <= Offered() ? Get(cue) : -1);
            EnableItems({cue.Box, cue.Label, cue.Test}, IsEditable());
        }
    }
};

} // namespace

void AddSoundCuesPage(MtgLAFPropDlg& sheet)
{
    new LAFSounds(sheet);
}
