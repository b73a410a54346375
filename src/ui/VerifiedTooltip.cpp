/*
 * Fills and places the bubble of a verified player: Show stores the badge and a copy of the data,
 * sets position and content, and then lets it grow.
 */
#include "ui/VerifiedTooltip.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/LayoutNode.h"
#include "engine/Literal.h"
#include "ui/UIExtension.h"
#include "ui/VerifiedBadge.h"

void VerifiedTooltip::Show(VerifiedBadge& badge, const ZorvUserVip& data, const glm::vec3& worldPosition, float offset)
{
    _badge = badge;
    _data = data;
    // Comes before the offset, which a later position would overwrite.
    Self().SetPosition(worldPosition);
    UIExtension::SetYRelative(*this, offset);
    UpdateContent();
    Grow();
}

void VerifiedTooltip::UpdateContent()
{
    _icon->SetSprite(_data.GetPlatformAsset());
    // The native size is that of the current sprite, so the sprite has to be set first.
    _icon->SetNativeSize();
    _label->SetText(Literal(_data.ID()) + " " + _data.GetFlagCopy());
}

void VerifiedTooltip::Read(const LayoutNode& settings)
{
    settings.Link("container", _container);
    settings.Link("icon", _icon);
    settings.Link("message", _label);
}
