/*
 * Shows the flag of a given country, or hides the whole widget when there is none.
 */
#include "ui/widgets/CountryFlag.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/scene/Library.h"
#include "ui/elements/UIExtension.h"

void CountryFlag::Initialize(const DCountry* country)
{
    UIExtension::SetVisible(*this, country);
    if (!country) return;
    // A country without an ISO code gets an empty icon, while the widget itself stays visible.
    _icon->SetSprite(country->ISO().empty() ? nullptr : Library::Get<Sprite>(country->GetFlag()));
    if (_border) UIExtension::SetVisible(*_border, _hasBorder);
}

void CountryFlag::SetBorderColor(const glm::vec4& color)
{
    if (_border) _border->SetColor(color);
}

void CountryFlag::Read(const LayoutNode& settings)
{
    settings.Link("icon", _icon);
    settings.Link("border", _border);
    settings.Read("has-border", _hasBorder);
}
