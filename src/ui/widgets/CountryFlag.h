#pragma once
#include "data/DCountry.h"
#include "ui/elements/UIComponent.h"

// The flag of a country, with a coloured border if it has one.
class CountryFlag final : public UIComponent {
public:
    void Initialize(const DCountry* country); // none hides it
    void SetBorderColor(const glm::vec4& color);
    void Read(const LayoutNode& settings) override;

private:
    Ref<class Image> _icon;
    Ref<Graphic> _border;
    bool _hasBorder = false;
};
