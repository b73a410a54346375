#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/base/Event.h"
#include "engine/drawing/Texture.h"
#include "ui/elements/PartFinder.h"

class DCustom;

// One of the maps that the preview shows.
class MapPreviewMapItem final : public PartFinder {
public:
    Event<int> Pressed; // its place among them

    void Initialize(int index, const DCustom* custom, bool isSelected, bool isSale);

private:
    void LoadThumbnail(const DCustom& custom);

    std::string _thumbnailAddressable;
    ZorvAddressableHandle<Texture> _thumbnailHandle;
    EventToken _clicked;
};
