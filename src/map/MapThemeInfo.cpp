/*
 * Reads a theme from its JSON file and answers from two sources: looks, flags and decals come from
 * the file, card sprites and figures from a row of the theme table. The constructor also builds
 * the fallback theme, which builds its own in turn, so a loaded theme holds its whole chain. Find
 * walks along that chain, whereas Flag stops at the theme itself.
 */
#include "map/MapThemeInfo.h"
#include "data/DMapTheme.h"
#include "data/GameData.h"
#include "engine/base/Color.h"
#include "engine/base/Log.h"
#include "engine/base/SafeFile.h"
#include "engine/scene/AssetStore.h"
#include "engine/scene/Resources.h"
#include <filesystem>
#include <map>
#include <mutex>
#include <stdexcept>

MapThemeInfo::MapThemeInfo(const std::string& file)
{
    const std::filesystem::path path(file);
    _id = path.stem().string();
    const std::optional<std::string> text = SafeFile::Read(file);
    if (!text) throw std::runtime_error(file + " can't be read");
    _looks = Json::Read(*text);
    // Renders the pictures now, so that later Pattern calls find them in the cache.
    for (const auto& [surface, look] : _looks.Members())
        if (const auto* pattern = look["pattern"].As<std::string>(); pattern && *pattern != "noise") Pattern(*pattern);
    // A theme that the table doesn't list is one of a single pack's boards.
    const bool isListed = GameData::mapTheme().Item(_id);
    // A listed theme takes the fallback of its row, and a row without one ends the chain. For
    // themes/desert.json, a fallback "classic" is read from themes/classic.json; if that fails,
    // the exception ends this load as well.
    if (const DMapTheme* fallback = isListed ? Row().FallbackTheme() : GameData::mapTheme().classic())
        _fallback = std::make_unique<MapThemeInfo>((path.parent_path() / fallback->id).string() + ".json");
}

Drawing MapThemeInfo::Draw(const std::string& picture)
{
    return Drawing::Load(Resources::Root() + "/themes/" + picture + ".svg");
}

// The lock is held while rendering, so two threads asking for one picture render it once. Entries
// of a std::map don't move, so returned references stay valid as others are added.
const Picture& MapThemeInfo::Pattern(const std::string& name)
{
    static std::mutex access;
    static std::map<std::string, Picture> patterns;
    const std::lock_guard lock(access);
    if (const auto known = patterns.find(name); known != patterns.end()) return known->second;
    const Drawing drawing = Draw(name);
    return patterns[name] = drawing.Render(glm::ivec2(drawing.Size()));
}

const DMapTheme& MapThemeInfo::Row() const
{
    const DMapTheme* row = GameData::mapTheme().Item(_id);
    return row ? *row : *GameData::mapTheme().classic();
}

const MapThemeInfo::Look* MapThemeInfo::Find(std::string_view key, std::string_view asset) const
{
    if (const Look* look = _looks.Find(key)) return look;
    if (_fallback) return _fallback->Find(key, asset);
    // Reached only by the last theme of the chain, so the ID in the log is that one's, not the one
    // first asked.
    Log::Error("Theme missing asset | Theme ID: " + _id + " | Asset: " + std::string(asset));
    return nullptr;
}

bool MapThemeInfo::Flag(std::string_view key, bool otherwise) const
{
    return _looks[key].To<bool>().value_or(otherwise);
}

// Unreadable text turns magenta. A number fills x alone, 0.5 giving (0.5, 0, 0, 0); a short list
// is filled up with zeros, so [1, 0, 0] as a colour has alpha 0.
glm::vec4 MapThemeInfo::ReadValue(const Json& value)
{
    if (const auto* text = value.As<std::string>()) return Color::Read(*text).value_or(glm::vec4(1, 0, 1, 1));
    if (!value.IsList()) return glm::vec4(value.To<float>().value_or(0), 0, 0, 0);
    glm::vec4 all(0);
    for (int i = 0; i < int(value.Items().size()) && i < 4; ++i)
        all[i] = value.Items()[std::size_t(i)].To<float>().value_or(0);
    return all;
}

// Unlike the flags, this follows the fallback chain.
glm::vec4 MapThemeInfo::EdgeColor() const
{
    const Look* edge = Find("edge", "EdgeColor");
    return edge ? ReadValue(*edge) : glm::vec4(0, 0, 0, 1);
}

std::vector<MapThemeInfo::DecalAsset> MapThemeInfo::ReadDecals(const Json& list)
{
    std::vector<DecalAsset> decals;
    for (const Json& one : list.Items()) {
        DecalAsset& decal = decals.emplace_back();
        decal.picture = one["picture"].To<std::string>().value_or("");
        decal.place = one["place"].To<int>().value_or(0);
        decal.size = ReadValue(one["size"]);
        decal.offset = ReadValue(one["offset"]);
        decal.angle = one["angle"].To<float>().value_or(0);
        decal.height = one["height"].To<float>().value_or(0);
        decal.land = one["land"].To<std::string>().value_or("");
        // Skipped when absent, since ReadValue would turn null into transparent black and replace
        // the default white.
        if (!one["color"].IsNull()) decal.color = ReadValue(one["color"]);
    }
    return decals;
}

std::vector<MapThemeInfo::DecalAsset> MapThemeInfo::MapDecals() const
{
    std::vector<DecalAsset> decals = ReadDecals(_looks["decals"]);
    // Each theme's own flag decides whether the chain is followed further.
    if (_fallback && Flag("appendFallbackDecals", false))
        for (DecalAsset& decal : _fallback->MapDecals()) decals.push_back(std::move(decal));
    return decals;
}

std::string_view MapThemeInfo::CardSprite() const
{
    return Row().GetAssetString(DMapTheme::AssetType::CardSprite);
}

std::string_view MapThemeInfo::CardDeckSprite() const
{
    return Row().GetAssetString(DMapTheme::AssetType::CardDeckSprite);
}

std::string_view MapThemeInfo::CardBackgroundSprite() const
{
    return Row().GetAssetString(DMapTheme::AssetType::CardBackgroundSprite);
}

std::vector<CardFigureAsset> MapThemeInfo::CardFigureAssets() const
{
    const auto ids = Row().GetAssetStringArray(DMapTheme::AssetType::CardFigureIds);
    const auto names = Row().GetAssetStringArray(DMapTheme::AssetType::CardFigureNames);
    const auto sprites = Row().GetAssetStringArray(DMapTheme::AssetType::CardFigureSprite);
    std::vector<CardFigureAsset> figures;
    // The three arrays run in parallel; names and sprites need at least as many entries as ids.
    for (std::size_t i = 0; i < ids.size(); ++i) figures.push_back({ids[i], names[i], sprites[i]});
    return figures;
}

void RegisterMapThemeReader()
{
    AssetStore::AddReader<MapThemeInfo>(".json", [](const std::string& file) -> AssetStore::Finish {
        return [theme = std::make_shared<MapThemeInfo>(file)] { return theme; };
    });
}
