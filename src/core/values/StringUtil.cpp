/*
 * Walks UTF-8 text one code point at a time to compare, convert, cut and format it. Next decodes a
 * character and moves the position on; ForEach builds on it and also hands over the original
 * bytes, so broken input can be copied through unchanged. ToUpper, ToLower and the comparisons use
 * fixed mappings, while title, Pascal and camel case go through Culture. The display functions
 * chain the smaller ones, and their order matters. Trim, SplitAt and Split return views, so the
 * caller's text must outlive the results.
 */
#include "core/values/StringUtil.h"
#include "core/values/IntUtil.h"
#include "core/values/ToolsColor.h"
#include "engine/base/Crypto.h"
#include "engine/base/Culture.h"
#include "engine/base/Json.h"
#include "engine/base/Maths.h"
#include <cstdlib>
#include <fmt/format.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace {
constexpr UChar32 capitalDottedI = 0x130, smallDotlessI = 0x131;

// Steps over one character; a broken byte counts as itself.
UChar32 Next(std::string_view text, int32_t& at)
{
    UChar32 character;
    // Kept because the macro moves the position on, and a failure needs the first byte it read. At
    // least one byte must be left, since the macro reads before it checks the length.
    int32_t start = at;
    U8_NEXT(text.data(), at, int32_t(text.size()), character);
    // 0x110000 lies just past the last code point, so a broken byte never equals a real character,
    // yet equals the same broken byte in another text.
    return character < 0 ? 0x110000 + static_cast<unsigned char>(text[start]) : character;
}

// Calls with each character and its bytes.
template <class Call> void ForEach(std::string_view text, Call call)
{
    for (int32_t at = 0, start = 0; at < int32_t(text.size()); start = at) {
        UChar32 character = Next(text, at);
        call(character, text.substr(std::size_t(start), std::size_t(at - start)));
    }
}

// The two Turkish letters stay apart from "i" and "I": only the Turkish language joins them.
UChar32 Upper(UChar32 character)
{
    return character == smallDotlessI ? character : u_toupper(character);
}

UChar32 Lower(UChar32 character)
{
    return character == capitalDottedI ? character : u_tolower(character);
}

std::string Convert(std::string_view text, UChar32 (*convert)(UChar32))
{
    std::string converted;
    ForEach(text, [&](UChar32 character, std::string_view bytes) {
        UChar32 other = convert(character);
        // Unchanged characters keep their bytes. That includes broken ones, whose values have no
        // case, so only real code points reach the unchecked write below.
        if (other == character) {
            converted += bytes;
            return;
        }
        char written[U8_MAX_LENGTH];
        int32_t length = 0;
        U8_APPEND_UNSAFE(written, length, other);
        converted.append(written, std::size_t(length));
    });
    return converted;
}

bool StartsWithIgnoreCase(std::string_view text, std::string_view start)
{
    // Two positions, because matching letters may differ in length: the long s takes two bytes,
    // but its capital is the one-byte S.
    int32_t a = 0, b = 0;
    while (b < int32_t(start.size())) {
        if (a >= int32_t(text.size()) || Upper(Next(text, a)) != Upper(Next(start, b))) return false;
    }
    return true;
}

std::string_view First(std::string_view text)
{
    int32_t end = 0;
    // Next reads a byte before it looks at the length, so empty text must not reach it.
    if (!text.empty()) Next(text, end);
    return text.substr(0, std::size_t(end));
}

bool IsInsideWord(UChar32 character)
{
    // Letters, marks and numbers of any script. The apostrophe belongs here so that "don't"
    // becomes "Don't" and not "Don'T".
    return character == '\'' || (U_GET_GC_MASK(character) & (U_GC_L_MASK | U_GC_M_MASK | U_GC_N_MASK));
}
} // namespace

