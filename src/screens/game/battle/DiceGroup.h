#pragma once
#include <glm/gtc/quaternion.hpp>

class DieAsset;

// How up to three dice float beside each other, each in a rhythm of its own.
class DiceGroup {
public:
    static constexpr int Most = 3;
    static void Place(DieAsset& die, int index);
    static void Swing(DieAsset& die, int index, const glm::quat& atRest, double time); // each frame
};
