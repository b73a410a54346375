#pragma once
#include "data/DCountry.h"
#include "ui/elements/PartFinder.h"

class HoverButton;

// A country in the list: its flag and its name. The player's own stands out.
class SettingsCountriesItem final : public PartFinder {
public:
    void Initialize(const DCountry& data);
    const DCountry& Data() const { return **_data; }
    HoverButton* Button() const;
    void Select() { SetHighlighted(true); }
    void Deselect() { SetHighlighted(false); }

private:
    void SetHighlighted(bool on);
    Fresh<const DCountry*> _data;
};
