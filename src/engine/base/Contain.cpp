/*
 * Turns the exception in flight into a log line and holds back repeats. It must be called from
 * inside a catch block, as Contain does, because the bare throw ends the program when nothing is
 * being handled.
 */
#include "engine/base/Contain.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/ObjectPath.h"
#include <fmt/format.h>
#include <unordered_map>

namespace {
struct Seen {
    double reported = 0;
    int since = 0;
};
} // namespace

void ReportFailure(std::string_view where, const Object* about)
{
    std::string what;
    try {
        throw;
    } catch (const std::exception& failure) {
        what = failure.what();
    } catch (...) {
        what = "unknown failure";
    }

    static std::unordered_map<std::string, Seen> seen;
    std::string text = fmt::format("{} failed: {}", where, what);
    auto [place, isNew] = seen.try_emplace(text + (about && objectPath ? objectPath(*about) : std::string()));
    Seen& last = place->second;
    // Failures at 0, 0.3, 0.6 and 1.2 seconds log the first and the last, the latter with "(2 more
    // times)". Text and object path together tell failures apart.
    if (!isNew && Clock::Real() - last.reported < 1) {
        ++last.since;
        return;
    }
    if (last.since > 0) text += fmt::format(" ({} more times)", last.since);
    last = {Clock::Real(), 0};
    Log::Error(text, about);
}
