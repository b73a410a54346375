/*
 * Finds a chain of linked territories from a source to its targets by a depth-first search that
 * tries the most promising neighbour first. SearchAll fills a Search and starts Visit, which calls
 * itself until the goal of the mode is met, the neighbours run out or the scan limit is passed.
 * The first path found ends the search, so it need not be the shortest. GetLinkedClusters works
 * apart from this: it groups targets that touch and puts the groups in a travelling order.
 */
#include "match/board/AIPathFinding.h"
#include "core/values/ArrayUtil.h"
#include "match/GameManager.h"
#include "match/board/Territory.h"
#include "match/turns/GameControl.h"
#include <algorithm>

namespace {
using eMode = AIPathFinding::eMode;
using Countries = AIPathFinding::Countries;

// Compared with >, so a 51st territory is still scanned; after that each visit returns at once and
// the result can be empty.
constexpr std::size_t mostScanned = 50;

float Distance(const Territory* a, const Territory* b)
{
    return glm::distance(a->StartPosition(), b->StartPosition());
}

struct Search {
    eMode mode;
    const Player* player;
    Countries targets, ignore;
    TerritoryList scanned;
    std::vector<AIPath> found;

    bool IsGoal(const TerritoryList& path) const
    {
        auto isOnPath = [&](const Territory* target) { return ArrayUtil::Contains(path, target); };
        switch (mode) {
        case eMode::fortify:
        case eMode::attackGoalSingle:
            // These modes need exactly one target; with none or several there is no goal and
            // nothing is found.
            return targets.size() == 1 && isOnPath(targets[0]);
        case eMode::cross:
            // With no targets this holds at once, and the path is the source alone.
            return std::ranges::all_of(targets, isOnPath);
        case eMode::any:
            return std::ranges::any_of(targets, isOnPath);
        }
        return false;
    }

    // The smaller, the sooner it is tried.
    float Weigh(const Territory* country, const TerritoryList& path) const
    {
        bool isTarget = ArrayUtil::Contains(targets, country);
        // Counts the links that are not targets already on the path: a target with four links, one
        // of them such a target, weighs 3. Targets with few ways on go first, before the path cuts
        // them off.
        if (mode == eMode::cross && isTarget)
            return float(std::ranges::count_if(country->Links(), [&](const Territory* link) {
                return !ArrayUtil::Contains(targets, link) || !ArrayUtil::Contains(path, link);
            }));
        float nearest = 0;
        for (const Territory* target : targets) {
            if (ArrayUtil::Contains(path, target)) continue;
            float distance = Distance(country, target);
            if (distance < nearest || nearest == 0) nearest = distance;
        }
        // Halving favours targets: one with a nearest distance of 6 weighs 3 and goes before
        // another territory at 4.
        return isTarget ? nearest / 2 : nearest;
    }

    bool IsExpanded(const Territory* country) const
    {
        if (mode == eMode::any) return true;
        // Fortifying moves through the player's own land, the two attacking modes through land
        // that is not the player's.
        return (country->Player() == player) == (mode == eMode::fortify);
    }

    void Visit(const TerritoryList& path)
    {
        // Once a path is found, the pending calls of the recursion unwind here and in the loop
        // below.
        if (scanned.size() > mostScanned || !found.empty()) return;
        if (IsGoal(path)) {
            found.emplace_back(path);
            return;
        }
        // Shared by all branches and never taken back, so no territory is entered twice, even by
        // another route. This bounds the work and rules out circles.
        scanned.push_back(path.back());

        struct Neighbour {
            float weight;
            Territory* country;
        };
        std::vector<Neighbour> neighbours;
        for (Territory* link : path.back()->Links())
            if (IsExpanded(link) && AIPathFinding::IsAllowed(mode, player, link, int(path.size()) - 1) &&
                !ArrayUtil::Contains(scanned, link) && !ArrayUtil::Contains(ignore, link))
                neighbours.push_back({Weigh(link, path), link});
        // Stable, so neighbours of equal weight keep the order of the links.
        std::ranges::stable_sort(neighbours, {}, &Neighbour::weight);
        for (const Neighbour& neighbour : neighbours) {
            if (!found.empty()) return;
            // A copy for each neighbour, so that a failed branch leaves nothing behind for the
            // next one.
            TerritoryList longer = path;
            longer.push_back(neighbour.country);
            Visit(longer);
        }
    }
};
} // namespace

