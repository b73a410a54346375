#include "screens/game/hud/GameStatusDice.h"
#include "assets/DieAsset.h"
#include "data/DDice.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include <algorithm>
#include <cmath>

void GameStatusDice::Initialize()
{
    _image3D = *Self().Get<Image3D>();
    _image3D->Initialize("Game Status Dice");
    _image3D->SetCustom(Image3D::Camera3DSetting::StandardDice);
}

void GameStatusDice::SetData(const DDice* dice)
{
    if (dice == _dice) return;
    Unload();
    SetDiceCount(1, false, Image3D::Camera3DSetting::StandardDice);
    _dice = dice;
    if (!dice) return;
    _dieAssetHandle = ZorvAddressable::Load(*dice);
    _dieAssetHandle.AddLoadListener([this](DieAsset* loaded) {
        if (loaded) OnDiceLoaded(*loaded);
    });
}

void GameStatusDice::OnDiceLoaded(DieAsset& loaded)
{
    for (int i = 0; i < DiceGroup::Most; ++i) {
        DieAsset& die = *loaded.Self().Clone(_image3D->Container()).Get<DieAsset>();
        die.Self().SetLayerBelow(LayerNumber("UI3D"));
        die.SetData(_dice);
        die.SetVisible(false);
        _dieAssets.emplace_back(die);
    }
    _isWanted.fill(false);
    _animateDice = true;
    RefreshDice(true);
}

void GameStatusDice::SetDiceCount(int count, bool isBlitz, Image3D::Camera3DSetting cameraSetting)
{
    _image3D->SetCameraSetting(cameraSetting);
    _diceCount = count;
    _isBlitz = isBlitz;
    _isStandardAnim = cameraSetting == Image3D::Camera3DSetting::StandardDice;
    if (_isStandardAnim) {
        _swayAngle = {0, 0};
        for (int axis = 0; axis < 2; ++axis) {
            _swaySpeed[axis] = Random::Range(0.2f, 0.6f);
            _swayDistance[axis] = Random::Range(10.0f, 15.0f);
        }
    }
    RefreshDice(_isStandardAnim);
}

void GameStatusDice::RefreshDice(bool skipTween)
{
    for (int i = 0; i < int(_dieAssets.size()); ++i) {
        DieAsset& die = *_dieAssets[std::size_t(i)];
        die.SetValueIndex(std::max(5 - i, 0));
        die.SetGlow(_isBlitz ? DieAsset::GlowType::Blitz : DieAsset::GlowType::Off);
        _diceBaseRotation[std::size_t(i)] = die.Transform().LocalRotation();
        DiceGroup::Place(die, i);
        ShowDie(i, skipTween);
    }
}

void GameStatusDice::ShowDie(int place, bool skipTween)
{
    DieAsset& die = *_dieAssets[std::size_t(place)];
    const bool isShown = place < _diceCount, isHiddenNow = !isShown && skipTween;
    if (std::exchange(_isWanted[std::size_t(place)], isShown) == isShown && !isHiddenNow) return;
    Object& container = die.Container();
    Tween::KillAll(container);
    if (isHiddenNow) return die.SetVisible(false);
    const DAnimationCurve& curve =
        *(isShown ? GameData::ani().gameAttackTrayDiceIn() : GameData::ani().gameAttackTrayDiceOut());
    if (isShown) {
        die.SetVisible(true);
        container.SetLocalScale(glm::vec3(0));
    }
    Tween scaling = Tween::Scale(container, isShown, curve.duration);
    if (!isShown) scaling.OnDone([&die] { die.SetVisible(false); });
    TweenerExtentions::SetCurve(scaling, curve, "scale");
}

void GameStatusDice::UpdateDice()
{
    if (!_animateDice || !_diceCount || _dieAssets.empty()) return;
    if (_isStandardAnim) return Sway(*_dieAssets.front());
    const double time = Clock::Unscaled() * (_isBlitz ? 5 : 1);
    for (int i = 0; i < int(_dieAssets.size()); ++i)
        if (DieAsset& die = *_dieAssets[std::size_t(i)]; die.IsVisible())
            DiceGroup::Swing(die, i, _diceBaseRotation[std::size_t(i)], time);
}

// The speeds are for 60 frames a second.
void GameStatusDice::Sway(DieAsset& die)
{
    _swayAngle = glm::mod(_swayAngle + _swaySpeed * float(Clock::Delta() * 60), 360.0f);
    const glm::vec2 turn = glm::sin(glm::radians(_swayAngle)) * _swayDistance;
    die.Transform().SetLocalRotation(glm::quat(glm::radians(glm::vec3(0, turn.x, turn.y))) * _diceBaseRotation[0]);
}

void GameStatusDice::Unload()
{
    _animateDice = false;
    for (const Ref<DieAsset>& die : _dieAssets)
        if (die) die->Self().Destroy();
    _dieAssets.clear();
    _dieAssetHandle.Release();
    _dice = nullptr;
}
