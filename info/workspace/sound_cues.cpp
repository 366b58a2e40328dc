/*
 * Turns a cue number into a sound, either a built-in tune or a file named by an entry of a sound
 * set.
 */
#include "info/workspace/sound_cues.h"

#include "core/util/files/names.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/settings/settings.h"
#include "info/workspace/files/missing_file.h"
#include "platform/host/files/paths.h"
#include "platform/sound/sound.h"

namespace {
constexpr int tunes = 4;
}

std::string SoundSetPath()
{
    return host::FolderOf(host::ProgramPath()) + "SYSTEM\\" + std::string(_SndClsfile) + std::string(_DefExt);
}

void PlayCue(std::string_view soundSet, int number, bool fromFiles)
{
    tWSOUNDSET0x01_tag set;
    // The bounds are checked before `number - 1` is used as an index.
    if (number < 1 || number > (fromFiles ? int(std::size(set.Sounds)) : tunes))
        return;
    if (!fromFiles)
        return host::PlayTune(number);
    // A missing set, a failed load or an empty entry ends in silence, without a message.
    if (!IsMissingOrEmpty(soundSet) && loadSoundSet(soundSet, set) == filecode::Done &&
        !set.Sounds[number - 1].Path.Empty())
        host::PlayFile(set.Sounds[number - 1].Path);
}
