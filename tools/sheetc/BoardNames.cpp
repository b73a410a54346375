/*
 * Fills in the names of continents, territories and cards for maps that leave them out. The names
 * come from ReadBoard or, if that yields no continents, from Numbers; either way Names builds
 * three texts whose lines match, one line to a continent, and they go into the table as C++
 * literals.
 */
#include "BoardNames.h"
#include "Boards.h"
#include "Literals.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
// One line for each continent.
struct Names {
    std::string continents, territories, cards;

    // Breaks the line in all three texts at once, which keeps them in step even for a continent
    // without territories.
    void AddContinent(const std::string& name)
    {
        std::string lineBreak = continents.empty() ? "" : "\n";
        continents += lineBreak + name;
        territories += lineBreak;
        cards += lineBreak;
        _isFirst = true;
    }
    void AddTerritory(const std::string& name, int card)
    {
        std::string separator = _isFirst ? "" : ", ";
        territories += separator + name;
        cards += fmt::format("{}{}={}", separator, name, card);
        _isFirst = false;
    }

private:
    bool _isFirst = true;
};

Names NamesOf(const std::vector<BoardContinent>& continents)
{
    Names names;
    for (const BoardContinent& continent : continents) {
        names.AddContinent(continent.name);
        for (const auto& territory : continent.territories) names.AddTerritory(territory.name, territory.card);
    }
    return names;
}

Names Numbers(std::size_t continents, std::size_t territories)
{
    Names names;
    for (std::size_t i = 0, next = 0; i < continents; ++i) {
        names.AddContinent(fmt::format("Continent {}", i + 1));
        // Spreads the territories evenly: 7 over 3 continents end at 2, 4 and 7, so they get 2, 2
        // and 3. The product comes before the division, so none is lost to rounding.
        for (; next < territories * (i + 1) / continents; ++next)
            names.AddTerritory(fmt::format("Territory {}", next + 1), next % 3);
    }
    return names;
}
} // namespace

void AddBoardNames(const std::filesystem::path& boards, const toml::table& sheet, Table& maps, Problems& problems)
{
    // The column must exist, as the result of the search is used unchecked.
    auto column = [&](std::string_view name) -> auto& {
        return std::ranges::find(maps.columns, name, &Column::name)->values;
    };
    for (std::size_t i = 0; i < maps.ids.size(); ++i) {
        // The continents' column alone decides, but all three are written below.
        if (column("continentNames")[i] != TextLiteral("")) continue;
        auto row = sheet["rows"][maps.ids[i]];
        const toml::array* bonuses = row["continentBonus"].as_array();
        if (!bonuses) continue;
        std::vector<BoardContinent> continents = ReadBoard(boards, maps.ids[i], problems);
        Names names = continents.empty() ? Numbers(bonuses->size(), row["territories"].value_or(std::size_t(0)))
                                         : NamesOf(continents);
        column("continentNames")[i] = TextLiteral(names.continents);
        column("territoryNames")[i] = TextLiteral(names.territories);
        column("cardTypes")[i] = TextLiteral(names.cards);
    }
}
