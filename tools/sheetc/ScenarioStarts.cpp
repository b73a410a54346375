/*
 * Turns the start file of each scenario into two match texts for its row: the whole state, and the
 * settings alone. AddScenarioStarts makes one Start for each row. Its constructor reads everything
 * in a fixed order: the land from the board, what is blocked, the seats with their land and cards,
 * and last the deck, from which the drawn cards are taken. Whole and Options then write this as
 * numbered keys and values. Wrong input is added to the problems and the reading goes on, so one
 * run can show many faults.
 */
#include "ScenarioStarts.h"
#include "Boards.h"
#include "Literals.h"
#include "TomlFile.h"
#include "core/settings/GameEnums.h"
#include "match/state/GameStateVariable.h"
#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <map>
#include <optional>
#include <random>

using enum eGameStateVariable;

namespace {
// What a start names by words; their places are the numbers of the match text.
constexpr const char* phases[] = {"claim", "deploy", "combat", "fortify"};
constexpr const char* colors[] = {"red", "green", "blue", "yellow", "orange", "pink"};
constexpr const char* personas[] = {"random",     "continental", "defensive", "friendly",
                                    "aggressive", "zombie",      "stacker",   "neutral"};

// Type 0 is the wild card. The land's cards count from 1, the board's digit plus one.
struct Card {
    int type = 0, territory = -1; // a wild one without a territory
};

// A seat of -1 means that nobody holds it.
struct Land {
    std::string name, continent;
    Card card;
    int seat = -1, units = 0;
    bool isNamed = false; // itself, not just its continent
    bool isBlocked = false;
};

class Start {
public:
    Start(const std::filesystem::path& file, const std::vector<BoardContinent>& board, int mapNumber,
          const toml::table& texts, Problems& problems)
        : _file(file), _problems(problems), _start(ReadToml(file, problems)), _texts(texts), _map(mapNumber)
    {
        for (const BoardContinent& continent : board)
            for (const auto& territory : continent.territories) {
                // The index is the id, in whatever order the board lists them: an id of 7 needs at
                // least eight places.
                _land.resize(std::max(_land.size(), std::size_t(territory.id) + 1));
                _land[std::size_t(territory.id)] = {territory.name, continent.name, {territory.card + 1, territory.id}};
            }
        ReadBlocked();
        ReadSeats();
        // Must wait for the blocked land and the seats. Any other land without a holder is a
        // problem.
        for (std::size_t id = 0; id < _land.size(); ++id)
            if (_land[id].seat < 0 && !_land[id].isBlocked) _problems.Add(_file, "nobody holds " + _land[id].name);
        MakeDeck();
    }

    std::string Options()
    {
        std::string text;
        Add(text, setup_mapPack, _map);
        Add(text, setup_botDifficulty, Difficulty());
        Add(text, setup_fogOfWar, Flag("fogOfWar"));
        Add(text, setup_blockers, int(!_blocked.empty()));
        Add(text, setup_isFortifyOnce, 1);
        Add(text, setup_gameMode, int(Mode()));
        Add(text, setup_turnTime, int(eTurnTime::Unlimited));
        Add(text, setup_isFixedCardValues, Flag("fixedCardValues"));
        Add(text, setup_minimumRank, 0);
        Add(text, setup_maximumRank, 5);
        Add(text, setup_alliances, Flag("alliances"));
        Add(text, setup_ranked, Flag("ranked"));
        Add(text, setup_diceRolls, int(eDiceRoll::BalancedBlitz));
        return text;
    }

