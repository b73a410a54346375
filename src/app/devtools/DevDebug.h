#pragma once
#include "engine/base/Log.h"
#include <string>
#include <string_view>
#include <vector>

// The log for developers: lines say where they come from.
class DevDebug {
public:
    static void Log(std::string_view source, std::string_view message, const Object* context = nullptr);
    static void LogWarning(std::string_view source, std::string_view message, const Object* context = nullptr);
    static void LogError(std::string_view source, std::string_view message, const Object* context = nullptr);

    static std::string GetLogMessage(std::string_view source, std::string_view message); // "[Net] up"
    // "Main.Init:12", without the line when that is -1.
    static std::string GetSource(std::string_view memberName, std::string_view filePath, int lineNumber);
};

namespace KivoConsole {
// The log with coloured words: "map@FF8800" is a bold orange "map".
class Console {
public:
    static void Log(std::string_view message, const std::vector<std::string>& args = {}); // fill "{0}", "{1}"…
    static void Error(std::string_view message);
};
} // namespace KivoConsole
