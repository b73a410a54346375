#include "core/settings/CachedPrefs.h"
#include "core/settings/Des56Bit.h"
#include "core/values/BoolUtil.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "engine/base/Clock.h"
#include "engine/base/NumberText.h"
#include "engine/base/Preferences.h"
#include <stdexcept>
#include <unordered_map>

namespace {
constexpr std::string_view separator = "Φ";
constexpr double secondsBetweenFlushes = 60;

struct KeyHash : std::hash<std::string_view> {
    using is_transparent = void;
};
template <class T> using Cache = std::unordered_map<std::string, T, KeyHash, std::equal_to<>>;

// One for each type: what was read as a number can still be read as a text.
Cache<bool> cachedBools;
Cache<int> cachedInts;
Cache<int64_t> cachedLongs;
Cache<float> cachedFloats;
Cache<double> cachedDoubles;
Cache<std::optional<std::string>> cachedStrings;
Cache<std::vector<int>> cachedIntArrays;
Cache<std::vector<std::string>> cachedStringArrays;

double lastFlush = 0;

void ForEachCache(auto call)
{
    call(cachedBools), call(cachedInts), call(cachedLongs), call(cachedFloats);
    call(cachedDoubles), call(cachedStrings), call(cachedIntArrays), call(cachedStringArrays);
}

// The plain text behind a key, or none when nothing is stored.
std::optional<std::string> Load(std::string_view key)
{
    std::string stored = Preferences::Get(key).value_or("");
    if (stored.empty()) return {};
    try {
        return Des56Bit::Decrypt(stored);
    } catch (const std::invalid_argument&) {
        return stored; // it was never enciphered
    }
}

void Store(std::string_view key, std::string_view plain)
{
    std::string enciphered = Des56Bit::Encrypt(plain);
    if (enciphered.empty()) return; // the cipher has logged it; what was stored is better than nothing
    Preferences::Set(key, enciphered);
    CachedPrefs::HasUpdatedPrefs = true;
}

template <class T> T Read(Cache<T>& cached, std::string_view key, bool cache, auto convert)
{
    if (cache)
        if (auto found = cached.find(key); found != cached.end()) return found->second;
    T value = convert(Load(key));
    if (cache) cached.insert_or_assign(std::string(key), value);
    return value;
}

template <class T>
void Write(Cache<T>& cached, std::string_view key, std::type_identity_t<T> value, std::string_view plain, bool cache)
{
    Store(key, plain);
    if (cache) cached.insert_or_assign(std::string(key), std::move(value));
}

template <class Number> Number ToWhole(const std::optional<std::string>& plain, Number otherwise)
{
    Number number;
    return plain && IntUtil::TryParseInt(*plain, number) ? number : otherwise;
}
} // namespace

bool CachedPrefs::HasUpdatedPrefs = false;

bool CachedPrefs::Get(std::string_view key, bool otherwise, bool cache)
{
    return Read(cachedBools, key, cache,
                [&](const auto& plain) { return BoolUtil::Parse(plain.value_or(""), otherwise); });
}

int CachedPrefs::Get(std::string_view key, int otherwise, bool cache)
{
    return Read(cachedInts, key, cache, [&](const auto& plain) { return ToWhole(plain, otherwise); });
}

int64_t CachedPrefs::Get(std::string_view key, int64_t otherwise, bool cache)
{
    return Read(cachedLongs, key, cache, [&](const auto& plain) { return ToWhole(plain, otherwise); });
}

float CachedPrefs::Get(std::string_view key, float otherwise, bool cache)
{
    return Read(cachedFloats, key, cache,
                [&](const auto& plain) { return NumberText::ReadFloat(plain.value_or("")).value_or(otherwise); });
}

double CachedPrefs::Get(std::string_view key, double otherwise, bool cache)
{
    return Read(cachedDoubles, key, cache,
                [&](const auto& plain) { return NumberText::ReadDouble(plain.value_or("")).value_or(otherwise); });
}

std::string CachedPrefs::Get(std::string_view key, std::string_view otherwise, bool cache)
{
    return Read(cachedStrings, key, cache, [&](const auto& plain) { return plain ? plain : std::string(otherwise); })
        .value_or("");
}

std::string CachedPrefs::Get(std::string_view key, const char* otherwise, bool cache)
{
    return Get(key, std::string_view(otherwise), cache);
}

