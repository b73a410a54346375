#pragma once
#include <algorithm>
#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

template <class E> struct EnumName {
    E value;
    std::string_view name;
};

// The members of an enumeration and their names, letter for letter: the one table for both ways. It stands beside the
// enumeration:
//   template <> inline constexpr auto EnumNames<eColor> = std::to_array<EnumName<eColor>>({{eColor::red, "red"}});
template <class E> inline constexpr std::array<EnumName<E>, 0> EnumNames{};

// The table of an enumeration whose members count up without a gap.
template <class E, std::size_t N>
constexpr std::array<EnumName<E>, N> NamesInOrder(const std::string_view (&names)[N], int first = 0)
{
    std::array<EnumName<E>, N> table{};
    for (std::size_t i = 0; i < N; ++i) table[i] = {E(first + int(i)), names[i]};
    return table;
}

// Reads and writes enumerations as texts. Numbers without a member are legal values and survive both ways.
class EnumUtil {
public:
    // The member's name, or the number.
    template <class E> static std::string ToString(E value)
    {
        for (const auto& member : EnumNames<E>)
            if (member.value == value) return std::string(member.name);
        return std::to_string(static_cast<std::underlying_type_t<E>>(value));
    }

    // By name in any letter case, several joined by "," as their bitwise or, or by number.
    template <class E> static bool TryParse(std::string_view text, E& value)
    {
        value = E{};
        int64_t number = 0;
        auto find = [](std::string_view name, int64_t& found) {
            for (const auto& member : EnumNames<E>)
                if (IsSameName(member.name, name)) return found = int64_t(member.value), true;
            return false;
        };
        using Number = std::underlying_type_t<E>;
        if (!Read(text, find, number) || int64_t(Number(number)) != number) return false;
        value = E(Number(number));
        return true;
    }

    template <class E> static E Parse(std::string_view text, E otherwise = E{})
    {
        E value;
        return TryParse(text, value) ? value : otherwise;
    }

    // All members, in ascending order of their values taken as unsigned numbers.
    template <class E> static std::vector<E> GetValues()
    {
        std::vector<E> values;
        for (const auto& member : EnumNames<E>) values.push_back(member.value);
        using Unsigned = std::make_unsigned_t<std::underlying_type_t<E>>;
        std::ranges::sort(values, {}, [](E value) { return Unsigned(value); });
        return values;
    }

private:
    using Find = bool (*)(std::string_view name, int64_t& found);
    static bool Read(std::string_view text, Find find, int64_t& number);
    static bool IsSameName(std::string_view a, std::string_view b);
};
