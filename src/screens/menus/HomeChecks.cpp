/*
 * Puts questions, rewards and tips before the player at home, one at a time. Run goes through the
 * checks in order until one returns true, which means that it has opened something or is leaving
 * home. Many of the callbacks then call Run again, and it starts from the first check. A check
 * therefore has to leave a mark before that, such as a flag, a saved setting or a cleared record,
 * or the chain would stop at it again. Enter resets the marks that belong to one visit or one
 * player, and Step takes up an online match once the network is back.
 */
#include "screens/menus/HomeChecks.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/calls/Server.h"
#include "backend/inventory/ZorvInventory.h"
#include "backend/matches/MatchStatus.h"
#include "backend/matches/ZorvMilestones.h"
#include "backend/matches/ZorvStats.h"
#include "core/ZorvErrorCode.h"
#include "core/device/NetworkTime.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DDice.h"
#include "data/DMapPack.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/text/Literal.h"
#include "match/GameManager.h"
#include "network/room/NetworkManager.h"
#include "platform/analytics/FirebaseManager.h"
#include "platform/analytics/FirebaseRemoteConfigManager.h"
#include "platform/analytics/ZorvAnalytics.h"
#include "platform/notices/NotificationManager.h"
#include "screens/menus/HomeReviewPopup.h"
#include "screens/menus/HomeScreen.h"
#include "screens/menus/ResumeQuestion.h"
#include "screens/news/OverlayDirectMessage.h"
#include "screens/store/dialogs/OverlayMilestoneReward.h"
#include "store/StoreHost.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

using eState = BaseScreen::eState;

HomeChecks::HomeChecks(HomeScreen& home, HomeReviewPopup* reviewPopup)
    : _home(home), _reviewPopup(reviewPopup), _lastCheckedInit(NetworkTime::UtcNow())
{
}

void HomeChecks::Run()
{
    constexpr bool (HomeChecks::* inOrder[])() = {
        &HomeChecks::CheckForSteamAccount,  &HomeChecks::CheckForMaintenance,
        &HomeChecks::CheckForDirectMessage, &HomeChecks::CheckForUnconfirmedItems,
        &HomeChecks::CheckForExistingGame,  &HomeChecks::CheckForStartupNotifications,
        &HomeChecks::CheckForSteamInvites,  &HomeChecks::CheckForCriticalNews,
        &HomeChecks::CheckForReviewPopup,   &HomeChecks::CheckForTooltip,
    };
    if (!MayAsk()) return;
    // A check that returns true has the player's attention, so nothing after it may open. The
    // sales come up only when all ten have returned false in the same pass.
    for (auto check : inOrder)
        if ((this->*check)()) return;
    _home.ShowSales();
}

bool HomeChecks::MayAsk() const
{
    // Only a change of screen asked for after Enter noted the time counts as leaving. This catches
    // the moment when home is still the current state but the player has already chosen another
    // place.
    const bool isLeaving = UIManager::timeLastGoto() > _entered;
    return _home.IsCurrentState() && !isLeaving && !NotificationManager::Instance().IsLeaving();
}

void HomeChecks::Enter()
{
    _entered = Clock::Real();
    _hasItemFailed = _hasShownLetter = false;
    FirebaseRemoteConfigManager::CheckFirebaseConfig();
    // The exchange stores the present player and yields the former one. The lines below thus run
    // only when the account differs from that of the last visit, and another player gets new tries
    // at Steam.
    if (std::exchange(_player, Zorv::UserID()) == Zorv::UserID()) return;
    _attemptedSteamInit = _attemptedSteamAuth = false;
    FirebaseManager::Init([](bool) { Zorv::Analytics().CheckEnabled(); });
}

// Whose network is back is still asked for the match that broke off.
void HomeChecks::Step()
{
    // CheckForExistingGame works out _awaitsLine anew, and with the network back it becomes false,
    // so the question isn't repeated at every step. If the player is just leaving, it returns
    // before that and the flag stays for a later step.
    if (_awaitsLine && NetworkManager::isOnline() && !UIManager::IsTransitioning() &&
        !UIManager::overlay()->Popup()->IsOpen())
        CheckForExistingGame();
}

