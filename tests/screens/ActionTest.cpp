/*
 * Checks that a fortification by an AI player is drawn as arrows along its route.
 */
#include "MatchScreenFixture.h"
#include "map/BoardModules.h"
#include "map/GameMap.h"
#include "match/MatchHost.h"
#include "match/host/MatchMapFeedback.h"
#include <algorithm>

TEST_F(MatchScreenFixture, TroopsOfAnAIPlayerAreShownOnTheirWay)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    Player& rival = *GameManager::players[1];
    // The first player gets the whole map before the rival gets three lands in a row. The route
    // Alaska, Alberta, Ontario has two steps, hence two active arrows.
    for (Territory* land : MapManager::Map()->Territories()) land->SetPlayer(GameManager::players[0]);
    for (const char* name : {"Alaska", "Alberta", "Ontario"}) MapManager::GetCountry(name)->SetPlayer(&rival);
    GameManager::game()->SetPlayer(&rival, false);
    MatchHost::MapFeedback().ShowArrowsFortify(*MapManager::GetCountry("Alaska"), *MapManager::GetCountry("Ontario"),
                                               true);
    EXPECT_EQ(
        std::ranges::count_if(BoardModules::map->ArrowsSyncedFlat(), [](const auto& one) { return one->isActive(); }),
        2);
}
