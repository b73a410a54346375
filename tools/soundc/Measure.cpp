/*
 * Checks that sound effects can be heard over the music. It first builds one spectrum from the
 * music cues, the highest level in each octave, then compares the loudest moment of each sound cue
 * with it, octave by octave. Cue files give the volumes at which the sounds play, and these are
 * added in decibels to what was measured in the files. Problems are gathered along the way and
 * thrown together at the end, after the table is printed.
 */
#include "Measure.h"
#include "Filters.h"
#include "Stereo.h"
#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <map>
#include <sndfile.h>
#include <stdexcept>
#include <toml++/toml.h>
#include <vector>

namespace {
constexpr double octaves[] = {80, 160, 320, 640, 1280, 2560, 5120, 10240};
constexpr double moment = 0.1; // seconds
constexpr double least = 10;   // dB out of the music
constexpr double sunk = 8;     // dB by which music gives way to what is important
// Lies between the 0.87 up to which Mix amplifies a sound that doesn't loop and the 0.89 at which
// it limits.
constexpr float limited = 0.88f;
using Levels = std::array<double, std::size(octaves)>; // dB

Stereo ReadSound(const std::string& path)
{
    // The library wants the format to be zero when a file is opened for reading, hence the braces.
    SF_INFO facts{};
    SNDFILE* file = sf_open(path.c_str(), SFM_READ, &facts);
    if (!file || facts.channels != 2) throw std::runtime_error("can't read " + path);
    std::vector<float> samples(std::size_t(facts.frames) * 2);
    const sf_count_t read = sf_readf_float(file, samples.data(), facts.frames);
    sf_close(file);
    // Takes its length from what was really read, which can be less than the header promised.
    Stereo sound(static_cast<std::size_t>(read));
    for (std::size_t i = 0; i < sound.Length(); i++)
        sound.left[i] = samples[2 * i], sound.right[i] = samples[2 * i + 1];
    return sound;
}

// How loud each octave is, on the whole or in its loudest moment.
Levels Listen(const Stereo& sound, bool isWhole)
{
    const std::size_t length = std::size_t(moment * rate);
    Levels levels{};
    for (std::size_t octave = 0; octave < levels.size(); octave++) {
        Filter left, right;
        left.Set(octaves[octave], 1.4), right.Set(octaves[octave], 1.4);
        double sum = 0, all = 0, most = 0;
        for (std::size_t i = 0; i < sound.Length(); i++) {
            const double a = left.Band(sound.left[i]), b = right.Band(sound.right[i]);
            sum += a * a + b * b;
            // A moment is closed when it is full or the sound ends. Moments don't overlap, and a
            // last one that is cut short is still divided by the full length below.
            if ((i + 1) % length && i + 1 < sound.Length()) continue;
            all += sum;
            most = std::max(most, sum);
            sum = 0;
        }
        levels[octave] = 10 * std::log10((isWhole ? all / double(sound.Length()) : most / double(length)) + 1e-12);
    }
    return levels;
}

struct Cue {
    std::string file;
    double volume; // dB
    bool isImportant;
};

std::vector<Cue> ReadCues(const std::string& path)
{
    std::vector<Cue> cues;
    const toml::table table = toml::parse_file(path);
    // Picks from a list, or returns a single value for any place. A list that is too short repeats
    // its last entry: with three files and the volumes 0.8 and 0.5, the third file plays at 0.5.
    auto at = [](const toml::node* node, std::size_t place) {
        const toml::array* list = node ? node->as_array() : nullptr;
        return list ? list->get(std::min(place, list->size() - 1)) : node;
    };
    for (const auto& [id, row] : *table["rows"].as_table()) {
        const toml::array* values = row.as_array();
        if (!values || values->size() < 3) continue;
        const toml::array* files = values->get(0)->as_array();
        for (std::size_t i = 0; i < (files ? files->size() : 1); i++) {
            const double volume = at(values->get(1), i)->value_or(0.0) * values->get(2)->value_or(0.0);
            const bool isImportant = values->size() > 6 && values->get(6)->value_or(false);
            // Silent cues are left out, as zero has no logarithm. A volume of 0.5 times a factor
            // of 0.5 becomes -12 dB.
            if (volume > 0)
                cues.push_back({at(values->get(0), i)->value_or(std::string()), 20 * std::log10(volume), isImportant});
        }
    }
    return cues;
}
} // namespace

void Measure(const std::string& assets, const std::string& cues, const std::string& musicCues)
{
    Levels music;
    music.fill(-200);
    for (const Cue& cue : ReadCues(musicCues)) {
        const Levels levels = Listen(ReadSound(assets + "/Audio/" + cue.file + ".flac"), true);
        for (std::size_t i = 0; i < music.size(); i++) music[i] = std::max(music[i], levels[i] + cue.volume);
    }
    std::map<std::string, double> standsOut; // a file as the softest of its cues plays it
    std::string problems;
    for (const Cue& cue : ReadCues(cues)) {
        const Stereo sound = ReadSound(assets + "/sounds/" + cue.file + ".flac");
        const Levels levels = Listen(sound, false);
        double most = -200;
        // The best octave decides: a level of -30 dB, played at -6 dB over music at -50 dB, stands
        // out by 14 dB.
        for (std::size_t i = 0; i < music.size(); i++) most = std::max(most, levels[i] + cue.volume - music[i]);
        if (cue.isImportant) most += sunk;
        // The first cue of a file enters its value and later ones can only lower it. The samples
        // are the same for each cue, so the limiter is checked just once.
        auto [known, isNew] = standsOut.emplace(cue.file, most);
        known->second = std::min(known->second, most);
        auto isHeld = [](float sample) { return std::fabs(sample) > limited; };
        if (isNew && (std::ranges::any_of(sound.left, isHeld) || std::ranges::any_of(sound.right, isHeld)))
            problems += fmt::format("{} is held down by its limiter\n", cue.file);
    }
    for (const auto& [file, most] : standsOut) {
        fmt::print("{:5.1f} dB  {}\n", most, file);
        if (most < least) problems += fmt::format("{} stands only {:.1f} dB out of the music\n", file, most);
    }
    if (!problems.empty()) throw std::runtime_error(problems);
}
