/*
 * Draws lots for a match: whether the player sets it up, whether it is a scenario, and otherwise
 * its options and seats. LeaveChoice and StartScenario return false when the lot falls against
 * them, and the caller goes on. SetOptions belongs before Seats, which reads the mode, and before
 * SkipRounds, which reads isAutoSetup and changes a match that has begun. The --devices option
 * narrows several draws, and isWhole keeps matches at their beginning.
 */
#include "app/random/DrawnMatch.h"
#include "app/OptionNames.h"
#include "core/settings/Settings.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/base/CommandLine.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "match/modes/GameModes.h"
#include "match/turns/GameControlCards.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
bool IsBetweenDevices()
{
    return CommandLine::Has("--devices");
}

// Half of them are the tutorial, where the most can go wrong.
const DScenario& DrawScenario()
{
    const auto shown = GameData::scenario().FindAll([](const DScenario& one) { return one.IsVisible(); });
    // GetInt(2) gives 0 or 1, and only 0 leads straight to the tutorial. With isWhole set, that
    // draw is passed over.
    return *(DrawnMatch::isWhole || ZorvRandom::GetInt(2) ? ZorvRandom::GetElement(shown)
                                                          : GameData::scenario().scenario_tutorial());
}
} // namespace

bool DrawnMatch::IsWanted()
{
    return CommandLine::Has("--any-match");
}

bool DrawnMatch::LeaveChoice(eGameSetupType type)
{
    // Of 0 to 3 only 0 goes on, so one call in four leaves the choice to the player.
    if (ZorvRandom::GetInt(4) > 0) return false;
    if (type == eGameSetupType::localSingle && ZorvRandom::GetInt(2)) { // the list of maps opens at a scenario
        Settings::SetHasSeenTryOfflineFirstMessage(true);
        Settings::SetLastGamePlayed(DrawScenario().uid);
    }
    return true;
}

bool DrawnMatch::StartScenario(eGameSetupType type)
{
    // Drawn once and kept while the program runs: 20 in four cases of five, else 80. isWhole must
    // be set before the first call, as later changes have no effect here.
    static const int percent = isWhole ? 10 : ZorvRandom::GetInt(5) ? 20 : 80; // some players like them best
    if (type != eGameSetupType::localSingle || ZorvRandom::GetInt(100) >= percent) return false;
    GameManager::Init();
    const DScenario& scenario = DrawScenario();
    // The scenario is a row of GameData and not a local copy, so start may still refer to it after
    // this method has returned.
    const auto start = [&scenario] {
        GameManager::StartScenario(&scenario);
        if (!scenario.IsTutorial()) SkipRounds();
    };
    GameManager::Create(eGameSetupType::localScenario, start, {});
    return true;
}

void DrawnMatch::SetOptions()
{
    const auto drawn = [](const auto& values) { return ZorvRandom::GetElement(values); };
    const auto isOn = [] { return ZorvRandom::GetInt(2) == 1; };
    MapManager::SetMap(GameData::map().Item(drawn(OptionNames::Maps())));
    // The upper bound is left out of the draw, so the 1 is needed for lastPlayedMode itself to
    // come up.
    GameManager::gameMode = eGameMode(ZorvRandom::GetInt(int(lastPlayedMode) + 1));
    GameManager::turnTime = drawn(EnumUtil::GetValues<eTurnTime>());
    GameManager::maxTroops = drawn(EnumUtil::GetValues<eMaxTroops>());
    GameManager::diceRolls = drawn(EnumUtil::GetValues<eDiceRoll>());
    GameManager::portals = drawn(EnumUtil::GetValues<ePortals>());
    for (bool* option : {&GameManager::isFogOfWar, &GameManager::isBlockers, &GameManager::isFortifyOnce,
                         &GameManager::isFixedCardValues})
        *option = isOn();
    // No screen offers it, and what is placed there in secret stays on its device.
    if (IsBetweenDevices() && GameManager::gameMode == eGameMode::Speedy)
        GameManager::gameMode = eGameMode::WorldDomination;
    // Must follow the loop above, which may have drawn false for it.
    if (MapManager::MapData() == GameData::map().frozenClassic()) GameManager::isBlockers = true; // its ice
    GameManager::isAutoSetup = ZorvRandom::GetInt(5) > 0; // choosing land takes long
}

// One person, two to six at one device or one at each device, and AI players beside them.
std::string DrawnMatch::Seats(eGameSetupType type)
{
    const int persons = IsBetweenDevices()                   ? std::stoi(CommandLine::After("--devices"))
                        : type == eGameSetupType::localGroup ? 2 + ZorvRandom::GetInt(5)
                                                             : 1;
    // The zombie mode needs three seats even for a single person.
    const int fewest = std::max(persons, GameManager::gameMode == eGameMode::ZombieApocalypse ? 3 : 2);
    const int most = IsBetweenDevices() ? std::min(fewest + 1, 6) : 6; // matches between devices are short
    // Four persons at one device give 4 to 6 seats; two devices give 2 or 3, or 3 or 4 with
    // zombies.
    const int seats = fewest + ZorvRandom::GetInt(most + 1 - fewest);
    std::string text = "person";
    // Starts at 1, as the first seat is already written. Persons come first: two of them in four
    // seats give "person,person" and then two drawn difficulties.
    for (int i = 1; i < seats; ++i)
        text += fmt::format(
            ",{}",
            i < persons ? "person" : EnumUtil::ToString(ZorvRandom::GetElement(EnumUtil::GetValues<eAIDifficulty>())));
    return text;
}

void DrawnMatch::SkipRounds()
{
    if (isWhole || !GameManager::isAutoSetup || !(IsBetweenDevices() || ZorvRandom::GetInt(2))) return;
    constexpr int mostCards = 4, mostUnits = 12;
    // More may have won already. Between devices the others keep little more than the last land.
    const float mostLand = IsBetweenDevices() && GameManager::gameMode != eGameMode::RapidPercentage ? 0.9f : 0.6f;
    const auto& players = GameManager::players;
    // In two cases of three the first person leads, otherwise whoever sits last, who may be an AI
    // player.
    Player* leader = ZorvRandom::GetInt(3) ? *std::ranges::find(players, false, &Player::isAi) : players.back();
    for (Player* player : players)
        for (int i = ZorvRandom::GetInt(mostCards + 1); i > 0 && !player->IsHorde(); --i)
            if (const auto card = GameManager::game()->cards().CardsPool().Draw()) player->cards.push_back(*card);
    for (Territory* land : MapManager::Map()->Territories()) {
        const Player* owner = land->Player();
        if (!owner || owner->IsHorde()) continue;
        // The owner's last land is spared, so nobody drops out here. The leader's share is asked
        // anew for each land, and the handing over stops once it reaches mostLand.
        if (owner->CountriesOwnCount() > 1 && leader->countriesOwnPercentage() < mostLand) land->SetPlayer(leader);
        // Follows the change of owner, so lands just won are strengthened too. The draw is 0 to
        // 11, before Fitting.
        if (land->Player() == leader) land->SetUnits(land->Units() + land->Fitting(ZorvRandom::GetInt(mostUnits)));
    }
}
