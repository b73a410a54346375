/*
 * Wraps OpenSSL for DES, MD5 and Base64, and reads hex digits itself. Encipher and Decipher share
 * RunDes and differ only in its last argument. Text that can't be decoded gives an empty optional,
 * whereas a library that refuses to work throws. Check runs known examples through the DES and MD5
 * functions.
 */
#include "engine/base/Crypto.h"
#include <algorithm>
#include <charconv>
#include <memory>
#include <openssl/evp.h>
#include <stdexcept>

namespace {
constexpr std::size_t blockSize = 8;

const uint8_t* Bytes(std::string_view text)
{
    return reinterpret_cast<const uint8_t*>(text.data());
}

uint8_t* Bytes(std::string& text)
{
    return reinterpret_cast<uint8_t*>(text.data());
}

// Plain DES is off by default in OpenSSL 3; triple DES with one key three times is the same.
std::string RunDes(std::string_view blocks, const Crypto::DesBlock& key, const Crypto::DesBlock& start, bool enciphers)
{
    if (blocks.size() % blockSize != 0) throw std::invalid_argument("DES works on whole blocks");
    std::array<uint8_t, 3 * blockSize> threeTimes;
    for (std::size_t i = 0; i < threeTimes.size(); ++i) threeTimes[i] = key[i % blockSize];

    // Each thread keeps one context and sets it up anew at every call, which spares an allocation
    // and needs no lock.
    thread_local std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                        EVP_CIPHER_CTX_free);
    // OpenSSL may ask for up to one block more than the input; the spare block is cut off at the
    // end.
    std::string result(blocks.size() + blockSize, '\0');
    int length = 0;
    bool isWell =
        EVP_CipherInit_ex(cipher.get(), EVP_des_ede3_cbc(), nullptr, threeTimes.data(), start.data(), enciphers) &&
        EVP_CIPHER_CTX_set_padding(cipher.get(), 0) &&
        EVP_CipherUpdate(cipher.get(), Bytes(result), &length, Bytes(blocks), int(blocks.size()));
    // Without padding, whole blocks come out of the update completely, so there is no final step
    // and the lengths must agree.
    if (!isWell || std::size_t(length) != blocks.size()) throw std::runtime_error("DES isn't available");
    result.resize(blocks.size());
    return result;
}
} // namespace

std::string Crypto::Encipher(std::string_view blocks, const DesBlock& key, const DesBlock& start)
{
    return RunDes(blocks, key, start, true);
}

std::string Crypto::Decipher(std::string_view blocks, const DesBlock& key, const DesBlock& start)
{
    return RunDes(blocks, key, start, false);
}

std::array<uint8_t, 16> Crypto::Md5(std::string_view bytes)
{
    std::array<uint8_t, 16> digest;
    if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_md5(), nullptr))
        throw std::runtime_error("MD5 isn't available");
    return digest;
}

std::string Crypto::ToBase64(std::string_view bytes)
{
    // Every 3 bytes begun take 4 characters: 4 bytes give (4 + 2) / 3 * 4 = 8, and 1 for the zero.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // and the zero that is written behind it
    text.resize(std::size_t(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size()))));
    return text;
}

std::optional<std::string> Crypto::FromBase64(std::string_view text)
{
    constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    // For "TQ==" the last other character is at 1, so padding is 4 - 2 = 2. When there is none,
    // npos + 1 wraps to 0 and the whole text counts as padding.
    std::size_t padding = text.size() - std::min(text.find_last_not_of('=') + 1, text.size());
    // Checked here because EVP_DecodeBlock itself passes over white space at the ends.
    bool isValid = text.size() % 4 == 0 && padding <= 2 &&
                   text.substr(0, text.size() - padding).find_first_not_of(alphabet) == text.npos;
    if (!isValid) return {};
    std::string bytes(text.size() / 4 * 3, '\0');
    if (!text.empty() && EVP_DecodeBlock(Bytes(bytes), Bytes(text), int(text.size())) < 0) return {};
    // EVP_DecodeBlock decodes padding as zero bytes: "TQ==" yields 3 bytes, of which 1 is real.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::optional<std::string> Crypto::FromHex(std::string_view digits)
{
    std::string bytes(digits.size() / 2, '\0');
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        const char* start = digits.data() + 2 * i;
        uint8_t byte = 0;
        // Both digits must be used up; "1G" stops after the first and is refused.
        if (std::from_chars(start, start + 2, byte, 16).ptr != start + 2) return {};
        bytes[i] = char(byte);
    }
    // The loop reads whole pairs only, so an odd digit at the end is caught here.
    return digits.size() % 2 ? std::nullopt : std::optional(bytes);
}

void Crypto::Check()
{
    constexpr DesBlock key{0x13, 0x34, 0x57, 0x79, 0x9B, 0xBC, 0xDF, 0xF1}, zero{};
    // These views end at the first zero byte, so examples written this way must not contain one.
    constexpr std::string_view plain("\x01\x23\x45\x67\x89\xAB\xCD\xEF"), secret("\x85\xE8\x13\x54\x0F\x0A\xB4\x05");
    constexpr std::array<uint8_t, 16> digest{0x90, 0x01, 0x50, 0x98, 0x3c, 0xd2, 0x4f, 0xb0,
                                             0xd6, 0x96, 0x3f, 0x7d, 0x28, 0xe1, 0x7f, 0x72};
    if (Encipher(plain, key, zero) != secret || Decipher(secret, key, zero) != plain || Md5("abc") != digest)
        throw std::runtime_error("the cryptography of this machine gives wrong results");
}
