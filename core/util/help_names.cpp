#include "core/util/help_names.h"

#include "core/util/files/text_file.h"
#include "core/util/strings.h"
#include "platform/host/text.h"

#include <charconv>

static std::string TakeField(std::string_view& line)
{
    const std::string_view field = line.substr(0, line.find(','));
    line.remove_prefix(std::min(field.size() + 1, line.size()));
    return _strpreclip(field);
}

int HelpStrToID(std::string_view file, std::string_view name, bool useFile, int& message, int index)
{
    constexpr int noTopic = -1, noFile = 17409, noFileForIndex = 17410;
    message = useFile ? 0 : index != 0 ? noFileForIndex : noFile;
    TextFile text;
    if (!useFile || text.Open(file, TFile::Access::Read) != FileError::None)
        return noTopic;
    while (const auto line = text.ReadString()) {
        std::string_view rest = *line;
        const bool wanted = host::SameNoCase(TakeField(rest), name);
        if (!wanted || TakeField(rest) != std::to_string(index))
            continue;
        const std::string topic = TakeField(rest);
        int id = 0;
        std::from_chars(topic.data(), topic.data() + topic.size(), id);
        if (id != 0 && id != noTopic)
            return id;
    }
    return noTopic;
}
