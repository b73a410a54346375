#pragma once
#include "map/MapScreen.h"
#include "screens/game/GameActionLabel.h"
#include "screens/game/GameModule.h"
#include <array>

// What happens on the board, so that everyone sees it: explosions, numbers that rise over land, and the selection and
// arrows of the player on turn. With isMaster, the device that acts also tells the others.
class GameAction final : public GameModule {
public:
    using Pairs = MapScreen::Pairs;
    static constexpr int COUNT_COPIES = 8; // of each effect; they take turns

    void TriggerExplosion(bool isMaster, const glm::vec3& pos, const glm::vec4& color, bool isBig);
    void TriggerExplosionOnCountry(bool isMaster, Territory& country, const glm::vec4& color, bool isBig);

    // The number rises above the place. One with a plus also sounds.
    void TriggerLabel(bool isMaster, const glm::vec3& pos, std::string_view copy, const glm::vec4& color,
                      double delay = 0);
    void TriggerLabelOnCountry(bool isMaster, Territory& country, std::string_view copy, const glm::vec4& color,
                               double delay = 0);

    void TriggerSelection(bool isMaster, std::span<Territory* const> countries);
    void TriggerSelectionClear(bool isMaster) { TriggerSelection(isMaster, {}); }
    const std::vector<Territory*>& countrySelection() const { return _countrySelection; } // of another player on turn
    void SetCountrySelection(std::span<Territory* const> countries);

    void TriggerArrows(bool isMaster, bool isFlat, Pairs pairs);
    void TriggerArrows(bool isMaster, bool isFlat, Territory& country); // to all its enemies
    void TriggerArrows(bool isMaster, bool isFlat, Territory& countryA, Territory& countryB);
    void TriggerArrowsFortify(bool isMaster, bool isFlat, Territory& countryA, Territory& countryB);
    void TriggerArrowsFortify(bool isMaster, bool isFlat, Pairs path) { TriggerArrows(isMaster, isFlat, path); }
    void TriggerArrowsClear(bool isMaster) { TriggerArrows(isMaster, false, Pairs()); }

    void ClearScreen(); // ends explosions and numbers at once

    bool isUIOverlapping() const;
    bool isPlayerFastForward() const;
    bool isInvalid() const; // the match isn't on the screen

    void Init() override;
    void Exit() override;
    void OnUpdate() override; // explosions stay over their place while the camera moves

private:
    struct Explosion {
        Ref<Object> object;
        glm::vec3 position{0};
    };
    void Explode(const glm::vec3& pos, const glm::vec4& color, bool isBig);
    void ShowLabel(const glm::vec3& pos, std::string_view copy, const glm::vec4& color, double delay);
    static void Follow(const Explosion& explosion);
    static void Play(std::string_view cue);

    std::array<Explosion, COUNT_COPIES> _explosions;
    std::array<Ref<GameActionLabel>, COUNT_COPIES> _labels;
    std::vector<Territory*> _countrySelection;
    int _lastExplosion = 0, _lastLabel = 0;
};
