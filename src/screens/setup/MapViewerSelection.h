#pragma once
#include "ui/focus/HoverButton.h"

class MapViewerBaseModule;

// The button on a card. A quick swipe up or down goes to the next entry instead of choosing this one.
class MapViewerSelection final : public HoverButton {
public:
    static constexpr double maxTouchTime = 0.5;
    static constexpr float minTouchDistance = 100; // pixels

    void SetMapViewer(MapViewerBaseModule& viewer);
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnClick(const PointerEvent& event) override;

private:
    Ref<MapViewerBaseModule> mapViewer;
    Fresh<bool> swiped;
    Fresh<glm::vec2> touchPos;
    Fresh<double> touchTime;
};
