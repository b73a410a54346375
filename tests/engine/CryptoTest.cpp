/*
 * Holds the cipher to a published example in both directions and the text encodings to rows that
 * must come back unchanged. Malformed input is refused in two ways: Encipher throws, while the
 * decoders return nullopt.
 */
#include "engine/base/Crypto.h"
#include <gtest/gtest.h>

TEST(CryptoTest, KnowsThePublishedValues)
{
    EXPECT_NO_THROW(Crypto::Check());
    // FIPS 81's example of the CBC mode.
    Crypto::DesBlock key{0x01, 0x23, 0x45, 0x67, 0x89, 0xab, 0xcd, 0xef},
        start{0x12, 0x34, 0x56, 0x78, 0x90, 0xab, 0xcd, 0xef};
    // The length is given because a zero byte stands inside, where a plain C string would end. 24
    // characters are three blocks of 8, so nothing is padded.
    std::string secret(
        "\xe5\xc7\xcd\xde\x87\x2b\xf2\x7c\x43\xe9\x34\x00\x8c\x38\x9c\x0f\x68\x37\x88\x49\x9a\x7c\x05\xf6", 24);
    EXPECT_EQ(Crypto::Encipher("Now is the time for all ", key, start), secret);
    EXPECT_EQ(Crypto::Decipher(secret, key, start), "Now is the time for all ");
    EXPECT_EQ(Crypto::Encipher("", key, start), "");
    EXPECT_THROW(Crypto::Encipher("1234567", key, start), std::invalid_argument);
}

TEST(CryptoTest, Base64IsStrict)
{
    struct {
        std::string bytes, text;
    } const rows[] = {{"", ""},        {"f", "Zg=="},        {"fo", "Zm8="},
                      {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {std::string("\0\xff\xfe", 3), "AP/+"}};
    for (const auto& row : rows) {
        EXPECT_EQ(Crypto::ToBase64(row.bytes), row.text);
        EXPECT_EQ(Crypto::FromBase64(row.text), row.bytes);
    }
    for (const char* text :
         {"1", "0", "-1", "0.75", "Zg=", "Zg", "Zg==Zg==", "Z===", "====", "Zm 9", "Zm9v\n", " Zm9v", "Zm=v", "Zm9-"})
        EXPECT_EQ(Crypto::FromBase64(text), std::nullopt) << text;
    // Digits are ordinary letters of the alphabet here: "1" above fails by its length, and four of
    // them make a whole group.
    EXPECT_TRUE(Crypto::FromBase64("1234"));
    EXPECT_EQ(Crypto::FromHex("00fFa1"), std::string("\0\xff\xa1", 3));
    for (const char* text : {"0", "0g", "g0", " 1", "-1", "0x", "123"})
        EXPECT_EQ(Crypto::FromHex(text), std::nullopt) << text;
}
