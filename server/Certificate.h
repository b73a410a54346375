#pragma once
#include <string>

// By what games know this server. It makes its own once, or takes files that an operator got from elsewhere.
struct Certificate {
    std::string text, key;   // in PEM form
    std::string fingerprint; // of the public key: SHA-256 in hexadecimal digits

    static Certificate Own(const std::string& folder); // throws a std::runtime_error, like the others
    static Certificate OfThisRun();                    // for games of this machine, which ask for none
    static Certificate From(const std::string& certificateFile, const std::string& keyFile);
};
