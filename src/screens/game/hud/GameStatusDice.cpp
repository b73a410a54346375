/*
 * Shows either one slowly swaying die or a group of dice in the Image3D on the same object.
 * Initialize has to run first, because the other calls use the image it finds. SetData swaps the
 * models, and SetDiceCount sets the count and with it the motion that UpdateDice runs each frame.
 */
#include "screens/game/hud/GameStatusDice.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"

void GameStatusDice::Initialize()
{
    _image3D = *Self().Get<Image3D>();
    _image3D->Initialize("Game Status Dice");
    _image3D->SetCustom(Image3D::Camera3DSetting::StandardDice);
}

void GameStatusDice::SetData(const DDice* dice)
{
    // Dice that are already loaded keep their present count and camera; a change falls back to one
    // standard die.
    if (dice == _dice.Dice()) return;
    SetDiceCount(1, false, Image3D::Camera3DSetting::StandardDice);
    _dice.Load(dice, *_image3D->Container());
}

void GameStatusDice::SetDiceCount(int count, bool isBlitz, Image3D::Camera3DSetting cameraSetting)
{
    _image3D->SetCameraSetting(cameraSetting);
    _diceCount = count;
    _isStandardAnim = cameraSetting == Image3D::Camera3DSetting::StandardDice;
    if (_isStandardAnim) {
        _swayAngle = {0, 0};
        for (int axis = 0; axis < 2; ++axis) {
            _swaySpeed[axis] = Random::Range(0.2f, 0.6f);
            _swayDistance[axis] = Random::Range(10.0f, 15.0f);
        }
    }
    _dice.Show(count, isBlitz, _isStandardAnim);
}

void GameStatusDice::UpdateDice()
{
    if (!_diceCount) return;
    _isStandardAnim ? Sway() : _dice.Swing();
}

// The speeds are for 60 frames a second.
void GameStatusDice::Sway()
{
    // At 60 frames a second a speed of 0.5 adds half a degree a frame, so one full sway takes 720
    // frames or 12 seconds.
    _swayAngle = glm::mod(_swayAngle + _swaySpeed * float(Clock::Delta() * 60), 360.0f);
    const glm::vec2 turn = glm::sin(glm::radians(_swayAngle)) * _swayDistance;
    _dice.TurnFirst(glm::quat(glm::radians(glm::vec3(0, turn.x, turn.y))));
}
