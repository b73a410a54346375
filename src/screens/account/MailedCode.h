#pragma once
#include <string>

// The letters of a server that has no mail server: files on its machine.
class MailedCode {
public:
    // The code in the letter, the only word of six capitals and digits there. Empty when there is none, or when the
    // server runs on another machine: then its paths mean nothing here.
    static std::string Read(const std::string& path);
};
