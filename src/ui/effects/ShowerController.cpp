/*
 * Keeps a pool of icons and sends some of them flying for each shower. StartShower takes icons
 * that are hidden, shows them and gives each a sequence from Fly, and the end of that sequence
 * hides the icon again, which returns it to the pool. Being visible is thus the sole mark of an
 * icon in use. The input blocker is shared by all showers of this controller.
 */
#include "ui/effects/ShowerController.h"
#include "data/DAudio.h"
#include "data/GameData.h"
#include "engine/base/Random.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/effects/OverlayAnimatedCurrency.h"
#include "ui/elements/UIExtension.h"

void ShowerController::Created()
{
    // Hiding comes before the cloning, since FreeIcon takes hidden icons for free ones.
    UIExtension::Hide(*_currencyPrefab);
    while (int(_currencyObjects->size()) < INITIAL_INSTANTIATED_COUNT) NewIcon();
    _inputBlocker = Self().Get<Graphic>();
    // Clear to the eye but still in the pointer's way once it is enabled.
    _inputBlocker->SetAlpha(0);
    _inputBlocker->SetTakesPointer(true);
    _inputBlocker->SetEnabled(false);
}

OverlayAnimatedCurrency& ShowerController::NewIcon()
{
    return *_currencyObjects->emplace_back(_currencyPrefab->Self().Clone(&Self()).Get<OverlayAnimatedCurrency>());
}

// The pool grows when all its icons are in flight, for instance with overlapping showers, and it
// does not shrink again.
OverlayAnimatedCurrency& ShowerController::FreeIcon()
{
    for (const Ref<OverlayAnimatedCurrency>& icon : *_currencyObjects)
        if (!UIExtension::IsVisible(*icon)) return *icon;
    return NewIcon();
}

void ShowerController::StartShower(int objectCount, const Rectangle& start, const Rectangle& end, bool blockInput,
                                   Arrived arrived)
{
    // Anchored positions count from the middle here. With the middle at (100, 50), a start at
    // (130, 90) becomes (30, 40).
    const glm::vec2 middle = Place().Inside().Center();
    StartShower(objectCount, start.CenterIn(Place()) - middle, end.CenterIn(Place()) - middle, blockInput,
                std::move(arrived));
}

void ShowerController::StartShower(int objectCount, glm::vec2 start, glm::vec2 end, bool blockInput, Arrived arrived)
{
    const int count = std::min(objectCount, MAX_OBJECT_COUNT);
    // Leaves before the blocker is switched on, because the flight of the last icon switches it
    // off and here there would be none.
    if (count <= 0) return;
    GameData::audio().sfx_UiTokenAwarded()->Play();
    if (blockInput) _inputBlocker->SetEnabled(true);
    for (int place = 1; place <= count; ++place) {
        OverlayAnimatedCurrency& icon = FreeIcon();
        // Must happen before the next FreeIcon, which would otherwise return the same icon again.
        UIExtension::Show(icon);
        icon.Sequence = Fly(icon, {place, count, start, end}, arrived);
    }
}

Tween ShowerController::Fly(OverlayAnimatedCurrency& icon, const Flight& flight, const Arrived& arrived)
{
    constexpr double burstSeconds = 0.3;
    // Few icons leave at a fixed pace, many share a fixed time: 4 icons start 0.175 seconds apart,
    // 10 icons 0.04.
    const double launchStep = flight.count < 5 ? 0.175 : 0.4 / flight.count;
    const double flightStep = flight.count < 6 ? 0.1 : 0.5 / flight.count;
    const double out = launchStep * (flight.place - 1);
    // The second leg waits for the launch time of the whole shower. Of 10 icons, the first sets
    // off at 0.4 + 0 + 0.1 = 0.5 seconds and the last at 0.4 + 0.45 + 0.1 = 0.95.
    const double off = launchStep * flight.count + flightStep * (flight.place - 1) + 0.1;
    auto seconds = [this] { return TIME_TO_FLY * Random::Range(0.935f, 1.075f); };

    Rectangle& place = icon.Place();
    icon.SetAlpha(0);
    UIExtension::SetScale(icon, 0.2f);
    place.SetAnchoredPosition(flight.start);
    Sequence sequence;
    sequence.Insert(out, icon.FadeIn());
    sequence.Insert(out, Tween::AnchoredPosition(place, flight.start + Random::InCircle() * _circle, burstSeconds)
                             .SetEase(Ease::QuadOut));
    sequence.Insert(out, Tween::Scale(icon.Self(), 1.55f, burstSeconds).SetEase(Ease::QuadOut));
    if (flight.place == flight.count) sequence.CallAt(out + burstSeconds, [this] { _inputBlocker->SetEnabled(false); });
    // Across and up draw their durations separately, so each icon takes a slightly different, bent
    // path.
    sequence.Insert(off, Tween::AnchoredX(place, flight.end.x, seconds()).SetEase(Ease::CubicInOut));
    sequence.Insert(off, Tween::AnchoredY(place, flight.end.y, seconds()).SetEase(Ease::CubicInOut));
    sequence.Insert(off + 0.25, Tween::Scale(icon.Self(), 1, TIME_TO_FLY).SetEase(Ease::QuartOut));
    // With 1.1 seconds to fly, the fade starts 0.935 seconds after setting off and the arrival is
    // reported at 0.99, just before the icon has quite landed.
    sequence.Insert(off + 0.85 * TIME_TO_FLY, icon.FadeOut(false));
    if (arrived)
        sequence.CallAt(off + 0.9 * TIME_TO_FLY,
                        [arrived, share = float(flight.place) / float(flight.count)] { arrived(share); });
    // The linear ease leaves the timing to the eases of the single tweens. Hiding at the end frees
    // the icon for another shower.
    sequence.OnGameTime().SetOwner(icon).SetEase(Ease::Linear).OnDone([&icon] { UIExtension::Hide(icon); });
    return sequence;
}

void ShowerController::InteruptShower()
{
    for (const Ref<OverlayAnimatedCurrency>& icon : *_currencyObjects) {
        icon->KillAnimation();
        UIExtension::Hide(*icon);
    }
    OnInterrupted.Raise();
    // Done by hand, because the killed flight of the last icon can no longer do it.
    _inputBlocker->SetEnabled(false);
}

void ShowerController::Read(const LayoutNode& settings)
{
    settings.Link("icon", _currencyPrefab);
    settings.Read("seconds", TIME_TO_FLY);
    settings.Read("circle", _circle);
}
