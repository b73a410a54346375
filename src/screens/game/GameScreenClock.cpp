// The clock of a match: who has played how long, and turns whose time is up.
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchRelay.h"
#include "screens/game/GameScreen.h"
#include <cmath>
#include <fmt/format.h>

// Adds up the time played by each player and spent on the turn, and moves the match on when a
// turn's time has run out. Both checks need a match to exist and do nothing while no player is on
// turn. A device ends the turn at once for its own player or for a bot it is in charge of; for a
// remote player the host steps in after a grace period.
void GameScreen::CheckTimeStats()
{
    Player* onTurn = GameManager::game()->player();
    if (!onTurn) return;
    const float delta = float(Clock::GameDelta());
    GameManager::SequenceGameTime += delta;
    for (Player* player : GameManager::players) {
        const bool isPlaying =
            !Config::SetupIsOnline() || player->isAi() || (player->isOnline() && !player->HasAutomatedAI());
        // Offline everybody counts. Online an AI player counts too, but a person only while
        // connected and not played by a bot.
        if (isPlaying) player->statsTimePlayed += delta;
    }
    onTurn->statsTurnTimeElapsed += delta;
}

void GameScreen::CheckTurnTime()
{
    constexpr double warningAt = 4, grace = 3; // seconds
    GameControl& game = *GameManager::game();
    if (!game.player() || GameManager::hasEnded) return;
    const double timeLeft = game.timeLeft();
    if (timeLeft > 0) {
        // Rounding makes 4.4 seconds due and 4.5 not yet. The flag falls back once more time is
        // left, so the next turn can sound again.
        const bool isDue = std::round(timeLeft) <= warningAt;
        if (isDue && !_hasStartedTurnCountdown) GameData::audio().sfx_GameTimeWarning()->Play();
        _hasStartedTurnCountdown = isDue;
        return;
    }
    if (GameManager::IsGameOver()) return;
    MatchRelay& relay = MatchHost::Relay();
    const bool isDevice = game.player()->isDevice();
    const bool hasBotAuthority = game.player()->isAi() && (relay.IsHost() || !relay.IsJoined());
    if (isDevice || hasBotAuthority) {
        Log::Info(fmt::format("Time is up | isDevice: {} | hasBotAuthority: {} | timeLeft: {}", isDevice,
                              hasBotAuthority, timeLeft));
        game.ForceNext();
    } else if (relay.IsHost() && relay.IsJoined() && timeLeft <= -grace) {
        // The wait may outlast the turn, so player and grace are checked anew; otherwise ForceNext
        // could cut short the turn of whoever came next.
        relay.WhenUpToDate([late = Ref(*game.player())] {
            GameControl* now = GameManager::game();
            if (!now || !late || now->player() != late || now->timeLeft() > -grace) return;
            if (GameManager::hasEnded || GameManager::IsGameOver()) return;
            Log::Info("Time is up | Forcing next as host");
            now->ForceNext();
        });
    }
}