bool HomeChecks::CheckForMaintenance()
{
    const int64_t seconds = Settings::maintenanceStarts(); // from now
    // This check can also be called from outside the chain, without the test in Run, so it looks
    // for itself whether home is the current screen.
    if (!_home.IsCurrentState() || seconds <= 0) return false;
    if (Settings::isMaintenanceMode() || Settings::showedMaintenanceModeAlert()) return false;
    // Noted before the popup opens: its answer calls Run, which comes through here again and must
    // then pass on to the next check.
    Settings::SetShowedMaintenanceModeAlert(true);
    UIManager::overlay()->Popup()->Open(
        OverlayPopup::Type::Attention, true, false, [this](OverlayPopup::Response) { Run(); },
        UICopy::Row("error_serverMaintenanceStarts"), BaseError::HoursAndMinutes(seconds));
    return true;
}

// One a visit. What else waits comes after it: above all a saved match, which the next one would overwrite.
bool HomeChecks::CheckForDirectMessage()
{
    const auto* message = _hasShownLetter ? nullptr : Zorv::DirectMessage().GetNextMessage();
    if (!message) return false;
    _hasShownLetter = true;
    OverlayDirectMessage& letter = *UIManager::overlay()->Module<OverlayDirectMessage>();
    // The letter has no callback of its own in this call, so the chain goes on through its Closed
    // event. The token is held in a member because the letter closes long after this method has
    // returned.
    _letterClosed = letter.Closed.Add([this] { Run(); });
    letter.SetData(*message);
    letter.Show();
    return true;
}

bool HomeChecks::CheckForUnconfirmedItems()
{
    const auto* item = Zorv::IsLoggedIn() ? Zorv::Inventory().GetNextUnconfirmedItem() : nullptr;
    // After a failure the same item could be next again, and since goOn calls Run, the chain would
    // return to it without end. One error therefore stops the confirming until Enter clears the
    // flag. After a success Run comes back for the next item, so three waiting items take three
    // rounds.
    if (!item || _hasItemFailed) return false;
    const auto goOn = [this](int error) {
        _hasItemFailed |= error != SUCCESS;
        Run();
    };
    if (IsRevealed(*item))
        UIManager::overlay()->Module<OverlayMilestoneReward>()->Open(*item->GetData(), item, goOn);
    else
        Zorv::Inventory().ConfirmNext([goOn](const DServerApi&, int error) {
            StoreHost::Get().ShowGems(Zorv::User().Info().Gems());
            goOn(error);
        });
    return true;
}

// Dice and maps for a milestone. All else is the player's without a word.
bool HomeChecks::IsRevealed(const ZorvStoreUnconfirmedContentItem& item)
{
    if (item.SourceType() != ZorvStoreUnconfirmedContentItem::ContentSourceItemType::Milestone) return false;
    // A milestone that isn't found, or one that brings neither dice nor maps, makes this false,
    // and the item is then confirmed without the reward overlay.
    return Zorv::Milestones().GetMilestone(item.SourceRef()) && (item.GetData<DDice>() || item.GetData<DMapPack>());
}

void HomeChecks::DoInitSecurityCheck()
{
    constexpr double pause = 1800; // seconds
    if (!Server::IsInitialized() || (NetworkTime::UtcNow() - _lastCheckedInit).TotalSeconds() <= pause) return;
    Zorv::SecurityReInit([this](const DServerApi&, int error) {
        // The time moves on only after a success. When the call fails, the next check may try
        // again without waiting another 1800 seconds.
        if (error == SUCCESS) _lastCheckedInit = NetworkTime::UtcNow();
    });
}

