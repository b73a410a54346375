#pragma once
#include "data/DTutorial.h"
#include "engine/base/Rect.h"
#include "engine/base/Ref.h"
#include <vector>

class GameScreen;
class Object;
class Rectangle;
class Region;
class Territory;

// What a step of the tutorial speaks of: land, a part of the match screen, or half of the map. It is found once, when
// the step shows, and followed from then on: the camera moves, trays slide.
class GameTutorialTarget {
public:
    GameTutorialTarget() = default;
    GameTutorialTarget(const DTutorial& step, const GameScreen& screen);

    // Where it is in the space of the overlay, with some room around it; none when there is nothing to light up.
    Rect Area(const Rectangle& overlay) const;
    bool IsAt(glm::vec2 pixel, const Rectangle& overlay) const; // of the board only land that can be meant
    bool IsEmpty() const;
    bool IsLand() const { return !_land.empty(); }
    Territory* SingleLand() const { return _land.size() == 1 ? _land.front().Get() : nullptr; }
    const ::Region* Continent() const { return _continent.Get(); }
    DTutorial::eArrowPoints ArrowPoints() const { return _arrowPoints; } // from which side it is pointed at

private:
    enum class Half { none, upper, lower };
    void FindContinent();
    void FindLand(const DTutorial& step);
    void FindFighter(bool isOwn, const GameScreen& screen);
    Rect LandArea(const Rectangle& overlay) const;

    Half _half = Half::none;
    std::vector<Ref<Territory>> _land;
    Ref<::Region> _continent;
    Ref<Object> _element;
    DTutorial::eArrowPoints _arrowPoints = DTutorial::eArrowPoints::hide;
};
