#include "server/Limits.h"
#include "server/Services.h"

namespace {
constexpr std::size_t manyTries = 100'000;
}

bool Limits::Allow(const std::string& what, int most, int seconds)
{
    const int64_t now = Services::Now();
    if (_tries.size() > manyTries)
        std::erase_if(_tries, [now](const auto& one) { return now - one.second.since >= one.second.seconds; });
    Tries& tries = _tries[what];
    if (now - tries.since >= seconds) tries = {now, 0, seconds};
    return ++tries.count <= most;
}
