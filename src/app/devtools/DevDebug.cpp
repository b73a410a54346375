/*
 * Puts the source in front of developers' messages, or colours words in them, and passes the
 * result to the engine's log.
 */
#include "app/devtools/DevDebug.h"
#include "core/values/StringUtil.h"
#include <filesystem>
#include <fmt/format.h>
#include <regex>

void DevDebug::Log(std::string_view source, std::string_view message, const Object* context)
{
    ::Log::Info(GetLogMessage(source, message), context);
}

void DevDebug::LogWarning(std::string_view source, std::string_view message, const Object* context)
{
    ::Log::Warning(GetLogMessage(source, message), context);
}

void DevDebug::LogError(std::string_view source, std::string_view message, const Object* context)
{
    ::Log::Error(GetLogMessage(source, message), context);
}

std::string DevDebug::GetLogMessage(std::string_view source, std::string_view message)
{
    return source.empty() ? std::string(message) : fmt::format("[{}] {}", source, message);
}

std::string DevDebug::GetSource(std::string_view memberName, std::string_view filePath, int lineNumber)
{
    // Without a file the member stands alone, and without a member the result is empty.
    if (memberName.empty() || filePath.empty()) return std::string(memberName);
    // The stem drops folders and ending: "src/net/Main.cpp" gives "Main".
    const std::string file = std::filesystem::path(filePath).stem();
    return lineNumber == -1 ? fmt::format("{}.{}", file, memberName)
                            : fmt::format("{}.{}:{}", file, memberName, lineNumber);
}

void KivoConsole::Console::Log(std::string_view message, const std::vector<std::string>& args)
{
    std::string text(message);
    // For i = 0 the format yields "{0}". Arguments go in one by one, so a "{1}" inside the first
    // is filled by the second.
    for (std::size_t i = 0; i < args.size(); ++i) text = StringUtil::Replace(text, fmt::format("{{{}}}", i), args[i]);
    // The space before a word is captured and put back; the one after is only looked at, so that
    // the next word can match with it.
    static const std::regex marked(R"((^|\s)([^\s@]*)@([^\s@]*)(?=\s|$))");
    ::Log::Info(std::regex_replace(text, marked, "$1<color=#$3><b>$2</b></color>"));
}

void KivoConsole::Console::Error(std::string_view message)
{
    ::Log::Error(message);
}
