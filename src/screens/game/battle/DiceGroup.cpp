/*
 * Loads one die model, clones it three times and animates the clones beside each other. Load
 * clears the old dice and waits for the model; OnLoaded makes the clones and applies the count and
 * blitz state that Show may have stored already. Show goes through Refresh to ShowDie, which grows
 * or shrinks single dice. Place and size are set on each die's container, while Swing and
 * TurnFirst set the die's own transform, so the two motions don't overwrite each other.
 */
#include "screens/game/battle/DiceGroup.h"
#include "assets/DieAsset.h"
#include "assets/ZorvAddressable.h"
#include "core/objects/Layer.h"
#include "data/DDice.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Clock.h"
#include <cmath>
#include <glm/gtc/constants.hpp>
#include <utility>

namespace {
// Where a die stands beside the others.
void Place(DieAsset& die, int index)
{
    struct Spot {
        glm::vec3 position;
        float turn;
    };
    static constexpr Spot spots[DiceGroup::most] = {{{0, 0, 0}, 0}, {{15, 0, -25}, -50}, {{-15, 0, -25}, 50}};
    die.Container().SetLocalPosition(spots[index].position);
    die.Container().SetLocalEuler({0, index == 0 && die.Data()->flipped ? 180 : spots[index].turn, 0});
}
} // namespace

void DiceGroup::SwingDie(DieAsset& die, int index, const glm::quat& atRest, double time)
{
    struct Rhythm {
        float phase, x, y, turnPhase, turn; // periods in seconds
    };
    static constexpr Rhythm rhythms[DiceGroup::most] = {
        {0.2f, 1.2f, 1.8f, 0.5f, 3}, {0.7f, 1.4f, 2.4f, 0.3f, 3.12f}, {0.42f, 1.6f, 2, 1.4f, 3.4f}};
    constexpr float strength = 0.17f;
    auto swing = [time](float period, float phase) {
        // A sine over one period: with period 1.2, phase 0.2 and time 0.5 the remainder is 0.3, a
        // quarter of the period, so the swing peaks at 0.17 and x is 3 * 0.17 = 0.51. The
        // remainder is taken as a double, so a clock that has run for long loses no precision in
        // the cast to float.
        return strength * std::sin(glm::two_pi<float>() * float(std::fmod(time - phase, period)) / period);
    };
    const Rhythm& rhythm = rhythms[index];
    const float turn = swing(rhythm.turn, rhythm.turnPhase);
    die.Transform().SetLocalPosition({3 * swing(rhythm.x, rhythm.phase), 4 * swing(rhythm.y, rhythm.phase), 0});
    // The tilt is applied to the stored rest rotation and not to the current one, so tilts don't
    // add up from frame to frame.
    die.Transform().SetLocalRotation(glm::quat(glm::radians(glm::vec3(6 * turn, 10 * turn, 0))) * atRest);
}

void DiceGroup::Load(const DDice* dice, Object& container, std::function<void()> whenLoaded)
{
    Unload();
    _dice = dice;
    if (!dice) return;
    _handle = ZorvAddressable::Load(*dice);
    // The container is held by reference until the model arrives, so it must still exist then. If
    // no model comes, whenLoaded isn't called.
    _handle.AddLoadListener([this, &container, whenLoaded = std::move(whenLoaded)](DieAsset* loaded) {
        if (!loaded) return;
        OnLoaded(*loaded, container);
        if (whenLoaded) whenLoaded();
    });
}

void DiceGroup::OnLoaded(DieAsset& loaded, Object& container)
{
    for (int i = 0; i < most; ++i) {
        DieAsset& die = *loaded.Self().Clone(&container).Get<DieAsset>();
        die.Self().SetLayerBelow(Layer::UI3D_ID());
        die.SetData(_dice);
        die.SetVisible(false);
        _dieAssets.emplace_back(die);
    }
    // The new clones are hidden, so none counts as wanted yet; Refresh then lets the first _count
    // of them grow.
    _isWanted.fill(false);
    Refresh(false);
}

void DiceGroup::Unload()
{
    for (const Ref<DieAsset>& die : _dieAssets)
        if (die) die->Self().Destroy();
    _dieAssets.clear();
    _handle.Release();
    _dice = nullptr;
}

void DiceGroup::Show(int count, bool isBlitz, bool hidesAtOnce)
{
    _count = count;
    _isBlitz = isBlitz;
    Refresh(hidesAtOnce);
}

void DiceGroup::Refresh(bool hidesAtOnce)
{
    constexpr int highest = 5; // the place of the six
    for (int i = 0; i < int(_dieAssets.size()); ++i) {
        DieAsset& die = *_dieAssets[std::size_t(i)];
        // The three dice get the indices 5, 4 and 3, which are the six, the five and the four.
        die.SetValueIndex(highest - i);
        die.SetGlow(_isBlitz ? DieAsset::GlowType::Blitz : DieAsset::GlowType::Off);
        // Taken after the value is set and before Swing tilts the die again, as Swing and
        // TurnFirst both start from it.
        _atRest[std::size_t(i)] = die.Transform().LocalRotation();
        Place(die, i);
        ShowDie(i, hidesAtOnce);
    }
}

void DiceGroup::ShowDie(int place, bool hidesAtOnce)
{
    DieAsset& die = *_dieAssets[std::size_t(place)];
    const bool isShown = place < _count, isHiddenNow = !isShown && hidesAtOnce;
    // A die that already is, or is becoming, what is wanted keeps its running tween. Hiding at
    // once goes on even for an unwanted die, because it may still be shrinking.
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

void DiceGroup::Swing()
{
    const double time = Clock::Unscaled() * (_isBlitz ? 5 : 1);
    for (int i = 0; i < int(_dieAssets.size()); ++i)
        if (DieAsset& die = *_dieAssets[std::size_t(i)]; die.IsVisible())
            SwingDie(die, i, _atRest[std::size_t(i)], time);
}

void DiceGroup::TurnFirst(const glm::quat& turn)
{
    if (!_dieAssets.empty()) _dieAssets.front()->Transform().SetLocalRotation(turn * _atRest.front());
}
