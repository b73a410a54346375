/*
 * Derives the network time from a pair of start times plus the time the device's clock has counted
 * since. The pair sits in an immutable Answer behind an atomic shared pointer, so writers swap in
 * a new one and readers need no lock. No server is asked here: the device's own time fills both
 * starts.
 */
#include "core/NetworkTime.h"
#include "core/Config.h"
#include "core/Platform.h"
#include "engine/Clock.h"
#include <atomic>
#include <memory>

namespace {
// What belongs together is replaced together: the question runs on another thread.
struct Answer {
    DateTime networkUtcStart, localUtcStart;
    bool isObtained = false;
};
// Starts with an empty answer rather than null, so readers can use what they load without a test.
std::atomic<std::shared_ptr<const Answer>> answer = std::make_shared<const Answer>();

void Store(DateTime network, DateTime local, bool isObtained)
{
    answer = std::make_shared<const Answer>(Answer{network, local, isObtained});
}
} // namespace

void NetworkTime::StartUpdateNetworkTime()
{
    if (Platform::isFacebookCloud()) {
        if (!HasInitialized()) Store(LocalUtcNow(), LocalUtcNow(), true);
        return;
    }
    UpdateNetworkTime();
}

bool NetworkTime::UpdateNetworkTime()
{
    if (!HasInitialized()) Store(LocalUtcNow(), LocalUtcNow(), false);
    return false;
}

DateTime NetworkTime::UtcNow()
{
    // Loaded once, so that both starts come from the same answer even if another thread stores a
    // new one meanwhile. With a network start of 12:00:00 and a local start of 12:00:05, a device
    // clock at 12:00:15 gives 12:00:10.
    auto known = answer.load();
    return known->networkUtcStart + (LocalUtcNow() - known->localUtcStart);
}

DateTime NetworkTime::Now()
{
    return UtcNow().ToLocal();
}

DateTime NetworkTime::LocalUtcNow()
{
    return Clock::UtcNow();
}

DateTime NetworkTime::LocalNow()
{
    return LocalUtcNow().ToLocal();
}

DateTime NetworkTime::UtcStart()
{
    return answer.load()->networkUtcStart;
}

DateTime NetworkTime::Start()
{
    return UtcStart().ToLocal();
}

DateTime NetworkTime::LocalUtcStart()
{
    return answer.load()->localUtcStart;
}

DateTime NetworkTime::LocalStart()
{
    return LocalUtcStart().ToLocal();
}

bool NetworkTime::HasInitialized()
{
    return answer.load()->isObtained;
}

uint32_t NetworkTime::SwapEndianness(uint64_t x)
{
    return __builtin_bswap32(uint32_t(x));
}

void NetworkTime::Init()
{
    answer = std::make_shared<const Answer>();
}
