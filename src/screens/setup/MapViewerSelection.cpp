/*
 * Measures the way and time between pointer down and up to tell a swipe from a click, and drops
 * the click that follows a swipe.
 */
#include "screens/setup/MapViewerSelection.h"
#include "core/device/Platform.h"
#include "engine/base/Clock.h"
#include "screens/setup/MapViewerBaseModule.h"

void MapViewerSelection::SetMapViewer(MapViewerBaseModule& viewer)
{
    mapViewer = viewer;
    if (Platform::isTvOS()) SetNavigation({.mode = Navigation::Mode::None}); // there HoverMapSelect has the focus
}

void MapViewerSelection::OnPointerDown(const PointerEvent& event)
{
    HoverButton::OnPointerDown(event);
    swiped = false;
    touchPos = event.pixel;
    touchTime = Clock::Unscaled();
}

void MapViewerSelection::OnPointerUp(const PointerEvent& event)
{
    HoverButton::OnPointerUp(event);
    if (Clock::Unscaled() - *touchTime > maxTouchTime) return;
    const glm::vec2 way = event.pixel - *touchPos;
    // Any direction counts here, so a quick sideways swipe of 150 pixels changes no entry but
    // still isn't a click. A press longer than maxTouchTime remains one.
    swiped = glm::length(way) > minTouchDistance;
    if (!mapViewer || std::abs(way.y) <= minTouchDistance) return;
    way.y > 0 ? mapViewer->OnDown() : mapViewer->OnUp();
}

void MapViewerSelection::OnClick(const PointerEvent& event)
{
    if (!*swiped) HoverButton::OnClick(event);
}
