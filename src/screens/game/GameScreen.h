#pragma once
#include "map/TerritorySheet.h"
#include "match/MatchHost.h"
#include "ui/screens/BaseModule.h"
#include "ui/screens/BaseScreen.h"
#include <map>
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
class GameChatSidebar;
class GameCover;
class GameFooter;
class GameHeader;
class GameHelp;
class GameHost;
class GameInput;
class GameMap;
class GameMapScreen;
class GamePause;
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

    // The parts, each with a class and a layout of its own; none where there is no such layout. Whoever calls one needs
    // its header.
    template <class T = GameInput> T* Input() const { return Module<T>(); }
    template <class T = GameCamera> T* Camera() const { return Module<T>(); }
    template <class T = GameUnits> T* Units() const { return Module<T>(); }
    template <class T = GameMap> T* Map() const { return Module<T>(); }
    template <class T = GameCards> T* Cards() const { return Module<T>(); }
    template <class T = GameAction> T* Action() const { return Module<T>(); }
    template <class T = GameChatSidebar> T* ChatSidebar() const { return Module<T>(); }
    template <class T = GameSettings> T* Settings() const { return Module<T>(); }
    template <class T = GameStatus> T* Status() const { return Module<T>(); }
    template <class T = GameAnnouncement> T* Announcement() const { return Module<T>(); }
    template <class T = GameAttackTray> T* AttackTray() const { return Module<T>(); }
    template <class T = GameAttackPlayers> T* AttackPlayers() const { return Module<T>(); }
    template <class T = GameAttackDice> T* AttackDices() const { return Module<T>(); }
    template <class T = GameTutorial> T* Tutorial() const { return Module<T>(); }
    template <class T = GameCover> T* Cover() const { return Module<T>(); }
    template <class T = GamePause> T* Pause() const { return Module<T>(); }
    template <class T = GameTimer> T* Timer() const { return Module<T>(); }
    template <class T = GameHeader> T* Header() const { return Module<T>(); }
    template <class T = GameFooter> T* Footer() const { return Module<T>(); }
    template <class T = GameAIAssistant> T* AIAssistant() const { return Module<T>(); }

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    bool IgnoresBackKey() const override;
    void OnBackKeyPressed() override;
    void OnHelpPressed() override;
    void OnNextButtonPressed() override;
    bool IsNeverFrozen(const Selectable& control) const override;
    Selectable* FocusInsteadOf(const Object& gone) const override;
    void Step() override;
    void AfterLate() override;
    bool ShowsHeaderButtons() const override;
    void Paused(bool isPaused) override; // the program
    void Quitting() override;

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
    void CloseAllUI() override;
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

private:
    template <class T> T* Module() const
    {
        for (const Ref<BaseModule>& module : Modules())
            if (T* found = dynamic_cast<T*>(module.Get())) return found;
        return nullptr;
    }
    void BuildModules();
    void AddTrays();
    void InitializeGame();
    void InitializeOnlineGame();
    void AskForOwner();
    void PauseMatch();
    void ShowArrows();
    bool CheckBattle(); // opens one between two selected territories; false when the turn is over
    void CheckSyncTimes();
    void CheckPlayerInactivity();
    void CountInactivity(Player& player);
    void CheckTimeStats();
    void CheckTurnTime();

    bool _hasStartedTurnCountdown = false; // its sound has been heard in this turn
    double _timeLastSynced = 0;            // when the host last told the turn's time
    double _timeLastStoredGameTimeActive = 0;
    EventToken _pressed;
    TerritorySheet _territorySheet; // of the map in play
    std::unique_ptr<GameMapScreen> _mapScreen;
    std::unique_ptr<GameHost> _host;
    std::unique_ptr<GameHelp> _help;
    std::unique_ptr<GameAnnouncements> _announcements;
    Tween _openCards;
};