bool StringUtil::IsEqualIgnoreCase(std::string_view a, std::string_view b)
{
    int32_t i = 0, j = 0;
    while (i < int32_t(a.size()) && j < int32_t(b.size()))
        if (Upper(Next(a, i)) != Upper(Next(b, j))) return false;
    // Both must be used up, or "abc" would equal "abcd".
    return i == int32_t(a.size()) && j == int32_t(b.size());
}

bool StringUtil::ContainsIgnoreCase(std::string_view text, std::string_view part)
{
    // An empty part is found even in an empty text, where the loop would not run.
    if (part.empty()) return true;
    // Each byte is tried as a start. One inside a character decodes as broken and cannot match a
    // well-formed part.
    for (std::size_t i = 0; i < text.size(); ++i)
        if (StartsWithIgnoreCase(text.substr(i), part)) return true;
    return false;
}

int StringUtil::Length(std::string_view text)
{
    int length = 0;
    // Four bytes in UTF-8 mean a code point above U+FFFF, which takes two units in UTF-16.
    ForEach(text, [&](UChar32 character, std::string_view bytes) { length += bytes.size() == 4 ? 2 : 1; });
    return length;
}

int StringUtil::GetWordCount(std::string_view text)
{
    int count = 0;
    bool isInWord = false;
    ForEach(text, [&](UChar32 character, std::string_view) {
        bool isSpace = u_isUWhiteSpace(character);
        // Counts only the step from white space into a word, so "a  bc" gives 2.
        count += !isSpace && !isInWord;
        isInWord = !isSpace;
    });
    return count;
}

std::string StringUtil::ToUpper(std::string_view text)
{
    return Convert(text, Upper);
}

std::string StringUtil::ToLower(std::string_view text)
{
    return Convert(text, Lower);
}

std::string_view StringUtil::Trim(std::string_view text)
{
    int32_t start = 0;
    // The start stays one character behind, so a break leaves it before the first visible one.
    // When all is white space it reaches the end and nothing is left.
    for (int32_t at = 0; at < int32_t(text.size()); start = at)
        if (!u_isUWhiteSpace(Next(text, at))) break;
    text.remove_prefix(std::size_t(start));
    int32_t end = int32_t(text.size());
    while (end > 0) {
        int32_t before = end;
        UChar32 character;
        U8_PREV(text.data(), 0, before, character);
        if (character < 0 || !u_isUWhiteSpace(character)) break;
        // Moved only once the character is known to be white space, so the last visible one stays
        // whole.
        end = before;
    }
    return text.substr(0, std::size_t(end));
}

std::string StringUtil::WithoutAllWhiteSpace(std::string_view text)
{
    std::string result;
    ForEach(text, [&](UChar32 character, std::string_view bytes) {
        if (!u_isUWhiteSpace(character)) result += bytes;
    });
    return result;
}

std::string StringUtil::WithoutMultiWhiteSpace(std::string_view text)
{
    std::string result;
    bool wasSpace = false;
    ForEach(text, [&](UChar32 character, std::string_view bytes) {
        bool isSpace = u_isUWhiteSpace(character);
        // The first character of a run stays as it is: a tab followed by blanks remains a tab.
        if (!isSpace || !wasSpace) result += bytes;
        wasSpace = isSpace;
    });
    return result;
}

std::vector<std::string_view> StringUtil::SplitAt(std::string_view text, std::string_view separator)
{
    std::vector<std::string_view> pieces;
    for (;;) {
        std::size_t end = text.find(separator);
        // When nothing is found, substr takes the whole rest. The last piece is thus added before
        // returning, and empty text gives one empty piece.
        pieces.push_back(text.substr(0, end));
        if (end == text.npos) return pieces;
        text.remove_prefix(end + separator.size());
    }
}

