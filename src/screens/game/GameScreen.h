#pragma once
#include "map/TerritorySheet.h"
#include "match/host/MatchScreen.h"
#include "ui/screens/BaseModule.h"
#include "ui/screens/BaseScreen.h"
#include <memory>

class GameAction;
class GameAIAssistant;
class GameAnnouncement;
class GameAnnouncements;
class GameAttackDice;
class GameAttackPlayers;
class GameAttackTray;
class GameCamera;
class GameCards;
class GameChatPrivate;
class GameChatProfile;
class GameChatPublic;
class GameChatSidebar;
class GameCover;
class GameDebug;
class GameFooter;
class GameHeader;
class GameHelp;
class GameHost;
class GameInput;
class GameMap;
class GameMapScreen;
class GamePause;
class GameReconnection;
class GameReport;
class MatchStatus;
struct RelayMember;
class GameSettings;
class GameStatus;
class GameTimer;
class GameTutorial;
class GameUnits;

// The screen of a running match. It owns all that is seen during one and refreshes it after every change.
class GameScreen final : public BaseScreen, public MatchScreen {
public:
    GameScreen();
    ~GameScreen() override;

    // The parts, each with a class and a layout of its own. Whoever calls one needs its header.
    GameInput* Input() const { return _input.Get(); }
    GameCamera* Camera() const { return _camera.Get(); }
    GameUnits* Units() const { return _units.Get(); }
    GameMap* Map() const { return _map.Get(); }
    GameCards* Cards() const { return _cards.Get(); }
    GameAction* Action() const { return _action.Get(); }
    GameChatSidebar* ChatSidebar() const { return _chatSidebar.Get(); }
    GameChatPublic* ChatPublic() const { return _chatPublic.Get(); }
    GameChatPrivate* ChatPrivate() const { return _chatPrivate.Get(); }
    GameChatProfile* ChatProfile() const { return _chatProfile.Get(); }
    GameReport* Report() const { return _report.Get(); }
    GameSettings* Settings() const { return _settings.Get(); }
    GameStatus* Status() const { return _status.Get(); }
    GameAnnouncement* Announcement() const { return _announcement.Get(); }
    GameAttackTray* AttackTray() const { return _attackTray.Get(); }
    GameAttackPlayers* AttackPlayers() const { return _attackPlayers.Get(); }
    GameAttackDice* AttackDices() const { return _attackDices.Get(); }
    GameTutorial* Tutorial() const { return _tutorial.Get(); }
    GameCover* Cover() const { return _cover.Get(); }
    GamePause* Pause() const { return _pause.Get(); }
    GameTimer* Timer() const { return _timer.Get(); }
    GameHeader* Header() const { return _header.Get(); }
    GameFooter* Footer() const { return _footer.Get(); }
    GameAIAssistant* AIAssistant() const { return _aiAssistant.Get(); }
    GameReconnection* Reconnection() const { return _reconnection.get(); }

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    bool IgnoresBackKey() const override;
    void OnBackKeyPressed() override;
    bool IsReachable(const Object& element) const override;
    void UpdateRichPresence() override;
    void OnHelpPressed() override;
    void OnNextButtonPressed() override;
    bool IsNeverFrozen(const Selectable& control) const override;
    Selectable* FocusInsteadOf(const Object& gone) const override;
    void SetBackgroundButtonsVisible(bool visible) override;
    void Step() override;
    void AfterLate() override;
    bool ShowsHeaderButtons() const override;
    void Paused(bool isPaused) override; // the program
    void Quitting() override;
    void Reconnect_Succeeded() override;

    // By its path; other objects may stand between two names.
    Object* FindPart(std::string_view path) const;
    void CloseAllTrays(const BaseModule* opening); // what must not stay open beside that one
    static void SetupAgain();                      // the same match from its start: the same players, land dealt anew
    // The territory's picture, in white, or none.
    Sprite* GetTerritorySprite(const MapTerritoryInfo& territory);

    // As the rules see it.
    bool Refresh() override;
    bool IsCurrent() const override { return IsCurrentState(); }
    bool InGameScreen() const override;
    void Open() override;
    void OpenHome() override;
    std::string StateName() const override;
    void OpenCardsTray(double delay) override;
    void ClearCardSelection() override;
    void CloseReport() override;
    void CloseForTimeOut() override;
    void CloseAttackUI() override;
    void HideTroopPieces() override;
    bool IsAttackerLeft() const override;
    void SetTurn(Player& player) override;
    void SetPlayerDefeated(Player& player) override;
    void SetupWinner(Player& player) override;
    void SetupLost(Player& player) override;
    void SetPause(Player& player, bool isPaused) override;
    Player* PausedPlayer() const override;
    void CloseForResults() override;
    void OpenInactivityWarning(double seconds) override;
    void CloseInactivityWarning() override;
    void ReturnFocus() override;

private:
    template <class T> void Build(Ref<T>& part, const char* layout);
    void BuildModules();
    void AddTrays();
    void InitializeGame();
    void InitializeOnlineGame();
    void OnGameStatus(const MatchStatus& status, int error);
    void OnPhotonPlayerLost(const RelayMember& member);
    void AskForOwner();
    void PauseMatch();
    void ClearSelection();
    void ShowArrows();
    bool CheckBattle(); // opens one between two selected territories; false when the turn is over
    void CheckSyncTimes();
    void CheckPlayerInactivity();
    void CountInactivity(Player& player);
    bool HideInactivityWarning(); // false when nothing was to be hidden
    void CheckTimeStats();
    void CheckTurnTime();

    Ref<GameInput> _input;
    Ref<GameCamera> _camera;
    Ref<GameUnits> _units;
    Ref<GameMap> _map;
    Ref<GameCards> _cards;
    Ref<GameAction> _action;
    Ref<GameChatSidebar> _chatSidebar;
    Ref<GameChatPublic> _chatPublic;
    Ref<GameChatPrivate> _chatPrivate;
    Ref<GameChatProfile> _chatProfile;
    Ref<GameReport> _report;
    Ref<GameSettings> _settings;
    Ref<GameStatus> _status;
    Ref<GameAnnouncement> _announcement;
    Ref<GameAttackTray> _attackTray;
    Ref<GameAttackPlayers> _attackPlayers;
    Ref<GameAttackDice> _attackDices;
    Ref<GameTutorial> _tutorial;
    Ref<GameCover> _cover;
    Ref<GamePause> _pause;
    Ref<GameTimer> _timer;
    Ref<GameHeader> _header;
    Ref<GameFooter> _footer;
    Ref<GameAIAssistant> _aiAssistant;
    Ref<GameDebug> _debug; // only in development builds

    bool _hasStartedTurnCountdown = false; // its sound has been heard in this turn
    double _timeLastSynced = 0;            // when the host last told the turn's time
    double _timeLastStoredGameTimeActive = 0;
    EventToken _pressed, _left;
    TerritorySheet _territorySheet; // of the map in play
    std::unique_ptr<GameMapScreen> _mapScreen;
    std::unique_ptr<GameHost> _host;
    std::unique_ptr<GameHelp> _help;
    std::unique_ptr<GameReconnection> _reconnection;
    std::unique_ptr<GameAnnouncements> _announcements;
    Tween _openCards;
};
