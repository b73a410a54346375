/*
 * Asks a time server over UDP and keeps its time together with the device's time at that moment;
 * the current time is the server's plus what the device's clock has counted since. Ask only builds
 * and reads packets and touches no shared state, so it can run on a worker. Store writes the
 * shared start times, which have no lock and so belong to the main thread.
 */
#include "core/device/NetworkTime.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "engine/base/Clock.h"
#include "engine/base/Udp.h"
#include "engine/base/Worker.h"
#include <cstdlib>
#include <cstring>
#include <optional>

namespace {
constexpr int timePort = 123;
// An NTP packet without extensions has 48 bytes; the time at which the server sent it is at 40, as
// whole seconds and then a binary fraction.
constexpr std::size_t packetSize = 48, secondsAt = 40, fractionAt = 44;

bool hasInitialized = false;
DateTime networkUtcStart, localUtcStart;

struct Answer {
    DateTime time;
    Stopwatch since; // it lies on the way to the main thread for up to a frame
};

uint32_t ReadNumber(const std::string& packet, std::size_t at)
{
    uint32_t number;
    // Copied instead of cast, as the bytes need not be aligned for a number.
    std::memcpy(&number, packet.data() + at, sizeof number);
    return NetworkTime::SwapEndianness(number);
}

// The server as "host" or "host:port".
std::optional<Answer> Ask(const std::string& server)
{
    if (server.empty()) return {};
    std::size_t colon = server.find(':');
    int port = colon == server.npos ? timePort : std::atoi(server.c_str() + colon + 1);
    std::string question(packetSize, '\0');
    // In bits 00 011 011: no leap second warning, version 3, mode 3.
    question[0] = 27; // version 3, from a client
    std::optional<std::string> packet = AskUdp(server.substr(0, colon), port, question);
    if (!packet || packet->size() < packetSize) return {};

    uint64_t seconds = ReadNumber(*packet, secondsAt), fraction = ReadNumber(*packet, fractionAt);
    // A time of zero means that the server does not know the time.
    if (seconds == 0 && fraction == 0) return {};
    if (seconds < 0x80000000) seconds += 0x100000000; // the count begins anew in 2036
    // The fraction counts in 1/2^32 of a second: 0x80000000 * 1000 >> 32 is 500 milliseconds. It
    // is held in 64 bits, so the product does not overflow.
    int64_t milliseconds = int64_t(seconds * 1000 + (fraction * 1000 >> 32));
    return Answer{DateTime(1900, 1, 1) + TimeSpan(milliseconds * (TimeSpan::ticksPerSecond / 1000)), {}};
}

bool Store(const std::optional<Answer>& answer)
{
    // A failed question does not spoil an earlier answer. Without one, both starts become the
    // device's time, so UtcNow follows the device's clock.
    if (!answer && hasInitialized) return false;
    DateTime now = Clock::UtcNow();
    networkUtcStart = answer ? answer->time : now;
    // Moved back by the age of the answer, so that both starts mean the same moment. If it waited
    // 0.2 seconds, the local start is 0.2 seconds before now.
    localUtcStart = answer ? now - TimeSpan::FromSeconds(answer->since.Seconds()) : now;
    return hasInitialized = answer.has_value();
}
} // namespace

void NetworkTime::StartUpdateNetworkTime()
{
    if (!Platform::isFacebookCloud()) {
        // The server's name is read here, before the worker starts, so the worker does not touch
        // Config.
        BackgroundResult([server = Config::timeServer()] { return Ask(server); }, Store);
    } else if (!hasInitialized) {
        // Here the device's time is taken as the network's without a question, and only once, so
        // later calls do not move the starts.
        networkUtcStart = localUtcStart = Clock::UtcNow();
        hasInitialized = true;
    }
}

bool NetworkTime::UpdateNetworkTime()
{
    // Blocks the caller until the answer or the time-out, and stores on the calling thread.
    return Store(Ask(Config::timeServer()));
}

DateTime NetworkTime::UtcNow()
{
    // If the server said 12:00:00 when the device showed 12:05:00, then 12:05:10 on the device
    // gives 12:00:10.
    return networkUtcStart + (LocalUtcNow() - localUtcStart);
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
    return networkUtcStart;
}

DateTime NetworkTime::Start()
{
    return networkUtcStart.ToLocal();
}

DateTime NetworkTime::LocalUtcStart()
{
    return localUtcStart;
}

DateTime NetworkTime::LocalStart()
{
    return localUtcStart.ToLocal();
}

bool NetworkTime::HasInitialized()
{
    return hasInitialized;
}

uint32_t NetworkTime::SwapEndianness(uint64_t x)
{
    // Only the low 32 bits count; their bytes are reversed, so 0x00000001 becomes 0x01000000.
    return __builtin_bswap32(uint32_t(x));
}

void NetworkTime::Init()
{
    hasInitialized = false;
    networkUtcStart = localUtcStart = DateTime();
}
