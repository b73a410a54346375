#pragma once
#include <string>

// Where the sources of the program lie, and what was built from them.
std::string SourceFolder();
std::string BuildFolder();