std::vector<std::string_view> StringUtil::Split(std::string_view text, int maxChunkSize)
{
    std::vector<std::string_view> pieces;
    int length = 0;
    std::size_t start = 0, end = 0;
    if (maxChunkSize < 1) return pieces;
    ForEach(text, [&](UChar32, std::string_view bytes) {
        int units = Length(bytes);
        // The check for a length above 0 lets a character of two units into an empty piece even
        // when the limit is 1, instead of adding an empty piece before it. "abcde" with 2 gives
        // "ab", "cd", "e".
        if (length > 0 && length + units > maxChunkSize) {
            pieces.push_back(text.substr(start, end - start));
            start = end;
            length = 0;
        }
        length += units;
        end += bytes.size();
    });
    if (length > 0) pieces.push_back(text.substr(start));
    return pieces;
}

std::string StringUtil::Replace(std::string text, std::string_view what, std::string_view by)
{
    // An empty text would be found at every place and the loop would not end.
    if (what.empty()) return text;
    // Goes on behind the inserted text, so a replacement that contains the searched text is not
    // replaced again. Hence "___" with "__" by "_" gives "__".
    for (std::size_t at = 0; (at = text.find(what, at)) != text.npos; at += by.size())
        text.replace(at, what.size(), by);
    return text;
}

std::string StringUtil::InTwoLines(std::string text)
{
    std::size_t best = std::string::npos;
    // Twice the distance in bytes from the middle, to stay in whole numbers. In "a bc def" the
    // blanks at 1 and 4 give 5 and 1, so the second is chosen; of equals the first stays.
    auto fromMiddle = [&text](std::size_t place) { return std::abs(int(text.size()) - 1 - 2 * int(place)); };
    for (std::size_t place = text.find(' '); place != std::string::npos; place = text.find(' ', place + 1))
        if (best == std::string::npos || fromMiddle(place) < fromMiddle(best)) best = place;
    if (best != std::string::npos) text[best] = '\n';
    return text;
}

std::string StringUtil::ReplaceAll(std::string source, const std::vector<std::string>& values,
                                   std::string_view replacement)
{
    // One value after another, so a later one also matches text that an earlier replacement put
    // in.
    for (const std::string& value : values) source = Replace(std::move(source), value, replacement);
    return source;
}

std::string StringUtil::ColorRichText(std::string_view text, const glm::vec4& color)
{
    return "<color=#" + ToolsColor::ColorToHex_24bit(color) + ">" + std::string(text) + "</color>";
}

std::string StringUtil::BoldRichText(std::string_view text)
{
    return "<b>" + std::string(text) + "</b>";
}

std::string StringUtil::ToPercentString(float percent)
{
    int rounded = Maths::RoundToEven(Maths::Clamp(percent, 0, 1) * 100);
    // Corrects what rounding did at the ends: 0.001 rounds to 0 but shows 1%, and 0.999 rounds to
    // 100 but shows 99%.
    if (percent > 0 && rounded == 0)
        rounded = 1;
    else if (percent < 1 && rounded == 100)
        rounded = 99;
    return IntUtil::ToString(rounded) + "%";
}

std::string StringUtil::MD5Encode(std::string_view input)
{
    if (input.empty()) return {};
    std::string ascii, digits;
    ForEach(input, [&](UChar32 character, std::string_view bytes) {
        if (character < 0x80)
            ascii += bytes;
        else
            ascii.append(std::size_t(Length(bytes)), '?');
    });
    for (uint8_t byte : Crypto::Md5(ascii)) digits += fmt::format("{:02X}", byte);
    return digits;
}

std::string StringUtil::ToDisplayString(std::string_view text)
{
    std::string spaced = Replace(std::string(text), "_", " ");
    // Spaces must be added before title case lowers the capitals that mark the words.
    // "_player__HTMLName" becomes "player  HTML Name", then "player HTML Name", then "Player Html
    // Name".
    return ToTitleCase(WithoutMultiWhiteSpace(AddSpaces(Trim(spaced), true)), true);
}

