/*
 * Renders a recipe into one stereo sound. Each layer is played on its own into a buffer, with its
 * own source of chance; the buffers are summed twice, once directly and once by their share for
 * the room, whose answer is then added. Loops and single sounds part ways here: a loop keeps its
 * exact length and wraps whatever passes its end, while a single sound grows as needed and is
 * trimmed afterwards. Loudness is set after all this, and the limiter comes last.
 */
#include "Mix.h"
#include "Filters.h"
#include "Loudness.h"
#include "Room.h"
#include "Score.h"
#include "Throw.h"
#include "Voice.h"
#include <algorithm>
#include <future>

namespace {
// Adds a note to what a layer plays. In a loop, what reaches beyond the end sounds at the beginning.
void Add(Stereo& all, const std::vector<float>& note, double time, double pan, bool isLoop)
{
    // Keeps the power of both sides together constant: the middle gives 1 and 1, far left 1.41 and
    // 0. The pan must lie within -1 and 1, or a root turns negative.
    const float left = float(std::sqrt((1 - pan) / 2) * std::numbers::sqrt2);
    const float right = float(std::sqrt((1 + pan) / 2) * std::numbers::sqrt2);
    // What would begin before zero, such as a note drawn early, begins at zero, in a loop as well.
    std::size_t place = std::size_t(std::fmax(0, time) * rate);
    if (!isLoop && all.Length() < place + note.size()) all.Resize(place + note.size());
    const std::size_t length = all.Length();
    place %= length;
    for (float sample : note) {
        all.left[place] += sample * left;
        all.right[place] += sample * right;
        if (++place == length) place = 0;
    }
}

// Adds what the body of an instrument answers. A loop has been heard before.
void Pass(Stereo& sound, const std::vector<Layer::Peak>& body, bool isLoop)
{
    if (body.empty()) return;
    struct Part {
        Filter left, right;
        float more;
    };
    std::vector<Part> still(body.size());
    for (std::size_t i = 0; i < body.size(); i++) {
        still[i].left.Set(body[i].hertz, body[i].narrow);
        still[i].right = still[i].left;
        // The filtered band is added to the sample that is already there, so only the part above 1
        // counts: 6 dB gives 0.995, 0 dB nothing, and a negative level takes away.
        still[i].more = float(std::pow(10, body[i].level / 20)) - 1;
    }
    std::vector<Part> parts = still;
    const std::size_t length = sound.Length(), ring = std::size_t(0.1 * rate);
    std::size_t silent = 0;
    auto run = [&](std::size_t from, float share) {
        for (std::size_t i = from; i < length; i++) {
            // The parts all hear the sample as it was before any of them added to it, so their
            // order doesn't matter.
            const float left = sound.left[i], right = sound.right[i];
            silent = left == 0 && right == 0 ? silent + 1 : 0;
            if (silent == ring) parts = still; // what rings on for ever only takes time
            if (silent >= ring) continue;
            for (Part& part : parts) {
                sound.left[i] += share * part.more * part.left.Band(left);
                sound.right[i] += share * part.more * part.right.Band(right);
            }
        }
    };
    // Runs the end of the loop through the filters with a share of 0, which changes no sample but
    // leaves them ringing as they would at the seam.
    if (isLoop) run(length - std::min(length, ring), 0);
    run(0, 1);
}

// When a beat comes, in seconds. Players hurry a little into a phrase and take their time at its end.
double TimeOf(const Recipe& recipe, double beat)
{
    // The sway is 0 where a phrase of eight bars begins and ends, and full in its middle. With 60
    // beats a minute, 4 beats a bar and a sway of 0.1, beat 16 comes at 15.9 s and beat 32 at 32
    // s.
    const double phrases = beat / recipe.beats / 8;
    return beat * 60 / recipe.tempo + recipe.sway * (std::cos(2 * std::numbers::pi * phrases) - 1) / 2;
}

Stereo Play(const Recipe& recipe, const Layer& layer, std::size_t number, std::size_t loopLength)
{
    // The seed holds the layer's place in the recipe, so threads can't disturb each other's
    // chance. Moving a layer, or changing the order of draws below, changes how it sounds.
    Random random(recipe.name + "/" + std::to_string(number));
    Stereo all(loopLength);
    auto play = [&](const Touch& touch, double time, double semitones, double seconds, double force) {
        time += layer.late.DrawStart(random);
        const double pan = layer.pan.DrawStart(random) + touch.pan;
        semitones += touch.tune;
        force -= touch.softer;
        for (int player = 0; player < layer.players; player++) {
            // Three players stand at -1, 0 and 1; a detune of 8 cents puts them 0.08 semitones
            // below, on and above the pitch.
            const double place = layer.players > 1 ? 2.0 * player / (layer.players - 1) - 1 : 0; // from -1 to 1
            const auto note = PlayNote(layer, semitones + place * layer.detune / 100, seconds, force, random);
            Add(all, note, time, std::clamp(pan + place * 0.6, -1.0, 1.0), loopLength > 0);
        }
    };
    const std::vector<Note> notes = layer.notes.empty() ? std::vector<Note>() : ReadNotes(recipe, layer);
    for (const Touch& touch : layer.thrown ? Throw(recipe) : layer.at) {
        for (int grain = 0; grain < layer.grains; grain++) {
            const double scattered = touch.time + layer.over * random.Draw();
            if (layer.notes.empty()) play(touch, scattered, 0, 0, 0);
            for (const Note& note : notes) {
                const double time = TimeOf(recipe, note.beat);
                // Key 69 leaves the layer's own pitch as it is. The length is the difference of
                // two swayed times, so that a held note still meets the next one.
                play(touch, scattered + time, note.key - 69, TimeOf(recipe, note.beat + note.length) - time,
                     note.force);
            }
        }
    }
    Pass(all, layer.through, loopLength > 0);
    return all;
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
    const std::size_t length = loop.Length(), before = std::min(length, std::size_t(seconds * 1.3 * rate));
    Stereo twice(before + length);
    // Puts the end of the loop before its beginning: with a length of 10 and 3 before, it reads 7,
    // 8, 9, then 0 to 9. The first 3 are cut from the answer again.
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
    // Cuts what lies about 56 dB below the peak, but keeps at least one sample. A wholly silent
    // sound keeps its length, since nothing is less than 0.
    while (end > 1 && std::max(std::fabs(sound.left[end - 1]), std::fabs(sound.right[end - 1])) < highest * 0.0016f)
        end--;
    sound.Resize(end);
    const std::size_t fade = std::min(end, std::size_t(0.012 * rate));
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
    const std::size_t loopLength = std::size_t(std::lround(LoopBeats(recipe) * 60 / recipe.tempo * rate));
    std::vector<std::future<Stereo>> playing;
    // Loops get a thread for each layer; other layers wait and are played here by get(). The
    // recipe is passed by reference and has to outlive the futures.
    for (std::size_t i = 0; i < recipe.layers.size(); i++)
        playing.push_back(std::async(loopLength ? std::launch::async : std::launch::deferred, Play, std::cref(recipe),
                                     std::cref(recipe.layers[i]), i, loopLength));
    Stereo direct(loopLength), toRoom(loopLength);
    // Sums in the order of the layers, not in that in which threads finish, so that rounding is
    // the same each time.
    for (std::size_t i = 0; i < playing.size(); i++) {
        const Stereo layer = playing[i].get();
        AddTo(direct, layer);
        AddTo(toRoom, layer, float(recipe.layers[i].room.line.At(0)));
    }
    // Silence for the room to ring out in. A loop needs none, as its tail has to fall into its own
    // beginning.
    if (!loopLength) toRoom.Resize(toRoom.Length() + std::size_t(recipe.roomTime * 1.1 * rate));
    const Stereo answer = loopLength ? LoopAnswer(toRoom, recipe.roomTime) : RoomAnswer(toRoom, recipe.roomTime);
    AddTo(direct, answer, float(std::pow(10, recipe.roomLevel / 20)));

    if (loopLength) {
        // Neither trimmed nor held back by headroom: its length must stay, and peaks are left to
        // the limiter.
        Amplify(direct, recipe.loudness - WholeLoudness(direct));
    } else {
        RemoveRumble(direct);
        Trim(direct);
        // The smaller gain wins: with 10 dB missing to the loudness but 4.8 dB of headroom, it
        // gets 4.8. That ends at 0.87 at most, below where the limiter sets in.
        Amplify(direct, std::min(recipe.loudness - LoudestMoment(direct), Headroom(direct, 0.87f)));
    }
    Limit(direct, 0.89f);
    return direct;
}
