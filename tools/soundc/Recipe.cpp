/*
 * Turns recipe files in TOML into Recipe structs. A Reader first collects named layer templates
 * from the materials and then from the sound file, and builds each sound from the defaults and its
 * own table. Layers fill themselves the same way: first from the template they are like, then from
 * their own keys, so whatever is filled later wins. Text is split into words and read as numbers,
 * notes, lines or lists, and mistakes that are found throw with file and line.
 */
#include "Recipe.h"
#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>
#include <toml++/toml.h>

namespace {
// Never returns, which is why functions that end in it need no value to return.
[[noreturn]] void Fail(const toml::node& node, const std::string& what)
{
    const toml::source_region& place = node.source();
    throw std::runtime_error(fmt::format("{}:{}: {}", place.path ? *place.path : "", place.begin.line, what));
}

enum class Unit { Plain, Pitch };

// Pitches become powers of two: 440 Hz is stored as 8.78. Zero has no logarithm and stays 0, which
// for a filter means that there is none.
double InUnit(double value, Unit unit)
{
    return unit == Unit::Pitch && value > 0 ? std::log2(value) : value;
}

double ReadNumber(const toml::node& node, const std::string& text, Unit unit)
{
    // Note names count only where a pitch is wanted; elsewhere "C4" goes on to be read as a number
    // and fails.
    if (int key = KeyOf(text); key >= 0 && unit == Unit::Pitch) return InUnit(Hertz(key), unit);
    std::size_t end = 0;
    double value = 0;
    try {
        value = std::stod(text, &end);
    } catch (const std::exception&) {
    }
    // Catches both failures: when stod throws, end is still 0, and with "3x" it stops at 1 of 2
    // letters.
    if (end == 0 || end != text.size()) Fail(node, fmt::format("\"{}\" is no number", text));
    return InUnit(value, unit);
}

std::vector<std::string> Words(std::string_view text)
{
    std::istringstream stream{std::string(text)};
    std::vector<std::string> words;
    for (std::string word; stream >> word;) words.push_back(word);
    return words;
}

// Tries a number first, then a pair, then text. Each form is converted to the unit here, so the
// rest of the program sees only stored values.
Value ReadValue(const toml::node& node, Unit unit)
{
    if (auto number = node.value<double>()) return InUnit(*number, unit);
    if (const toml::array* range = node.as_array(); range && range->size() == 2) {
        Value value = InUnit(range->get(0)->value_or(0.0), unit);
        // The spread is a distance in the stored unit. As a pitch, 440 to 880 gives 8.78 and a
        // spread of 1, so chance falls evenly over the octave rather than over the hertz. A second
        // number below the first gives a negative spread, which draws just as well.
        value.spread = InUnit(range->get(1)->value_or(0.0), unit) - value.line.At(0);
        return value;
    }
    if (auto text = node.value<std::string>()) {
        auto words = Words(*text);
        if (words.size() == 1) return ReadNumber(node, words[0], unit);
        std::vector<std::pair<double, double>> points;
        // Times stay plain while values take the unit: "0 440 0.5 880" for a pitch becomes 8.78 at
        // 0 s and 9.78 at 0.5 s.
        for (std::size_t i = 0; i + 1 < words.size(); i += 2)
            points.emplace_back(ReadNumber(node, words[i], Unit::Plain), ReadNumber(node, words[i + 1], unit));
        // An odd count leaves a time without a value, and empty text leaves no points; a line
        // needs at least one.
        if (words.size() % 2 || points.empty()) Fail(node, "a line is times and values in turn");
        Value value;
        value.line = Line(std::move(points));
        return value;
    }
    Fail(node, "this must be a number, a line or two numbers");
}

struct Field {
    Value Layer::* member;
    Unit unit = Unit::Plain;
};
// Ties each key to its member of Layer, so one loop can fill them all. A new Value in Layer can be
// read from a recipe once it has an entry here. The entries marked as Pitch are stored as powers
// of two, and whoever uses them has to reckon with that.
const std::map<std::string_view, Field> fields = {
    {"pitch", {&Layer::pitch, Unit::Pitch}},
    {"tune", {&Layer::tune}},
    {"level", {&Layer::level}},
    {"shape", {&Layer::shape}},
    {"attack", {&Layer::attack}},
    {"hold", {&Layer::hold}},
    {"decay", {&Layer::decay}},
    {"width", {&Layer::width}},
    {"lowpass", {&Layer::lowpass, Unit::Pitch}},
    {"highpass", {&Layer::highpass, Unit::Pitch}},
    {"band", {&Layer::band, Unit::Pitch}},
    {"narrow", {&Layer::narrow}},
    {"bright", {&Layer::bright}},
    {"vibrato", {&Layer::vibrato}},
    {"vibratoRate", {&Layer::vibratoRate}},
    {"tremolo", {&Layer::tremolo}},
    {"tremoloRate", {&Layer::tremoloRate}},
    {"modRatio", {&Layer::modRatio}},
    {"modIndex", {&Layer::modIndex}},
    {"ring", {&Layer::ring}},
    {"breath", {&Layer::breath}},
    {"growl", {&Layer::growl}},
    {"size", {&Layer::size}},
    {"drive", {&Layer::drive}},
    {"waver", {&Layer::waver}},
    {"pan", {&Layer::pan}},
    {"room", {&Layer::room}},
    {"late", {&Layer::late}},
    {"force", {&Layer::force}},
    {"scrape", {&Layer::scrape}},
};
// A wave that isn't listed here is refused when the recipe is read, before anything is rendered.
const std::set<std::string_view> waves = {"sine", "triangle", "saw", "pulse", "noise", "crackle", "body", "throat"};

template <class T> T Read(const toml::node& node)
{
    if (auto value = node.value<T>()) return *value;
    Fail(node, "this value is of another kind");
}

// T has to be a struct of three numbers in the order in which they are written. "1 0 1 2.5 -6 0.5"
// gives two of them, and empty text gives an empty list, with which a layer can drop what its
// template had.
template <class T> std::vector<T> ReadThrees(const toml::node& node, const char* what)
{
    auto words = Words(Read<std::string>(node));
    if (words.size() % 3) Fail(node, what);
    std::vector<T> threes;
    auto number = [&](std::size_t i) { return ReadNumber(node, words[i], Unit::Plain); };
    for (std::size_t i = 0; i < words.size(); i += 3) threes.push_back({number(i), number(i + 1), number(i + 2)});
    return threes;
}

std::vector<Layer::Vowel> ReadVowels(const toml::node& node)
{
    auto words = Words(Read<std::string>(node));
    std::vector<Layer::Vowel> vowels;
    for (std::size_t i = 0; i + 1 < words.size(); i += 2) {
        if (words[i + 1].size() != 1 ||
            std::string_view("aeiou@mnhsftkp-").find(words[i + 1][0]) == std::string_view::npos)
            Fail(node, fmt::format("\"{}\" is no vowel", words[i + 1]));
        vowels.push_back({ReadNumber(node, words[i], Unit::Plain), words[i + 1][0]});
    }
    if (vowels.empty()) Fail(node, "vowels are times and letters in turn");
    return vowels;
}

// What falls touches the ground, jumps up and falls again, each time lower: "0.1 0.3 0.6" first touches it after 0.1 s,
// flies for 0.3 s and keeps 0.6 of its speed.
void ReadFall(const toml::node& node, Layer& layer)
{
    const auto words = Words(Read<std::string>(node));
    if (words.size() != 3) Fail(node, "a fall is a time, the first flight and the share of speed that is kept");
    double time = ReadNumber(node, words[0], Unit::Plain), flight = ReadNumber(node, words[1], Unit::Plain);
    const double kept = ReadNumber(node, words[2], Unit::Plain);
    // With a share of 1 the flights would never get shorter and the loop below never end; close to
    // 1 it would make a great many touches.
    if (kept <= 0 || kept > 0.95 || flight <= 0) Fail(node, "it has to come to rest");
    layer.at.clear();
    // The flight lasts as long as the speed allows, so both shrink by the same share. "0.1 0.3
    // 0.6" touches at 0.1, 0.4 and 0.58 s, each time 4.4 dB softer than before, and stops after
    // seven touches, when the next flight would last only 0.008 s.
    for (double softer = 0; flight > 0.012; flight *= kept, softer -= 20 * std::log10(kept)) {
        layer.at.push_back({time, softer});
        time += flight;
    }
}

class Reader {
public:
    explicit Reader(const std::string& materials) : _materials(toml::parse_file(materials)) { Collect(_materials); }

