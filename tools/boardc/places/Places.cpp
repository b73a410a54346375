/*
 * Gathers the cells, room and direction of every land, then builds everything in one pass from the
 * constructor. The order of the calls settles who gets the ground: what is built later must make
 * do with the cells not yet taken.
 */
#include "Places.h"
#include "../Lines.h"
#include <algorithm>
#include <cmath>

using glm::dvec2;

Places::Places(const Board& board) : _board(board), _layers(3)
{
    const GridFrame& frame = board.ground.Frame();
    _isTaken.assign(frame.Count(), false);
    for (const Board::Territory& territory : board.territories) {
        // Other methods use an owner's number as an index into _lands, so the ids must follow the
        // order of the territories.
        Land& land = _lands.emplace_back(Land{territory.source->id, &territory.source->built});
        land.middle = territory.center;
    }
    const int territories = int(_lands.size());
    // Floors and lanes lie as most of the border does.
    std::vector<dvec2> sides(territories);
    // Four times the angle makes opposite and perpendicular sides count as one direction: 30 and
    // 120 degrees both give 120, and a quarter of that is 30 again. Longer sides weigh more.
    for (const Borders::Line& line : board.borders.Lines())
        for (size_t i = 0; i + 1 < line.points.size(); i++) {
            const dvec2 side = line.points[i + 1] - line.points[i];
            for (int owner : {line.left, line.right})
                if (owner >= 0) sides[owner] += glm::length(side) * Turn(4 * std::atan2(side.y, side.x));
        }
    for (int i = 0; i < territories; i++)
        _lands[i].turn = board.source.wild == 0 ? 0 : std::atan2(sides[i].y, sides[i].x) / 4;
    for (int i = 0; i < int(board.source.inactives.size()); i++)
        _lands.push_back({Ground::firstInactive - i, &board.source.inactives[i].built});
    for (int i = 0; i < frame.Count(); i++) {
        const int owner = board.ground.Owners()[i];
        if (owner == Ground::water || owner == Ground::unclaimed) continue;
        // Inactive lands count downwards from firstInactive and stand behind the territories, so
        // the second of them is at territories + 1.
        Land& land = _lands[owner >= 0 ? owner : territories + Ground::firstInactive - owner];
        land.cells.push_back(i);
        land.room = std::max(land.room, double(board.room[i]));
    }
    for (const BoardSource::Stroke& dock : board.docks) BuildDock(dock);
    for (const BoardSource::Stroke& slipway : board.slipways) BuildSlipway(slipway);
    for (const BoardSource::Stroke& bridge : board.stoneBridges) BuildStoneBridge(bridge);
    for (const BoardSource::Stroke& boat : board.boats) BuildBoat(boat);
    for (const BoardSource::Stroke& road : board.roads) BuildRoad(road);
    for (const BoardSource::Stroke& row : board.lamps) BuildLamps(row);
    BuildRoomWalls();
    for (const BoardSource::Stroke& wall : board.walls) BuildWall(wall);
    for (const BoardSource::Stroke& gate : board.gates) BuildGate(gate);
    for (int i = 0; i < territories; i++) BuildMiddle(_lands[i]);
    BuildWays();
    for (const Land& land : _lands) {
        // With a seed of its own, a land keeps its look when another one changes.
        _random.seed(unsigned(land.owner + 1000));
        DigCraters(land);
        Furnish(land);
        BuildHouses(land);
        // Trees come last because they take no cells, and nothing placed after them would keep
        // clear.
        PlantTrees(land);
    }
}

bool Places::IsLevel(int owner) const
{
    if (owner < 0) return false;
    const BoardSource::Built& built = *_lands[owner].built;
    return (!built.floor.empty() && built.floor != "sand") ||
           (!built.houses.empty() && built.houses != "village" && built.houses != "ruins");
}
