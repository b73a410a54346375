#pragma once
#include <string>
#include <string_view>

// Makes a text that people wrote inert: no label takes any of it for a tag, no other text fills a placeholder in it.
// Names and messages of players always go through this.
std::string Literal(std::string_view text);
