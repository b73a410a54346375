#pragma once
#include "match/players/Player.h"
#include "screens/game/GameModule.h"
#include <array>

class GamePauseCard;
class HoverButton;
class Label;

// The match stands still: who leads, and the ways on, back home or to another match of the same players.
class GamePause final : public GameModule {
public:
    void SetPause(Player* player, bool isPaused); // who did it; a second time nothing changes
    void OnClickResume();
    Ref<Player> pausedPlayer;

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;
    void OnOpenTray() override;
    void OnCloseTray() override;
    void CloseTray() override;
    void RectChanged() override;

private:
    void ShowWhoPaused(Player* player);
    void OnClickHome();
    void OnClickReplay();
    void StartAgain();
    void Replay();
    void MoveGuide(bool isBack);

    std::array<Ref<GamePauseCard>, 6> _pauseCards;
    Ref<HoverButton> _playButton, _homeButton, _replayButton;
    Ref<Rectangle> _glow;
    Ref<Label> _pausedTitle;
    bool _isReplayingGame = false;
};
