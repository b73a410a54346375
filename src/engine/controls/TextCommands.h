#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

// Commands that developers type: a name, then its arguments (whole numbers, texts, true and false), parted by blanks.
//   TextCommands::Add("msaa", "msaa {1,2,4}", [](int level) { SetMsaa(level); });
class TextCommands {
public:
    template <class Call> static void Add(std::string name, std::string description, Call call)
    {
        AddTyped(std::move(name), std::move(description), std::function(std::move(call)));
    }
    static void Clear();

    // Says whether it ran; a text in quotes is one word. What is wrong with the line goes to the log.
    static bool Run(std::string_view line);

    struct Entry {
        std::string name, description;
        std::size_t argumentCount;
        std::function<bool(const std::vector<std::string>& words)> run;
    };
    static const std::vector<Entry>& All(); // in the order added

private:
    static void Store(Entry entry);
    static bool Read(const std::string& word, int& value);
    static bool Read(const std::string& word, bool& value);
    static bool Read(const std::string& word, std::string& value) { return value = word, true; }

    template <class... Arguments>
    static void AddTyped(std::string name, std::string description, std::function<void(Arguments...)> call)
    {
        auto run = [call = std::move(call)](const std::vector<std::string>& words) {
            std::tuple<std::decay_t<Arguments>...> values;
            auto word = words.begin();
            bool isRead = std::apply([&](auto&... value) { return (Read(*word++, value) && ...); }, values);
            if (isRead) std::apply(call, values);
            return isRead;
        };
        Store({std::move(name), std::move(description), sizeof...(Arguments), std::move(run)});
    }
};
