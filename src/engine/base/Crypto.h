#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// The ciphers and digests that stored texts and messages need. Bytes are held in strings.
namespace Crypto {
using DesBlock = std::array<uint8_t, 8>;

// DES in CBC mode on whole blocks of 8 bytes; any other length throws a std::invalid_argument.
std::string Encipher(std::string_view blocks, const DesBlock& key, const DesBlock& start);
std::string Decipher(std::string_view blocks, const DesBlock& key, const DesBlock& start);

std::array<uint8_t, 16> Md5(std::string_view bytes);

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text); // none unless every character belongs there
std::optional<std::string> FromHex(std::string_view digits);  // the same; two digits a byte

// Throws when this machine's cryptography gives wrong results. The program must not start then: it would take the
// stored preferences for empty and overwrite them.
void Check();
} // namespace Crypto
