/*
 * Turns the text of a layer's grid and a recipe's chords into timed notes. Chords are spread over
 * their bars first, and their number of bars gives the length of the loop; without chords one pass
 * of the grid gives it. The grid then runs through each span of bars in which the layer plays, and
 * each word is read against the chord of its beat. Times are in beats throughout, and text that
 * can't be read ends in an exception naming the recipe's file and line.
 */
#include "Score.h"
#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <numbers>
#include <sstream>
#include <stdexcept>

namespace {
[[noreturn]] void Fail(const Recipe& recipe, const std::string& what)
{
    throw std::runtime_error(fmt::format("{}:{}: {}: {}", recipe.file, recipe.line, recipe.name, what));
}

struct Chord {
    double beat = 0;
    int bass = 0;           // 0 to 11, from C
    std::vector<int> tones; // from its root, which comes first
};

// Splits a name into root, kind and bass, then looks the kind up. "Am7/G" gives the tones 9, 0, 4,
// 7 over bass 7; without a slash the root is the bass.
Chord ReadChord(const Recipe& recipe, const std::string& name)
{
    static const std::pair<const char*, std::vector<int>> kinds[] = {
        {"", {0, 4, 7}},          {"m", {0, 3, 7}},
        {"7", {0, 4, 7, 10}},     {"maj7", {0, 4, 7, 11}},
        {"m7", {0, 3, 7, 10}},    {"sus4", {0, 5, 7}},
        {"sus2", {0, 2, 7}},      {"add9", {0, 2, 4, 7}},
        {"madd9", {0, 2, 3, 7}},  {"maj9", {0, 2, 4, 7, 11}},
        {"m9", {0, 2, 3, 7, 10}}, {"6", {0, 4, 7, 9}},
        {"m6", {0, 3, 7, 9}},     {"5", {0, 7}},
        {"dim", {0, 3, 6}},       {"7sus4", {0, 5, 7, 10}},
    };
    const std::size_t slash = name.find('/');
    std::string whole = name.substr(0, slash);
    // A "#" or "b" in second place belongs to the root: "Bbm7" is "Bb" and "m7".
    const std::size_t rootLength = whole.size() > 1 && (whole[1] == '#' || whole[1] == 'b') ? 2 : 1;
    const int root = KeyOf(whole.substr(0, rootLength) + "0");
    const int bass = slash == std::string::npos ? root : KeyOf(name.substr(slash + 1) + "0");
    for (const auto& [kind, tones] : kinds) {
        if (whole.substr(rootLength) != kind || root < 0 || bass < 0) continue;
        Chord chord{0, bass % 12, {}};
        for (int tone : tones) chord.tones.push_back((root + tone) % 12);
        return chord;
    }
    Fail(recipe, fmt::format("\"{}\" is no chord", name));
}

std::vector<std::vector<std::string>> Bars(const std::string& text)
{
    std::vector<std::vector<std::string>> bars;
    std::istringstream all(text);
    for (std::string bar; std::getline(all, bar, '|');) {
        std::istringstream words(bar);
        std::vector<std::string> one;
        for (std::string word; words >> word;) one.push_back(word);
        // Empty bars are dropped, so "| Am | F |" has two bars, not four. A silent bar needs a
        // word of its own, such as "-".
        if (!one.empty()) bars.push_back(one);
    }
    return bars;
}

std::vector<Chord> ReadChords(const Recipe& recipe)
{
    std::vector<Chord> chords;
    double beat = 0;
    for (const auto& bar : Bars(recipe.chords)) {
        for (std::size_t i = 0; i < bar.size(); i++) {
            chords.push_back(ReadChord(recipe, bar[i]));
            // Chords share their bar evenly: three in a bar of 4 beats start at 0, 1.33 and 2.67.
            chords.back().beat = beat + double(recipe.beats) * i / bar.size();
        }
        beat += recipe.beats;
    }
    return chords;
}

// The keys that a word of the grid means.
std::vector<int> KeysOf(const Recipe& recipe, const Layer& layer, const Chord* chord, const std::string& word)
{
    const int low = KeyOf(layer.low);
    // The lowest key of this tone that isn't below the layer's lowest. The remainder is taken
    // twice because the first may be negative: from 57, tone 0 gives -9, then 3, hence key 60.
    auto above = [low](int tone) { return low + ((tone - low) % 12 + 12) % 12; };
    std::vector<int> keys;
    if (chord && word == "b") return {above(chord->bass)};
    if (chord && word.find_first_not_of("123456789") == std::string::npos) {
        std::vector<int> tones;
        for (int tone : chord->tones) tones.push_back(above(tone));
        // Digits count by height, not from the root: an F chord above key 57 is 57, 60, 65, so "1"
        // is its A.
        std::sort(tones.begin(), tones.end());
        for (char digit : word) {
            const int place = digit - '1', count = int(tones.size());
            // Digits beyond the chord go on an octave higher: with three tones, "4" is the first
            // one plus 12.
            keys.push_back(tones[place % count] + 12 * (place / count));
        }
        return keys;
    }
    std::istringstream notes(word);
    for (std::string note; std::getline(notes, note, '+');) keys.push_back(KeyOf(note));
    if (keys.empty() || *std::min_element(keys.begin(), keys.end()) < 0)
        Fail(recipe, fmt::format("\"{}\" is no note", word));
    return keys;
}

struct Span {
    double start, end; // beats
};

std::vector<Span> SpansOf(const Recipe& recipe, const Layer& layer, double length)
{
    if (layer.bars.empty()) return {{0, length}};
    std::vector<Span> spans;
    std::istringstream words(layer.bars);
    for (std::string word; words >> word;) {
        int first = 0, last = 0;
        const int read = std::sscanf(word.c_str(), "%d-%d", &first, &last);
        if (read == 1) last = first;
        // Bars count from 1 and the last is included: with 4 beats a bar, "3-4" runs from beat 8
        // to 16.
        if (read < 1 || first < 1 || last < first || last * recipe.beats > length)
            Fail(recipe, fmt::format("there are no bars \"{}\"", word));
        spans.push_back({double(first - 1) * recipe.beats, double(last) * recipe.beats});
    }
    return spans;
}
} // namespace

