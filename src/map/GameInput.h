#pragma once
#include "engine/base/Event.h"
#include "ui/screens/BaseModule.h"
#include <span>
#include <vector>

class Territory;

// Turns what the player does on the board into moves: reads pointer, touch and remote, keeps the selection and decides
// what a click on land means in each phase.
class GameInput final : public BaseModule {
public:
    static constexpr float tapTime = 0.4f; // the longest press that is a click, and the time for a second one
    enum class eEscapeDirection { up = 0, down = 1, sides = 2 };

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;

    // None, where it starts, or where it starts and its target.
    const std::vector<Territory*>& selectedCountries() const { return _selectedCountries; }
    int selectionCount() const { return int(_selectedCountries.size()); }
    Territory* selectionFirst() const { return _selectedCountries.empty() ? nullptr : _selectedCountries.front(); }
    Territory* selectionLast() const { return _selectedCountries.empty() ? nullptr : _selectedCountries.back(); }
    void Clear(); // unless the unit picker is open

    // The country can be none: water was clicked.
    void OnClickCountry(Territory* country, const glm::vec3& posGround, bool isIgnoreActiveFactors);
    void RegisterClickTime(); // this click was for somebody else
    Event<> AnyInput;

    // Which one to go on from after a battle, or none.
    static Territory* GetBestCountryContinueAfterAttack(Territory* countryA, Territory* countryB);
    static Territory* GetBestCountryContinueAfterAttack(std::span<Territory* const> countries);

    Territory* HoveredCountry() const { return _hoveredCountry; } // under the pointer
    void SetHoveredCountry(Territory* country);
    Territory* TvOSHoveredCountry() const { return _tvOSHoveredCountry; } // of remote and keys
    void SetTvOSHoveredCountry(Territory* country);
    void EscapeHoverControl(eEscapeDirection direction);
    // Places on a screen of 1280 by 720.
    Territory* GetClosestCountryScreen(glm::vec2 viewport, glm::vec2 direction, bool isIgnoreCurrent) const;
    Territory* GetClosestCountryWorld(const glm::vec3& origin) const;

private:
    std::vector<Territory*> _selectedCountries;
    Territory *_hoveredCountry = nullptr, *_tvOSHoveredCountry = nullptr;
};
