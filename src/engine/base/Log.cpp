#include "engine/base/Log.h"
#include "engine/base/ObjectPath.h"
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <deque>
#include <mutex>

std::string (*objectPath)(const Object& object) = nullptr;

namespace {
std::mutex writing; // lines come from worker threads too
Log::Sink sinkNow;
std::deque<Log::Line> recent;
unsigned count = 0;

// The terminal is often a file, and others can have a program say something without end: an hour has room for so much.
// What they sent can stand in a line, which must not take all of it.
constexpr std::size_t mostBytesAnHour = 1 << 20, longestLine = 10'000;

void Print(const std::string& text)
{
    using Clock = std::chrono::steady_clock;
    static std::size_t printed = 0;
    static Clock::time_point since = Clock::now();
    if (Clock::now() - since > std::chrono::hours(1)) printed = 0, since = Clock::now();
    if (printed > mostBytesAnHour) return;
    std::fputs(text.c_str(), stderr);
    printed += text.size();
    if (printed > mostBytesAnHour) std::fputs("warning: That was too much: the log goes on within an hour\n", stderr);
}

void Write(Log::Level level, std::string_view text, const Object* about)
{
    std::size_t length = std::min(text.size(), longestLine);
    while (length < text.size() && length > 0 && (text[length] & 0xC0) == 0x80) --length; // no part of a character
    Log::Line line{level, std::string(text.substr(0, length)),
                   about && objectPath ? objectPath(*about) : std::string()};
    Log::Sink sink;
    {
        std::lock_guard lock(writing);
        sink = sinkNow;
        recent.push_back(line);
        if (recent.size() > Log::mostRecent) recent.pop_front();
        ++count;
        if (!sink) {
            const char* mark = level == Log::Level::Error ? "error: " : level == Log::Level::Warning ? "warning: " : "";
            Print(mark + line.text + (about ? " (" + line.about + ")" : "") + "\n");
        }
    }
    if (sink) sink(line);
}
} // namespace

void Log::Info(std::string_view text, const Object* about)
{
    Write(Level::Info, text, about);
}

void Log::Warning(std::string_view text, const Object* about)
{
    Write(Level::Warning, text, about);
}

void Log::Error(std::string_view text, const Object* about)
{
    Write(Level::Error, text, about);
}

Log::Sink Log::SetSink(Sink sink)
{
    std::lock_guard lock(writing);
    std::swap(sinkNow, sink);
    return sink;
}

std::vector<Log::Line> Log::Recent()
{
    std::lock_guard lock(writing);
    return {recent.begin(), recent.end()};
}

unsigned Log::Count()
{
    std::lock_guard lock(writing);
    return count;
}
