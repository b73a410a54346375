#include "Throw.h"
#include <cmath>

std::vector<Touch> Throw(const Recipe& recipe)
{
    Random random(recipe.name + "/dice");
    std::vector<Touch> touches;
    for (int die = 0; die < recipe.dice; die++) {
        const double tune = random.Draw(-1.6, 1.6), way = random.Draw(-0.25, 0.25);
        double time = recipe.thrownAt + 0.1 * random.Draw() * (die > 0), pan = random.Draw(-0.35, 0.35);
        double speed = random.Draw(0.75, 1);
        auto touch = [&](double share) {
            touches.push_back({time, -20 * std::log10(speed * share), tune + random.Draw(-0.7, 0.7), pan});
        };
        // It flies as long as it has speed, and lands on a corner before it lands on an edge.
        while (speed > 0.14) {
            touch(1);
            const double flight = 0.3 * speed * random.Draw(0.55, 0.8);
            if (random.Draw() < 0.75) {
                time += random.Draw(0.005, 0.02);
                touch(random.Draw(0.3, 0.8));
            }
            time += flight;
            pan += way * flight * 3;
            speed *= random.Draw(0.38, 0.62);
        }
        // It rolls over an edge or two, and rocks.
        for (int edges = int(random.Draw(1, 3.6)); edges > 0; edges--) {
            touch(random.Draw(0.7, 1.3));
            time += random.Draw(0.035, 0.07);
        }
        for (double rocks = random.Draw(0.012, 0.026); rocks > 0.004; rocks *= 0.68, speed *= 0.66) {
            touch(0.8);
            time += rocks;
        }
    }
    return touches;
}
