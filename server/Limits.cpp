/*
 * Counts tries by lower-cased text in a window that the first try opens and later ones don't
 * lengthen.
 */
#include "server/Limits.h"
#include "core/values/StringUtil.h"
#include <chrono>

namespace {
constexpr std::size_t manyTries = 100'000;

// Not those of the machine's clock, which somebody may set back.
int64_t Seconds()
{
    using namespace std::chrono;
    return duration_cast<seconds>(steady_clock::now().time_since_epoch()).count();
}
} // namespace

bool Limits::Allow(const std::string& what, int most, int seconds)
{
    const int64_t now = Seconds();
    // Sweeps out finished windows only above 100,000 entries, as going through all is slow.
    if (_tries.size() > manyTries) std::erase_if(_tries, [now](const auto& one) { return one.second.IsOver(now); });
    Tries& tries = _tries[StringUtil::ToLower(what)];
    if (tries.IsOver(now)) tries = {now, 0, seconds};
    // Refused tries count too: with most 3, the fourth gives 4 and false.
    return ++tries.count <= most;
}

bool Limits::IsReached(const std::string& what, int most) const
{
    auto place = _tries.find(StringUtil::ToLower(what));
    return place != _tries.end() && !place->second.IsOver(Seconds()) && place->second.count >= most;
}