    std::vector<Recipe> ReadAll(const std::string& file)
    {
        const toml::table all = toml::parse_file(file);
        // Comes after the materials, so a layer of the same name in this file replaces theirs. It
        // must also come before the sounds, which look their templates up while they are filled.
        Collect(all);
        std::vector<Recipe> recipes;
        const toml::table* defaults = all["defaults"].as_table();
        // The table is sorted by name, so the recipes come out in that order and not as they stand
        // in the file.
        for (const auto& [name, node] : *RequireTable(all, "sound")) {
            Recipe recipe;
            recipe.name = name.str();
            recipe.file = file;
            recipe.line = int(node.source().begin.line);
            // The sound's own values overwrite the defaults, but layers are appended: those among
            // the defaults play in each sound as well.
            if (defaults) Fill(recipe, *defaults);
            if (!node.is_table()) Fail(node, "a sound is a table");
            Fill(recipe, *node.as_table());
            if (recipe.layers.empty()) Fail(node, recipe.name + " has no layers");
            // Checked only now, because the dice and the layers may come from different tables.
            if (recipe.dice < 1 && std::ranges::any_of(recipe.layers, &Layer::thrown))
                Fail(node, recipe.name + " has no dice to throw");
            recipes.push_back(std::move(recipe));
        }
        return recipes;
    }

private:
    // Gives back a table that is there, or throws; callers needn't check for null.
    static const toml::table* RequireTable(const toml::table& all, std::string_view name)
    {
        const toml::table* table = all[name].as_table();
        if (!table) Fail(all, fmt::format("there is no [{}…]", name));
        return table;
    }

