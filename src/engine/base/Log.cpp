#include "engine/base/Log.h"
#include "engine/base/ObjectPath.h"
#include <cstdio>
#include <deque>
#include <mutex>

std::string (*objectPath)(const Object& object) = nullptr;

namespace {
std::mutex writing; // lines come from worker threads too
Log::Sink sinkNow;
std::deque<Log::Line> recent;
unsigned count = 0;

void Write(Log::Level level, std::string_view text, const Object* about)
{
    Log::Line line{level, std::string(text), about && objectPath ? objectPath(*about) : std::string()};
    Log::Sink sink;
    {
        std::lock_guard lock(writing);
        sink = sinkNow;
        recent.push_back(line);
        if (recent.size() > Log::MostRecent) recent.pop_front();
        ++count;
        if (!sink) {
            const char* mark = level == Log::Level::Error ? "error: " : level == Log::Level::Warning ? "warning: " : "";
            std::fprintf(stderr, "%s%s%s%s%s\n", mark, line.text.c_str(), about ? " (" : "", line.about.c_str(),
                         about ? ")" : "");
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
