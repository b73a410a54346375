#pragma once
#include "data/DTranslation.h"

// A country: its name, and the two letters by which devices, backend and preferences know it.
class DCountry : public DTranslation {
public:
    std::string_view ISO() const { return id.substr(std::string_view("country_").size()); }
    std::string GetFlag() const { return "flag_" + std::string(ISO()); } // the name of its picture

    static const DCountry* GetCountry(std::string_view iso); // "Unspecified" for what is no country
};
