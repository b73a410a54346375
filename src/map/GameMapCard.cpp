/*
 * Pops the mark of a card and its bonus sign in and out by scaling them, with both entry points
 * first ending what still runs.
 */
#include "map/GameMapCard.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/elements/UIExtension.h"

void GameMapCard::AnimateIn(bool isOwner, bool shouldAnimate)
{
    // A shrink still under way would otherwise hide the mark just shown.
    Stop();
    UIExtension::SetVisible(*_bonus, isOwner);
    UIExtension::SetScale(*_background, shouldAnimate ? 0 : 1);
    UIExtension::SetScale(*_bonus, shouldAnimate ? 0 : 1);
    UIExtension::Show(*this);
    if (!shouldAnimate) return;
    _backgroundTween = Tween::Scale(_background->Self(), 1, 0.15).SetEase(Ease::BackOut);
    // Starts shortly before the background is done at 0.15.
    if (isOwner) _bonusTween = Tween::Scale(_bonus->Self(), 1, 0.1).SetEase(Ease::BackOut).SetDelay(0.13);
}

void GameMapCard::AnimateOut(bool shouldAnimate)
{
    Stop();
    if (!shouldAnimate) return UIExtension::Hide(*this);
    _bonusTween = Tween::Scale(_bonus->Self(), 0, 0.1).SetEase(Ease::CubicIn);
    _backgroundTween = Tween::Scale(_background->Self(), 0, 0.15).SetEase(Ease::CubicIn).SetDelay(0.08);
    // The background ends last, at 0.23 against 0.1 for the bonus, so hiding waits for it.
    _backgroundTween.OnDone([this] { UIExtension::Hide(*this); });
}

void GameMapCard::Stop()
{
    _backgroundTween.Kill();
    _bonusTween.Kill();
}

void GameMapCard::Read(const LayoutNode& settings)
{
    settings.Link("background", _background);
    settings.Link("bonus", _bonus);
}
