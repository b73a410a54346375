/*
 * Finds the code in a letter that a server on this machine has written to a file.
 */
#include "screens/account/MailedCode.h"
#include "backend/account/ZorvUserAccount.h"
#include "core/settings/Config.h"
#include "engine/base/SafeFile.h"
#include "engine/base/WebAddress.h"
#include <algorithm>
#include <sstream>

static bool IsCode(std::string_view word)
{
    return ZorvUserAccount::ValidateCode(word) && std::ranges::all_of(word, [](char sign) {
               return (sign >= 'A' && sign <= 'Z') || (sign >= '0' && sign <= '9');
           });
}

std::string MailedCode::Read(const std::string& path)
{
    if (path.empty() || !WebAddress(Config::ServerUrl()).IsOnThisMachine()) return "";
    std::string text = SafeFile::Read(path).value_or(""), code;
    // In UTF-8 each byte of such a character has its high bit set, so a code between two of them
    // becomes a word of its own.
    std::ranges::replace_if(text, [](char sign) { return (sign & 0x80) != 0; }, ' '); // Chinese has no blanks
    std::istringstream letter(text);
    for (std::string word; letter >> word;) {
        if (!IsCode(word)) continue;
        // A second code, even the same one again, makes the letter ambiguous.
        if (!code.empty()) return "";
        code = word;
    }
    return code;
}
