#pragma once
#include "ui/elements/PartFinder.h"
#include <string_view>

class DepressToggleScale;

// A plate with a name that can be chosen. The one that is chosen looks like parchment.
class SettingsProfileNameItem final : public PartFinder {
public:
    const std::string& Name() const; // as the server wrote it
    void SetName(std::string_view name);
    DepressToggleScale& Toggle() const;
    void ShowChoice();
};
