#pragma once
#include "core/values/EnumUtil.h"
#include "engine/scene/Tween.h"
#include "ui/screens/BaseError.h"
#include <functional>
#include <vector>

class BaseModule;
class DAnimationCurve;
class Group;
class Image;

// Hosts the trays of a screen: panels that slide up from below or fade in over it, one at a time, with the rest of the
// screen darkened behind them.
class BaseTray : public BaseError {
public:
    enum class eTray {
        none = 0,
        gameStatus,
        gameSettings,
        gameCards,
        gameAttackTray,
        gameAnnouncement,
        gamePause,
        battleLog,
        gameChatProfile,
        mapSettings,
        endFriends,
        endAIBattleResults,
        createProfileLogin,
        multiplayerFriendsFindGame,
        multiplayerFriendsFriendManager,
        multiplayerFriendsLobbyFriendManager,
        multiplayerFriendsAddFriends,
        multiplayerFriendsInviteFriend,
        settingsAddPassword,
        settingsChangePassword,
        settingsRedeemCode,
        settingsReportBug,
        multiplayerGamesFilter,
        accountForgotPassword,
        accountResetPassword,
        accountEnterPassword,
        accountEnterEmail,
        accountVerification,
        accountUpdateDetails,
        accountComplete,
    };

    static std::string FreezeKey(eTray tray);          // of what it takes the focus from
    eTray CurrentTray() const { return _currentTray; } // none when no tray is open
    void SetCurrentTray(eTray tray) { _currentTray = tray; }

    struct TrayOptions {
        bool doFadeBkg = false;          // the screen darkens behind it
        eTray onCloseGoto = eTray::none; // opens instead when this one is closed
        bool isMoveVertical = true;      // slides; otherwise it fades in place
        bool isFade = true;              // false: a tray that doesn't slide is there at once
        bool fadeAffectsAvatars = true;
    };
    // Once for each tray, when the screen is set up. The object moves, its module hears of it.
    void AddTray(eTray type, BaseModule& module, Object& tray, const TrayOptions& options);
    void AddTray(eTray type, BaseModule& module, bool doFadeBkg, Object& tray);
    void AddTray(eTray type, BaseModule& module, bool doFadeBkg, eTray onCloseGoto, Object& tray);

    void OpenTray(eTray type); // and closes every other; none closes all, without follow-up
    // Closes the open tray, or opens the one that follows it. The type says which backdrop fades and who is told.
    void CloseTray(eTray type);

    // It lies neither in the dark behind the open tray nor on one that is closed or just goes.
    virtual bool IsReachable(const Object& element) const;

    // Fades the darkness behind something in or out, as one curve of a motion says.
    void DoFade(Image& fadeBkg, bool isVisible, const DAnimationCurve& curve, std::string_view curveID,
                double additionalDelay = 0, std::function<void()> whenDone = {}, Group* canvasGroup = nullptr);

    // The current screen hears of the trays of the overlay too.
    virtual void OnScreenTrayOpen(eTray tray) {}
    virtual void OnScreenTrayClosed(eTray tray) {}

protected:
    Ref<Image> _trayBkg; // the darkness behind open trays

private:
    struct Tray {
        eTray type;
        Ref<BaseModule> module;
        Ref<Object> object;
        TrayOptions options;
    };
    const Tray* Find(eTray type) const;
    float FadedAlpha() const;
    void FreezeBehind(eTray opened, eTray before); // on TVs: only the open tray can have the focus
    void DarkenBehind(const Tray* opened);
    void Move(const Tray& tray, bool isOpen, bool isClosing, std::vector<Tween>& tweens);

    std::vector<Tray> _trays; // in the order in which they were added
    eTray _currentTray = eTray::none;
    int _depthFade = 0; // place of the lowest tray among its siblings; 0: not known yet
    Tween _lastTweenDoFade;
    Ref<Image> _lastTweenImage;
    std::vector<Tween> _tweenTraysOpen, _tweenTraysClose;
};

template <> inline constexpr auto EnumNames<BaseTray::eTray> = NamesInOrder<BaseTray::eTray>({
    "none",
    "gameStatus",
    "gameSettings",
    "gameCards",
    "gameAttackTray",
    "gameAnnouncement",
    "gamePause",
    "battleLog",
    "gameChatProfile",
    "mapSettings",
    "endFriends",
    "endAIBattleResults",
    "createProfileLogin",
    "multiplayerFriendsFindGame",
    "multiplayerFriendsFriendManager",
    "multiplayerFriendsLobbyFriendManager",
    "multiplayerFriendsAddFriends",
    "multiplayerFriendsInviteFriend",
    "settingsAddPassword",
    "settingsChangePassword",
    "settingsRedeemCode",
    "settingsReportBug",
    "multiplayerGamesFilter",
    "accountForgotPassword",
    "accountResetPassword",
    "accountEnterPassword",
    "accountEnterEmail",
    "accountVerification",
    "accountUpdateDetails",
    "accountComplete",
});
