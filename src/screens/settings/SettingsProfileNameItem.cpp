/*
 * Shows one name row from the state of its parts: the label holds the name, the toggle holds the
 * choice. ShowChoice reads the toggle, so it must run again after a silent change.
 */
#include "screens/settings/SettingsProfileNameItem.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "ui/widgets/DepressToggleScale.h"

const std::string& SettingsProfileNameItem::Name() const
{
    return Get<Label>("text")->Text();
}

void SettingsProfileNameItem::SetName(std::string_view name)
{
    Get<Label>("text")->SetText(name);
}

DepressToggleScale& SettingsProfileNameItem::Toggle() const
{
    return *Self().Get<DepressToggleScale>();
}

void SettingsProfileNameItem::ShowChoice()
{
    const bool isChosen = Toggle().IsOn();
    Self().Get<Shape>()->SetStyle(isChosen ? "name-row-chosen" : "name-row");
    Label& text = *Get<Label>("text");
    text.SetStyle(isChosen ? "ink-title" : "large");
    text.SetMaterial(*FontMaterial::Find(isChosen ? "raised" : "shadow"));
    // Comes after SetStyle, so both looks end at size 50.
    text.SetFontSize(50);
    Get("tick")->SetActive(isChosen);
}
