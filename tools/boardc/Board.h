#pragma once
#include "BoardSource.h"
#include "Ground.h"

// A finished board: what the source says, and what grew from it.
struct Board {
    struct Territory {
        const BoardSource::Territory* source;
        glm::dvec2 center{0};   // where its piece stands, well inside
        double room = 0;        // from there to its nearest edge
        std::vector<int> links; // by id; the one across the map's edge last
        std::optional<glm::dvec2> mirror; // from here to its copy beyond the map's edge
    };
    struct Bridge { // a link over water
        int from, to;
        bool wraps;
    };

    const BoardSource& source;
    const Ground& ground;
    std::vector<Territory> territories;
    std::vector<Bridge> bridges;

    Board(const BoardSource& source, const Ground& ground);

private:
    void FindCenters();
    void FindLinks();
    int GetID(const std::string& name, int line) const;
};
