/*
 * Fills a bubble with the platform icon and a line about a verified user, then lets it grow at the
 * given point. Show stores the data before UpdateContent, which reads only the stored copy.
 */
#include "ui/widgets/VerifiedTooltip.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/text/Literal.h"
#include "ui/elements/UIExtension.h"
#include "ui/widgets/VerifiedBadge.h"

void VerifiedTooltip::Show(VerifiedBadge& badge, const ZorvUserVip& data, const glm::vec3& worldPosition, float offset)
{
    _badge = badge;
    _data = data;
    Self().SetPosition(worldPosition);
    UIExtension::SetYRelative(*this, offset);
    UpdateContent();
    Grow();
}

void VerifiedTooltip::UpdateContent()
{
    _icon->SetSprite(_data.GetPlatformAsset());
    // Follows SetSprite, so that the size is that of the new picture.
    _icon->SetNativeSize();
    _label->SetText(Literal(_data.ID()) + " " + _data.GetFlagCopy());
}

void VerifiedTooltip::Read(const LayoutNode& settings)
{
    settings.Link("container", _container);
    settings.Link("icon", _icon);
    settings.Link("message", _label);
}
