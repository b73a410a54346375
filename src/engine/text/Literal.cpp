#include "engine/text/Literal.h"

// An invisible character behind each "<" and "{": no tag and no placeholder begins with it.
std::string Literal(std::string_view text)
{
    constexpr std::string_view wordJoiner = "\u2060";
    std::string inert;
    inert.reserve(text.size());
    for (char character : text) {
        inert += character;
        if (character == '<' || character == '{') inert += wordJoiner;
    }
    return inert;
}
