#pragma once
#include "engine/scene/Tween.h"
#include "screens/game/battle/DiceGroup.h"
#include "ui/elements/UIComponent.h"

class GameAttackTray;
class Image3D;

// The dice that float over the attack tray: as many of the attacker's as would be thrown. For a blitz they glow before
// turning rays.
class GameAttackTrayDice final : public UIComponent {
public:
    void Initialize(GameAttackTray& attackTray);
    void SetData(const DDice* dice);
    void SetDiceCount(int count, bool isBlitz);
    void UpdateDice(); // each frame
    void Unload() { _dice.Unload(); }
    ::Image3D* Image3D() const { return _image3D.Get(); }

    void Read(const LayoutNode& settings) override;
    void Destroyed() override { Unload(); }

private:
    int _diceCount = 0;
    DiceGroup _dice;
    Ref<::Image3D> _image3D;
    Ref<GameAttackTray> _attackTray;
    Ref<Rectangle> _splashRect;
    Ref<Group> _splashCanvasGroup;
    Tween _splashFade;
};
