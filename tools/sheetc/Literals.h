#pragma once
#include <string>
#include <string_view>

// A text as C++ writes it.
std::string TextLiteral(std::string_view text);
