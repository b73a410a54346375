/*
 * Sends the player to the store page of this build, with one button and no other way on. The
 * button depends on the link from the game data: Init hides it when the link is empty, and Enter
 * then leaves the focus alone. A press plays a sound and opens the link.
 */
#include "screens/account/UpdateRequiredScreen.h"
#include "data/DLink.h"
#include "data/GameData.h"
#include "screens/menus/BackgroundScreen.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/WebLink.h"

// None where this build comes from no store: then there is no button either.
static std::string_view Address()
{
    return GameData::link().link_Zorv()->PlatformLink();
}

void UpdateRequiredScreen::Init()
{
    BaseScreen::Init();
    _pressed = Get<GenericButton>("all/ok")->OnClick.Add(OnOkButtonPressed);
    Get("all/ok")->SetActive(!Address().empty());
}

void UpdateRequiredScreen::Enter()
{
    BaseScreen::Enter();
    SetBackButtonVisibility(false);
    SetNextButtonVisibility(false);
    UIManager::background()->SetSpinnerPosition({0, 0});
    UIManager::background()->AnimatePopin();
    // The same test as in Init, so that the focus never goes to the hidden button.
    if (!Address().empty()) hoverManager->SetFocus(Get<GenericButton>("all/ok"));
}

void UpdateRequiredScreen::OnOkButtonPressed()
{
    GameData::audio().sfx_UiGreenTickButton()->Play();
    WebLink::OpenUrl(Address(), WebLink::LinkType::TarvexAppStore);
}
