/*
 * Compares, converts, trims and splits UTF-8 texts. What depends on letters goes through Next,
 * which walks the text by whole characters with ICU and also gives broken bytes a value. Splitting
 * and replacing work on plain bytes.
 */
#include "core/StringUtil.h"
#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace {
// Steps over one character; a broken byte counts as itself.
UChar32 Next(std::string_view text, int32_t& at)
{
    UChar32 character;
    int32_t start = at;
    U8_NEXT(text.data(), at, int32_t(text.size()), character);
    // The sum lies above the last code point, 0x10FFFF, so a broken byte equals only the same
    // broken byte and no real character: 0xFF becomes 0x1100FF.
    return character < 0 ? 0x110000 + static_cast<unsigned char>(text[start]) : character;
}

bool StartsWithIgnoreCase(std::string_view text, std::string_view start)
{
    int32_t a = 0, b = 0;
    while (b < int32_t(start.size())) {
        if (a >= int32_t(text.size()) || u_toupper(Next(text, a)) != u_toupper(Next(start, b))) return false;
    }
    return true;
}

std::string Convert(std::string_view text, UChar32 (*convert)(UChar32))
{
    std::string converted;
    for (int32_t at = 0, start = 0; at < int32_t(text.size()); start = at) {
        UChar32 character = Next(text, at);
        // A broken byte has no UTF-8 form to write, so it is copied as it stood.
        if (character > 0x10FFFF) {
            converted += text[start];
            continue;
        }
        char bytes[U8_MAX_LENGTH];
        int32_t length = 0;
        // The converted character may take fewer or more bytes than before, which is why the
        // result is a new text. One character always gives one character here, so "ß" stays "ß" in
        // upper case.
        U8_APPEND_UNSAFE(bytes, length, convert(character));
        converted.append(bytes, std::size_t(length));
    }
    return converted;
}
} // namespace

bool StringUtil::IsEqualIgnoreCase(std::string_view a, std::string_view b)
{
    int32_t i = 0, j = 0;
    while (i < int32_t(a.size()) && j < int32_t(b.size()))
        if (u_toupper(Next(a, i)) != u_toupper(Next(b, j))) return false;
    // Both must be used up, or "ab" would equal "abc".
    return i == int32_t(a.size()) && j == int32_t(b.size());
}

bool StringUtil::ContainsIgnoreCase(std::string_view text, std::string_view part)
{
    if (part.empty()) return true;
    for (std::size_t i = 0; i < text.size(); ++i)
        if (StartsWithIgnoreCase(text.substr(i), part)) return true;
    return false;
}

std::string StringUtil::ToUpper(std::string_view text)
{
    return Convert(text, u_toupper);
}

std::string StringUtil::ToLower(std::string_view text)
{
    return Convert(text, u_tolower);
}

// The result is a view into the caller's text and lives no longer than that text.
std::string_view StringUtil::Trim(std::string_view text)
{
    int32_t start = 0;
    // The start moves on only after a white space has been passed, so it stays in front of the
    // first other character.
    for (int32_t at = 0; at < int32_t(text.size()); start = at)
        if (!u_isUWhiteSpace(Next(text, at))) break;
    text.remove_prefix(std::size_t(start));
    int32_t end = int32_t(text.size());
    while (end > 0) {
        int32_t before = end;
        UChar32 character;
        U8_PREV(text.data(), 0, before, character);
        // A broken byte at the end is no white space and stops the trimming.
        if (character < 0 || !u_isUWhiteSpace(character)) break;
        end = before;
    }
    return text.substr(0, std::size_t(end));
}

// Splitting "a,,b" at "," gives "a", "" and "b", and an empty text gives one empty piece. The
// pieces are views into the text. The separator must not be empty, as its length is what moves the
// search on.
std::vector<std::string_view> StringUtil::SplitAt(std::string_view text, std::string_view separator)
{
    std::vector<std::string_view> pieces;
    for (;;) {
        std::size_t end = text.find(separator);
        pieces.push_back(text.substr(0, end));
        if (end == text.npos) return pieces;
        text.remove_prefix(end + separator.size());
    }
}

std::string StringUtil::Replace(std::string text, std::string_view what, std::string_view by)
{
    if (what.empty()) return text;
    // The search goes on behind what was put in, so a replacement that contains the searched text
    // is not replaced again: "a" by "aa" turns "aba" into "aabaa".
    for (std::size_t at = 0; (at = text.find(what, at)) != text.npos; at += by.size()) text.replace(at, what.size(), by);
    return text;
}
