#pragma once
#include "engine/Mesh.h"
#include "engine/Picture.h"
#include <memory>
#include <vector>

// Some invented islands, cut into lands: enough board to see how land and water look.
class DemoIslands {
public:
    struct Land {
        glm::vec2 middle;
        int owner;
        std::unique_ptr<Mesh> ground, outline;
    };
    static constexpr glm::vec2 low{-800, -450}, size{1600, 900};

    DemoIslands();
    std::vector<Land> lands;
    Picture relief; // slope to the right and away, and distance to the coast, as the shaders of land and water read them

private:
    static float Height(glm::vec2 place); // above 0 on land
    void Survey();
    void Cut(int land);
    void DrawRelief();

    struct Spot { // a corner of the grid that the lands are cut along
        float height;
        int nearest; // land
        float nearestAway, secondAway;
    };
    std::vector<Spot> _spots;
};
