/*
 * Runs one of three commands: it renders a file of recipes to FLAC, compares recipes with the cues
 * that play them, or measures cues against music. Rendering first expands recipes into their
 * variants, then shares them out among threads, each of which mixes and writes whole sounds by
 * itself. Failures travel as exceptions up to main, which prints them and returns 1; those of the
 * threads are collected first and passed on once all have finished.
 */
#include "Filters.h"
#include "Measure.h"
#include "Mix.h"
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <fmt/format.h>
#include <set>
#include <sndfile.h>
#include <stdexcept>
#include <thread>
#include <toml++/toml.h>

namespace {
// The sides are interleaved, left first, and 1 becomes 32767. Nothing is clamped here, so the
// sound must already lie between -1 and 1.
void Write(const Stereo& sound, const std::string& path)
{
    std::vector<short> samples;
    samples.reserve(sound.Length() * 2);
    for (std::size_t i = 0; i < sound.Length(); i++)
        for (float side : {sound.left[i], sound.right[i]}) samples.push_back(short(std::lrint(side * 32767)));
    SF_INFO facts{};
    facts.channels = 2;
    facts.samplerate = int(rate);
    facts.format = SF_FORMAT_FLAC | SF_FORMAT_PCM_16;
    // Written under another name and renamed at the end, so that a run that breaks off leaves no
    // half sound under the real one.
    const std::string part = path + ".part";
    SNDFILE* file = sf_open(part.c_str(), SFM_WRITE, &facts);
    const bool isWritten =
        file && sf_writef_short(file, samples.data(), sf_count_t(sound.Length())) == sf_count_t(sound.Length());
    // The order matters: a file that couldn't be opened isn't closed, but one that was opened is
    // closed even if writing failed.
    if (!file || sf_close(file) != 0 || !isWritten) throw std::runtime_error("can't write " + path);
    std::filesystem::rename(part, path);
}

// Three variants of "step" become "step_1" to "step_3", and a single one still gets its "_1"; only
// 0 keeps the plain name. Check builds its names by the same rule, so both must change together.
std::vector<Recipe> WithVariants(const std::vector<Recipe>& recipes)
{
    std::vector<Recipe> all;
    for (const Recipe& recipe : recipes) {
        if (recipe.variants == 0) all.push_back(recipe);
        for (int number = 1; number <= recipe.variants; number++) {
            all.push_back(recipe);
            all.back().name += "_" + std::to_string(number);
        }
    }
    return all;
}

void Render(const std::string& materials, const std::string& file, const std::string& folder)
{
    std::filesystem::create_directories(folder);
    const auto recipes = WithVariants(ReadRecipes(materials, file));
    // Hands each recipe to exactly one thread. Each thread writes only to the failures of its own
    // recipes, so no lock is needed.
    std::atomic<std::size_t> next = 0;
    std::vector<std::string> failures(recipes.size());
    auto work = [&] {
        for (std::size_t i; (i = next++) < recipes.size();) {
            try {
                Write(Mix(recipes[i]), folder + "/" + recipes[i].name + ".flac");
            } catch (const std::exception& failure) {
                // An exception that left a thread would end the whole program. Kept here, it lets
                // the other sounds be finished.
                failures[i] = failure.what();
            }
        }
    };
    std::vector<std::thread> workers;
    // Counts from 1 because this thread works too: 3 recipes on 8 cores start two more. If the
    // number of cores is unknown, it is 0 and this thread does everything.
    for (std::size_t i = 1; i < std::min<std::size_t>(recipes.size(), std::thread::hardware_concurrency()); i++)
        workers.emplace_back(work);
    work();
    for (std::thread& worker : workers) worker.join();
    // Only the first failure is reported, in the order of the recipes and not of time.
    for (const std::string& failure : failures)
        if (!failure.empty()) throw std::runtime_error(failure);
}

// Compares the files of the cue tables with the recipes, by name.
void Check(const std::vector<std::string>& files)
{
    // Filled from all files before anything is compared, so recipes and cue tables may come in any
    // order. Being sets, they name each problem once and in alphabetical order.
    std::set<std::string> rendered, wanted;
    std::string problems;
    for (const std::string& path : files) {
        const toml::table file = toml::parse_file(path);
        if (const toml::table* sounds = file["sound"].as_table()) {
            for (const auto& [name, recipe] : *sounds) {
                const int variants = recipe.as_table() ? (*recipe.as_table())["variants"].value_or(0) : 0;
                if (variants == 0) rendered.emplace(name.str());
                for (int i = 1; i <= variants; i++) rendered.insert(fmt::format("{}_{}", name.str(), i));
            }
        }
        const toml::table* cues = file["rows"].as_table();
        if (!cues) continue;
        for (const auto& [id, row] : *cues) {
            // A row's first entry holds either one name or a list of names. An empty row gives
            // null here and is passed over.
            const toml::node* first = row.is_array() ? row.as_array()->get(0) : nullptr;
            if (first && first->is_string()) wanted.insert(first->value_or(std::string()));
            if (first && first->is_array())
                for (const toml::node& one : *first->as_array()) wanted.insert(one.value_or(std::string()));
        }
    }
    // Looks both ways and gathers all problems into one exception, so that a single run shows
    // everything there is to mend.
    for (const std::string& name : wanted)
        if (!rendered.contains(name))
            problems += fmt::format("art/sounds: no recipe for \"{}\", which a sound cue plays\n", name);
    for (const std::string& name : rendered)
        if (!wanted.contains(name)) problems += fmt::format("art/sounds: no sound cue plays \"{}\"\n", name);
    if (!problems.empty()) throw std::runtime_error(problems);
}
} // namespace

// soundc render MATERIALS RECIPES FOLDER    writes the sounds of one file of recipes
// soundc check TABLES AND RECIPES…          tells which sounds are missing, and which nobody plays
// soundc measure ASSETS CUES MUSIC          tells by how much each cue stands out of the music
int main(int count, char** words)
{
    const std::vector<std::string> options(words + 1, words + count);
    try {
        if (options.size() == 4 && options[0] == "render")
            Render(options[1], options[2], options[3]);
        else if (options.size() > 1 && options[0] == "check")
            Check({options.begin() + 1, options.end()});
        else if (options.size() == 4 && options[0] == "measure")
            Measure(options[1], options[2], options[3]);
        else
            throw std::runtime_error("usage: soundc render MATERIALS RECIPES FOLDER | soundc check FILES… | "
                                     "soundc measure ASSETS CUES MUSIC");
    } catch (const toml::parse_error& error) {
        // This handler has to stand before the general one, which would catch the same error and
        // lose its file and line.
        fmt::print(stderr, "{}:{}: {}\n", error.source().path ? *error.source().path : "", error.source().begin.line,
                   error.description());
        return 1;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
