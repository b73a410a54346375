/*
 * Keeps a gem counter button on the overlay layer and decides what a press on it leads to. ShowAt
 * shows it, lifts it over the store's dialogs, shifts it sideways and then reads the count from
 * the account; SetGemCount can put another number there until ForceUpdateCounter reads the account
 * again. Both the stacking and the press depend on which store dialog is open at that moment.
 */
#include "screens/store/dialogs/OverlayGems.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "data/GameData.h"
#include "engine/base/Culture.h"
#include "engine/canvas/Label.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/store/StoreScreen.h"
#include "screens/store/dialogs/OverlayStoreConfirmPurchase.h"
#include "screens/store/dialogs/OverlayStoreConfirmPurchaseXL.h"
#include "screens/store/dialogs/OverlayStoreInsufficientGems.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

OverlayGems& OverlayGems::Get()
{
    return *UIManager::overlay()->Module<OverlayGems>();
}

void OverlayGems::Init()
{
    OverlayModule::Init();
    _button = PartFinder::Get<HoverButton>("all/place/gems");
    _gemCountLabel = PartFinder::Get<Label>("all/place/gems/row/count");
    _flash = PartFinder::Get<Graphic>("all/place/gems/flash");
    _clicked = _button->Clicked.Add([this] { OnClick(); });
}

Selectable* OverlayGems::ScreenButton() const
{
    return _button.Get();
}

Rectangle& OverlayGems::Counter() const
{
    return _button->Place();
}

Rectangle& OverlayGems::GemDestination() const
{
    return *PartFinder::Get<Rectangle>("all/place/gems/row/gem");
}

// Who has no account has no gems.
void OverlayGems::ShowAt(Position position)
{
    // A counter left from before is hidden too, and the user isn't asked for a number.
    if (!Zorv::IsLoggedIn()) return Hide();
    Show();
    KeepAboveDialogs();
    SetPosition(position);
    ForceUpdateCounter();
}

void OverlayGems::SetPosition(Position position)
{
    constexpr float widthOfFriends = 188;
    _button->Place().SetAnchoredX(position == Position::Standard ? 0 : widthOfFriends);
}

void OverlayGems::SetGemCount(int gemCount)
{
    _gemCount = gemCount;
    _gemCountLabel->SetText(Culture::Number(gemCount));
}

void OverlayGems::ForceUpdateCounter()
{
    SetGemCount(Zorv::User().Info().Gems());
}

void OverlayGems::Bounce()
{
    // While a bounce runs, further calls are dropped together with their sound and flash.
    if (_bounceTween.IsActive()) return;
    GameData::audio().sfx_UiRefreshSpinButton()->Play();
    _flash->SetAlpha(0.17f);
    Tween::Alpha(*_flash, 0, 2.0 / 15);
    _bounceTween = Tween::PunchPosition(_button->Self(), {0, 9, 0}, 0.15, 0, 0).OnDone([this] {
        if (!_isLooping) return;
        // Emptied first, or Bounce could still find this tween active and return at once, which
        // would end the loop.
        _bounceTween = {};
        Bounce();
    });
}

void OverlayGems::KeepAboveDialogs()
{
    const OverlayScreen& overlay = *UIManager::overlay();
    const OverlayModule* above = nullptr;
    // With several open, the last one in this list counts, whatever their order on the screen.
    // With none open, the friends' button takes that part.
    for (const OverlayModule* dialog : std::initializer_list<const OverlayModule*>{
             overlay.Module<OverlayStoreConfirmPurchase>(), overlay.Module<OverlayStoreConfirmPurchaseXL>(),
             overlay.Module<OverlayStoreInsufficientGems>()})
        if (dialog->IsModuleOpen()) above = dialog;
    if (!above) above = overlay.Module<OverlayFriendsButton>();
    const int index = above->Self().Index();
    // With the other at 5, a counter at 8 goes to 6. A counter at 2 goes to 5, since the other
    // slides down to 4 once the counter is taken out.
    Self().SetIndex(Self().Index() > index ? index + 1 : index); // what comes after it moves up by itself
}

void OverlayGems::OnClick()
{
    OverlayScreen& overlay = *UIManager::overlay();
    if (overlay.Module<OverlayStoreInsufficientGems>()->IsModuleOpen()) return;
    // An open purchase dialog opens the next one itself, so that it can refresh when that one is
    // done.
    if (auto* offer = overlay.Module<OverlayStoreConfirmPurchase>(); offer->IsModuleOpen())
        offer->OpenInsufficientGems();
    else if (auto* thing = overlay.Module<OverlayStoreConfirmPurchaseXL>(); thing->IsModuleOpen())
        thing->OpenInsufficientGems();
    else
        UIManager::Store()->Open(StoreCategoryType::Gem);
    GameData::audio().sfx_UiHomeBlueButtons()->Play();
}
