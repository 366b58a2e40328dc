#include "core/util/files/tool_files.h"

#include "core/util/files/names.h"
#include "core/util/files/tool_file_kind.h"
#include "platform/host/text.h"

// clang-format off
constexpr ToolTable _CrvWINTable = {{
    {},
    {".WAM", ".WAB", ".WA!", "####", ".WAS", "####", ".WAN", "####", ".WAE",
     "####", ".WAP", "####", "####", "####", ".TAB", "####", ".TAM", "####"},
    {".WGM", ".WGB", ".WG!", ".WGC", ".WGS", ".WGW", ".WGN", ".WGT", ".WGE",
     ".WGL", ".WGP", ".PG",  ".NG",  ".SG",  ".TGB", ".TGC", ".TGM", ".TGP"},
    {".WQM", ".WQB", ".WQ!", ".WQC", ".WQS", ".WQW", ".WQN", ".WQT", ".WQE",
     "####", ".WQP", ".PQ",  ".NQ",  ".SQ",  ".TQB", ".TQC", ".TQM", ".TQP"},
    {".WLM", ".WLB", ".WL!", ".WLC", ".WLS", ".WLW", ".WLN", ".WLT", ".WLE",
     "####", ".WLP", ".PL",  ".NL",  ".SL",  ".TLB", ".TLC", ".TLM", ".TLP"},
    {".WPM", ".WPB", ".WP!", "####", "####", "####", ".WPN", "####", ".WPE",
     "####", ".WPP", ".PP",  "####", "####", ".TPB", "####", ".TPM", "####"},
}};

constexpr ToolTable _CrvDOSTable = {{
    {},
    {".DAM", ".DAB", ".DA!", "####", "####", "####", "####", "####", "####",
     "####", "####", "####", "####", "####", "####", "####", "####", ""},
    {".DGM", ".DGB", ".DG!", "####", "####", "####", "####", "####", "####",
     "####", "####", ".VG",  "####", "####", "####", "####", "####", ""},
    {".DQM", ".DQB", ".DQ!", ".DQC", ".DQS", ".DQW", "####", "####", "####",
     "####", "####", ".VQ",  "####", ".RQ",  "####", "####", "####", ""},
    {".DLM", ".DLB", ".DL!", ".DLC", ".DLS", ".DLW", "####", "####", "####",
     "####", "####", ".VL",  "####", ".RL",  "####", "####", "####", ""},
    {".DPM", ".DPB", ".DP!", "####", "####", "####", "####", "####", "####",
     "####", "####", ".VP",  "####", "####", "####", "####", "####", ""},
}};
// clang-format on

int GetToolId(std::string_view extension)
{
    const std::string wanted = (extension.starts_with('.') ? "" : ".") + std::string(extension);
    for (int id = tool::Agenda; id <= tool::Roster; ++id)
        if (host::SameNoCase(_CrvWINTable[size_t(id)][toolfile::Definition], wanted))
            return id;
    return tool::None;
}

ToolFileKind KindOfToolFile(std::string_view extension)
{
    const std::string wanted = host::Upper((extension.starts_with('.') ? "" : ".") + std::string(extension));
    const bool hasDataSet = wanted.size() == 4 && std::string_view("0123456789ABCDEF").find(wanted[3]) != wanted.npos;
    if (wanted == _MtgBehExt)
        return ToolFileKind::Design;
    for (const auto& extensions : _CrvWINTable) {
        for (size_t file = 0; file < toolfile::Count; ++file) {
            if (file == toolfile::Votes || file == toolfile::MoreVotes || file == toolfile::Display) {
                if (hasDataSet && wanted.substr(0, 3) == extensions[file])
                    return ToolFileKind::PollData;
            } else if (wanted == extensions[file])
                return ToolFileKind::Design;
        }
    }
    return ToolFileKind::None;
}

std::string_view ToolExtension(int tool, int file)
{
    if (tool < tool::Agenda || tool > tool::Roster)
        return "";
    const std::string_view extension = _CrvWINTable[size_t(tool)][size_t(file)];
    return extension == _badExt ? "" : extension;
}

std::string ToolMask(int tool, int file)
{
    const std::string_view extension = ToolExtension(tool, file);
    return extension.empty() ? "" : '*' + std::string(extension);
}
