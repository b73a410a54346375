#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Numbers as texts, whatever the locale. Stored texts have fixed digits; exchanged ones read back equal.
namespace NumberText {
std::string Write(float value);      // 7 significant digits: "0.1", "1E-05", "1.234568E+07"
std::string Write(double value);     // 15 significant digits
std::string WriteExact(float value); // the shortest text that reads back equal
std::string WriteExact(double value);

enum class Groups { Refused, Accepted }; // "," between the digits of the whole part
// A sign and white space around are fine; anything else gives none, and so does a number out of range.
std::optional<double> ReadDouble(std::string_view text, Groups groups = Groups::Refused);
std::optional<float> ReadFloat(std::string_view text, Groups groups = Groups::Refused);
std::optional<int64_t> ReadInteger(std::string_view text);
std::optional<bool> ReadFlag(std::string_view text); // "true" or "false", in any letter case
} // namespace NumberText
