#pragma once
#include "core/values/EnumUtil.h"
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// What lasts from one run to the next: typed values under exact text keys, enciphered where they are stored. What was
// once read or written is answered from memory. A value that is missing or broken reads as the caller's default, and
// that first default stays for the run. An element with a "Φ" inside comes back as two.
class CachedPrefs {
public:
    static bool Get(std::string_view key, bool otherwise, bool cache = true);
    static int Get(std::string_view key, int otherwise, bool cache = true);
    static int64_t Get(std::string_view key, int64_t otherwise, bool cache = true);
    static float Get(std::string_view key, float otherwise, bool cache = true);
    static double Get(std::string_view key, double otherwise, bool cache = true);
    static std::string Get(std::string_view key, std::string_view otherwise, bool cache = true);
    static std::string Get(std::string_view key, const char* otherwise, bool cache = true);
    static std::optional<std::string> Get(std::string_view key, std::nullopt_t, bool cache = true);
    static std::vector<int> Get(std::string_view key, const std::vector<int>& otherwise, int otherwiseElement = 0,
                                bool cache = true);
    static std::vector<std::string> Get(std::string_view key, const std::vector<std::string>& otherwise,
                                        bool cache = true);
    template <class E>
        requires std::is_enum_v<E>
    static E Get(std::string_view key, E otherwise, bool cache = true); // stored by number, read by name or number

    static void Set(std::string_view key, bool value, bool cache = true);
    static void Set(std::string_view key, int value, bool cache = true);
    static void Set(std::string_view key, int64_t value, bool cache = true);
    static void Set(std::string_view key, float value, bool cache = true);
    static void Set(std::string_view key, double value, bool cache = true);
    static void Set(std::string_view key, std::string_view value, bool cache = true);
    static void Set(std::string_view key, const char* value, bool cache = true);
    static void Set(std::string_view key, std::nullopt_t, bool cache = true);
    static void Set(std::string_view key, const std::vector<int>& values, bool cache = true);
    static void Set(std::string_view key, const std::vector<std::string>& values, bool cache = true);
    template <class E>
        requires std::is_enum_v<E>
    static void Set(std::string_view key, E value, bool cache = true);

    static bool Has(std::string_view key); // also when it was only read
    static void Delete(std::string_view key);
    static void DeleteAll();
    static void Save(); // to the disk; the program goes on meanwhile

    static bool HasUpdatedPrefs; // something was written since the last flush
    // Main calls this in every frame: changes reach the disk after at most a minute of game time.
    static void Flush();
    // Forgets what is in memory, as a new run does.
    static void Init();

private:
    static std::optional<int64_t> CachedNumber(std::string_view key);
    static void CacheNumber(std::string_view key, int64_t number);
    static std::string PlainText(std::string_view key);
};

template <class E>
    requires std::is_enum_v<E>
E CachedPrefs::Get(std::string_view key, E otherwise, bool cache)
{
    if (cache)
        if (auto number = CachedNumber(key)) return E(*number);
    E value = EnumUtil::Parse(PlainText(key), otherwise);
    if (cache) CacheNumber(key, int64_t(value));
    return value;
}

template <class E>
    requires std::is_enum_v<E>
void CachedPrefs::Set(std::string_view key, E value, bool cache)
{
    Set(key, int(value), cache);
}
