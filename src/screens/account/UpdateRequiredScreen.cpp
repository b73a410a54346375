#include "screens/account/UpdateRequiredScreen.h"
#include "data/DLink.h"
#include "data/GameData.h"
#include "screens/menus/BackgroundScreen.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/WebLink.h"

void UpdateRequiredScreen::Init()
{
    BaseScreen::Init();
    _pressed = Get<GenericButton>("all/ok")->OnClick.Add(OnOkButtonPressed);
}

void UpdateRequiredScreen::Enter()
{
    BaseScreen::Enter();
    SetBackButtonVisibility(false);
    SetNextButtonVisibility(false);
    UIManager::background()->SetSpinnerPosition({0, 0});
    UIManager::background()->AnimatePopin();
    hoverManager->SetFocus(Get<GenericButton>("all/ok"));
}

// Where no address is known, the button only sounds.
void UpdateRequiredScreen::OnOkButtonPressed()
{
    GameData::audio().sfx_UiGreenTickButton()->Play();
    const std::string_view link = GameData::link().link_Zorv()->PlatformLink();
    if (!link.empty()) WebLink::OpenUrl(link, WebLink::LinkType::TarvexAppStore);
}
