#pragma once
#include "BoardSource.h"
#include "Grid.h"
#include "Projection.h"
#include "Walls.h"
#include <array>
#include <functional>

// The board as cells: which are land, and whose. A territory is the land that is nearest to its beginning by the
// shortest way over slightly rough ground, so borders look grown and no island is cut in two.
class Ground {
public:
    static constexpr int water = -1, unclaimed = -2;
    static constexpr int firstInactive = -3; // and downward: land that takes no part in play

    Ground(const BoardSource& board, const Projection& projection, const std::vector<Land>& coast,
           const std::vector<Land>& lakes, const Provinces& provinces);

    const GridFrame& Frame() const { return _frame; }
    bool IsWall(int cell) const { return _walls[cell] > 0; }
    const Walls& GetWalls() const { return _builtWalls; }
    const Cells<int>& Owners() const { return _owners; } // a territory's id, or as above
    bool IsAfloat(int cell) const { return !_board.boats.empty() && _owners[cell] == Fleet(); }

private:
    std::vector<glm::dvec2> Place(std::vector<glm::dvec2> line) const;
    void DrawLine(const std::vector<glm::dvec2>& line, double width, double wild, Cells<float>& cells, float value);
    void FillLand(const std::vector<Land>& coast);
    void CutLakes(const std::vector<Land>& lakes);
    void SpreadGroups();
    void FindStarts();
    void RoughenBorders();
    void DropExclaves();
    void RoundCoasts();
    void Grow();
    void ClaimIslands();
    void SetBoats();
    int Fleet() const { return firstInactive + 1 - int(_board.inactives.size()); } // who owns the boats
    int FindLand(glm::dvec2 point) const;                                          // the nearest cell of land, or -1
    double GetCost(int cell) const;                                                // of crossing it
    std::array<int, 4> GetNeighbours(int cell) const;
    // The connected pieces of those owners' land.
    std::vector<std::vector<int>> GetPatches(const std::function<bool(int owner)>& isMeant) const;

    const BoardSource& _board;
    const Projection& _projection;
    const Provinces& _provinces;
    const Walls _builtWalls;
    GridFrame _frame;
    Cells<float> _land; // share of the cell that is land
    Cells<float> _walls;
    Cells<float> _ridges;                         // above 0 on the author's borders
    Cells<int> _groups;                           // who may own the cell, as Provinces says
    std::vector<std::vector<glm::dvec2>> _starts; // by territory, where it begins to grow
    Cells<int> _owners;
};
