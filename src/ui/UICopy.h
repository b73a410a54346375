#pragma once
#include "core/Config.h"
#include "core/GameEnums.h"
#include <string_view>

class DTranslation;

// The texts that name the values of settings and filters.
class UICopy {
public:
    // The row of the interface texts with this key; a missing one is an error in the log, and a row that shows its key.
    static const DTranslation* Row(std::string_view key);
};