    void Collect(const toml::table& file)
    {
        // A file without layers is fine. Only pointers are kept, so the parsed file has to stay
        // alive as long as its templates are looked up.
        if (const toml::table* layers = file["layer"].as_table())
            for (const auto& [name, node] : *layers) _templates[std::string(name.str())] = node.as_table();
    }

    void Fill(Recipe& recipe, const toml::table& table) const
    {
        for (const auto& [name, node] : table) {
            const std::string_view key = name.str();
            if (key == "loudness")
                recipe.loudness = Read<double>(node);
            else if (key == "roomLevel")
                recipe.roomLevel = Read<double>(node);
            else if (key == "roomTime")
                recipe.roomTime = Read<double>(node);
            else if (key == "variants")
                recipe.variants = Read<int>(node);
            else if (key == "dice")
                recipe.dice = Read<int>(node);
            else if (key == "thrownAt")
                recipe.thrownAt = Read<double>(node);
            else if (key == "tempo")
                recipe.tempo = Read<double>(node);
            else if (key == "beats")
                recipe.beats = Read<int>(node);
            else if (key == "sway")
                recipe.sway = Read<double>(node);
            else if (key == "chords")
                recipe.chords = Read<std::string>(node);
            else if (key == "layers" && node.is_array()) {
                // The layer is first put into the recipe with its default values and then filled
                // in place, from depth 0.
                for (const toml::node& layer : *node.as_array()) {
                    if (!layer.is_table()) Fail(layer, "a layer is a table");
                    recipe.layers.emplace_back();
                    Fill(recipe.layers.back(), *layer.as_table(), 0);
                }
            } else
                Fail(node, fmt::format("a sound has no \"{}\"", key));
        }
    }

    void Fill(Layer& layer, const toml::table& table, int depth) const
    {
        // The template has to come before the loop, or it would overwrite the layer's own keys. It
        // may be like another in turn; the depth ends a circle of templates that are like each
        // other, and allows a chain of nine.
        if (const toml::node* like = table.get("like")) {
            auto found = _templates.find(Read<std::string>(*like));
            if (found == _templates.end() || depth > 8) Fail(*like, "there is no such layer to be like");
            Fill(layer, *found->second, depth + 1);
        }
        for (const auto& [name, node] : table) {
            const std::string_view key = name.str();
            // Replaces the whole value: a number here also drops the line or spread that the
            // template had.
            if (auto field = fields.find(key); field != fields.end())
                layer.*field->second.member = ReadValue(node, field->second.unit);
            else if (key == "wave") {
                layer.wave = Read<std::string>(node);
                if (!waves.contains(layer.wave)) Fail(node, fmt::format("there is no wave \"{}\"", layer.wave));
            } else if (key == "modes")
                layer.modes = ReadThrees<Layer::Mode>(node, "a mode is a ratio, a level and a share of the decay");
            else if (key == "through")
                layer.through = ReadThrees<Layer::Peak>(node, "a peak is a pitch, a level and how narrow it is");
            else if (key == "vowels")
                layer.vowels = ReadVowels(node);
            else if (key == "fall")
                ReadFall(node, layer);
            else if (key == "at") {
                // Clears the touch at 0 that a layer has by default, and those of its template.
                // Keys come in alphabetical order, so with both "at" and "fall" in one table the
                // fall is what remains.
                layer.at.clear();
                if (auto text = node.value<std::string>())
                    for (const auto& word : Words(*text)) layer.at.push_back({ReadNumber(node, word, Unit::Plain)});
                else
                    layer.at.push_back({Read<double>(node)});
            } else if (key == "thrown")
                layer.thrown = Read<bool>(node);
            else if (key == "ringing")
                layer.ringing = Read<double>(node);
            else if (key == "grains")
                layer.grains = Read<int>(node);
            else if (key == "over")
                layer.over = Read<double>(node);
            else if (key == "players")
                layer.players = Read<int>(node);
            else if (key == "detune")
                layer.detune = Read<double>(node);
            else if (key == "notes")
                layer.notes = Read<std::string>(node);
            else if (key == "step")
                layer.step = Read<double>(node);
            else if (key == "sustained")
                layer.sustained = Read<bool>(node);
            else if (key == "low")
                layer.low = Read<std::string>(node);
            else if (key == "bars")
                layer.bars = Read<std::string>(node);
            else if (key == "phrase")
                layer.phrase = Read<double>(node);
            else if (key != "like")
                Fail(node, fmt::format("a layer has no \"{}\"", key));
        }
    }

    // Kept as a member because the templates point into it.
    const toml::table _materials;
    // Also points into the sound file while ReadAll runs. That table ends with the call, so a
    // Reader is good for one file.
    std::map<std::string, const toml::table*> _templates;
};
} // namespace

// The Reader lives just for this call; the recipes own copies of all they need.
std::vector<Recipe> ReadRecipes(const std::string& materials, const std::string& file)
{
    return Reader(materials).ReadAll(file);
}
