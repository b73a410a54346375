#pragma once
#include "engine/drawing/Mesh.h"
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// All that is drawn of a board. The meshes of a territory lie around its position, the others in the board. Land has
// the height 0 and walls below; the water lies a little lower.
struct BoardGeometry {
    using MeshOwner = std::unique_ptr<Mesh>;

    struct Territory {
        int id = -1;
        MeshOwner fill;    // its texture is the board's picture of the land; vertex colours tell neighbours apart
        MeshOwner outline; // along the inside of its border; the texture runs along and, from 0 to 1, inward
        MeshOwner shape;   // where the pointer finds it; small islands reach into the water
    };
    struct Region {
        int id = -1;
        MeshOwner fill, outline;
    };
    struct Bridge { // over water, from shore to shore
        int id = -1;
        MeshOwner path, mirrorPath; // the second one only across the map's edge
        glm::vec3 startNode{0}, endNode{0};
    };

    std::vector<Territory> territories;
    std::vector<Region> regions;
    std::vector<Bridge> bridges;
    std::vector<MeshOwner> inactives, shorelines; // by id
    MeshOwner waves;
    std::vector<glm::vec3> cameraPath;
    glm::vec2 pictureCorner{0}, pictureSize{1}; // the part of the board that the pictures of land and sea show
    std::array<glm::vec3, 3> seaColors{};       // far out, open, at the coast

    std::string Write() const;
    static BoardGeometry Read(std::string_view bytes); // throws std::runtime_error when something is missing
};
