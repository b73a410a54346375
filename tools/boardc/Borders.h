#pragma once
#include "Grid.h"
#include "Lines.h"
#include <map>

// The lines along which the owners of the ground meet. Each exists once and serves both sides, so they meet exactly.
class Borders {
public:
    struct Line {
        int left, right; // owners
        bool isClosed;
        std::vector<glm::dvec2> points;
    };

    Borders(const GridFrame& frame, const Cells<int>& owners);

    const std::vector<Line>& Lines() const { return _lines; }
    std::vector<Ring> GetRings(int owner) const; // counter-clockwise ones around land, clockwise ones around its holes

private:
    using Corner = glm::ivec2;
    int GetSides(Corner corner) const; // bits of the four directions in which a line leaves a corner
    void Follow(Corner start, int direction);
    void Smooth(Line& line) const;

    const GridFrame& _frame;
    const Cells<int>& _owners;
    std::vector<Line> _lines;
    std::vector<unsigned char> _walked; // by corner, the directions that were followed
    struct End {
        Corner corner;
        int direction; // in which the line leaves it
    };
    std::vector<std::pair<End, End>> _ends; // by line
};
