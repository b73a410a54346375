/*
 * Keeps a chain of territories with its length, and shortens it by skipping or replacing the steps
 * between its ends.
 */
#include "match/board/AIPath.h"
#include "core/values/ArrayUtil.h"
#include "match/board/Territory.h"

AIPath::AIPath(TerritoryList countries) : path(std::move(countries))
{
    for (std::size_t i = 1; i < path.size(); ++i)
        distance += glm::distance(path[i - 1]->StartPosition(), path[i]->StartPosition());
}

void AIPath::Add(Territory* country)
{
    // Measured before the push, while last() is still the old end.
    distance = path.empty() ? 0 : distance + glm::distance(last()->StartPosition(), country->StartPosition());
    path.push_back(country);
}

void AIPath::CompressPath()
{
    // Tries the farthest territory first, to cut as much as possible: in A B C D with A linked to
    // D, B and C go.
    for (std::size_t i = 0; i < path.size(); ++i)
        for (std::size_t far = path.size() - 1; far > i + 1; --far) {
            if (!path[i]->IsLinked(*path[far])) continue;
            path.erase(path.begin() + std::ptrdiff_t(i) + 1, path.begin() + std::ptrdiff_t(far));
            break;
        }

    // Two steps by another own territory instead of three or more.
    auto findDetour = [this](std::size_t from, std::size_t to) -> Territory* {
        for (Territory* link : path[from]->Links())
            if (link->Player() == path[from]->Player() && !ArrayUtil::Contains(path, link) && link->IsLinked(*path[to]))
                return link;
        return nullptr;
    };
    // In A B C D E, an own territory X that links A and E gives A X E. Each replacement removes at
    // least one step, so restarting comes to an end.
    for (std::size_t i = 0; i < path.size(); ++i)
        for (std::size_t far = path.size() - 1; far > i + 2; --far) {
            Territory* detour = findDetour(i, far);
            if (!detour) continue;
            path[i + 1] = detour;
            path.erase(path.begin() + std::ptrdiff_t(i) + 2, path.begin() + std::ptrdiff_t(far));
            i = 0; // the loop goes on with the second one
            break;
        }
}
