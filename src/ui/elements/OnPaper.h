#pragma once
#include <string>

// Links of a text in the colour for parchment; their usual one is for the dark.
std::string OnPaper(std::string text);
