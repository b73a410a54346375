/*
 * Sends each line to the sink that is set, or to the standard error stream without one. The mutex
 * guards the sink and keeps lines of several threads from mixing there.
 */
#include "engine/Log.h"
#include "engine/Object.h"
#include <cstdio>
#include <mutex>

namespace {
std::mutex writing; // lines come from worker threads too
Log::Sink sinkNow;

void Write(Log::Level level, std::string_view text, const Object* about)
{
    Log::Line line{level, std::string(text), about ? about->Path() : std::string()};
    Log::Sink sink;
    {
        std::lock_guard lock(writing);
        sink = sinkNow;
        if (!sink) {
            const char* mark = level == Log::Level::Error ? "error: " : level == Log::Level::Warning ? "warning: " : "";
            std::fprintf(stderr, "%s%s%s%s%s\n", mark, line.text.c_str(), about ? " (" : "", line.about.c_str(),
                         about ? ")" : "");
        }
    }
    // Called on a copy after the lock is released, so a sink may itself log or set another sink
    // without a deadlock.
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
    // The former sink goes back to the caller, who can set it again later.
    std::swap(sinkNow, sink);
    return sink;
}