    // Begins with the same settings that Options gives alone. A wrong mode or difficulty is thus
    // met several times, but the set of problems keeps it once.
    std::string Whole()
    {
        std::string text = Options();
        std::vector<int> deckTypes, units, defeated;
        std::vector<std::string> deckTerritories, owners; // empty for none
        for (const Card& card : _deck) {
            deckTypes.push_back(card.type);
            deckTerritories.push_back(card.territory < 0 ? "" : std::to_string(card.territory));
        }
        for (const Land& land : _land) {
            owners.push_back(land.seat < 0 ? "" : std::to_string(land.seat));
            units.push_back(land.units);
        }
        // A seat without any land counts as defeated, in the order of the seats.
        for (int seat = 0; seat < int(_seats.size()); ++seat)
            if (std::ranges::find(_land, seat, &Land::seat) == _land.end()) defeated.push_back(seat);

        Add(text, players_packId, _map);
        Add(text, players_deckCardsType, deckTypes);
        Add(text, players_deckCardsTerritory, deckTerritories);
        AddSeats(text, players_names, &Seat::shown);
        AddSeats(text, removed_players_colorIdx, &Seat::color);
        AddSeats(text, removed_players_avatarIdx, &Seat::avatar);
        AddSeats(text, players_units, &Seat::units);
        AddSeats(text, players_cards, &Seat::cardTypes);
        AddSeats(text, players_cardTerritories, &Seat::cardTerritories);
        AddSeats(text, players_bot, &Seat::ai);
        Add(text, players_territoryPlayer, owners);
        Add(text, players_territoryUnits, units);
        if (!_blocked.empty()) Add(text, players_territory_blockers, _blocked);
        Add(text, players_stats_defeatedOrder, defeated);
        Add(text, game_currentRound, _start["round"].value_or(0));
        // The seats of a start state have no user ids, so this means everybody.
        if (Mode() == eGameMode::ZombieApocalypse) Add(text, zombie_outbreak_players, 0);
        // The turn goes by the name in the file, not by the one shown to players.
        Add(text, selection_player, FindSeat(Text(_start, "turn")));
        Add(text, selection_mode, Place(phases, _start["phase"]));
        Add(text, selection_cardBonus, _start["cardBonus"].value_or(4));
        return text;
    }

private:
    struct Seat {
        std::string name;
        std::string shown; // in English: the match knows it by that
        int color, avatar, units;
        std::string cardTypes, cardTerritories, ai;
    };

    static std::string Text(const toml::table& from, std::string_view key) { return from[key].value_or(std::string()); }
    int Flag(std::string_view key) const { return _start[key].value_or(false); }

    // The place of a word in its list.
    template <class List> int Place(const List& words, toml::node_view<const toml::node> word)
    {
        // A missing word is looked up as an empty one and so is reported too. The result is then
        // the length of the list; "combat" among the phases gives 2.
        auto found = std::ranges::find(words, word.value_or(std::string_view()));
        if (found == std::end(words)) Tell(word.node(), "this is none of " + fmt::format("{}", fmt::join(words, ", ")));
        return int(found - std::begin(words));
    }

    void Tell(const toml::node* node, const std::string& problem)
    {
        // Without a node there is no line to point to, so the problem goes to the file itself.
        if (node)
            _problems.Add(node->source(), problem);
        else
            _problems.Add(_file, problem);
    }

    template <class E> E Member(std::string_view key, E otherwise)
    {
        auto name = _start[key].value<std::string_view>();
        // A missing key quietly gives the default; an unknown name gives it too, but with a
        // problem.
        if (!name) return otherwise;
        auto found = std::ranges::find(EnumNames<E>, *name, &EnumName<E>::name);
        if (found != EnumNames<E>.end()) return found->value;
        Tell(_start[key].node(), "there is no such " + std::string(key));
        return otherwise;
    }
    int Difficulty() { return int(Member("difficulty", eAIDifficulty::expert)); }
    eGameMode Mode() { return Member("mode", eGameMode::WorldDomination); }

    int FindSeat(const std::string& name)
    {
        auto found = std::ranges::find(_seats, name, &Seat::name);
        if (found == _seats.end())
            Tell(_start["turn"].node(), "there is no seat \"" + name + "\" whose turn it could be");
        return int(found - _seats.begin());
    }

    // Comes before the seats, because Settle has to know which land is blocked.
    void ReadBlocked()
    {
        const toml::array* names = _start["blocked"].as_array();
        for (std::size_t i = 0; names && i < names->size(); ++i) {
            auto land = std::ranges::find(_land, names->get(i)->value_or(std::string()), &Land::name);
            if (land == _land.end()) {
                Tell(names->get(i), "there is no such land");
                continue;
            }
            land->isBlocked = true;
            // The distance from the start is the id, as the land is kept by id.
            _blocked.push_back(int(land - _land.begin()));
        }
    }

