#pragma once
// What is only asked for once: a file, a folder, a colour, a font, a text to find.

#include "platform/window/window.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct TFileChoice
{
    std::string Title;
    std::string Filter; // "Question sets (*.WQM)|*.WQM|All files (*.*)|*.*|"
    std::string Folder, Name, DefaultExt;
    bool MustExist = false, AskToReplace = true;
};
std::optional<std::string> ChooseFileToOpen(TWindow* parent, const TFileChoice& choice);
std::optional<std::string> ChooseFileToSave(TWindow* parent, const TFileChoice& choice);
// `own`: the caller's palette, offered beside the usual colours (16 are shown); changes to it come back with the
// choice.
std::optional<TColor> ChooseColor(TWindow* parent, TColor start, std::span<TColor> own = {});
std::optional<TFont> ChooseFont(TWindow* parent, const TFont& start, std::string_view title = {});

// Find and replace stay open beside the window that they search; each press of a button sends it this message.
struct TFindRequest
{
    enum class What
    {
        FindNext,
        Replace,
        ReplaceAll,
        Closed
    };
    What Do = What::FindNext;
    std::string Find, Replace;
    bool MatchCase = false, WholeWord = false, Down = true;
};
namespace msg {
inline constexpr uint32_t FindReplace = 0x3D0; // TFindRequest
}
// Freed with its owner, or when the person closes it.
TWindow* OpenFindDialog(TWindow& owner, const TFindRequest& start, bool withReplace);
