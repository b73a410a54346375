#pragma once
#include "data/DTranslation.h"

// A country: its name, and the two letters by which devices, backend and preferences know it.
class DCountry : public DTranslation {
public:
    std::string_view ISO() const { return id.size() < 10 ? std::string_view() : id.substr(8, 2); } // of "country_DE"
    std::string GetFlag() const { return ISO().empty() ? "" : "flag_" + std::string(ISO()); }      // its picture's name

    static const DCountry* GetCountry(std::string_view iso); // "Unspecified" for what is no country
};
