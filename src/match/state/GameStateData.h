#pragma once
#include "core/values/BoolUtil.h"
#include "core/values/EnumUtil.h"
#include "match/state/GameStateVariable.h"
#include <cstdint>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// A match text that can't be read. Nothing of it was applied.
class GameStateError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// A match text after unpacking: the values of every key. They read as flags, int, int64_t, float, enumerations or
// std::string; an empty one is the default of its type.
class GameStateData {
public:
    using eVariable = eGameStateVariable;
    using Values = std::vector<std::string>;

    void Add(std::string key, Values values); // throws when the key is there already
    void Set(eVariable key, Values values);
    bool Contains(eVariable key) const { return Find(key); }
    const Values& Get(eVariable key) const; // throws when it is missing

    // The first value. What is missing or doesn't read is logged and gives the default.
    template <class T> T Get(eVariable key) const;
    // All values, or none when the key is missing. A number that doesn't read throws.
    template <class T> std::optional<std::vector<T>> GetArray(eVariable key) const;
    template <class T> static T Convert(std::string_view text);

private:
    const Values* Find(eVariable key) const;
    static void LogFailure(const GameStateError& failure, eVariable key, const std::string& value,
                           std::string_view type);
    template <class T> static constexpr std::string_view TypeName();

    std::map<std::string, Values, std::less<>> _values;
};

template <> int GameStateData::Convert<int>(std::string_view text);
template <> int64_t GameStateData::Convert<int64_t>(std::string_view text);
template <> float GameStateData::Convert<float>(std::string_view text);

template <class T> T GameStateData::Convert(std::string_view text)
{
    if constexpr (std::is_same_v<T, bool>)
        return BoolUtil::Parse(text);
    else if constexpr (std::is_enum_v<T>)
        return EnumUtil::Parse<T>(text);
    else
        return T(text);
}

template <class T> constexpr std::string_view GameStateData::TypeName()
{
    if constexpr (std::is_same_v<T, bool>)
        return "flag";
    else if constexpr (std::is_same_v<T, float>)
        return "fraction";
    else if constexpr (std::is_same_v<T, std::string>)
        return "text";
    else if constexpr (std::is_enum_v<T>)
        return "enumeration";
    else
        return "integer";
}

template <class T> T GameStateData::Get(eVariable key) const
{
    std::string value;
    try {
        const Values& values = Get(key);
        if (values.empty()) throw GameStateError("A key of a match text has no value");
        value = values.front();
        return Convert<T>(value);
    } catch (const GameStateError& failure) {
        LogFailure(failure, key, value, TypeName<T>());
    }
    return {};
}

template <class T> std::optional<std::vector<T>> GameStateData::GetArray(eVariable key) const
{
    const Values* values = Find(key);
    if (!values) return {};
    std::vector<T> array;
    array.reserve(values->size());
    for (const std::string& value : *values) array.push_back(Convert<T>(value));
    return array;
}
