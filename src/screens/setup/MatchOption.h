#pragma once
#include "core/settings/GameEnums.h"
#include <functional>
#include <string_view>
#include <vector>

class DTranslation;

// One value that an option can have, and the text that names it.
struct OptionInfo {
    int value = 0;
    const DTranslation* copy = nullptr;
    std::function<bool()> checkIsVisible; // none: always offered
    bool IsVisible() const { return !checkIsVisible || checkIsVisible(); }
};

// An option of the match that is being set up, with what it asks of the others. GameManager holds the values.
class MatchOption {
public:
    std::string_view name;           // of its row on the screen
    std::string_view label, tooltip; // keys of its texts
    std::string_view icon;
    std::vector<OptionInfo> options;
    std::function<int()> get;
    std::function<void(int)> set;
    std::function<bool()> checkIsVisible, checkIsLocked; // none: always shown, never locked
    bool IsVisible() const { return !checkIsVisible || checkIsVisible(); }
    bool IsLocked() const { return checkIsLocked && checkIsLocked(); }

    static const std::vector<MatchOption>& All(); // but the mode, in the order of the screen

    // What the kind of match and the map demand, when the options are opened.
    static void Enter();
    static void SetGameMode(eGameMode mode); // the first one begins without further rules
    static void CheckOptions();              // after every change: the options that others or the map decide
};