std::optional<std::string> CachedPrefs::Get(std::string_view key, std::nullopt_t, bool cache)
{
    return Read(cachedStrings, key, cache, [](const auto& plain) { return plain; });
}

std::vector<int> CachedPrefs::Get(std::string_view key, const std::vector<int>& otherwise, int otherwiseElement,
                                  bool cache)
{
    return Read(cachedIntArrays, key, cache, [&](const auto& plain) {
        if (!plain || plain->empty()) return otherwise;
        std::vector<int> numbers;
        for (std::string_view part : StringUtil::SplitAt(*plain, separator))
            numbers.push_back(IntUtil::ParseInt(part, otherwiseElement));
        return numbers;
    });
}

std::vector<std::string> CachedPrefs::Get(std::string_view key, const std::vector<std::string>& otherwise, bool cache)
{
    return Read(cachedStringArrays, key, cache, [&](const auto& plain) {
        if (!plain || plain->empty()) return otherwise;
        auto parts = StringUtil::SplitAt(*plain, separator);
        return std::vector<std::string>(parts.begin(), parts.end());
    });
}

std::optional<int64_t> CachedPrefs::CachedNumber(std::string_view key)
{
    if (auto found = cachedInts.find(key); found != cachedInts.end()) return found->second;
    if (auto found = cachedLongs.find(key); found != cachedLongs.end()) return found->second;
    return {};
}

void CachedPrefs::CacheNumber(std::string_view key, int64_t number)
{
    cachedLongs.insert_or_assign(std::string(key), number);
}

std::string CachedPrefs::PlainText(std::string_view key)
{
    return Load(key).value_or("");
}

void CachedPrefs::Set(std::string_view key, bool value, bool cache)
{
    Write(cachedBools, key, value, BoolUtil::ToIntString(value), cache);
}

void CachedPrefs::Set(std::string_view key, int value, bool cache)
{
    Write(cachedInts, key, value, IntUtil::ToString(value), cache);
}

void CachedPrefs::Set(std::string_view key, int64_t value, bool cache)
{
    Write(cachedLongs, key, value, IntUtil::ToString(value), cache);
}

void CachedPrefs::Set(std::string_view key, float value, bool cache)
{
    Write(cachedFloats, key, value, NumberText::Write(value), cache);
}

void CachedPrefs::Set(std::string_view key, double value, bool cache)
{
    Write(cachedDoubles, key, value, NumberText::Write(value), cache);
}

void CachedPrefs::Set(std::string_view key, std::string_view value, bool cache)
{
    Write(cachedStrings, key, std::string(value), value, cache);
}

void CachedPrefs::Set(std::string_view key, const char* value, bool cache)
{
    Set(key, std::string_view(value), cache);
}

void CachedPrefs::Set(std::string_view key, std::nullopt_t, bool cache)
{
    Write(cachedStrings, key, {}, "", cache);
}

void CachedPrefs::Set(std::string_view key, const std::vector<int>& values, bool cache)
{
    Write(cachedIntArrays, key, values, IntUtil::ToJoinedString(separator, values), cache);
}

void CachedPrefs::Set(std::string_view key, const std::vector<std::string>& values, bool cache)
{
    std::string joined;
    for (const std::string& value : values) {
        if (&value != &values.front()) joined += separator;
        joined += value;
    }
    Write(cachedStringArrays, key, values, joined, cache);
}

bool CachedPrefs::Has(std::string_view key)
{
    bool isCached = false;
    ForEachCache([&](const auto& cache) { isCached |= cache.contains(key); });
    return isCached || Preferences::Has(key);
}

void CachedPrefs::Delete(std::string_view key)
{
    ForEachCache([&](auto& cache) {
        if (auto found = cache.find(key); found != cache.end()) cache.erase(found);
    });
    Preferences::Delete(key);
}

void CachedPrefs::DeleteAll()
{
    ForEachCache([](auto& cache) { cache.clear(); });
    Preferences::DeleteAll();
}

void CachedPrefs::Save()
{
    Preferences::Save();
}

void CachedPrefs::Flush()
{
    if (!HasUpdatedPrefs || Clock::Game() - lastFlush <= secondsBetweenFlushes) return;
    lastFlush = Clock::Game();
    HasUpdatedPrefs = false;
    Save();
}

void CachedPrefs::Init()
{
    ForEachCache([](auto& cache) { cache.clear(); });
    HasUpdatedPrefs = false;
    lastFlush = 0;
}
