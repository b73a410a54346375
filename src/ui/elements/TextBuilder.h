/*
 * Gathers text line by line, with one tab for each level of indent. OpenScope indents only after
 * its brace and CloseScope steps back before its own, so the two braces line up and the lines
 * between them stand one tab deeper.
 */
#pragma once
#include <string>
#include <string_view>

// Writes lines that are indented by the scopes they stand in.
class TextBuilder {
public:
    explicit TextBuilder(std::size_t capacity = 0) { _text.reserve(capacity); }

    int IndentLevel() const { return _indentLevel; }
    void IncrementIndent() { ++_indentLevel; }
    // Subtracts 1 or 0, so the level stops at 0 and Append's cast to an unsigned count stays in
    // range.
    void DecrementIndent() { _indentLevel -= _indentLevel > 0; }
    void Append(std::string_view line) { _text.append(std::size_t(_indentLevel), '\t').append(line) += '\n'; }
    void OpenScope(std::string_view line)
    {
        Append(line);
        Append("{");
        IncrementIndent();
    }
    void CloseScope()
    {
        DecrementIndent();
        Append("}");
    }
    const std::string& ToString() const { return _text; }

private:
    std::string _text;
    int _indentLevel = 0;
};
