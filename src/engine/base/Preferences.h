#pragma once
#include <optional>
#include <string>
#include <string_view>

// Texts by exact key that outlive the program. What is set can be read at once; it reaches the disk with the next save.
// The engine saves by itself when the machine sleeps, when the program ends and after deletions.
class Preferences {
public:
    // Reads the file that holds them. A broken one is set aside, never overwritten, and costs only the lines that are
    // broken. Without a file they live in memory alone.
    static void Open(std::string file);

    static std::optional<std::string> Get(std::string_view key);
    static void Set(std::string_view key, std::string_view text);
    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();

    static void Save();    // in the background
    static bool SaveNow(); // before it returns; says whether the disk has everything

private:
    friend class Loop;
    static void SaveWhatIsDue(); // once a frame: deletions, and what the disk refused a while ago
    static void Reset();
};
