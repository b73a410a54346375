#pragma once
#include <string>

// A text of the tables whose first line is its title. Empty lines at its end are left out.
struct TitledText {
    explicit TitledText(const std::string& text);
    std::string title, body;
};
