#include "server/Limits.h"
#include "core/values/StringUtil.h"
#include "server/Services.h"

namespace {
constexpr std::size_t manyTries = 100'000;
}

bool Limits::Allow(const std::string& what, int most, int seconds)
{
    const int64_t now = Services::Now();
    if (_tries.size() > manyTries) std::erase_if(_tries, [now](const auto& one) { return one.second.IsOver(now); });
    Tries& tries = _tries[StringUtil::ToLower(what)];
    if (tries.IsOver(now)) tries = {now, 0, seconds};
    return ++tries.count <= most;
}

bool Limits::IsReached(const std::string& what, int most) const
{
    auto place = _tries.find(StringUtil::ToLower(what));
    return place != _tries.end() && !place->second.IsOver(Services::Now()) && place->second.count >= most;
}
