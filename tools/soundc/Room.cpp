/*
 * Makes the echo a room gives to a stereo sound, without the sound itself. Filtered samples enter
 * a network of 16 delay loops that feed one another and form the long tail; a second pass adds
 * four early echoes of the unfiltered sound. Smears, loops and filters remember what went before,
 * so samples must pass in order and each sound needs its own set. The answer is as long as the
 * sound, so a tail is heard only as far as the sound leaves room.
 */
#include "Room.h"
#include "Filters.h"
#include <algorithm>
#include <array>

namespace {
constexpr int pathCount = 16;

// Passes everything on, a little later and smeared: no wall is smooth.
class Smear {
public:
    explicit Smear(double seconds) : _ring(std::size_t(seconds * rate)) {}
    float Run(float in)
    {
        // The same 0.62 with opposite signs makes an all-pass: it spreads sound in time but keeps
        // the strength of every pitch. Changing one of the two alone would colour the tone.
        const float late = _ring[_place], out = late - 0.62f * in;
        _ring[_place] = in + 0.62f * out;
        if (++_place == _ring.size()) _place = 0;
        return out;
    }

private:
    std::vector<float> _ring;
    std::size_t _place = 0;
};

// Sound that runs round and round between many pairs of walls, duller and weaker each time.
class Walls {
public:
    explicit Walls(double seconds)
    {
        const double size = std::clamp(0.5 + seconds * 0.5, 0.55, 1.9);
        for (int i = 0; i < pathCount; i++) {
            const double length = 0.0117 * std::pow(1.0873, i) * size; // no two share an echo
            // The last bit makes the length odd, so it can't be zero: Run reads a sample before it
            // writes one.
            _paths[i].ring.resize(std::size_t(length * rate) | 1);
            // Whatever its length, a loop falls by 60 dB in the given seconds. For 1 second the
            // shortest, 0.0117 s, keeps 0.92 a pass and the longest, 0.041 s, keeps 0.75.
            _paths[i].keeps = float(std::pow(0.001, length / seconds));
        }
    }

    void Run(float left, float right, float& answerLeft, float& answerRight)
    {
        for (int i = 0; i < 3; i++) left = _left[i].Run(left), right = _right[i].Run(right);
        std::array<float, pathCount> out;
        float sum = 0;
        for (int i = 0; i < pathCount; i++) {
            Path& path = _paths[i];
            path.dull += 0.62f * (path.ring[path.place] - path.dull);
            out[i] = path.dull * path.keeps;
            sum += out[i];
        }
        // Taking 2/16 of the sum from each path mixes them all without adding energy, so only the
        // losses above decide the decay. The sum needs every output before the first ring is
        // written, hence two loops.
        sum *= 2.0f / pathCount;
        answerLeft = answerRight = 0;
        for (int i = 0; i < pathCount; i++) {
            Path& path = _paths[i];
            path.ring[path.place] = (i % 2 ? right : left) + out[i] - sum;
            if (++path.place == path.ring.size()) path.place = 0;
            (i % 2 ? answerRight : answerLeft) += i % 4 < 2 ? out[i] : -out[i];
        }
        answerLeft *= 0.7f;
        answerRight *= 0.7f;
    }

private:
    struct Path {
        std::vector<float> ring;
        std::size_t place = 0;
        float keeps = 0, dull = 0;
    };
    std::array<Path, pathCount> _paths;
    std::array<Smear, 3> _left{Smear(0.0043), Smear(0.0071), Smear(0.0103)};
    std::array<Smear, 3> _right{Smear(0.0047), Smear(0.0067), Smear(0.0109)};
};
} // namespace

// The first answers of the near walls, each from its own side.
void AddNearWalls(const Stereo& sound, Stereo& answer, double seconds)
{
    constexpr std::pair<double, float> walls[] = {{0.0061, 0.5f}, {0.0093, 0.42f}, {0.0137, 0.33f}, {0.0191, 0.25f}};
    // The same size as in Walls, so that early echoes and tail belong to one room.
    const double size = std::clamp(0.5 + seconds * 0.5, 0.55, 1.9);
    for (std::size_t wall = 0; wall < std::size(walls); wall++) {
        const auto late = std::size_t(walls[wall].first * size * rate);
        for (std::size_t i = late; i < sound.Length(); i++) {
            const float heard = (sound.left[i - late] + sound.right[i - late]) / 2 * walls[wall].second;
            answer.left[i] += heard * (wall % 2 ? 0.4f : 1);
            answer.right[i] += heard * (wall % 2 ? 1 : 0.4f);
        }
    }
}

Stereo RoomAnswer(const Stereo& sound, double seconds)
{
    Walls walls(seconds);
    Filter lowLeft, lowRight; // a room that hums is tiring
    lowLeft.Set(180, 0.7), lowRight.Set(180, 0.7);
    Stereo answer(sound.Length());
    for (std::size_t i = 0; i < sound.Length(); i++)
        walls.Run(lowLeft.High(sound.left[i]), lowRight.High(sound.right[i]), answer.left[i], answer.right[i]);
    AddNearWalls(sound, answer, seconds);
    return answer;
}
