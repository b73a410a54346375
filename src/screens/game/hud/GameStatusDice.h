#pragma once
#include "assets/Image3D.h"
#include "screens/game/battle/DiceGroup.h"
#include "ui/elements/UIComponent.h"

// The dice of the player on turn in the status panel: one that sways, or as many as the attacker is about to throw.
class GameStatusDice final : public UIComponent {
public:
    void Initialize();
    void SetData(const DDice* dice);
    void SetDiceCount(int count, bool isBlitz, Image3D::Camera3DSetting cameraSetting);
    void UpdateDice(); // each frame
    void Unload() { _dice.Unload(); }

    void Destroyed() override { Unload(); }

private:
    void Sway();

    int _diceCount = 0;
    bool _isStandardAnim = false;                             // one die sways slowly
    glm::vec2 _swayAngle{0}, _swaySpeed{0}, _swayDistance{0}; // around y and z, in degrees
    Ref<Image3D> _image3D;
    DiceGroup _dice;
};
