#include "Room.h"
#include "Filters.h"
#include <algorithm>
#include <array>

namespace {
// Sound that runs round and round between eight pairs of walls, duller and weaker each time.
class Walls {
public:
    explicit Walls(double seconds)
    {
        constexpr double paths[] = {0.0113, 0.0137, 0.0171, 0.0199, 0.0233, 0.0271, 0.0307, 0.0353};
        const double size = std::clamp(0.45 + seconds * 0.55, 0.5, 2.1);
        for (int i = 0; i < 8; i++) {
            const double length = paths[i] * size;
            _paths[i].ring.resize(std::size_t(length * Rate) | 1);
            _paths[i].keeps = float(std::pow(0.001, length / seconds));
        }
    }

    void Run(float left, float right, float& answerLeft, float& answerRight)
    {
        std::array<float, 8> out;
        float sum = 0;
        for (int i = 0; i < 8; i++) {
            Path& path = _paths[i];
            path.dull += 0.42f * (path.ring[path.place] - path.dull);
            out[i] = path.dull * path.keeps;
            sum += out[i];
        }
        sum *= 0.25f;
        for (int i = 0; i < 8; i++) {
            Path& path = _paths[i];
            path.ring[path.place] = (i % 2 ? right : left) + out[i] - sum;
            if (++path.place == path.ring.size()) path.place = 0;
        }
        answerLeft = out[0] - out[2] + out[4] - out[6] + 0.3f * (out[1] + out[5]);
        answerRight = out[1] - out[3] + out[5] - out[7] + 0.3f * (out[2] + out[6]);
    }

private:
    struct Path {
        std::vector<float> ring;
        std::size_t place = 0;
        float keeps = 0, dull = 0;
    };
    std::array<Path, 8> _paths;
};
} // namespace

Stereo RoomAnswer(const Stereo& sound, double seconds)
{
    Walls walls(seconds);
    Filter lowLeft, lowRight; // a room that hums is tiring
    lowLeft.Set(180, 0.7), lowRight.Set(180, 0.7);
    Stereo answer(sound.Length());
    for (std::size_t i = 0; i < sound.Length(); i++)
        walls.Run(lowLeft.High(sound.left[i]), lowRight.High(sound.right[i]), answer.left[i], answer.right[i]);
    return answer;
}
