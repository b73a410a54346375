/*
 * Steps through a list with two cards that swap roles. Each input ends in SetMapIndex, which lets
 * the derived class fill the cards, swaps them through currentIsOne, animates both and reports the
 * new index. The arrows are disabled meanwhile, and Go tests them, so they also hold back the
 * wheel and swipes. The derived class has to keep itemsCount, as ValidateArrows enables the arrows
 * only from two entries on.
 */
#include "screens/setup/MapViewerBaseModule.h"
#include "core/device/Platform.h"
#include "core/settings/Settings.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/controls/Button.h"
#include "screens/setup/HoverMapSelect.h"
#include "screens/setup/MapViewerSelection.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/Ticker.h"

void MapViewerBaseModule::Init()
{
    BaseModule::Init();
    map1 = Get<MapViewerBaseItem>("Map");
    // The second card has to exist before the loops below, which give both cards their viewer.
    map2 = InstantiateMap(*map1);
    map2->Place().SetAnchoredPosition({0, -2 * UIManager::Height()});
    map2->Self().SetIndex(map1->Self().Index() + 1);
    btnUp = Get<Button>("counter/btnUp");
    btnDown = Get<Button>("counter/btnDown");
    btnUp->Clicked.Add(*this, [this] { OnUp(); });
    btnDown->Clicked.Add(*this, [this] { OnDown(); });
    mapTicker = Get<Ticker>("counter/bgCountMaps");
    for (HoverMapSelect* focus : Self().GetBelow<HoverMapSelect>(Inactive::Include)) focus->SetMapViewer(*this);
    for (const auto& map : {map1, map2}) {
        map->Init();
        map->Self().Get<MapViewerSelection>()->SetMapViewer(*this);
    }
}

void MapViewerBaseModule::Enter()
{
    BaseModule::Enter();
    // Built once, because the target is measured from where the arrow stands. Doing it again with
    // an arrow stopped in mid-bounce would shift its path each time.
    if (!btnUpBounce) {
        const DAnimationCurve& curve = *GameData::ani().nextButton();
        auto bounce = [&curve](Button& button, float by) {
            Rectangle& place = button.Place();
            return TweenerExtentions::SetCurve(Tween::AnchoredY(place, place.AnchoredPosition().y + by, curve.duration),
                                               curve, "x")
                .SetLoops(-1)
                .InWholeUnits();
        };
        btnUpBounce = bounce(*btnUp, -50);
        btnDownBounce = bounce(*btnDown, 50);
    }
    ValidateArrows();
}

void MapViewerBaseModule::Exit()
{
    BaseModule::Exit();
    // Otherwise the delayed ValidateArrows could start the bounces again after they are paused
    // here.
    _settling.Kill();
    map1->SetMapInfo(nullptr, false);
    map2->SetMapInfo(nullptr, false);
    btnUpBounce.Pause();
    btnDownBounce.Pause();
}

void MapViewerBaseModule::OnUpdate()
{
    BaseModule::OnUpdate();
    if (!Platform::isStandalone() || !isHovering) return;
    const float wheel = Input::Wheel();
    if (std::abs(wheel) <= 0.01f) return;
    // Called on each update, but Go does nothing until the arrows are back, so a long scroll
    // advances step by step.
    wheel > 0 ? OnUp() : OnDown();
}

void MapViewerBaseModule::OnUp()
{
    Go(-1);
}

void MapViewerBaseModule::OnDown()
{
    Go(1);
}

void MapViewerBaseModule::Go(int step)
{
    constexpr int knowsArrows = 10; // the tip about them isn't needed any more
    // One arrow speaks for both, since SetArrowsEnabled sets them together.
    if (!btnUp->IsInteractable()) return;
    GameData::audio().sfx_UiMapScroll()->Play();
    Settings::SetMapScrollingTipCounter(knowsArrows);
    SetMapIndex(currentMapIndex + step, step < 0, true, false);
}

void MapViewerBaseModule::SetArrowsEnabled(bool enabled)
{
    for (Button* button : {btnUp.Get(), btnDown.Get()}) button->SetInteractable(enabled);
    for (Tween* bounce : {&btnUpBounce, &btnDownBounce}) enabled ? bounce->Resume() : bounce->Pause();
}

void MapViewerBaseModule::SetMapIndex(int index, bool directionDown, bool transition, bool silent)
{
    // Runs before the swap, so NextMap() is still the card that is about to come in. The index is
    // passed by reference and may return changed; only then is it stored.
    ValidateMapIndex(index, directionDown);
    currentIsOne = !currentIsOne;
    SetArrowsEnabled(false);
    CurrentMap()->Animate(!directionDown, transition);
    NextMap()->Animate(!directionDown, transition);
    _settling.Kill();
    // The arrows return after 0.375 of the flip: with a duration of 0.4 s that is 0.15 s. The next
    // step may therefore interrupt a flip, which Animate allows for.
    if (transition)
        _settling = Delay(*this, 0.375 * GameData::ani().mapFlip()->duration, [this] { ValidateArrows(); });
    else
        ValidateArrows();
    currentMapIndex = index;
    // The index counts from 0, the ticker from 1: index 0 shows as 1.
    SetTickerValue(index + 1);
    if (!silent) OnRoomIndexUpdated.Raise();
}

void MapViewerBaseModule::Reset(int index)
{
    map1->SetMapInfo(nullptr, false);
    map2->SetMapInfo(nullptr, false);
    SetMapIndex(index, false, false, false);
}

void MapViewerBaseModule::JumpToIndex(int index, bool silent)
{
    SetMapIndex(index, index < currentMapIndex, true, silent);
}

void MapViewerBaseModule::SetTickerValue(int value)
{
    mapTicker->SetValue(value);
}

void MapViewerBaseModule::SetMapCount(int index, int max)
{
    mapTicker->SetValueAndMax(index, max);
}

MapViewerBaseItem* MapViewerBaseModule::GetCurrent() const
{
    // The flag of the card goes before currentIsOne, as the two can differ until SetMapIndex has
    // swapped. If neither card is marked, it is CurrentMap().
    return NextMap() && NextMap()->IsCurrentMap() ? NextMap() : CurrentMap();
}

MapViewerBaseItem* MapViewerBaseModule::GetHighlightTarget() const
{
    return CurrentMap()->Self().IsActive() ? CurrentMap() : NextMap();
}
