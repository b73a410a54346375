/*
 * Reads the day/month/year texts of a loading screen theme: "24/12/2020" becomes DateTime(2020,
 * 12, 24).
 */
#include "data/DPreloaderTheme.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"

DateTime DPreloaderTheme::ParseDate(std::string_view date)
{
    auto parts = StringUtil::SplitAt(date, "/");
    if (parts.size() != 3) return {};
    return DateTime(IntUtil::ParseInt(parts[2]), IntUtil::ParseInt(parts[1]), IntUtil::ParseInt(parts[0]));
}
