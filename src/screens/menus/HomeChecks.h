#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "ui/screens/OverlayPopup.h"
#include <functional>

class HomeReviewPopup;
class HomeScreen;
class SteamSocial;

// What may want the player's attention at home. The first that does ends the chain, and its answer begins it again.
class HomeChecks {
public:
    HomeChecks(HomeScreen& home, HomeReviewPopup* reviewPopup);

    void Run();
    void Enter(); // another visit
    void Step();
    bool CheckForMaintenance();
    bool CheckForStartupNotifications();
    void DoInitSecurityCheck(); // begins the session again after half an hour

private:
    bool MayAsk() const; // the player is here, and not about to leave
    bool CheckForSteamAccount();
    bool CheckForDirectMessage();
    bool ConnectSteam(void (SteamSocial::*step)(std::function<void(bool)>), bool& hasTried);
    bool CheckForUnconfirmedItems();
    static bool IsRevealed(const class ZorvStoreUnconfirmedContentItem& item);
    bool CheckForExistingGame();
    void OnResumeOfflineGame(OverlayPopup::Response response);
    bool CheckForSteamInvites();
    void OnResumeOnlineGame(OverlayPopup::Response response);
    void OnMultiplayerGameStatus(const class MatchStatus& status, int error);
    bool CheckForCriticalNews();
    bool CheckForReviewPopup();
    bool CheckForTooltip();
    bool ShowTip(const class DTranslation* text, class Rectangle& place, double delay);

    HomeScreen& _home;
    Ref<HomeReviewPopup> _reviewPopup;
    EventToken _letterClosed;
    double _entered = 0;                                           // when this visit began
    bool _awaitsLine = false;                                      // to ask whether a match with others goes on
    bool _hasItemFailed = false;                                   // to be confirmed, in this visit
    bool _hasShownLetter = false;                                  // in this visit
    bool _attemptedSteamInit = false, _attemptedSteamAuth = false; // for this player
    int64_t _player = 0;
    bool _hasProcessedSteamInvites = false; // in this run
    DateTime _lastCheckedInit;
};
