/*
 * Picks the land to press next by giving each highlighted, unselected land a worth for the current
 * mode and taking the highest. Worth builds on what is selected already, so an attack or a move
 * takes two calls with a press between them. IsResting makes all but one person hold back in most
 * turns, and null tells the caller to go to the next phase.
 */
#include "app/random/NextLand.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "map/GameInput.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "screens/game/GameScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <limits>

namespace {
// The search starts at never and takes only what is greater, so such land is not chosen even when
// nothing else is left.
constexpr int never = std::numeric_limits<int>::min(), much = 10000;

// Land without enemies yields much, which makes its surplus negative and rules it out as a start
// for attacks.
int FewestDefenders(const Territory& land)
{
    int fewest = much;
    for (const Territory* enemy : land.Enemies()) fewest = std::min(fewest, enemy->Units());
    return fewest;
}

// Of several persons the first is to win: where all are as good, no match would end. Between devices matches begin
// late, and the strongest is about to.
bool IsResting(const GameControl& game)
{
    // On one device everybody with land gets 1, and max_element returns the first of equals.
    // Online the full count decides.
    const auto prospects = [](const Player* one) {
        const int land = one->isAi() ? 0 : one->CountriesOwnCount();
        return Config::SetupIsOnline() ? land : std::min(land, 1);
    };
    const auto next = std::ranges::max_element(GameManager::players, {}, prospects);
    // With turnsPassed at 3 nobody rests, at 4 and 5 the others do. Without a person who owns land
    // nobody rests either.
    return next != GameManager::players.end() && prospects(*next) && *next != game.player() && game.turnsPassed % 3;
}
} // namespace

const Territory* NextLand::Find()
{
    const GameControl* game = GameManager::game();
    using enum GameControl::eMode;
    const bool isResting = IsResting(*game);
    if (isResting && (game->mode() == combat || game->mode() == fortify)) return nullptr;
    const GameInput& input = *UIManager::game()->Input();
    const Territory* chosen = input.selectionCount() ? input.selectionLast() : nullptr;
    const Territory* best = nullptr;
    int most = never;
    for (const Territory* land : MapManager::Map()->Territories()) {
        if (!land->Highlighted() || land->Selected()) continue;
        const int worth = isResting ? -land->CountEnemies() : Worth(*land, *game->player(), chosen);
        if (worth > most) most = worth, best = land;
    }
    // By remote only enemies can be reached from chosen land: it is left first.
    const bool isElsewhere = best && chosen && game->mode() == combat && best->Player() == game->player();
    return isElsewhere && Platform::isTvOS() ? chosen : best;
}

int NextLand::Worth(const Territory& land, const Player& player, const Territory* chosen)
{
    using enum GameControl::eMode;
    const bool isOwn = land.Player() == &player, isFront = land.CountEnemies() > 0;
    switch (GameManager::game()->mode()) {
    case claim: // beside what is owned already
        return isOwn ? (isFront ? land.Units() : never) : int(land.FortifyCountries(&player).size());
    case capitalSelect:
        return -land.CountEnemies();
    case deploy:
        return isFront ? land.Units() : -much;
    case combat: {
        // From 8 troops a land with 3 is worth 9997, above usual surpluses of own land, and weaker
        // enemies rank higher. 5 against 4 is refused, as two more are needed.
        if (!isOwn) return chosen && chosen->Units() > land.Units() + 1 ? much - land.Units() : never;
        // Own land with 6 troops beside a weakest enemy of 4 is worth 2; with 5 it is out.
        const int surplus = land.Units() - FewestDefenders(land);
        return surplus > 1 ? surplus : never;
    }
    case fortify:
        // The first press takes the largest army away from the front, the second sends it to the
        // strongest front.
        if (chosen) return isFront ? land.Units() : never;
        return isFront ? never : land.Units();
    }
    return never;
}
