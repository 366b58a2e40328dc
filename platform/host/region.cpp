#include "platform/host/region.h"

#include "platform/host/text.h"

#include <algorithm>
#include <langinfo.h>
#include <locale.h>

namespace host {

namespace {

constexpr std::string_view Fields = "demyYHIl";

std::string Readable(std::string_view utf8, const std::string& otherwise)
{
    const std::string text = FromUtf8(utf8);
    return text.empty() || text.find('?') != std::string::npos ? otherwise : text; // words of other alphabets
}

// What stands between the first two fields of a pattern, "%d.%m.%Y" giving ".".
std::string Separator(std::string_view pattern, const std::string& otherwise)
{
    const size_t field = pattern.find_first_of(Fields);
    const size_t next = field == std::string_view::npos ? field : pattern.find('%', field);
    if (next == std::string_view::npos)
        return otherwise;
    return Readable(pattern.substr(field + 1, next - field - 1), otherwise);
}

} // namespace

Region RegionOf(std::string_view date, std::string_view time)
{
    Region region;
    region.MonthFirst = date.substr(std::min(date.find_first_of(Fields), date.size())).starts_with('m');
    region.DateZero = !region.MonthFirst && date.find("%d") != std::string_view::npos;
    region.DateSeparator = Separator(date, region.DateSeparator);
    region.TwelveHours = time.find_first_of("rIl") != std::string_view::npos;
    region.TimeZero = !region.TwelveHours;
    region.TimeSeparator = Separator(time, region.TimeSeparator);
    return region;
}

Region UserRegion()
{
    const locale_t user = newlocale(LC_TIME_MASK | LC_CTYPE_MASK, "", nullptr);
    if (!user)
        return {};
    Region region = RegionOf(nl_langinfo_l(D_FMT, user), nl_langinfo_l(T_FMT, user));
    region.Morning = Lower(Readable(nl_langinfo_l(AM_STR, user), region.Morning));
    region.Evening = Lower(Readable(nl_langinfo_l(PM_STR, user), region.Evening));
    freelocale(user);
    return region;
}

} // namespace host
