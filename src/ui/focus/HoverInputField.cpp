#include "ui/focus/HoverInputField.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void HoverInputField::OnSelect(const SelectEvent& event)
{
    if (OverlayScreen* overlay = UIManager::overlay(); overlay && overlay->Popup()->isOpen())
        overlay->Popup()->Close(); // it was about what is written here
    HoverControl::OnSelect(event);
}
