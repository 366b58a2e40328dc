#pragma once
// Where a person picks the tool file to open, or the name to save one under, inside the open meeting. Neither dialog
// opens or saves anything: each answers a path.

#include <optional>
#include <span>
#include <string>
#include <string_view>

class MtgDocManager;
class TWindow;
struct TDocTemplate;

struct ToolFileChoice
{
    int Kind = 0; // the place of its template among those offered
    std::string Path;
};

// `kind` is shown first. Names that begin with `exclusion` are not listed.
std::optional<ToolFileChoice> RunOpenToolDlg(TWindow* parent, MtgDocManager& manager,
                                             std::span<const TDocTemplate* const> templates, int kind,
                                             std::string_view exclusion = {});
// Name and extension are taken from the document's present path; `description` names its kind. A name that is in use
// is taken only after the person has agreed to replace that set.
std::optional<std::string> RunSaveToolDlg(TWindow* parent, MtgDocManager& manager, std::string_view path,
                                          std::string_view description, std::string_view exclusion = {});
