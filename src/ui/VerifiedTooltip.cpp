#include "ui/VerifiedTooltip.h"
#include "engine/Clock.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/LayoutNode.h"
#include "engine/Literal.h"
#include "ui/AnyPress.h"
#include "ui/UIExtension.h"
#include "ui/VerifiedBadge.h"

void VerifiedTooltip::Show(VerifiedBadge& badge, const ZorvUserVip& data, const glm::vec3& worldPosition, float offset)
{
    _badge = badge;
    _data = data;
    Self().SetPosition(worldPosition);
    UIExtension::SetYRelative(*this, offset);
    _shownInFrame = Clock::Frame();
    UpdateContent();
    AnimateIn();
}

void VerifiedTooltip::UpdateContent()
{
    _icon->SetSprite(_data.GetPlatformAsset());
    _icon->SetNativeSize();
    _label->SetText(Literal(_data.ID()) + " " + _data.GetFlagCopy());
}

void VerifiedTooltip::AnimateIn()
{
    Self().SetLocalScale(glm::vec3(0));
    _growth = Tween::Scale(Self(), 1, 0.2);
    _growth.SetEase(Ease::BackOut);
}

void VerifiedTooltip::Step()
{
    if (Clock::Frame() != _shownInFrame && AnyPress()) ProcessInput(); // not the press that opened it
}

void VerifiedTooltip::Remove()
{
    Ref<VerifiedTooltip> self = this;
    _growth.Kill();
    OnDestroyed.Raise(*this);
    if (self) Self().Destroy();
}

void VerifiedTooltip::Read(const LayoutNode& settings)
{
    settings.Link("container", _container);
    settings.Link("icon", _icon);
    settings.Link("message", _label);
}
