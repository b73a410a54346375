#pragma once
#include "map/MapScreen.h"
#include "match/MatchHost.h"
#include "ui/screens/BaseScreen.h"

class GameAction;
class GameAIAssistant;
class GameAnnouncement;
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
class GameInput;
class GameMap;
class GamePause;
class GameSettings;
class GameStatus;
class GameTimer;
class GameTutorial;
class GameUnits;
class MapTerritoryInfo;
class Sprite;

// The screen of a running match. It owns all that is seen during one and refreshes it after every change.
class GameScreen final : public BaseScreen, public MatchScreen {
public:
    GameScreen();
    ~GameScreen();

    // The parts, each with a class of its own in this folder or in map/. One that isn't built yet is none.
    GameInput* Input() const;
    GameCamera* Camera() const;
    GameUnits* Units() const;
    GameMap* Map() const;
    GameCards* Cards() const;
    GameAction* Action() const;
    GameChatSidebar* ChatSidebar() const;
    GameSettings* Settings() const;
    GameStatus* Status() const;
    GameAnnouncement* Announcement() const;
    GameAttackTray* AttackTray() const;
    GameAttackPlayers* AttackPlayers() const;
    GameAttackDice* AttackDices() const;
    GameTutorial* Tutorial() const;
    GameCover* Cover() const;
    GamePause* Pause() const;
    GameTimer* Timer() const;
    GameHeader* Header() const;
    GameFooter* Footer() const;
    GameAIAssistant* AIAssistant() const;
    GameHelp* Help() const;

    void CloseAllTrays(const BaseModule& opening); // what must not stay open beside it
    void ForceCloseAllUI();
    void CloseAllAttackUI();
    Sprite* GetTerritorySprite(const MapTerritoryInfo& territory); // its picture, or none

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void OnBackKeyPressed() override;
    void OnHelpPressed() override;
    bool IsNeverFrozen(const Selectable& control) const override;
    Selectable* FocusInsteadOf(const Object& gone) const override;
    void Step() override;
    void AfterLate() override;
    void Paused(bool paused) override;
    void Quitting() override;
};