double LoopBeats(const Recipe& recipe)
{
    return double(Bars(recipe.chords).size()) * recipe.beats;
}

std::vector<Note> ReadNotes(const Recipe& recipe, const Layer& layer)
{
    std::vector<std::string> grid;
    for (const auto& bar : Bars(layer.notes)) grid.insert(grid.end(), bar.begin(), bar.end());
    const auto chords = ReadChords(recipe);
    const double loop = LoopBeats(recipe);
    std::vector<Note> notes;
    for (const Span& span : SpansOf(recipe, layer, loop > 0 ? loop : grid.size() * layer.step)) {
        const int steps = int(std::lround((span.end - span.start) / layer.step));
        // Starting afresh with each span keeps a "." at its beginning from lengthening notes of
        // the span before.
        std::size_t held = notes.size(); // the first of the notes that sound now
        for (int i = 0; i < steps; i++) {
            std::string word = grid[i % grid.size()];
            // A lone "!" is no accent, so taking the mark off never leaves an empty word.
            const bool isAccent = word.size() > 1 && word.back() == '!';
            if (isAccent) word.pop_back();
            if (word == ".") {
                for (std::size_t note = held; note < notes.size(); note++) notes[note].length += layer.step;
                continue;
            }
            // Set before the new notes are added, so that a following "." lengthens the whole
            // chord. After "-" nothing lies behind it, and "." stays silent.
            held = notes.size();
            if (word == "-") continue;
            const double beat = span.start + i * layer.step;
            double force = isAccent ? 5 : 0;
            if (layer.phrase > 0) {
                const double length = layer.phrase * recipe.beats;
                // Each phrase swells: -2.5 dB at its ends and +1.5 dB in the middle, with an
                // accent's 5 dB on top.
                force += 4 * std::sin(std::numbers::pi * std::fmod(beat, length) / length) - 2.5;
            }
            const Chord* chord = nullptr;
            // Chords are in order of time, so the last that has begun wins. The small margin
            // catches beats that rounding puts just before their chord.
            for (const Chord& one : chords)
                if (one.beat <= beat + 1e-9) chord = &one;
            for (int key : KeysOf(recipe, layer, chord, word)) notes.push_back({beat, layer.step, double(key), force});
        }
    }
    return notes;
}
