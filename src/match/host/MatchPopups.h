#pragma once
#include <span>
#include <string>
#include <string_view>

// Messages to the player, by the key of their text.
class MatchPopups {
public:
    virtual ~MatchPopups() = default;
    virtual void ShowError(std::string_view key, std::span<const std::string> arguments) {}
    virtual void ShowTutorial(std::string_view step, double delay = 0) {}
    virtual bool HasSeenTutorial(std::string_view step) const { return true; }
    virtual void ResetTutorial() {}
    virtual void HideTutorial() {}
    virtual void ShowSpinner(std::string_view key) {} // until it is hidden
    virtual void HideSpinner() {}
};
