/*
 * Enciphers texts with DES into Base64 and back. The result carries eight random start bytes in
 * front of the cipher data, and these also choose which part of the key is used and which bytes
 * are negated. Decrypt takes them from the text itself, so it can read what another run wrote,
 * given the same key. Both directions must therefore apply the same steps in opposite order.
 */
#include "core/settings/Des56Bit.h"
#include "core/settings/Config.h"
#include "core/values/StringUtil.h"
#include "engine/base/Crypto.h"
#include "engine/base/Log.h"
#include "engine/base/SecureRandom.h"
#include <algorithm>
#include <stdexcept>
#include <unicode/unistr.h>

namespace {
constexpr std::size_t keyLength = 8, ivLength = 8;
// The length is given because the first character is a zero, at which the view would otherwise
// end.
constexpr std::string_view trimChars("\0\4", 2);

// One for all texts of this run.
const Crypto::DesBlock& EncryptedByteIV()
{
    static const Crypto::DesBlock start = [] {
        Crypto::DesBlock bytes;
        SecureRandom::Fill(bytes);
        return bytes;
    }();
    return start;
}

// Eight bytes of the key text, from a place that the start says.
Crypto::DesBlock CalculateKey(std::string_view key, const Crypto::DesBlock& byteIV)
{
    // A key that is too short is replaced as a whole by the configured one, not padded.
    if (StringUtil::Length(key) < int(keyLength)) key = Config::cipherKey();
    int length = StringUtil::Length(key);
    // A 12-letter ASCII key has 5 possible places; a first start byte of 13 gives 13 % 5 = 3, so
    // bytes 3 to 10 are used. A key of exactly eight is taken whole.
    if (length > int(keyLength)) key = key.substr(byteIV[0] % (std::size_t(length) - keyLength + 1), keyLength);
    Crypto::DesBlock window;
    if (key.size() != window.size()) throw std::invalid_argument("the key is not 8 bytes long");
    std::ranges::copy(key, window.begin());
    return window;
}

// Negates every eighth byte; twice is the same as never.
void SwapBytes(std::string& data, const Crypto::DesBlock& byteIV)
{
    // The low three bits of the second start byte give the first position: 13 & 7 = 5 negates
    // bytes 5, 13, 21 and so on.
    for (std::size_t i = byteIV[1] & 7; i < data.size(); i += 8) data[i] = char(-data[i]);
}

// Takes off the zeros that Encrypt appended. Both ends are trimmed, so such characters at the edge
// of the original text don't come back either.
std::string Trim(std::string_view text)
{
    std::size_t start = text.find_first_not_of(trimChars);
    if (start == text.npos) return {};
    return std::string(text.substr(start, text.find_last_not_of(trimChars) + 1 - start));
}

// A text that was deciphered with a wrong key can hold anything.
std::string ValidUtf8(const std::string& text)
{
    std::string valid;
    // ICU puts a replacement character where the bytes are no valid UTF-8.
    return icu::UnicodeString::fromUTF8(text).toUTF8String(valid);
}
} // namespace

std::string Des56Bit::Encrypt(std::string_view plainText)
{
    return Encrypt(plainText, Config::cipherKey());
}

// A failure is logged and gives an empty text; no standard exception leaves this method.
std::string Des56Bit::Encrypt(std::string_view plainText, std::string_view key)
{
    try {
        const Crypto::DesBlock& start = EncryptedByteIV();
        std::string blocks(plainText);
        // Rounds up to whole DES blocks: 13 bytes become 16, while 8 stay 8 and get no padding.
        blocks.resize((blocks.size() + 7) / 8 * 8, '\0');
        std::string data = Crypto::Encipher(blocks, CalculateKey(key, start), start);
        SwapBytes(data, start);
        return Crypto::ToBase64(std::string(start.begin(), start.end()) + data);
    } catch (const std::exception& failure) {
        Log::Error(std::string("Encryption error: ") + failure.what());
        return {};
    }
}

std::string Des56Bit::Decrypt(std::string_view encryptedText)
{
    return Decrypt(encryptedText, Config::cipherKey());
}

// Only text that isn't Base64 throws to the caller. Later failures give an empty text, the same as
// an enciphered empty one.
std::string Des56Bit::Decrypt(std::string_view encryptedText, std::string_view key)
{
    auto bytes = Crypto::FromBase64(encryptedText);
    if (!bytes) throw std::invalid_argument("no Base64");
    // Nothing follows the start bytes, so there is nothing to decipher.
    if (bytes->size() <= ivLength) return {};
    try {
        Crypto::DesBlock start;
        std::copy_n(bytes->begin(), ivLength, start.begin());
        std::string data = bytes->substr(ivLength);
        // Has to precede deciphering, since Encrypt negates after enciphering.
        SwapBytes(data, start);
        return ValidUtf8(Trim(Crypto::Decipher(data, CalculateKey(key, start), start)));
    } catch (const std::exception&) {
        return {};
    }
}
