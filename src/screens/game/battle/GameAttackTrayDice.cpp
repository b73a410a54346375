#include "screens/game/battle/GameAttackTrayDice.h"
#include "assets/DieAsset.h"
#include "assets/Image3D.h"
#include "assets/ZorvAddressable.h"
#include "data/DDice.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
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
    if (dice == _dice) return;
    Unload();
    _image3D->RawImage()->SetAlpha(0);
    _dice = dice;
    if (!dice) return;
    _dieAssetHandle = ZorvAddressable::Load(*dice);
    _dieAssetHandle.AddLoadListener([this](DieAsset* loaded) {
        if (loaded) OnDiceLoaded(*loaded);
    });
}

void GameAttackTrayDice::OnDiceLoaded(DieAsset& loaded)
{
    for (int i = 0; i < DiceGroup::Most; ++i) {
        DieAsset& die = *loaded.Self().Clone(_image3D->Container()).Get<DieAsset>();
        die.Self().SetLayerBelow(LayerNumber("UI3D"));
        die.SetData(_dice);
        die.SetVisible(false);
        _dieAssets.emplace_back(die);
    }
    _isWanted.fill(false);
    RefreshDice();
    Tween::Alpha(*_image3D->RawImage(), 1, 0.5);
}

void GameAttackTrayDice::SetDiceCount(int count, bool isBlitz)
{
    _diceCount = count;
    _isBlitz = isBlitz;
    RefreshDice();
    _splashFade.Kill();
    _splashFade = Tween::Alpha(*_splashCanvasGroup, isBlitz ? 1.0f : 0.0f, 0.5);
}

void GameAttackTrayDice::RefreshDice()
{
    for (int i = 0; i < int(_dieAssets.size()); ++i) {
        DieAsset& die = *_dieAssets[std::size_t(i)];
        die.SetValueIndex(5 - i);
        die.SetGlow(_isBlitz ? DieAsset::GlowType::Blitz : DieAsset::GlowType::Off);
        _diceBaseRotation[std::size_t(i)] = die.Transform().LocalRotation();
        DiceGroup::Place(die, i);
        Object& container = die.Container();
        const bool isWanted = i < _diceCount;
        if (std::exchange(_isWanted[std::size_t(i)], isWanted) == isWanted) continue;
        if (isWanted) {
            const DAnimationCurve& curve = *GameData::ani().gameAttackTrayDiceIn();
            Tween::KillAll(container);
            die.SetVisible(true);
            container.SetLocalScale(glm::vec3(0));
            TweenerExtentions::SetCurve(Tween::Scale(container, 1, curve.duration), curve, "scale");
        } else {
            const DAnimationCurve& curve = *GameData::ani().gameAttackTrayDiceOut();
            Tween::KillAll(container);
            TweenerExtentions::SetCurve(Tween::Scale(container, 0, curve.duration), curve, "scale").OnDone([&die] {
                die.SetVisible(false);
            });
        }
    }
}

void GameAttackTrayDice::UpdateDice()
{
    constexpr float raysTurn = -15; // degrees a second
    if (_attackTray->DiceHidden() || !_diceCount) return;
    const double time = Clock::Unscaled() * (_isBlitz ? 5 : 1);
    for (int i = 0; i < int(_dieAssets.size()); ++i)
        if (DieAsset& die = *_dieAssets[std::size_t(i)]; die.IsVisible())
            DiceGroup::Swing(die, i, _diceBaseRotation[std::size_t(i)], time);
    Object& splash = _splashRect->Self();
    splash.SetLocalRotation(splash.LocalRotation() *
                            glm::angleAxis(glm::radians(raysTurn * float(Clock::Delta())), glm::vec3(0, 0, 1)));
}

void GameAttackTrayDice::Unload()
{
    for (const Ref<DieAsset>& die : _dieAssets)
        if (die) die->Self().Destroy();
    _dieAssets.clear();
    _dieAssetHandle.Release();
    _dice = nullptr;
}
