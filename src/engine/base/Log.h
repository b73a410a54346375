#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

class Object;

// What the program tells its developers. Texts are written as given; secrets never get here.
class Log {
public:
    enum class Level { Info, Warning, Error };
    struct Line {
        Level level;
        std::string text;
        std::string about; // path of the object concerned, or empty
    };
    using Sink = std::function<void(const Line&)>;

    static void Info(std::string_view text, const Object* about = nullptr);
    static void Warning(std::string_view text, const Object* about = nullptr);
    static void Error(std::string_view text, const Object* about = nullptr);

    // Every line goes to the sink instead of the terminal; an empty one gives it back. Returns the former sink.
    static Sink SetSink(Sink sink);

    static constexpr std::size_t mostRecent = 200;
    static std::vector<Line> Recent(); // the last lines, whoever took them
    static unsigned Count();           // of all lines so far
};
