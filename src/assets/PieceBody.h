#pragma once
#include <cstdint>
#include <functional>
#include <glm/glm.hpp>
#include <vector>

// What troop pieces are carved from: surfaces of triangles, still without normals.
struct PieceBody {
    std::vector<glm::vec3> points;
    std::vector<uint32_t> corners; // three a triangle, seen from the side where they go round to the left

    using Line = std::vector<glm::vec2>;
    using Way = std::vector<glm::vec4>; // places, with the thickness there

    // A net whose places are told by column and row, from the bottom up; columns go round to the left.
    static PieceBody Net(int columns, int rows, const std::function<glm::vec3(int column, int row)>& place);
    // Closer meshed where it looks at the viewer, when it is fine.
    static PieceBody Ball(const glm::vec3& size, float fine);
    // A line of (distance from the y axis, height) that is turned; folds grow towards its lower end.
    static PieceBody Turned(Line line, int columns, int folds, float depth);
    // The same, turned only from one angle to another (0 is in front, 90 at the right), of cloth so thick.
    static PieceBody Cloth(const Line& line, glm::vec2 angles, float thick, int folds, float depth);
    // Goes smoothly through all places, with round ends.
    static PieceBody Tube(const Way& way, float flat, float fine);
    // An outline with chamfered edges, bent around what stands behind it.
    static PieceBody Plate(const Line& outline, float thick, float edge, float bend);
    static PieceBody Box(const glm::vec3& size, float corner, float taper);

    // Pulls what is near a place away from the middle.
    void Pull(const glm::vec3& place, float reach, float by);
};
