/*
 * Remembers a normal and an extra graphic, which Clear, Enter and Exit all forget.
 */
#include "ui/HoverGlow.h"

void HoverGlow::Set(Graphic* item, Graphic* extraItem)
{
    _normal.target = item;
    _extra.target = extraItem;
    Format(false);
    Format(true);
}

void HoverGlow::Update(bool isClearCache)
{
    // Only the record of what was built is reset; the targets stay.
    if (isClearCache) _normal.built = _extra.built = nullptr;
    Format(false);
    Format(true);
}

void HoverGlow::Format(bool isExtraGlow) {}

void HoverGlow::Clear()
{
    _normal.target = _extra.target = nullptr;
}

void HoverGlow::Enter()
{
    Clear();
}

void HoverGlow::Exit()
{
    Clear();
}
