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
    settings.Read("widens", _widens);
    settings.Read("fills", _fills);
}

void WideOrTall::Step()
{
    const glm::vec2 canvas = Place().NearestCanvas()->Place().Size();
    if (canvas == *_shownFor) return;
    _shownFor = canvas;
    const bool isTall = canvas.x < _below;
    if (_fits) {
        glm::vec2 size = isTall ? _tall : _wide;
        const float scale = std::min({1.0f, canvas.x / size.x, canvas.y / std::max(size.y, 1.0f)});
        if (isTall) size.y = canvas.y / scale;
        if (isTall && _widens) size.x = std::max(size.x, canvas.x);
        if (_fills) size = canvas / scale;
        Place().SetSize(size);
        Self().SetLocalScale({scale, scale, 1});
    }
    for (TallPlace* place : Self().GetBelow<TallPlace>(Inactive::Include)) place->Show(isTall);
}
