#pragma once
#include "engine/drawing/Picture.h"
#include <string>

// How one die looks, as art/dice/dice.xml tells it. Pictures of it can be drawn on any thread.
class DieLook {
public:
    // From a name below assets: "dice/ID.die". Throws when there is no such die.
    static DieLook Load(const std::string& file);

    float Gloss() const { return _gloss; }
    float Metal() const { return _metal; }
    Picture Faces() const;     // beside each other, as Shapes::RoundedBox wants them
    Picture Thumbnail() const; // the die seen from a corner

private:
    std::string Face(int value) const; // SVG, 100 units wide
    std::string _body, _pattern, _pips;
    float _gloss = 0.55f, _metal = 0;
};