    // Hands out the land in two passes over all seats, so the order of the seats doesn't matter
    // between a named territory and its continent. The seats themselves are added afterwards in
    // the same order, so that their places match the numbers given to Settle.
    void ReadSeats()
    {
        const toml::array* seats = _start["seat"].as_array();
        if (!seats) return Tell(nullptr, "nobody takes part");
        // Land that is named itself goes before its continent.
        for (bool isNamed : {true, false})
            for (std::size_t i = 0; i < seats->size(); ++i)
                if (const toml::table* land = seats->get(i)->at_path("land").as_table())
                    for (const auto& [name, units] : *land) Settle(int(i), name.str(), units, isNamed);
        for (const toml::node& seat : *seats) ReadSeat(*seat.as_table());
    }

    void ReadSeat(const toml::table& table)
    {
        Seat& seat = _seats.emplace_back(Seat{Text(table, "name")});
        seat.shown = seat.name;
        // Such a name is a key of the English texts; another name is shown as it stands.
        if (seat.name.starts_with("army_")) seat.shown = Text(_texts, seat.name);
        if (seat.shown.empty()) Tell(table["name"].node(), "there is no text " + seat.name);
        seat.color = Place(colors, table["color"]);
        seat.avatar = table["avatar"].value_or(0);
        seat.units = table["units"].value_or(0);
        std::vector<int> types;
        std::vector<std::string> territories;
        for (const Card& card : ReadCards(table["cards"])) {
            types.push_back(card.type);
            territories.push_back(card.territory < 0 ? "" : std::to_string(card.territory));
        }
        seat.cardTypes = fmt::format("{}", fmt::join(types, ","));
        seat.cardTerritories = fmt::format("{}", fmt::join(territories, ","));
        seat.ai = "0,,,"; // a person
        if (!table["ai"]) return;
        int persona = Place(personas, table["ai"]);
        // An AI's four fields: the mark 1, its persona, the difficulty and whether it is a zombie.
        // A "stacker" has persona 6 and ends with 0, a "zombie" has 5 and ends with 1.
        seat.ai = fmt::format("1,{},{},{}", persona, Difficulty(), int(Text(table, "ai") == "zombie"));
    }

    // Gives a seat one territory, or what is left of a continent. If one seat names a continent
    // and another a territory in it, the second keeps that territory and the first gets the rest.
    // A name that is both counts as the territory.
    void Settle(int seat, std::string_view name, const toml::node& units, bool isNamed)
    {
        bool isTerritory = std::ranges::find(_land, name, &Land::name) != _land.end();
        if (!isTerritory && std::ranges::find(_land, name, &Land::continent) == _land.end())
            Tell(&units, fmt::format("there is no land {}", name));
        // Leaves the name to the other pass.
        if (isTerritory != isNamed) return;
        for (Land& land : _land) {
            if ((isTerritory ? land.name : land.continent) != name || (!isTerritory && land.isNamed)) continue;
            // A continent passes over its blocked land, whereas naming such land itself is a
            // problem.
            if (land.isBlocked && !isTerritory) continue;
            if (land.isBlocked) Tell(&units, "nobody can hold " + land.name);
            // Reached when two seats name the same territory or the same continent.
            if (land.seat >= 0) Tell(&units, "somebody else holds " + land.name);
            land.seat = seat;
            land.units = units.value_or(0);
            land.isNamed = isNamed;
        }
    }

    // By the names of their land. They are taken from the deck.
    std::vector<Card> ReadCards(toml::node_view<const toml::node> names)
    {
        std::vector<Card> cards;
        const toml::array* list = names.as_array();
        for (std::size_t i = 0; list && i < list->size(); ++i) {
            auto land = std::ranges::find(_land, list->get(i)->value_or(std::string()), &Land::name);
            Card card = land == _land.end() ? Card() : land->card;
            // Type 0 comes from a name that isn't found, which is right for "Wild" alone.
            if (!card.type && list->get(i)->value_or(std::string()) != "Wild")
                Tell(list->get(i), "there is no such card");
            cards.push_back(card);
            // Remembered for MakeDeck, which takes it out of the deck.
            _drawn.push_back(card);
        }
        return cards;
    }

