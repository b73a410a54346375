/*
 * Reads one map's row from a TOML sheet and takes the columns it lacks from the sheet's default
 * table.
 */
#include "MapRow.h"
#include "engine/base/Color.h"
#include <stdexcept>
#include <toml++/toml.h>

static glm::vec4 ReadColor(const std::string& digits)
{
    const std::optional<glm::vec4> color = Color::Read("#" + digits);
    return color ? *color : throw std::runtime_error("no colour: " + digits);
}

MapRow MapRow::Read(const std::string& sheet, const std::string& id)
{
    const toml::table table = toml::parse_file(sheet);
    const toml::table* row = table["rows"][id].as_table();
    if (!row) throw std::runtime_error(sheet + " has no map " + id);
    // A column that is present but of an unfit type still counts as found, so the value_or at the
    // call decides then, not the default table.
    const auto get = [&](const char* column) {
        const auto value = (*row)[column];
        return value ? value : table["default"][column];
    };
    MapRow result;
    result.theme = get("theme").value_or("");
    result.territories = get("territories").value_or(0);
    // An entry that isn't a whole number becomes 0 rather than being skipped, since a bonus's
    // place in the list tells its continent.
    if (const toml::array* bonuses = get("continentBonus").as_array())
        for (const toml::node& bonus : *bonuses) result.bonuses.push_back(bonus.value_or(0));
    result.background = ReadColor(get("bgColor").value_or("000000"));
    result.camera = ReadColor(get("colorCamera").value_or("000000"));
    if (const toml::array* scale = get("mapScale").as_array())
        result.scale = {scale->get(0)->value_or(1.0), scale->get(1)->value_or(1.0)};
    result.rotation = get("mapRotation").value_or(0.0);
    return result;
}
