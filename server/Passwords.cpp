/*
 * Turns a password into an Argon2id string that carries its own salt and costs, so checking one
 * later needs nothing but that string.
 */
#include "server/Passwords.h"
#include <array>
#include <sodium.h>
#include <stdexcept>

std::string Passwords::Hash(const std::string& password)
{
    std::array<char, crypto_pwhash_STRBYTES> hash;
    if (crypto_pwhash_str_alg(hash.data(), password.data(), password.size(), crypto_pwhash_OPSLIMIT_INTERACTIVE,
                              crypto_pwhash_MEMLIMIT_INTERACTIVE, crypto_pwhash_ALG_ARGON2ID13) != 0)
        throw std::runtime_error("No memory is left for a password");
    // The text ends at its first zero byte, which drops the padding.
    return hash.data();
}

bool Passwords::Fits(const std::string& password, const std::string& hash)
{
    return crypto_pwhash_str_verify(hash.c_str(), password.data(), password.size()) == 0;
}
