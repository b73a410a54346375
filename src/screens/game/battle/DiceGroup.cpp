#include "screens/game/battle/DiceGroup.h"
#include "assets/DieAsset.h"
#include "data/DDice.h"
#include <cmath>
#include <glm/gtc/constants.hpp>

void DiceGroup::Place(DieAsset& die, int index)
{
    struct Spot {
        glm::vec3 position;
        float turn;
    };
    static constexpr Spot spots[Most] = {{{0, 0, 0}, 0}, {{15, 0, -25}, -50}, {{-15, 0, -25}, 50}};
    die.Container().SetLocalPosition(spots[index].position);
    die.Container().SetLocalEuler({0, index == 0 && die.Data()->flipped ? 180 : spots[index].turn, 0});
}

void DiceGroup::Swing(DieAsset& die, int index, const glm::quat& atRest, double time)
{
    struct Rhythm {
        float phase, x, y, turnPhase, turn; // periods in seconds
    };
    static constexpr Rhythm rhythms[Most] = {
        {0.2f, 1.2f, 1.8f, 0.5f, 3}, {0.7f, 1.4f, 2.4f, 0.3f, 3.12f}, {0.42f, 1.6f, 2, 1.4f, 3.4f}};
    constexpr float strength = 0.17f;
    auto swing = [time](float period, float phase) {
        return strength * std::sin(glm::two_pi<float>() * float(std::fmod(time - phase, period)) / period);
    };
    const Rhythm& rhythm = rhythms[index];
    const float turn = swing(rhythm.turn, rhythm.turnPhase);
    die.Transform().SetLocalPosition({3 * swing(rhythm.x, rhythm.phase), 4 * swing(rhythm.y, rhythm.phase), 0});
    die.Transform().SetLocalRotation(glm::quat(glm::radians(glm::vec3(6 * turn, 10 * turn, 0))) * atRest);
}
