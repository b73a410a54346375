#include "screens/menus/HomeChecks.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/inventory/ZorvInventory.h"
#include "backend/matches/ZorvStats.h"
#include "core/ZorvErrorCode.h"
#include "core/device/NetworkTime.h"
#include "core/settings/Settings.h"
#include "data/TranslationData.h"
#include "engine/controls/Button.h"
#include "match/GameManager.h"
#include "platform/notices/NotificationManager.h"
#include "screens/menus/HomeReviewPopup.h"
#include "screens/menus/HomeScreen.h"
#include "screens/menus/ResumeQuestion.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

using eState = BaseScreen::eState;

HomeChecks::HomeChecks(HomeScreen& home, HomeReviewPopup* reviewPopup) : _home(home), _reviewPopup(reviewPopup) {}

void HomeChecks::Run()
{
    constexpr bool (HomeChecks::* inOrder[])() = {
        &HomeChecks::CheckForMaintenance,  &HomeChecks::CheckForUnconfirmedItems,
        &HomeChecks::CheckForExistingGame, &HomeChecks::CheckForStartupNotifications,
        &HomeChecks::CheckForCriticalNews, &HomeChecks::CheckForReviewPopup,
        &HomeChecks::CheckForTooltip,
    };
    if (!_home.IsCurrentState()) return;
    for (auto check : inOrder)
        if ((this->*check)()) return;
    _home.ShowSales();
}

bool HomeChecks::CheckForMaintenance()
{
    const int64_t seconds = Settings::maintenanceStarts(); // from now
    if (!_home.IsCurrentState() || seconds <= 0) return false;
    if (Settings::isMaintenanceMode() || Settings::showedMaintenanceModeAlert()) return false;
    Settings::SetShowedMaintenanceModeAlert(true);
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, false,
                                        [this](OverlayPopup::Response) { Run(); },
                                        UICopy::Row("error_serverMaintenanceStarts"),
                                        {std::to_string(seconds / 3600 % 24), std::to_string(seconds / 60 % 60)});
    return true;
}

bool HomeChecks::CheckForUnconfirmedItems()
{
    if (!Zorv::IsLoggedIn() || _hasItemFailed || !Zorv::Inventory().HasUnconfirmedItem()) return false;
    Zorv::Inventory().ConfirmNext([this](const DServerApi&, int error) {
        _hasItemFailed |= error != SUCCESS;
        Run();
    });
    return true;
}

bool HomeChecks::CheckForExistingGame()
{
    if (!Settings::hasOfflineGameSaved()) return false;
    ResumeQuestion::Ask([this](OverlayPopup::Response response) { OnResumeOfflineGame(response); });
    return true;
}

void HomeChecks::OnResumeOfflineGame(OverlayPopup::Response response)
{
    using enum OverlayPopup::Response;
    if (response == Reject) GameManager::ClearGameState();
    if (response != Confirm) return Run();
    if (GameManager::LoadGameState(Settings::offlineGameSaveState(), GameManager::eGameStateType::OfflineRestore,
                                   false))
        return;
    // It can't go on: the player hears that, is asked again and can decline.
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, true, false,
                                        [this](OverlayPopup::Response) { Run(); }, UICopy::Row("error_invalidGame"),
                                        {"1"});
}

// From here on requests and invitations come up, one of them perhaps at once.
bool HomeChecks::CheckForStartupNotifications()
{
    NotificationManager& notices = NotificationManager::Instance();
    if (!Zorv::IsLoggedIn() || notices.HasCheckedStartup()) return false;
    notices.CheckStartupNotifications();
    return notices.IsProcessing() || !_home.IsCurrentState();
}

bool HomeChecks::CheckForCriticalNews()
{
    constexpr double secondsBetween = 7200;
    if (!UIManager::Get(eState::news) || UIManager::last == eState::news) return false;
    if ((NetworkTime::Now() - Settings::newsLastPopupTime()).TotalSeconds() <= secondsBetween) return false;
    if (!Settings::newsHasPlayedGame() || !Settings::newsHasCritical() || Settings::newsUnreadCount() <= 0)
        return false;
    Settings::SetNewsLastPopupTime(NetworkTime::Now());
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, true,
                                        [](OverlayPopup::Response response) {
                                            if (response != OverlayPopup::Response::Confirm) return;
                                            Settings::SetNewsHasCritical(false);
                                            UIManager::Goto(eState::news);
                                        },
                                        UICopy::Row("popup_unreadNewsReadNow"),
                                        {std::to_string(Settings::newsUnreadCount())});
    return true;
}

bool HomeChecks::CheckForReviewPopup()
{
    const int completed = Zorv::Stats().Game().GamesCompleted();
    if (!HomeReviewPopup::IsDue(completed)) return false;
    Zorv::SetLastReviewGamesPlayed(completed);
    _reviewPopup->Open([this] { Run(); });
    return true;
}

// Each of these tips comes once. Those about places that aren't there wait for them.
bool HomeChecks::CheckForTooltip()
{
    constexpr int visitsBeforeProfileTip = 5, profileTipIsOver = 10;
    const auto& tips = TranslationData::tooltip();
    Button *profile = _home.ProfileButton(), *online = _home.OnlineButton(), *settings = _home.SettingsButton();
    if (profile && Settings::homeProfileTipCounter() < profileTipIsOver) {
        Settings::SetHomeProfileTipCounter(Settings::homeProfileTipCounter() + 1);
        if (Settings::homeProfileTipCounter() == visitsBeforeProfileTip) {
            Settings::SetHomeProfileTipCounter(profileTipIsOver);
            return ShowTip(tips.tip_homeProfileButton(), profile->Place(), 1.5);
        }
    }
    if (online && !Settings::hasSeenStrangersModeMessage()) {
        Settings::SetHasSeenStrangersModeMessage(true);
        return ShowTip(tips.tip_homeTerravanceAvailable(), online->Place(), 0.05);
    }
    if (!settings || !Zorv::IsLoggedIn()) return false;
    if (Zorv::Stats().Game().GamesCompleted() % 5 != 3 || Settings::hasSeenhomeCanAddNameTip()) return false;
    Settings::SetHasSeenhomeCanAddNameTip(true);
    const ZorvUserAccount& account = Zorv::User().Account();
    if (account.HasUsername() && account.HasPassword()) return false;
    return ShowTip(account.HasUsername() ? tips.tip_homeCreatePassword() : tips.tip_homeCreateName(), settings->Place(),
                   0.05);
}

bool HomeChecks::ShowTip(const DTranslation* text, Rectangle& place, double delay)
{
    OverlayTooltip& tooltip = *UIManager::overlay()->Tooltip();
    tooltip.Open(text, place, delay, OverlayTooltip::eEdge::top);
    tooltip.SetTooltipClosedCallback([this] { Run(); });
    return true;
}
