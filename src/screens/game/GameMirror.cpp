/*
 * Replays on this device what arrives from another one. Listen registers one handler per message
 * on the shared network behaviour, and the handlers outlive a single match, so they ask IsWatching
 * before they touch the map or the screen. Ids, names and colours arrive as numbers or text and
 * are turned into territories and colours here. The actions are then called with false as the
 * master flag, the opposite of what GameMapFeedback passes.
 */
#include "screens/game/GameMirror.h"
#include "core/values/EnumUtil.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "core/values/ToolsColor.h"
#include "engine/scene/Tween.h"
#include "match/board/MapManager.h"
#include "network/room/Network.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameScreen.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/hud/GameStatus.h"
#include "screens/game/hud/GameStatusDice.h"
#include <algorithm>

namespace {
bool IsWatching()
{
    // The map is part of the condition because the lookups below use it without a test of their
    // own. Call them only after this has returned true.
    return Network::IsGame() && Network::IsOnlineGame() && MapManager::Map();
}

Territory* FindTerritory(std::string_view id)
{
    return MapManager::Map()->GetTerritoryByID(IntUtil::ParseInt(StringUtil::Trim(id)));
}

// "Land, Other land"
std::vector<Territory*> ReadSelection(const std::string& names)
{
    std::vector<Territory*> selection;
    // Empty text means that nothing is selected. Returning here keeps an empty name from being
    // looked up.
    if (names.empty()) return selection;
    for (std::string_view name : StringUtil::SplitAt(names, ","))
        selection.push_back(MapManager::GetCountry(StringUtil::Trim(name)));
    return selection;
}

// "3,4 | 4,7": an arrow from the first to the second of each pair.
std::vector<GameMapArrow::Pair> ReadArrows(const std::string& groups)
{
    std::vector<GameMapArrow::Pair> arrows;
    if (groups.empty()) return arrows;
    for (std::string_view group : StringUtil::SplitAt(groups, "|")) {
        const auto ids = StringUtil::SplitAt(group, ",");
        // Only a group of exactly two ids makes an arrow. "3,4" runs from 3 to 4, while "5" alone
        // leaves the target null and is skipped, as is a pair with an unknown territory.
        Territory *from = FindTerritory(ids.front()), *to = ids.size() == 2 ? FindTerritory(ids.back()) : nullptr;
        if (from && to) arrows.emplace_back(from, to);
    }
    return arrows;
}

// All that are named, also those without an arrow.
void SetActiveCountries(const std::string& groups)
{
    // This list is shared by the whole program, so it is emptied and refilled, not added to.
    std::vector<Territory*>& active = Territory::activeCountries;
    active.clear();
    const std::string ids = StringUtil::Replace(groups, "|", ","); // the pieces look into it
    for (std::string_view id : StringUtil::SplitAt(ids, ",")) {
        int number = 0;
        Territory* territory = IntUtil::TryParseInt(id, number) ? MapManager::Map()->GetTerritoryByID(number) : nullptr;
        // Ends and starts of joined arrows appear twice but are entered once. "3,4|4,7|9" becomes
        // "3,4,4,7,9" and leaves 3, 4, 7 and 9 in the list, although only two arrows are drawn.
        // Pieces that are no number or name no territory are dropped.
        if (territory && std::ranges::find(active, territory) == active.end()) active.push_back(territory);
    }
}

void ShowArrows(GameAction& action, bool isFlat, const std::string& groups, Tween& coming)
{
    constexpr double onTheWay = 0.15;
    coming.Kill(); // the player has chosen anew
    SetActiveCountries(groups);
    // Clearing isn't delayed: no arrows are shown from this moment on.
    if (groups.empty()) return action.TriggerArrows(false, isFlat, {});
    // The active countries are already set, and only the drawing waits. The arrows are read now
    // and kept in the closure, because the text of the message may be gone when the delay is over.
    coming = Delay(action, onTheWay, [&action, isFlat, arrows = ReadArrows(groups)] {
        // The match can end during the delay, so the question is asked again.
        if (IsWatching()) action.TriggerArrows(false, isFlat, arrows);
    });
}
} // namespace

void GameMirror::Listen(GameScreen& screen)
{
    NetworkBehaviour& common = Network::Common();
    GameAction& action = *screen.Action();
    // Common guard for messages that name a territory by its id: outside a running online match,
    // or with an unknown id, show isn't called.
    auto onLand = [](int id, auto show) {
        Territory* territory = IsWatching() ? MapManager::Map()->GetTerritoryByID(id) : nullptr;
        if (territory) show(*territory);
    };
    common.Receive("RPC_TriggerExplosion", [&action](const glm::vec3& pos, const std::string& color, bool isBig) {
        if (IsWatching()) action.TriggerExplosion(false, pos, ToolsColor::HexToColor_24bit(color), isBig);
    });
    common.Receive("RPC_TriggerExplosionOnCountry", [&action, onLand](int id, const std::string& color, bool isBig) {
        onLand(id, [&](Territory& territory) {
            action.TriggerExplosionOnCountry(false, territory, ToolsColor::HexToColor_24bit(color), isBig);
        });
    });
    common.Receive("RPC_TriggerLabel",
                   [&action](const glm::vec3& pos, const std::string& copy, const std::string& color) {
                       if (IsWatching()) action.TriggerLabel(false, pos, copy, ToolsColor::HexToColor_24bit(color));
                   });
    common.Receive("RPC_TriggerLabelOnCountry",
                   [&action, onLand](int id, const std::string& copy, const std::string& color) {
                       onLand(id, [&](Territory& territory) {
                           action.TriggerLabelOnCountry(false, territory, copy, ToolsColor::HexToColor_24bit(color));
                       });
                   });
    // One delayed drawing shared by the selection and the arrow handlers. Shared ownership keeps
    // it alive after Listen has returned.
    auto arrows = std::make_shared<Tween>();
    common.Receive("RPC_TriggerSelection", [&action, arrows](const std::string& names) {
        // An empty selection also calls off arrows still waiting for their delay, which would
        // otherwise appear after everything was cleared. This happens even when no match is
        // running.
        if (names.empty()) arrows->Kill();
        if (IsWatching()) action.TriggerSelection(false, ReadSelection(names));
    });
    common.Receive("RPC_TriggerArrows", [&action, arrows](bool isFlat, const std::string& groups) {
        if (IsWatching()) ShowArrows(action, isFlat, groups, *arrows);
    });
    common.Receive("RPC_PlayCharacterAnim", [&screen](int index, const std::string& type) {
        using Reaction = GameAttackPlayers::Reaction;
        Reaction reaction{};
        // A reaction name that can't be read plays nothing, instead of falling back to the first
        // value.
        if (IsWatching() && EnumUtil::TryParse(type, reaction))
            screen.AttackPlayers()->PlayCharacter(Network::GetPlayer(index), reaction, false);
    });
    common.Receive("RPC_UpdateGameStatusTray", [&screen](int count, bool isBlitz, bool isAttacking) {
        using enum Image3D::Camera3DSetting;
        // The number comes from another device, so it is forced into the range the dice display
        // can hold: 0 becomes 1, and anything above DiceGroup::most becomes that limit.
        if (IsWatching())
            screen.Status()->GameStatusDice()->SetDiceCount(std::clamp(count, 1, DiceGroup::most), isBlitz,
                                                            isAttacking ? GameStatusDice : StandardDice);
    });
}
