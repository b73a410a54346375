/*
 * Fills a panel with choices and shows the chosen asset in a preview scene. Most choices write
 * into _settings and call SetupScene, which turns the chosen place in the list into an id and
 * either shows a custom asset at once or starts a load whose listener calls Show. Show hands the
 * settings on to the PreviewSceneManager. Created must have run before, since it fetches that
 * manager and makes the custom assets. The rotation speeds go another way: Step reads them afresh.
 */
#include "app/devtools/lab/AssetPreviewer.h"
#include "app/devtools/lab/LabDice.h"
#include "app/devtools/lab/LabSwitch.h"
#include "assets/MapPackAsset.h"
#include "assets/TroopPieceAsset.h"
#include "core/values/StringUtil.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Layout.h"
#include <algorithm>

using namespace Lab;

namespace {
// Rows with an empty addressable are left out, so a place in this list need not be the row's place
// in the table; SetupScene therefore looks rows up by id. A table whose rows have no such field is
// taken whole.
template <class Table> std::vector<std::string> Ids(const Table& table)
{
    std::vector<std::string> ids;
    for (const auto* row : table) {
        if constexpr (requires { row->addressable; })
            if (row->addressable.empty()) continue; // it has no look of its own
        ids.emplace_back(row->id);
    }
    return ids;
}

std::vector<std::string> ColorIDs()
{
    // "None" comes first, so the default of _settings.color is found at place 0. The others lose
    // their prefix and change their case: color_red becomes Red.
    std::vector<std::string> ids{"None"};
    for (const std::string& id : Ids(GameData::playerColor()))
        ids.push_back(StringUtil::ToTitleCase(StringUtil::ToLower(StringUtil::Replace(id, "color_", "")), false));
    return ids;
}

std::vector<std::string> AssetsOf(AssetType type)
{
    switch (type) {
    case AssetType::Custom:
        // The order must match _customAssets in Created, which SetupScene reads by the same index.
        return {"GameDice", "GameDie"};
    case AssetType::Dice:
        return Ids(GameData::dice());
    case AssetType::TroopPiece:
        return Ids(GameData::troopPiece());
    case AssetType::MapPack:
        return Ids(GameData::mapPack());
    }
    return {};
}
} // namespace

void AssetPreviewer::Created()
{
    _manager = Get<PreviewSceneManager>("scenes");
    _customAssets = {MakeGameDice(Layout::Originals()), MakeGameDie(Layout::Originals())};
}

// The callback keeps a reference to value and writes to it later, so value must outlive the
// panel's use of it; members of _settings are passed here.
template <class E> void AssetPreviewer::AddEnum(std::string_view title, std::vector<std::string> names, E& value)
{
    _panel->AddChoice(title, std::move(names), int(value), [this, &value](int chosen) {
        value = E(chosen);
        SetupScene();
    });
}

void AssetPreviewer::ShowPanel(LabPanel& panel)
{
    _panel = panel;
    const auto apply = [this] { SetupScene(); };
    _panel->AddChoice("Type", {"Custom", "Dice", "Troop piece", "Map pack"}, int(_settings.type), [this](int chosen) {
        _settings.type = AssetType(chosen);
        // The former place may lie beyond the end of the new type's list: Custom has just the
        // places 0 and 1.
        _settings.asset = 0;
        Self().GetAbove<Pages>()->Refresh(); // other assets to choose from
    });
    AddEnum("Asset", AssetsOf(_settings.type), _settings.asset);
    AddEnum("Scene",
            {"Nothing", "Blue background", "Shop", "Customization", "Game footer", "Game blitz", "Game attack"},
            _settings.scene);
    _panel->AddNumber("Scale", {0.5f, 0.75f, 1, 1.25f, 1.5f}, _settings.scale, apply);
    _panel->AddSwitch("Auto-rotate", _settings.autoRotate, apply);
    _panel->AddNumber("Speed X", {-80, -40, 0, 40, 80}, _rotateSpeedX, [] {});
    _panel->AddNumber("Speed Y", {-80, -40, 0, 40, 80}, _rotateSpeedY, [] {});
    AddEnum("Glow", {"Off", "Idle", "Blitz", "Slow", "On"}, _settings.glow);
    const std::vector<std::string> colors = ColorIDs();
    _panel->AddChoice("Colour", colors, int(std::ranges::find(colors, _settings.color) - colors.begin()),
                      [this, colors](int chosen) {
                          _settings.color = colors[std::size_t(chosen)];
                          SetupScene();
                      });
    _panel->AddChoice("Background", {"None", "Spiral", "Solid"}, 0,
                      [this](int chosen) { Get<BGPreviewer>("backgrounds")->SetBG(BGPreviewer::BGType(chosen)); });
    _panel->AddChoice(
        "Icon", {"Cards", "Bubble", "Skull", "Mute", "Notification", "Alliance", "AI", "You", "None"}, 8,
        [this](int chosen) { Get<InGamePreviewer>("icons")->ToggleIcons(InGamePreviewer::Icon(chosen)); });
    SetupScene();
}

template <class AssetType, class Row> void AssetPreviewer::Load(const Row* row)
{
    auto handle = std::make_shared<ZorvAddressableHandle<AssetType>>(ZorvAddressable::Load(*row));
    // The former handle lives in this local until the method returns, so it is let go after the
    // new listener has been added. As a shared_ptr<void>, _handle can hold handles of different
    // asset types and still destroys them correctly.
    const std::shared_ptr<void> former = std::exchange(_handle, handle); // what is seen stays until then
    handle->AddLoadListener([this](AssetType* asset) { Show(asset ? &asset->Self() : nullptr); });
}

void AssetPreviewer::SetupScene()
{
    const std::string id = AssetsOf(_settings.type)[std::size_t(_settings.asset)];
    switch (_settings.type) {
    case AssetType::Custom:
        return Show(_customAssets[std::size_t(_settings.asset)].Get());
    case AssetType::Dice:
        return Load<DieAsset>(GameData::dice().Item(id));
    case AssetType::TroopPiece:
        return Load<TroopPieceAsset>(GameData::troopPiece().Item(id));
    case AssetType::MapPack:
        return Load<MapPackAsset>(GameData::mapPack().Item(id));
    }
}

void AssetPreviewer::Show(const Object* asset)
{
    _manager->SetScene(_settings.scene, asset, _settings.type, _settings.autoRotate, _settings.glow, _settings.color);
    _manager->SetScale(_settings.scale);
}

void AssetPreviewer::Step()
{
    // A speed of 40 and a step of 0.02 seconds give 0.8 degrees.
    const float passed = float(Clock::Delta());
    _manager->AutoRotate(_rotateSpeedX * passed, _rotateSpeedY * passed);
}
