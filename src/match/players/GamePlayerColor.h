#pragma once
#include "core/settings/GameEnums.h"
#include <glm/glm.hpp>
#include <string>
#include <string_view>

class DTranslation;

// The colours of a seat: those of its colour row, blended toward a palette for colour-blind players when they ask.
class GamePlayerColor {
public:
    GamePlayerColor() = default;
    GamePlayerColor(std::string_view colorID, int playerIndex) { SetData(colorID, playerIndex); }
    void SetData(std::string_view colorID, int playerIndex); // place 0 to 5

    const glm::vec4& Game();
    const glm::vec4& UI();
    const glm::vec4& FontOutline();
    const glm::vec4& Saturation();
    const DTranslation* Name();
    int Index() const; // of its row

    // On the board, for whoever sees colours like this.
    static glm::vec4 OfSeat(int seat, ColorblindMode mode, float intensity);

private:
    void Update();
    std::string _colorID, _lastColorID;
    int _playerIndex = 0, _lastPlayerIndex = -1, _lastColorblindMode = -1;
    float _lastColorblindIntensity = -1;
    const DTranslation* _name = nullptr;
    glm::vec4 _game{0}, _ui{0}, _fontOutline{0}, _saturation{0};
};
