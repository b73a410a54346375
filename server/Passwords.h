#pragma once
#include <string>

// Slow on purpose: 0.2 s and 64 MB each, so that a stolen file of hashes is of little use.
class Passwords {
public:
    static std::string Hash(const std::string& password);
    static bool Fits(const std::string& password, const std::string& hash);
};
