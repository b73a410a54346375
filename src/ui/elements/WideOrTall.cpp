#include "ui/elements/WideOrTall.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/elements/TallPlace.h"
#include <algorithm>

void WideOrTall::Read(const LayoutNode& settings)
{
    settings.Read("wide", _wide);
    settings.Read("tall", _tall);
    settings.Read("below", _below);
    settings.Read("fits", _fits);
}

void WideOrTall::Step()
{
    const float width = Place().NearestCanvas()->Place().Width();
    if (width == *_shownFor) return;
    _shownFor = width;
    const bool isTall = width < _below;
    if (_fits) {
        const glm::vec2 size = isTall ? _tall : _wide;
        const float scale = std::min(1.0f, width / size.x);
        Place().SetSize(size);
        Self().SetLocalScale({scale, scale, 1});
    }
    for (TallPlace* place : Self().GetBelow<TallPlace>(Inactive::Include)) place->Show(isTall);
}
