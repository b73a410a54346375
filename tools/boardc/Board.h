#pragma once
#include "BoardSource.h"
#include "Borders.h"
#include "Ground.h"

// A finished board: what the source says, and what grew from it.
struct Board {
    struct Territory {
        const BoardSource::Territory* source;
        glm::dvec2 center{0};             // where its piece stands, well inside
        double room = 0;                  // from there to its nearest edge
        float tone = 1;                   // its brightness beside its neighbours
        std::vector<int> links;           // by id; the one across the map's edge last
        std::optional<glm::dvec2> mirror; // from here to its copy beyond the map's edge
    };
    struct Bridge { // a link over water
        int from, to;
        bool wraps;                   // its path then leads to the copy of the second
        std::vector<glm::dvec2> path; // from shore to shore
    };

    const BoardSource& source;
    const Ground& ground;
    const Borders borders;
    std::vector<Territory> territories;
    std::vector<Bridge> bridges;
    std::vector<BoardSource::Stroke> mountains, walls, gates, docks, slipways, stoneBridges, boats, roads, lamps,
        compass;                     // in board units; the compass from its middle northward
    std::vector<glm::dvec2> labels;  // by continent, where its name stands
    Cells<float> room;               // by cell of the ground, the distance to the nearest border or coast
    std::vector<std::string> faults; // with file and line; a board with faults can be looked at, not played

    Board(const BoardSource& source, const Projection& projection, const Ground& ground);

private:
    void FindCenters();
    void SpreadCenters();
    void FindLinks();
    void FindTones();
    void FindLabels();
    void FindPath(Bridge& bridge, const Cells<float>& toBorder);
    double GetShoreCost(glm::dvec2 shore, const Cells<float>& toBorder) const;
    bool IsOpenWater(const std::vector<glm::dvec2>& path) const;
    bool IsBesideLink(const std::vector<glm::dvec2>& path) const;
    Cells<float> _clear; // as room, but also to the nearest wall: where pieces may stand

    void Complain(const std::string& where, const std::string& what);
    int GetID(const std::string& name, const std::string& where) const;
};
