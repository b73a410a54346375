#pragma once
#include "assets/PieceBody.h"
#include "engine/drawing/Mesh.h"

// Joins bodies to one mesh: smooths them, leaves out what is hidden in others, and finds the folds where less light
// gets.
class PieceMesh {
public:
    struct Paint {
        glm::vec4 color;
        float stuff; // a number that the shader knows
    };
    // Edges sharper than so many degrees stay edges. What lies within a body that hides others is left out.
    void Add(const PieceBody& body, const glm::mat4& place, const Paint& paint, float sharp, bool hidesOthers);
    std::unique_ptr<Mesh> Finish();

private:
    struct Solid { // a body in the lists below
        uint32_t firstVertex, endVertex, firstCorner, endCorner;
        bool hidesOthers;
    };
    bool IsInside(const Solid& solid, const glm::vec3& place) const;
    void LeaveOutHidden();
    void DropUnused();

    std::vector<glm::vec3> _vertices, _normals;
    std::vector<glm::vec4> _colors;
    std::vector<glm::vec2> _looks; // what it is made of, and how much light gets there
    std::vector<uint32_t> _triangles;
    std::vector<Solid> _solids;
};
