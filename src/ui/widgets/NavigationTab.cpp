/*
 * Passes presses on as OnClick without choosing itself: the look changes only when the owner calls
 * Select or Deselect, which both end in Show.
 */
#include "ui/widgets/NavigationTab.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Shape.h"
#include "engine/canvas/Style.h"

void NavigationTab::Created()
{
    if (!_button) _button = Self().Get<HoverButton>();
    if (!_background) _background = Place().FirstGraphic();
    _clicked = _button->Clicked.Add([this] { OnClick.Raise(); });
}

void NavigationTab::Show(bool selected)
{
    _isSelected = selected;
    // The title is recoloured only if an active colour is set; unselected, it then turns cream.
    if (Label* title = _activeColor.empty() ? nullptr : Self().GetBelow<Label>().front())
        title->SetColor(*Style::Color(selected ? _activeColor : "cream"));
    const std::string& look = selected ? _activeLook : _inactiveLook;
    if (look.empty()) return;
    // The same setting names a style for a drawn shape and a sprite for an image.
    if (auto* shape = dynamic_cast<Shape*>(_background.Get())) shape->SetStyle(look);
    if (auto* image = dynamic_cast<Image*>(_background.Get())) image->SetSprite(look);
}

void NavigationTab::Read(const LayoutNode& settings)
{
    settings.Link("button", _button);
    settings.Link("background", _background);
    settings.Read("active-look", _activeLook);
    settings.Read("inactive-look", _inactiveLook);
    settings.Read("active-color", _activeColor);
}
