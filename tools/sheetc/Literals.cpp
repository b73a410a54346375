/*
 * Puts a text in quotes and escapes line breaks, tabs, quotes and backslashes; other characters go
 * through as they are.
 */
#include "Literals.h"

std::string TextLiteral(std::string_view text)
{
    std::string literal = "\"";
    for (char letter : text) {
        if (letter == '\n')
            literal += "\\n";
        else if (letter == '\t')
            literal += "\\t";
        else if (letter == '"' || letter == '\\')
            literal += {'\\', letter};
        else
            literal += letter;
    }
    return literal + "\"";
}
