#include "engine/base/NumberText.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>

namespace {
std::string_view Trim(std::string_view text)
{
    constexpr std::string_view blanks = " \t\n\v\f\r";
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    return text.substr(0, text.find_last_not_of(blanks) + 1);
}

bool IsDigit(char letter)
{
    return letter >= '0' && letter <= '9';
}

// From "-1.25e-07", which always has an exponent: plain up to so many digits, else with "E".
std::string Arrange(std::string_view scientific, int plainDigits)
{
    std::string_view sign = scientific.substr(0, scientific.starts_with('-'));
    std::size_t mark = scientific.find('e');
    int exponent = std::atoi(scientific.data() + mark + 1);
    std::string digits;
    for (char letter : scientific.substr(0, mark))
        if (IsDigit(letter)) digits += letter;
    digits.erase(std::max<std::size_t>(digits.find_last_not_of('0') + 1, 1));

    std::string text(sign);
    if (exponent < -4 || exponent >= plainDigits) {
        text += digits[0];
        if (digits.size() > 1) text.append(".").append(digits, 1);
        text += exponent < 0 ? "E-" : "E+";
        if (std::abs(exponent) < 10) text += '0';
        return text += std::to_string(std::abs(exponent));
    }
    if (exponent < 0) return text.append("0.").append(std::size_t(-exponent - 1), '0').append(digits);
    std::size_t whole = std::size_t(exponent) + 1;
    if (digits.size() <= whole) return text.append(digits).append(whole - digits.size(), '0');
    return text.append(digits, 0, whole).append(".").append(digits, whole);
}

template <class Number> std::string WriteNumber(Number value, int digits, bool isExact)
{
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    if (value == 0 && !isExact) return "0";
    char buffer[64];
    auto end = isExact ? std::to_chars(buffer, buffer + 63, value, std::chars_format::scientific).ptr
                       : std::to_chars(buffer, buffer + 63, value, std::chars_format::scientific, digits - 1).ptr;
    *end = 0;
    return Arrange({buffer, end}, digits);
}

// Takes the thousands marks out of the whole part; they must stand behind a digit.
std::string WithoutGroups(std::string_view text)
{
    std::size_t whole = std::min(text.find_first_of(".eE"), text.size());
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i)
        if (text[i] != ',' || i >= whole || plain.empty() || !IsDigit(plain.back())) plain += text[i];
    return plain;
}

template <class Number> std::optional<Number> ReadNumber(std::string_view text, NumberText::Groups groups)
{
    text = Trim(text);
    std::string plain;
    if (groups == NumberText::Groups::Accepted && text.find(',') != text.npos) text = plain = WithoutGroups(text);
    bool isNegative = text.starts_with('-');
    if (isNegative || text.starts_with('+')) text.remove_prefix(1);
    if (text.empty() || !(IsDigit(text[0]) || text[0] == '.')) return {};

    Number value = 0;
    auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (failure == std::errc::invalid_argument || end != text.data() + text.size()) return {};
    if (failure == std::errc::result_out_of_range) { // too near to 0 is 0, too far from it is nothing
        std::size_t exponent = text.find_first_of("eE");
        bool isNear = exponent == text.npos ? text[0] == '0' || text[0] == '.' : text[exponent + 1] == '-';
        if (!isNear) return {};
        value = 0;
    }
    return isNegative ? -value : value;
}
} // namespace

std::string NumberText::Write(float value)
{
    return WriteNumber(value, 7, false);
}

std::string NumberText::Write(double value)
{
    return WriteNumber(value, 15, false);
}

std::string NumberText::WriteExact(float value)
{
    return WriteNumber(value, 7, true);
}

std::string NumberText::WriteExact(double value)
{
    return WriteNumber(value, 15, true);
}

std::optional<double> NumberText::ReadDouble(std::string_view text, Groups groups)
{
    return ReadNumber<double>(text, groups);
}

std::optional<float> NumberText::ReadFloat(std::string_view text, Groups groups)
{
    return ReadNumber<float>(text, groups);
}

std::optional<int64_t> NumberText::ReadInteger(std::string_view text)
{
    text = Trim(text);
    if (text.starts_with('+')) {
        text.remove_prefix(1);
        if (text.starts_with('-')) return {};
    }
    int64_t value = 0;
    auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (failure != std::errc() || end != text.data() + text.size()) return {};
    return value;
}

std::optional<bool> NumberText::ReadFlag(std::string_view text)
{
    text = Trim(text);
    auto is = [text](std::string_view word) {
        return std::equal(text.begin(), text.end(), word.begin(), word.end(),
                          [](char a, char b) { return (a | 0x20) == b; });
    };
    if (is("true")) return true;
    return is("false") ? std::optional(false) : std::nullopt;
}
