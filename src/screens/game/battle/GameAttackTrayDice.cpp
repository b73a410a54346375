/*
 * Shows the attacker's dice as a 3D picture over the tray and adds a slowly turning splash for a
 * blitz. Read has to link the picture before Initialize sets it up, and SetData loads into its
 * container. UpdateDice then asks the tray on each call whether anything should move.
 */
#include "screens/game/battle/GameAttackTrayDice.h"
#include "assets/Image3D.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutNode.h"
#include "screens/game/battle/GameAttackTray.h"

void GameAttackTrayDice::Read(const LayoutNode& settings)
{
    settings.Link("view", _image3D);
    settings.Link("splash", _splashRect);
    settings.Link("splash", _splashCanvasGroup);
}

void GameAttackTrayDice::Initialize(GameAttackTray& attackTray)
{
    _attackTray = attackTray;
    _diceCount = 0;
    _image3D->Initialize("Game Attack Tray Dice");
    _image3D->SetCustom(Image3D::Camera3DSetting::GameAttackTrayDice);
}

void GameAttackTrayDice::SetData(const DDice* dice)
{
    if (dice == _dice.Dice()) return;
    // Invisible until the load calls back, so the picture fades in with the new dice. The same
    // dice return above and don't flicker.
    _image3D->RawImage()->SetAlpha(0);
    _dice.Load(dice, *_image3D->Container(), [this] { Tween::Alpha(*_image3D->RawImage(), 1, 0.5); });
}

void GameAttackTrayDice::SetDiceCount(int count, bool isBlitz)
{
    _diceCount = count;
    _dice.Show(count, isBlitz);
    _splashFade.Kill();
    _splashFade = Tween::Alpha(*_splashCanvasGroup, isBlitz ? 1.0f : 0.0f, 0.5);
}

void GameAttackTrayDice::UpdateDice()
{
    constexpr float raysTurn = -15; // degrees a second
    if (_attackTray->DiceHidden() || !_diceCount) return;
    _dice.Swing();
    Object& splash = _splashRect->Self();
    // At 60 frames a second this is a quarter of a degree each frame, so a full turn takes 24
    // seconds.
    splash.SetLocalRotation(splash.LocalRotation() *
                            glm::angleAxis(glm::radians(raysTurn * float(Clock::Delta())), glm::vec3(0, 0, 1)));
}
