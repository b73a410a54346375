/*
 * Shows one country as a row with name and flag and recolours it when it is chosen. It keeps only
 * a pointer to the country it was given, which therefore has to outlive the row.
 */
#include "screens/settings/SettingsCountriesItem.h"
#include "core/device/Platform.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "ui/focus/HoverButton.h"
#include "ui/widgets/CountryFlag.h"

void SettingsCountriesItem::Initialize(const DCountry& data)
{
    _data = &data;
    Get<Label>("row/name")->SetText(data.copy());
    Get<CountryFlag>("row/flag")->Initialize(&data);
    if (Platform::isTvOS()) {
        Button()->hover().scaleHover = 1;
        Button()->hover().isScaleEffect = false;
    }
}

HoverButton* SettingsCountriesItem::Button() const
{
    return Self().Get<HoverButton>();
}

void SettingsCountriesItem::SetHighlighted(bool on)
{
    Self().Get<Shape>()->SetStyle(on ? "country-row-chosen" : "country-row");
    // The chosen colour is written in steps up to 255 and divided down to the range from 0 to 1.
    Get<Label>("row/name")->SetColor(on ? glm::vec4(245, 195, 42, 255) / 255.0f : glm::vec4(1));
}
