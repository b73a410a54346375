/*
 * Shows the attack tray's dice as 3D models in an image. SetData loads the chosen dice,
 * OnDiceLoaded clones them, and RefreshDice brings the wanted number into view. The count and the
 * blitz state may be set before loading ends, since they are kept and applied once the clones
 * exist. Initialize must come before the rest, and UpdateDice has to be called repeatedly to keep
 * the dice swaying.
 */
#include "screens/game/GameAttackTrayDice.h"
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
#include "screens/game/GameAttackTray.h"
#include <cmath>
#include <glm/gtc/constants.hpp>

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
    // Has to come before _dice is set, because Unload resets it to null.
    Unload();
    // Keeps the view transparent until OnDiceLoaded fades it in.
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
    for (int i = 0; i < MostDice; ++i) {
        DieAsset& die = *loaded.Self().Clone(_image3D->Container()).Get<DieAsset>();
        die.Self().SetLayerBelow(LayerNumber("UI3D"));
        die.SetData(_dice);
        die.SetVisible(false);
        _dieAssets.emplace_back(die);
    }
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
        // Dice 0, 1 and 2 get the indexes 5, 4 and 3.
        die.SetValueIndex(5 - i);
        die.SetGlow(_isBlitz ? DieAsset::GlowType::Blitz : DieAsset::GlowType::Off);
        // UpdateDice works out each rotation from this stored one, so the sway doesn't add up over
        // time.
        _diceBaseRotation[std::size_t(i)] = die.Transform().LocalRotation();
        PlaceDie(i);
        Object& container = die.Container();
        // Only a change is animated. With a count of 2, hidden dice 0 and 1 grow from nothing, and
        // die 2, if visible, shrinks.
        if (i < _diceCount && !die.IsVisible()) {
            const DAnimationCurve& curve = *GameData::ani().gameAttackTrayDiceIn();
            Tween::KillAll(container);
            die.SetVisible(true);
            container.SetLocalScale(glm::vec3(0));
            TweenerExtentions::SetCurve(Tween::Scale(container, 1, curve.duration), curve, "scale");
        } else if (i >= _diceCount && die.IsVisible()) {
            const DAnimationCurve& curve = *GameData::ani().gameAttackTrayDiceOut();
            Tween::KillAll(container);
            // The die is hidden only when the tween is done, so that its shrinking can be seen.
            TweenerExtentions::SetCurve(Tween::Scale(container, 0, curve.duration), curve, "scale").OnDone([&die] {
                die.SetVisible(false);
            });
        }
    }
}

void GameAttackTrayDice::PlaceDie(int index)
{
    struct Place {
        glm::vec3 position;
        float turn;
    };
    static constexpr Place places[MostDice] = {{{0, 0, 0}, 0}, {{15, 0, -25}, -50}, {{-15, 0, -25}, 50}};
    Object& container = _dieAssets[std::size_t(index)]->Container();
    container.SetLocalPosition(places[index].position);
    // Flipped dice turn only die 0 by 180 degrees; the others keep the turn from the table.
    container.SetLocalEuler({0, index == 0 && _dice->flipped ? 180 : places[index].turn, 0});
}

// Each die sways in a rhythm of its own.
void GameAttackTrayDice::UpdateDice()
{
    struct Rhythm {
        float phase, x, y, turnPhase, turn; // periods in seconds
    };
    static constexpr Rhythm rhythms[MostDice] = {
        {0.2f, 1.2f, 1.8f, 0.5f, 3}, {0.7f, 1.4f, 2.4f, 0.3f, 3.12f}, {0.42f, 1.6f, 2, 1.4f, 3.4f}};
    constexpr float strength = 0.17f;
    if (_attackTray->DiceHidden() || !_diceCount) return;
    // A blitz makes the sway five times as fast.
    const double time = Clock::Unscaled() * (_isBlitz ? 5 : 1);
    auto swing = [time](float period, float phase) {
        // The remainder is taken in double before the cast to float, so the swing stays smooth
        // however large the clock gets. With period 1.2 and phase 0.2, time 0.5 is a quarter of
        // the way round: the sine is 1 and the swing 0.17.
        return strength * std::sin(glm::two_pi<float>() * float(std::fmod(time - phase, period)) / period);
    };
    for (std::size_t i = 0; i < _dieAssets.size(); ++i) {
        DieAsset& die = *_dieAssets[i];
        if (!die.IsVisible()) continue;
        const Rhythm& rhythm = rhythms[i];
        const float turn = swing(rhythm.turn, rhythm.turnPhase);
        die.Transform().SetLocalPosition({3 * swing(rhythm.x, rhythm.phase), 4 * swing(rhythm.y, rhythm.phase), 0});
        die.Transform().SetLocalRotation(glm::quat(glm::radians(glm::vec3(6 * turn, 10 * turn, 0))) *
                                         _diceBaseRotation[i]);
    }
    Object& splash = _splashRect->Self();
    splash.SetLocalRotation(splash.LocalRotation() * glm::angleAxis(glm::radians(-0.25f), glm::vec3(0, 0, 1)));
}

void GameAttackTrayDice::Unload()
{
    // The clones go first, then the handle of the asset they were cloned from.
    for (const Ref<DieAsset>& die : _dieAssets)
        if (die) die->Self().Destroy();
    _dieAssets.clear();
    _dieAssetHandle.Release();
    _dice = nullptr;
}
