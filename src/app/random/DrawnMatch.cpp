#include "app/random/DrawnMatch.h"
#include "app/Names.h"
#include "core/settings/Settings.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/base/CommandLine.h"
#include "match/board/MapManager.h"
#include "match/turns/GameControlCards.h"
#include <algorithm>
#include <fmt/format.h>

bool DrawnMatch::IsSetUpByPlayer(eGameSetupType type)
{
    if (ZorvRandom::GetInt(4)) return false;
    if (type == eGameSetupType::localSingle && ZorvRandom::GetInt(2)) { // the list of maps opens there
        Settings::SetHasSeenTryOfflineFirstMessage(true);
        Settings::SetLastGamePlayed(DrawScenario().uid);
    }
    return true;
}

bool DrawnMatch::StartScenario(eGameSetupType type)
{
    static const int scenarios = isWhole ? 10 : ZorvRandom::GetInt(5) ? 20 : 80; // of a hundred matches
    if (type != eGameSetupType::localSingle || ZorvRandom::GetInt(100) >= scenarios) return false;
    GameManager::Init();
    const auto start = [&scenario = DrawScenario()] {
        GameManager::StartScenario(&scenario);
        if (!scenario.IsTutorial()) DealAsIfLate();
    };
    GameManager::Create(eGameSetupType::localScenario, start, {});
    return true;
}

// Half of them are the tutorial, where the most can go wrong.
const DScenario& DrawnMatch::DrawScenario()
{
    const auto shown = GameData::scenario().FindAll([](const DScenario& one) { return one.IsVisible(); });
    return *(isWhole || ZorvRandom::GetInt(2) ? ZorvRandom::GetElement(shown)
                                              : GameData::scenario().scenario_tutorial());
}

void DrawnMatch::DrawOptions()
{
    const auto drawn = [](const auto& values) { return ZorvRandom::GetElement(values); };
    const auto isOn = [] { return ZorvRandom::GetInt(2) == 1; };
    MapManager::SetMap(GameData::map().Item(drawn(Names::Maps())));
    GameManager::gameMode = eGameMode(ZorvRandom::GetInt(int(eGameMode::Speedy) + 1));
    GameManager::turnTime = drawn(EnumUtil::GetValues<eTurnTime>());
    GameManager::maxTroops = drawn(EnumUtil::GetValues<eMaxTroops>());
    GameManager::diceRolls = drawn(EnumUtil::GetValues<eDiceRoll>());
    GameManager::portals = drawn(EnumUtil::GetValues<ePortals>());
    for (bool* option : {&GameManager::isFogOfWar, &GameManager::isBlockers, &GameManager::isFortifyOnce,
                         &GameManager::isFixedCardValues})
        *option = isOn();
    if (MapManager::MapData() == GameData::map().frozenClassic()) GameManager::isBlockers = true; // its ice
    GameManager::isAutoSetup = ZorvRandom::GetInt(5) > 0; // choosing land takes long
}

// One person, two to six at one device or one at each device, and AI players beside them.
std::string DrawnMatch::DrawSeats(eGameSetupType type)
{
    const int persons = CommandLine::Has("--devices")        ? std::stoi(CommandLine::After("--devices"))
                        : type == eGameSetupType::localGroup ? 2 + ZorvRandom::GetInt(5)
                                                             : 1;
    const int fewest = std::max(persons, GameManager::gameMode == eGameMode::ZombieApocalypse ? 3 : 2);
    const int most = CommandLine::Has("--devices") ? std::min(fewest + 1, 6) : 6; // matches between devices are short
    const int seats = fewest + ZorvRandom::GetInt(most + 1 - fewest);
    std::string text = "person";
    for (int i = 1; i < seats; ++i)
        text += fmt::format(
            ",{}",
            i < persons ? "person" : EnumUtil::ToString(ZorvRandom::GetElement(EnumUtil::GetValues<eAIDifficulty>())));
    return text;
}

// As after many rounds, to where few come who press at random: one player is about to win, and all have cards.
void DrawnMatch::DealAsIfLate()
{
    const bool isBetweenDevices = CommandLine::Has("--devices");
    if (isWhole || !GameManager::isAutoSetup || (!isBetweenDevices && ZorvRandom::GetInt(2) == 0)) return;
    constexpr int mostCards = 4, mostUnits = 12;
    // More may have won already. Between devices the others keep little more than the last land.
    const float mostLand = isBetweenDevices && GameManager::gameMode != eGameMode::RapidPercentage ? 0.9f : 0.65f;
    const auto& players = GameManager::players;
    Player* leader = ZorvRandom::GetInt(3) ? *std::ranges::find(players, false, &Player::isAi) : players.back();
    for (Player* player : players)
        for (int i = ZorvRandom::GetInt(mostCards + 1); i > 0 && !player->IsHorde(); --i)
            if (const auto card = GameManager::game()->cards().CardsPool().Draw()) player->cards.push_back(*card);
    for (Territory* land : MapManager::Map()->Territories()) {
        const Player* owner = land->Player();
        if (!owner || owner->IsHorde()) continue;
        if (owner->CountriesOwnCount() > 1 && leader->countriesOwnPercentage() < mostLand) land->SetPlayer(leader);
        if (land->Player() == leader) land->SetUnits(land->Units() + land->Fitting(ZorvRandom::GetInt(mostUnits)));
    }
}