std::string StringUtil::CleanUnderscores(std::string_view source)
{
    // Threes go first, because a single pass over pairs would leave "__" from "___".
    std::string clean = Replace(Replace(std::string(source), "___", "_"), "__", "_");
    std::size_t start = clean.find_first_not_of('_');
    return start == clean.npos ? "" : clean.substr(start, clean.find_last_not_of('_') + 1 - start);
}

std::string StringUtil::AddSpaces(std::string_view source, bool preserveAcronyms)
{
    std::string spaced;
    // Starts as a blank so that a capital at the very beginning gets no space before it.
    UChar32 previous = ' ';
    std::string_view rest = source;
    ForEach(source, [&](UChar32 character, std::string_view bytes) {
        rest.remove_prefix(bytes.size());
        int32_t at = 0;
        bool startsWord = !u_isupper(previous) && previous != ' ';
        // A capital after a capital starts a word only if a character that is no capital follows:
        // in "HTMLParser" the P is split off. At the end nothing follows, so "playerID" gives
        // "player ID".
        bool endsAcronym = preserveAcronyms && u_isupper(previous) && !rest.empty() && !u_isupper(Next(rest, at));
        if (u_isupper(character) && (startsWord || endsAcronym)) spaced += ' ';
        spaced += bytes;
        previous = character;
    });
    return spaced;
}

std::string StringUtil::ToTitleCase(std::string_view text, bool useToLower)
{
    std::string source = useToLower ? Culture::ToLower(text) : std::string(text);
    std::string titled, word;
    bool hasLower = false;
    auto finishWord = [&] {
        std::string_view first = First(word);
        titled += Culture::ToUpper(first);
        std::string_view others = std::string_view(word).substr(first.size());
        // A word without small letters keeps its capitals: "NASA" stays, while "hELLO" becomes
        // "Hello". With useToLower the whole text was lowered before, so "NASA" gives "Nasa".
        titled += hasLower ? Culture::ToLower(others) : others;
        word.clear();
        hasLower = false;
    };
    ForEach(source, [&](UChar32 character, std::string_view bytes) {
        // A word begins only with a letter, but digits may continue it: "mp3" gives "Mp3" and
        // "2nd" gives "2Nd".
        if (word.empty() ? !u_isalpha(character) : !IsInsideWord(character)) {
            finishWord();
            titled += bytes;
            return;
        }
        word += bytes;
        hasLower |= bool(u_islower(character));
    });
    // The last word has no separator behind it to finish it.
    finishWord();
    return titled;
}

std::string StringUtil::FirstLetterToUpperCase(std::string_view text)
{
    std::string_view first = First(text);
    return Culture::ToUpper(first).append(text.substr(first.size()));
}

std::string StringUtil::ToPascalCase(std::string_view text)
{
    // White space goes last because it marks the words. Capitals inside a word are lost: "player
    // name" gives "PlayerName", but "playerName" gives "Playername".
    return WithoutAllWhiteSpace(ToTitleCase(text, true));
}

std::string StringUtil::ToCamelCase(std::string_view text)
{
    std::string pascal = ToPascalCase(text);
    std::string_view first = First(pascal);
    return Culture::ToLower(first).append(pascal, first.size());
}

std::string StringUtil::DictionaryToString(const Json& dictionary)
{
    // Indexed by the numeric value of GetType, so the order must follow that enumeration.
    constexpr std::string_view kinds[] = {"null", "Flag", "Integer", "Number", "Text", "List", "Object"};
    if (!dictionary.IsObject()) return "null";
    std::string text;
    for (const auto& [key, value] : dictionary.Members()) {
        if (!text.empty()) text += " | ";
        text += "\"" + key + "\" = \"";
        // Null leaves the quotes empty; a value that To cannot give as a string appears in its
        // written form.
        if (!value.IsNull()) text += value.To<std::string>().value_or(value.Write());
        text += "\" (" + std::string(kinds[std::size_t(value.GetType())]) + ")";
    }
    return text;
}
