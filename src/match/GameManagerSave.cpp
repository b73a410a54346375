// How a match is kept as a text, and goes on from one.
#include "core/settings/CachedPrefs.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "engine/base/Clock.h"
#include "engine/base/Json.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSession.h"
#include "match/host/MatchTroopTray.h"
#include "match/state/GameState.h"

bool GameManager::LoadGameState(std::string_view data, eGameStateType type, bool reorganisePlayers)
{
    const std::string text(data); // it may be the stored one
    ClearGame();
    SetSeats({});
    if (MatchHost::Relay().IsConnected()) MatchHost::Relay().Disconnect();
    if (Config::SetupIsOnline()) Config::SetSetupGameType(eGameSetupType::localSingle); // nobody else takes part
    // The former match and its seats are gone by now, so a refused text leaves none. After success
    // the code below uses game() and the map without a check, so Validate has to have built both.
    if (!GameState::Validate(text)) return false;

    gameStateType = type;
    game()->timeStarted = Clock::Game();
    MatchHost::MapFeedback().ClearInput();
    MatchHost::Screen().Open();
    ResetGameAchievements();
    SetIsPaused(false);
    MapManager::Map()->SetRegionOverlay(true);
    MapManager::Map()->SetRegionOverlay(false);
    InitializeMode();
    // A scenario skips this, because TakeScenarioSeat picks the seat of this device afterwards.
    if (type != eGameStateType::Scenario) {
        RefillProfile();
        MatchHost::Session().ReConnected();
    }
    // Comes after RefillProfile, as it looks for the seat of this device.
    if (reorganisePlayers) ReorganisePlayers();
    return true;
}

// A match text holds names without the signs that it needs itself.
void GameManager::RefillProfile()
{
    const MatchAccount& account = MatchHost::Account();
    const std::string name = GameState::WithoutSeparators(account.DisplayName());
    for (Player* player : players) {
        if (player->isAi()) continue;
        // The name decides only for a seat without a user id. It is compared in its reduced form,
        // since that is how the text holds it.
        bool isOwn = player->userId ? player->userId == account.UserID() : player->Name() == name;
        if (isOwn) player->SetupHuman(true);
    }
}

void GameManager::ParseGameStatusProgress(const Json& item)
{
    const Json& data = item["gameData"];
    auto text = [](const Json& list, std::size_t place, std::size_t least) {
        // A list shorter than expected counts as missing altogether: an update with one entry
        // instead of two leaves both the players and the selection empty. A value that isn't a
        // string also becomes empty.
        const Json::List& texts = list.Items();
        return texts.size() < least ? std::string() : texts[place].To<std::string>().value_or(std::string());
    };
    gameStatePlayers = text(data["update"], 0, 2);
    gameStateSelection = text(data["update"], 1, 2);
    gameStateSetup = text(data["setup"], 0, 1);
}

void GameManager::SaveGameState()
{
    if (!game() || hasEnded || !MatchHost::Screen().IsCurrent()) return;
    // A question that comes after the pause waits on, however often the machine sleeps.
    if (!MatchHost::Screen().PausedPlayer()) MatchHost::TroopTray().ForceClose();
    std::string text = GameState::complete();
    if (GameState::IsReadable(text)) Settings::SetOfflineGameSaveState(text); // else the former one is worth more
}

void GameManager::SaveOffline()
{
    if (Config::SetupIsOnline()) return;
    SaveGameState();
    // Runs even when SaveGameState kept the former text, so other changed preferences reach the
    // disk as well.
    CachedPrefs::Save();
}

void GameManager::ClearGameState()
{
    for (const char* key : {"offlineGameSaveState", "offlineGameKey"}) CachedPrefs::Delete(key);
}
