#include "ui/focus/HoverInputField.h"
#include "core/Platform.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void HoverInputField::Created()
{
    TextField::Created();
    if (!Platform::isTvOS()) return;
    _hover = std::make_unique<HoverSelectable>(*this);
    _hover->scaleHover = 1.05f;
}

void HoverInputField::OnSelect(const SelectEvent& event)
{
    if (OverlayScreen* overlay = UIManager::overlay(); overlay && overlay->Popup()->isOpen())
        overlay->Popup()->Close(); // it was about what is written here
    TextField::OnSelect(event);
    if (_hover) _hover->SetFocus(true);
}

void HoverInputField::OnDeselect()
{
    TextField::OnDeselect();
    if (_hover) _hover->SetFocus(false);
}
