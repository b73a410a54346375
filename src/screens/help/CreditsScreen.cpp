/*
 * Ties the buttons of the credits to the configured web addresses once in Init, and on entering
 * starts the scrolling text from the top.
 */
#include "screens/help/CreditsScreen.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "engine/controls/ScrollView.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/WebLink.h"

void CreditsScreen::Init()
{
    BaseScreen::Init();
    // Keeps the getter, not its text: a click opens the address as it is then, while visibility is
    // settled here once.
    const auto lead = [this](const std::string& name, const std::string& (*address)()) {
        HoverButton* button = Get<HoverButton>("all/scroller/content/pages/" + name);
        button->Clicked.Add(*this, [address] { WebLink::OpenUrl(address()); });
        UIExtension::SetVisible(*button, !address().empty());
        return button;
    };
    lead("facebook", ::Config::facebookUrl);
    lead("twitter", ::Config::qelTwitterUrl);
    lead("homepage", ::Config::qelUrl);
    lead("team", ::Config::qelTeamUrl);
    HoverButton* seal = lead("kidSafe", ::Config::kidSafeUrl);
    // Must follow lead, which would show the seal wherever it has an address.
    if (!Platform::IsMobile()) UIExtension::Hide(*seal);
}

void CreditsScreen::Enter()
{
    BaseScreen::Enter();
    SetBackButtonVisibility(true);
    UIManager::overlay()->SetHelpVisible(false);
    ScrollView* scroller = Get<ScrollView>("all/scroller");
    UIManager::overlay()->Module<OverlayFriendsButton>()->ShowAbove(*scroller);
    // A scroll left running could move the text away from the top again.
    scroller->Stop();
    scroller->Content()->SetAnchoredPosition({0, 0});
    if (Platform::isTvOS()) hoverManager->AddAutoScroll(scroller, 0, 0, 0, 0);
    hoverManager->SetFocus(static_cast<Selectable*>(UIManager::overlay()->BtnBack()));
}

void CreditsScreen::Exit(eState stateNext, bool isCloseTray)
{
    // The button belongs to the overlay, which other screens share, so Exit undoes what Enter has
    // shown.
    UIManager::overlay()->Module<OverlayFriendsButton>()->Hide();
    BaseScreen::Exit(stateNext, isCloseTray);
}