std::vector<AIPath> AIPathFinding::SearchAll(eMode mode, Territory* source, Countries targets, Countries ignore)
{
    const GameControl* game = GameManager::game();
    Search search{mode, game ? game->player() : nullptr, targets, ignore};
    TerritoryList start;
    start.push_back(source);
    search.Visit(start);
    // Compressing keeps both ends, and in these modes the goal is the last territory. In cross
    // mode it could cut out targets the path has to pass through.
    if (!search.found.empty() && mode != eMode::cross) search.found.front().CompressPath();
    // The move is needed because a member of a local is not moved by itself on return. The vector
    // holds one path at most.
    return std::move(search.found);
}

std::optional<AIPath> AIPathFinding::SearchBest(eMode mode, Territory* source, Countries targets, Countries ignore)
{
    std::vector<AIPath> found = SearchAll(mode, source, targets, ignore);
    return found.empty() ? std::nullopt : std::optional(std::move(found.front()));
}

bool AIPathFinding::IsAllowed(eMode mode, const Player* player, const Territory* country, int step)
{
    switch (mode) {
    case eMode::fortify:
        return country->Player() == player;
    case eMode::attackGoalSingle:
        return country->Player() != player;
    case eMode::cross:
        // The step is 0 for neighbours of the source. Steps 0 and 1 accept land of any owner,
        // later ones only land that is not the player's.
        return step < 2 || country->Player() != player;
    case eMode::any:
        return true;
    }
    return false;
}

std::vector<TerritoryList> AIPathFinding::GetLinkedClusters(const glm::vec3& posStart, Countries targets)
{
    std::vector<TerritoryList> clusters;
    TerritoryList assigned;
    for (Territory* target : targets) {
        if (ArrayUtil::Contains(assigned, target)) continue;
        TerritoryList cluster;
        cluster.push_back(target);
        // The cluster grows while it is walked, so the loop uses an index: push_back may
        // invalidate iterators. Only links that are targets themselves join.
        for (std::size_t i = 0; i < cluster.size(); ++i)
            for (Territory* link : cluster[i]->Links())
                if (ArrayUtil::Contains(targets, link) && !ArrayUtil::Contains(cluster, link)) cluster.push_back(link);
        // Marks the whole group as done, so that its other members do not start a cluster again.
        AppendPath(assigned, cluster);
        clusters.push_back(std::move(cluster));
    }

    auto centre = [](const TerritoryList& cluster) {
        glm::vec3 sum(0);
        for (const Territory* country : cluster) sum += country->StartPosition();
        // A cluster holds at least the target it began with, so the size is not zero.
        return sum / float(cluster.size());
    };
    glm::vec3 position = posStart;
    // Picks the nearest remaining cluster each time, measured from the one picked before. On a
    // line from 0, centres 5, 2, -1 become -1, 2, 5.
    for (auto next = clusters.begin(); next != clusters.end(); ++next) {
        auto nearest = std::ranges::min_element(next, clusters.end(), {}, [&](const TerritoryList& cluster) {
            return glm::distance(centre(cluster), position);
        });
        std::rotate(next, nearest, nearest + 1); // the others keep their order
        position = centre(*next);
    }
    return clusters;
}

void AIPathFinding::AppendPath(std::vector<Territory*>& path, Countries pathAppend)
{
    // Keeps the order of both lists and skips what is already there, repeats within pathAppend
    // included.
    for (Territory* country : pathAppend)
        if (!ArrayUtil::Contains(path, country)) path.push_back(country);
}
