/*
 * Copies match options between the static fields of GameManager and the stored Settings. Saving
 * and loading are not mirror images: saving writes only what applies to the kind of match being
 * set up, while loading fills in nearly everything. The set-up type in Config steers both, so it
 * must be set before either is called. AutoMatchGameSettings fills the same fields with constants
 * and leaves the stored values alone.
 */
#include "match/MatchSettings.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchRelay.h"

void MatchSettings::SaveGameSettings()
{
    eGameSetupType type = Config::setupGameType();
    bool isOnline = type == eGameSetupType::onlineHost, isFriends = type == eGameSetupType::friendsHost;
    bool isGroup = type == eGameSetupType::localGroup;
    // Other set-up types, such as joining someone else's match, must not overwrite the player's
    // own preferences.
    if (!isOnline && !isFriends && !isGroup && type != eGameSetupType::localSingle) return;

    Settings::SetGameMode(GameManager::gameMode);
    Settings::SetIsFortifyOnce(GameManager::isFortifyOnce);
    Settings::SetIsAutoSetup(GameManager::isAutoSetup);
    Settings::SetIsFixedCardValues(GameManager::isFixedCardValues);
    Settings::SetAIDifficulty(GameManager::botDifficulty);
    // Each of these kinds keeps its own turn time, so a change for friends leaves the online one
    // as it was. A single local match stores none, because loading always gives it Unlimited.
    if (isOnline) Settings::SetOnlineTurnTime(GameManager::turnTime);
    if (isFriends) Settings::SetFriendsTurnTime(GameManager::turnTime);
    if (isGroup) Settings::SetPassAndPlayTurnTime(GameManager::turnTime);
    Settings::SetIsFogOfWar(GameManager::isFogOfWar);
    const bool isIcy = MapManager::MapData() == GameData::map().frozenClassic();
    if (!isIcy) Settings::SetIsBlockers(GameManager::isBlockers); // there the map wants them, not the player
    // A local match leaves the stored alliance, ranked and rank limits untouched, so the next
    // online set-up finds them again.
    if (isOnline || isFriends) Settings::SetIsAlliance(GameManager::isAlliance);
    if (isOnline) {
        Settings::SetIsRanked(GameManager::isRanked);
        Settings::SetMinimumRank(GameManager::minimumRank);
        Settings::SetMaximumRank(GameManager::maximumRank);
    }
    Settings::SetDiceRolls(GameManager::diceRolls);
    Settings::SetMaxTroops(GameManager::maxTroops);
    Settings::SetPortals(GameManager::portals);
}

void MatchSettings::LoadGameSettings()
{
    GameManager::botDifficulty = Settings::AIDifficulty();
    GameManager::isAutoSetup = Settings::IsAutoSetup();
    GameManager::isFogOfWar = Settings::IsFogOfWar();
    GameManager::isBlockers = Settings::IsBlockers();
    GameManager::isFortifyOnce = Settings::IsFortifyOnce();
    GameManager::isFixedCardValues = Settings::IsFixedCardValues();
    // Must follow the same split by type as saving does, or one kind of match would start with the
    // turn time of another.
    switch (Config::setupGameType()) {
    case eGameSetupType::onlineHost:
        GameManager::turnTime = Settings::OnlineTurnTime();
        break;
    case eGameSetupType::friendsHost:
        GameManager::turnTime = Settings::FriendsTurnTime();
        break;
    case eGameSetupType::localSingle:
        GameManager::turnTime = eTurnTime::Unlimited;
        break;
    case eGameSetupType::localGroup:
        GameManager::turnTime = Settings::PassAndPlayTurnTime();
        break;
    // For other types turnTime keeps the value it had before the call.
    default:
        break;
    }
    GameManager::gameMode = Settings::GameMode();
    // Loaded whatever the set-up type, so in a local match these fields hold the values of the
    // last online or friends set-up that saved them.
    GameManager::minimumRank = Settings::MinimumRank();
    GameManager::maximumRank = Settings::MaximumRank();
    GameManager::isAlliance = Settings::IsAlliance();
    GameManager::isRanked = Settings::IsRanked();
    GameManager::diceRolls = Settings::DiceRolls();
    GameManager::maxTroops = Settings::MaxTroops();
    GameManager::portals = Settings::Portals();
}

void MatchSettings::AutoMatchGameSettings()
{
    GameManager::botDifficulty = AI::Difficulty::medium;
    GameManager::isAutoSetup = GameManager::isFortifyOnce = GameManager::isFixedCardValues = true;
    GameManager::isFogOfWar = GameManager::isBlockers = false;
    GameManager::turnTime = eTurnTime::Seconds120;
    GameManager::gameMode = eGameMode::WorldDomination;
    // The limits span the lowest to the highest rating. Both results are dereferenced at once, so
    // the rating data must be available before this call.
    GameManager::minimumRank = DPlayerRating::MinRating()->rankFilter;
    GameManager::maximumRank = DPlayerRating::MaxRating()->rankFilter;
    GameManager::isAlliance = GameManager::isRanked = true;
    GameManager::diceRolls = eDiceRoll::BalancedBlitz;
    GameManager::maxTroops = eMaxTroops::Unlimited;
    // The map is chosen here too; saving and loading do not touch gameData.
    GameManager::gameData = GameData::custom().custom_classic();
    GameManager::portals = ePortals::Off;
}

void MatchSettings::StoreLastOnlineGame()
{
    const MatchRelay& relay = MatchHost::Relay();
    // Needs both a joined room and a running game; otherwise the room stored earlier stays.
    if (relay.IsJoined() && GameManager::game()) Settings::StoreLastOnlineGame(relay.Room());
}

bool MatchSettings::isTutorialGame()
{
    const auto* scenario = GameManager::GetGameData<DScenario>();
    // Without scenario data the pointer is null and the answer is false.
    return scenario && scenario->IsTutorial();
}