    // Always in the same order, on every machine.
    void MakeDeck()
    {
        _deck = ReadCards(_start["extraCards"]);
        // ReadCards has just put the extra cards at the end of the drawn ones; this cuts exactly
        // those off again. The missing cards below stay among the drawn, so they leave the deck
        // without being in a hand.
        _drawn.resize(_drawn.size() - _deck.size()); // they stay in the deck
        ReadCards(_start["missingCards"]);
        for (const Land& land : _land) _deck.push_back(land.card);
        // Two wild cards, as a new Card is wild. With 42 lands the deck has 44 cards; three in
        // hands and one missing leave 40.
        _deck.resize(_deck.size() + 2);
        for (const Card& card : _drawn) {
            // Wild cards share the territory -1, so any of them will do. An extra card of a land
            // is a second copy, which lets that land be drawn twice.
            auto found = std::ranges::find(_deck, card.territory, &Card::territory);
            if (found != _deck.end())
                _deck.erase(found);
            else
                Tell(nullptr, "a card is in two hands");
        }
        // The seed depends on the counts alone. The numbers of mt19937 are fixed by the standard,
        // but the way std::shuffle uses them is not, hence the swaps by hand.
        std::mt19937 random(uint32_t(_land.size() + _seats.size()));
        for (std::size_t i = _deck.size(); i > 1; --i) std::swap(_deck[i - 1], _deck[random() % i]);
    }

    // Writes one key with its value, and a Σ before it unless it is the first. Key 5 with the
    // values 1 and 2 becomes "[5]ϟ1λ2". Whatever has a size is joined as a list, so a plain string
    // would be split into its letters.
    static void Add(std::string& text, eGameStateVariable key, const auto& value)
    {
        if constexpr (requires { value.size(); })
            text += fmt::format("{}[{}]ϟ{}", text.empty() ? "" : "Σ", int(key), fmt::join(value, "λ"));
        else
            text += fmt::format("{}[{}]ϟ{}", text.empty() ? "" : "Σ", int(key), value);
    }

    // One value for each seat, in the order of the seats, taken from the member that is passed.
    template <class T> void AddSeats(std::string& text, eGameStateVariable key, T Seat::* member) const
    {
        std::vector<T> values;
        for (const Seat& seat : _seats) values.push_back(seat.*member);
        Add(text, key, values);
    }

    std::string _file;
    Problems& _problems;
    const toml::table _start;
    const toml::table& _texts; // the English ones that seats can name
    int _map;
    std::vector<Land> _land;   // by its id
    std::vector<int> _blocked; // territories by id
    std::vector<Seat> _seats;
    // The drawn ones are in hands or missing; the deck is what remains, shuffled.
    std::vector<Card> _drawn, _deck;
};
} // namespace

void AddScenarioStarts(const std::filesystem::path& game, const toml::table& sheet, Table& scenarios,
                       Problems& problems)
{
    auto column = [&](std::string_view name) -> auto& {
        return std::ranges::find(scenarios.columns, name, &Column::name)->values;
    };
    // Both are read once for all scenarios. Start keeps a reference to the texts, so they must
    // outlive it.
    toml::table maps = ReadToml(game / "sheets/map.toml", problems);
    toml::table texts = ReadToml(game / "texts/en/extra.toml", problems);
    for (std::size_t i = 0; i < scenarios.ids.size(); ++i) {
        std::string map = sheet["rows"][scenarios.ids[i]]["map"].value_or(std::string());
        // Cuts the prefix off by its length without looking at it: "scenario_rome" reads
        // scenarios/rome.toml. The ids must therefore all begin with it.
        std::string name = scenarios.ids[i].substr(std::string_view("scenario_").size());
        Start start(game / "scenarios" / (name + ".toml"), ReadBoard(game / "boards", map, problems),
                    maps["rows"][map]["uid"].value_or(-1), texts, problems);
        column("gameState")[i] = TextLiteral(start.Whole());
        column("setupGameState")[i] = TextLiteral(start.Options());
    }
}
