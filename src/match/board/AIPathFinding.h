#pragma once
#include "core/values/EnumUtil.h"
#include "match/board/AIPath.h"
#include <glm/glm.hpp>
#include <optional>
#include <span>
#include <vector>

class Player;

// Finds a chain of territories to one or several others. It goes by closeness and takes the first way that gets there,
// within some fifty territories; so there can be shorter ones. Own land is that of the player on turn.
class AIPathFinding {
public:
    enum class eMode {
        fortify = 0,          // over own land to the one target
        attackGoalSingle = 1, // over other land to the one target
        cross = 2,            // over other land through all targets
        any = 3,              // over all land to any of the targets
    };
    using Countries = std::span<Territory* const>;

    static std::optional<AIPath> SearchBest(eMode mode, Territory* source, Countries targets, Countries ignore = {});
    static std::vector<AIPath> SearchAll(eMode mode, Territory* source, Countries targets, Countries ignore = {});
    // Whether the path, so many steps beyond its source, may go on there.
    static bool IsAllowed(eMode mode, const Player* player, const Territory* country, int step);

    // The targets in groups that hang together, from one nearest group to the next.
    static std::vector<TerritoryList> GetLinkedClusters(const glm::vec3& posStart, Countries targets);
    static void AppendPath(std::vector<Territory*>& path, Countries pathAppend); // without those already there
};
