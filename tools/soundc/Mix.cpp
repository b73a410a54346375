#include "Mix.h"
#include "Filters.h"
#include "Loudness.h"
#include "Room.h"
#include "Score.h"
#include "Voice.h"
#include <algorithm>
#include <future>

namespace {
struct Bus {
    Stereo direct, toRoom;
};

// Adds a note to a bus. In a loop, what reaches beyond the end sounds at the beginning.
void Add(Bus& bus, const std::vector<float>& note, double time, double pan, double room, bool isLoop)
{
    const float left = float(std::sqrt((1 - pan) / 2) * std::numbers::sqrt2);
    const float right = float(std::sqrt((1 + pan) / 2) * std::numbers::sqrt2);
    std::size_t place = std::size_t(std::fmax(0, time) * Rate);
    if (!isLoop && bus.direct.Length() < place + note.size()) {
        bus.direct.Resize(place + note.size());
        bus.toRoom.Resize(place + note.size());
    }
    const std::size_t length = bus.direct.Length();
    place %= length;
    for (float sample : note) {
        bus.direct.left[place] += sample * left;
        bus.direct.right[place] += sample * right;
        bus.toRoom.left[place] += sample * left * float(room);
        bus.toRoom.right[place] += sample * right * float(room);
        if (++place == length) place = 0;
    }
}

Bus Play(const Recipe& recipe, const Layer& layer, std::size_t number, std::size_t loopLength)
{
    Random random(recipe.name + "/" + std::to_string(number));
    Bus bus{Stereo(loopLength), Stereo(loopLength)};
    auto play = [&](double time, double semitones, double seconds, double force) {
        time += layer.late.DrawStart(random);
        const double pan = layer.pan.DrawStart(random);
        for (int player = 0; player < layer.players; player++) {
            const double place = layer.players > 1 ? 2.0 * player / (layer.players - 1) - 1 : 0; // from -1 to 1
            const auto note = PlayNote(layer, semitones + place * layer.detune / 100, seconds, force, random);
            Add(bus, note, time, std::clamp(pan + place * 0.6, -1.0, 1.0), layer.room.line.At(0), loopLength > 0);
        }
    };
    const double beat = 60 / recipe.tempo;
    for (std::size_t i = 0; i < layer.at.size(); i++) {
        const double softer = i < layer.softer.size() ? layer.softer[i] : 0;
        for (int grain = 0; grain < layer.grains; grain++) {
            const double scattered = layer.at[i] + layer.over * random.Draw();
            if (layer.notes.empty()) play(scattered, 0, 0, -softer);
            for (const Note& note : ReadNotes(recipe, layer))
                play(scattered + note.beat * beat, note.key - 69, note.length * beat, note.force - softer);
        }
    }
    return bus;
}

void AddTo(std::vector<float>& sum, const std::vector<float>& more, float gain = 1)
{
    if (sum.size() < more.size()) sum.resize(more.size());
    for (std::size_t i = 0; i < more.size(); i++) sum[i] += more[i] * gain;
}

void AddTo(Stereo& sum, const Stereo& more, float gain = 1)
{
    AddTo(sum.left, more.left, gain);
    AddTo(sum.right, more.right, gain);
}

// The room answers to the loop as if it had played before.
Stereo LoopAnswer(const Stereo& loop, double seconds)
{
    const std::size_t length = loop.Length(), before = std::min(length, std::size_t(seconds * 1.3 * Rate));
    Stereo twice(before + length);
    for (std::size_t i = 0; i < before + length; i++) {
        const std::size_t from = (i + length - before) % length;
        twice.left[i] = loop.left[from];
        twice.right[i] = loop.right[from];
    }
    Stereo answer = RoomAnswer(twice, seconds);
    answer.left.erase(answer.left.begin(), answer.left.begin() + std::ptrdiff_t(before));
    answer.right.erase(answer.right.begin(), answer.right.begin() + std::ptrdiff_t(before));
    return answer;
}

// Ends where nothing is heard any more, softly.
void Trim(Stereo& sound)
{
    float highest = 0;
    for (std::size_t i = 0; i < sound.Length(); i++)
        highest = std::max({highest, std::fabs(sound.left[i]), std::fabs(sound.right[i])});
    std::size_t end = sound.Length();
    while (end > 1 && std::max(std::fabs(sound.left[end - 1]), std::fabs(sound.right[end - 1])) < highest * 0.0016f)
        end--;
    sound.Resize(end);
    const std::size_t fade = std::min(end, std::size_t(0.012 * Rate));
    for (std::size_t i = 0; i < fade; i++) {
        const float gain = float(i) / fade;
        sound.left[end - 1 - i] *= gain;
        sound.right[end - 1 - i] *= gain;
    }
}

void RemoveRumble(Stereo& sound)
{
    for (auto* side : {&sound.left, &sound.right}) {
        Filter filter;
        filter.Set(32, 0.7);
        for (float& sample : *side) sample = filter.High(sample);
    }
}
} // namespace

Stereo Mix(const Recipe& recipe)
{
    const std::size_t loopLength = std::size_t(std::lround(LoopBeats(recipe) * 60 / recipe.tempo * Rate));
    std::vector<std::future<Bus>> playing;
    for (std::size_t i = 0; i < recipe.layers.size(); i++)
        playing.push_back(std::async(loopLength ? std::launch::async : std::launch::deferred, Play, std::cref(recipe),
                                     std::cref(recipe.layers[i]), i, loopLength));
    Stereo direct(loopLength), toRoom(loopLength);
    for (auto& one : playing) {
        const Bus bus = one.get();
        AddTo(direct, bus.direct);
        AddTo(toRoom, bus.toRoom);
    }
    if (!loopLength) toRoom.Resize(toRoom.Length() + std::size_t(recipe.roomTime * 1.1 * Rate));
    const Stereo answer = loopLength ? LoopAnswer(toRoom, recipe.roomTime) : RoomAnswer(toRoom, recipe.roomTime);
    AddTo(direct, answer, float(std::pow(10, recipe.roomLevel / 20)));

    if (loopLength) {
        Amplify(direct, recipe.loudness - WholeLoudness(direct));
    } else {
        RemoveRumble(direct);
        Trim(direct);
        Amplify(direct, std::min(recipe.loudness - LoudestMoment(direct), Headroom(direct, 0.87f)));
    }
    Limit(direct, 0.89f);
    return direct;
}