bool HomeChecks::CheckForExistingGame()
{
    // Asked here as well as in Run, because Step and the delayed retry after a failed status
    // request call this method directly.
    if (!MayAsk()) return false;
    _awaitsLine = Settings::IsLastOnlineGameValid() && !NetworkManager::isOnline();
    // A valid online match is asked about at once if there is a connection. Without one
    // _awaitsLine leaves it to Step, its record is kept, and a saved offline match gets its turn
    // below.
    if (Settings::IsLastOnlineGameValid() && !_awaitsLine) {
        UIManager::overlay()->Popup()->Open(
            OverlayPopup::Type::Attention, true, true,
            [this](OverlayPopup::Response response) { OnResumeOnlineGame(response); },
            UICopy::Row("popup_gameOnlineContinue"));
        return true;
    }
    if (!Settings::IsLastOnlineGameValid()) Settings::ClearLastOnlineGame(); // it was too long ago
    // The comma starts the session check and still returns false, so the chain goes on without
    // waiting for the server.
    if (!Settings::hasOfflineGameSaved()) return DoInitSecurityCheck(), false;
    ResumeQuestion::Ask([this](OverlayPopup::Response response) { OnResumeOfflineGame(response); });
    return true;
}

void HomeChecks::OnResumeOfflineGame(OverlayPopup::Response response)
{
    using enum OverlayPopup::Response;
    // The save has to be gone before Run, or CheckForExistingGame would find it and ask about the
    // declined match again.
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

void HomeChecks::OnResumeOnlineGame(OverlayPopup::Response response)
{
    using enum OverlayPopup::Response;
    if (response == Reject) Settings::ClearLastOnlineGame();
    if (response != Confirm) return Run();
    UIManager::overlay()->Spinner()->Open(false, true, UICopy::Row("ui_spinner_multiplayer_connecting"));
    // The saved record can't tell whether the match still runs, so its status is fetched before
    // any change of screen.
    MatchStatus::Ask(Settings::lastOnlineGameId(),
                     [this](const MatchStatus& status, int error) { OnMultiplayerGameStatus(status, error); });
}

void HomeChecks::OnMultiplayerGameStatus(const MatchStatus& status, int error)
{
    constexpr double untilNextQuestion = 2, fade = 0.5;
    OverlayScreen& overlay = *UIManager::overlay();
    // Closed before the test for home, so that the spinner doesn't stay open over another screen
    // if the player has moved on meanwhile.
    overlay.Spinner()->Close();
    if (!_home.IsCurrentState()) return;
    // A match can still be running while the player has been away too long. That case isn't joined
    // but falls through to the messages below.
    if (status.isRunning && !status.longAbsence) {
        Config::SetSetupGameType(Settings::lastOnlineGameSetupType());
        return UIManager::Goto(eState::multiplayerGames);
    }
    auto tell = [&](std::string_view key, const OverlayPopup::Arguments& arguments = {}) {
        overlay.Popup()->Open(OverlayPopup::Type::Error, UICopy::Row(key), arguments);
    };
    // ONLINE_GAME_INVALID counts as an answer: the match is gone and its record can be cleared.
    // Other errors say nothing about the match, so the record stays and the question comes again
    // after two seconds.
    if (error != SUCCESS && error != ONLINE_GAME_INVALID) {
        tell(ZorvErrorCodeUtil::IsOffline(error) ? "error_noConnection" : "error_unhandled", {std::to_string(error)});
        overlay.FadeScreen(true, fade, 0);
        Delay(_home, untilNextQuestion, [this] {
            // The fade is undone first and in any case. CheckForExistingGame may return at once
            // when the player is about to leave, and the screen must not stay faded then.
            UIManager::overlay()->FadeScreen(false, fade, 0);
            CheckForExistingGame();
        });
        return;
    }
    Settings::ClearLastOnlineGame();
    // The order decides the message: a long absence comes before any winner. The test for -1 keeps
    // a match without a winner from being taken for the player's own victory, whatever UserID
    // returns. A completed match with winner -1 and no name ends up as merely closed.
    if (status.longAbsence)
        tell("popup_gameCanceled_goneForTooLong");
    else if (status.isCompleted && status.winnerID != -1 && status.winnerID == Zorv::UserID())
        tell("popup_gameOnlineCompletedWinnerYou");
    else if (status.isCompleted && !status.winnerName.empty())
        tell("popup_gameOnlineCompletedWinnerOther", {Literal(status.winnerName)});
    else
        tell("popup_gameAlreadyClosed");
}

// From here on requests and invitations come up, one of them perhaps at once.
bool HomeChecks::CheckForStartupNotifications()
{
    NotificationManager& notices = NotificationManager::Instance();
    if (!Zorv::IsLoggedIn() || notices.HasCheckedStartup()) return false;
    notices.CheckStartupNotifications();
    // Handling a notice may already have led away from home within the call above, so the chain
    // has to stop in that case too.
    return notices.IsProcessing() || !_home.IsCurrentState();
}

bool HomeChecks::CheckForCriticalNews()
{
    constexpr double secondsBetween = 7200;
    if (!UIManager::Get(eState::news) || UIManager::last == eState::news) return false;
    if ((NetworkTime::Now() - Settings::newsLastPopupTime()).TotalSeconds() <= secondsBetween) return false;
    if (!Settings::newsHasPlayedGame() || !Settings::newsHasCritical() || Settings::newsUnreadCount() <= 0)
        return false;
    // The time is noted whatever the answer will be, so a declined question stays away for 7200
    // seconds, which is two hours. The critical mark goes only when the player agrees to read.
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
    // Stored before opening, so that IsDue says no when closing the popup calls Run. With 30
    // completed games the difference is then 0, and the next question is due at 55.
    Zorv::SetLastReviewGamesPlayed(completed);
    _reviewPopup->Open([this] { Run(); });
    return true;
}

// Each of these tips comes once. Those about places that aren't there or open wait for them.
bool HomeChecks::CheckForTooltip()
{
    constexpr int visitsBeforeProfileTip = 5, profileTipIsOver = 10;
    const auto& tips = TranslationData::tooltip();
    Button *profile = _home.ProfileButton(), *online = _home.OnlineButton(), *settings = _home.SettingsButton();
    if (profile && Settings::homeProfileTipCounter() < profileTipIsOver) {
        // Counts the passes that get this far, not the visits. Starting from 0, the first four go
        // on to the other tips, and the fifth shows this one and sets the counter to 10, which
        // ends the counting.
        Settings::SetHomeProfileTipCounter(Settings::homeProfileTipCounter() + 1);
        if (Settings::homeProfileTipCounter() == visitsBeforeProfileTip) {
            Settings::SetHomeProfileTipCounter(profileTipIsOver);
            return ShowTip(tips.tip_homeProfileButton(), profile->Place(), 1.5);
        }
    }
    if (online && !HomeScreen::IsOnlineLocked() && !Settings::hasSeenStrangersModeMessage()) {
        Settings::SetHasSeenStrangersModeMessage(true);
        return ShowTip(tips.tip_homeTerravanceAvailable(), online->Place(), 0.05);
    }
    if (!settings || !Zorv::IsLoggedIn()) return false;
    // True for 3, 8, 13 and so on completed games. The tip is marked as seen even if the account
    // already has both name and password, so such a player isn't considered again.
    if (Zorv::Stats().Game().GamesCompleted() % 5 != 3 || Settings::hasSeenhomeCanAddNameTip()) return false;
    Settings::SetHasSeenhomeCanAddNameTip(true);
    const ZorvUserAccount& account = Zorv::User().Account();
    if (account.HasUsername() && account.HasPassword()) return false;
    // The name comes first: an account that lacks both gets the tip about the name, and the one
    // about the password is only for those who have a name.
    return ShowTip(account.HasUsername() ? tips.tip_homeCreatePassword() : tips.tip_homeCreateName(), settings->Place(),
                   0.05);
}

bool HomeChecks::ShowTip(const DTranslation* text, Rectangle& place, double delay)
{
    OverlayTooltip& tooltip = *UIManager::overlay()->Tooltip();
    tooltip.Open(text, place, delay, OverlayTooltip::eEdge::top);
    tooltip.SetTooltipClosedCallback([this] {
        // A tip may also close because the screen is changing. The chain must not go on then, or
        // it would open the next thing in the middle of the change.
        if (!UIManager::IsTransitioning()) Run();
    });
    return true;
}
