#pragma once
#include <string>
#include <string_view>

// The cipher of stored preferences and of everything that is said to the backend. Its form is shared with the backend:
// Base64 of a random start and the DES blocks, with a key that the start picks from a longer text.
class Des56Bit {
public:
    // Empty, and logged, when it fails.
    static std::string Encrypt(std::string_view plainText);
    static std::string Encrypt(std::string_view plainText, std::string_view key);
    // Empty when the text doesn't decipher. No Base64 at all throws a std::invalid_argument.
    static std::string Decrypt(std::string_view encryptedText);
    static std::string Decrypt(std::string_view encryptedText, std::string_view key);
};
