/*
 * Keeps one set of frame times, which either a test steps by hand (Advance) or true time drives
 * (AdvanceLive). Both end in Add, which moves the totals once a frame, so Game, Unscaled and the
 * deltas stay fixed while a frame runs. The functions for this very moment add the true time since
 * the frame began, which is 0 under stepped clocks.
 */
#include "engine/base/Clock.h"
#include <algorithm>
#include <chrono>

namespace {
constexpr double longestGameFrame = 1.0 / 3; // so that loading a board doesn't eat a turn

double TrueTime()
{
    // Time counts from the first call, not from the start of the process.
    static const auto start = std::chrono::steady_clock::now();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

struct Times {
    double game = 0, unscaled = 0, sceneStart = 0;
    double gameDelta = 0, delta = 0;
    double scale = 1, nextScale = 1;
    int frame = 0;
    bool isStepped = false;
    double frameStart = 0; // true time
    DateTime start;        // of the stepped clock
} now;

void Add(double delta, double gameDelta)
{
    // A scale set during a frame is taken over here, so that one frame never mixes two scales.
    now.scale = now.nextScale;
    now.delta = delta;
    now.gameDelta = gameDelta * now.scale;
    now.unscaled += now.delta;
    now.game += now.gameDelta;
    ++now.frame;
}

double SinceFrameStart()
{
    return now.isStepped ? 0 : TrueTime() - now.frameStart;
}
} // namespace

double Clock::Game()
{
    return now.game;
}

double Clock::Unscaled()
{
    return now.unscaled;
}

double Clock::Real()
{
    return now.isStepped ? now.unscaled : TrueTime();
}

double Clock::SceneGame()
{
    return now.game - now.sceneStart;
}

DateTime Clock::UtcNow()
{
    if (now.isStepped) return now.start + TimeSpan::FromSeconds(now.unscaled);
    auto since = std::chrono::system_clock::now().time_since_epoch();
    // A tick is 100 nanoseconds, hence the division.
    return DateTime(DateTime::unixEpochTicks +
                    std::chrono::duration_cast<std::chrono::nanoseconds>(since).count() / 100);
}

double Clock::GameDelta()
{
    return now.gameDelta;
}

double Clock::Delta()
{
    return now.delta;
}

int Clock::Frame()
{
    return now.frame;
}

double Clock::GameNow()
{
    // Capped and scaled as the next live frame will be, so that Game doesn't fall behind it: 0.5 s
    // into a frame at scale 0.5 this adds 0.333 * 0.5 = 0.167.
    return now.game + std::min(SinceFrameStart(), longestGameFrame) * now.nextScale;
}

double Clock::UnscaledNow()
{
    return now.unscaled + SinceFrameStart();
}

void Clock::SetScale(double scale)
{
    now.nextScale = std::max(scale, 0.0);
}

double Clock::Scale()
{
    return now.nextScale;
}

uint32_t Clock::Ticks()
{
    // By way of int64_t, since converting a double beyond the range of uint32_t is undefined; the
    // second conversion wraps.
    if (now.isStepped) return uint32_t(int64_t(now.unscaled * 1000));
    return uint32_t(
        std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now().time_since_epoch())
            .count());
}

void Clock::SetDate(DateTime date)
{
    // UtcNow adds the unscaled time again, so it gives exactly this date now.
    now.start = date - TimeSpan::FromSeconds(now.unscaled);
}

void Clock::Advance(double seconds)
{
    now.isStepped = true;
    Add(seconds, seconds);
}

void Clock::AdvanceLive()
{
    double moment = TrueTime();
    // The first frame has no earlier start to measure from.
    double delta = now.frame == 0 ? 0 : moment - now.frameStart;
    now.isStepped = false;
    now.frameStart = moment;
    // Unscaled time takes the whole delay, game time at most a third of a second of it.
    Add(delta, std::min(delta, longestGameFrame));
}

void Clock::SceneLoaded()
{
    now.sceneStart = now.game;
}

void Clock::Reset(DateTime start)
{
    now = {};
    now.isStepped = true;
    now.start = start;
}

Stopwatch::Stopwatch() : _start(TrueTime()) {}

void Stopwatch::Restart()
{
    _start = TrueTime();
}

double Stopwatch::Seconds() const
{
    return TrueTime() - _start;
}
