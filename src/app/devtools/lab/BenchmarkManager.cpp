/*
 * Shows up to 28 copies of one asset in a grid and up to three boards, so that the frame rate can
 * be read under load. Started collects the views, starts the loads and half a second later calls
 * SetBenchmark for the first time. A button changes _info and calls SetBenchmark again, which
 * brings the values into range, clones the asset into the views and writes the labels. ShowMaps
 * places the boards, also when one arrives late, and Step turns the copies.
 */
#include "app/devtools/lab/BenchmarkManager.h"
#include "app/devtools/DeveloperTools.h"
#include "assets/TroopPieceAsset.h"
#include "core/objects/Layer.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/canvas/GridLayout.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Tween.h"
#include <fmt/format.h>

using namespace Lab;

void BenchmarkManager::Started()
{
    _image3Ds = Get("grid")->GetBelow<Image3D>(Inactive::Include);
    for (std::size_t i = 0; i < _image3Ds.size(); ++i) _image3Ds[i]->Initialize(fmt::format("Benchmark #{}", i + 1));
    for (const char* id : {"dice_classicDefault_base_red", "dice_classicLogo_metal_gold"})
        AddAsset<DieAsset>(AssetType::Dice, *GameData::dice().Item(id));
    for (const char* id : {"troop_vintageCube_stance_none", "troop_legionnaire_stance_idle"})
        AddAsset<TroopPieceAsset>(AssetType::TroopPiece, *GameData::troopPiece().Item(id));
    for (const char* id : {"classic", "europe", "classicAdvanced"}) AddMap(id);

    OnClick("panel/asset/next", [](BenchmarkInfo& info) { ++info.assetIndex; });
    OnClick("panel/asset/previous", [](BenchmarkInfo& info) { --info.assetIndex; });
    const auto step = [](AmountType& amount, int way) { amount = AmountType(int(amount) + way); };
    OnClick("panel/amount/next", [step](BenchmarkInfo& info) { step(info.assetAmount, 1); });
    OnClick("panel/amount/previous", [step](BenchmarkInfo& info) { step(info.assetAmount, -1); });
    OnClick("panel/map/next", [step](BenchmarkInfo& info) { step(info.mapAmount, 1); });
    OnClick("panel/map/previous", [step](BenchmarkInfo& info) { step(info.mapAmount, -1); });
    DeveloperTools::SetFpsMonitorOnScreen(true);
    Delay(*this, 0.5, [this] { SetBenchmark(_info); });
}

template <class T, class Row> void BenchmarkManager::AddAsset(AssetType type, const Row& row)
{
    auto handle = std::make_shared<ZorvAddressableHandle<T>>(ZorvAddressable::Load(row));
    _assets.push_back({std::string(row.id), type, {}, handle});
    // The listener remembers the place, not a pointer: _assets grows with the next AddAsset and
    // may move its entries.
    handle->AddLoadListener([this, place = _assets.size() - 1](T* asset) {
        if (asset) _assets[place].asset = asset->Self();
    });
}

void BenchmarkManager::AddMap(std::string_view id)
{
    const std::size_t place = _maps.size();
    // The slot is taken before the load, so boards keep the order of the calls whichever arrives
    // first. It stays empty when the id is unknown or the files do not come.
    _maps.emplace_back();
    const MapInfo* info = MapsInfo::GetMapInfo(id);
    const auto show = [this, info, place](Asset<BoardAsset> files) {
        if (!files) return;
        BoardView& board = BoardView::Create(*info, std::move(files));
        _maps[place] = board;
        ShowMaps();
    };
    if (info) Resources::Load<BoardAsset>("boards/" + std::string(id), show);
}

// Each over the one before; all are drawn.
void BenchmarkManager::ShowMaps()
{
    for (int i = 0; i < int(_maps.size()); ++i) {
        if (!_maps[std::size_t(i)]) continue;
        _maps[std::size_t(i)]->Self().SetPosition({0, 20 * i, 0});
        // High is 2 and shows the boards in slots 0 and 1, at heights 0 and 20.
        _maps[std::size_t(i)]->Self().SetActive(i < int(_info.mapAmount));
    }
}

void BenchmarkManager::OnClick(std::string_view button, std::function<void(BenchmarkInfo&)> change)
{
    Get<Button>(button)->Clicked.Add(*this, [this, change = std::move(change)] {
        // The change may leave a value out of range for a moment, such as -1 for an amount;
        // SetBenchmark brings it back and stores the result.
        change(_info);
        SetBenchmark(_info);
    });
}

void BenchmarkManager::ClearInstanceList()
{
    for (const Ref<Object>& copy : _assetInstanceList)
        if (copy) copy->Destroy();
    _assetInstanceList.clear();
}

void BenchmarkManager::SetBenchmark(BenchmarkInfo info)
{
    struct Amount {
        int copies;
        float cell;
    };
    // In the order of AmountType, which is the index: Extreme is 3 and gives 28 copies in cells of
    // 200.
    static constexpr Amount amounts[] = {{0, 1000}, {1, 1000}, {6, 500}, {28, 200}};
    DeveloperTools::SetFpsMonitorOnScreen(false);
    Loop::SetFrameRate(1000);
    Window::SetVerticalSync(false);

    const int last = int(_assets.size()) - 1;
    // A step beyond either end goes round through -1, which stands for no asset: with four assets,
    // 4 becomes -1 and -2 becomes 3.
    if (info.assetIndex > last || info.assetIndex < -1) info.assetIndex = info.assetIndex > last ? -1 : last;
    // Adding 4 first keeps the remainder from being negative: -1 becomes 3, and 4 becomes 0.
    for (AmountType* amount : {&info.assetAmount, &info.mapAmount}) *amount = AmountType((int(*amount) + 4) % 4);
    _info = info;

    // The copies of the last call must go first, or they would stay in the containers beside the
    // new ones.
    ClearInstanceList();
    const Amount& amount = amounts[int(info.assetAmount)];
    const AssetInfo* asset = info.assetIndex < 0 ? nullptr : &_assets[std::size_t(info.assetIndex)];
    for (int i = 0; i < int(_image3Ds.size()); ++i) {
        // An asset that has not been loaded yet leaves the views hidden, though the label names
        // it.
        const bool isShown = asset && asset->asset && i < amount.copies;
        _image3Ds[std::size_t(i)]->Self().SetActive(isShown);
        if (isShown) ShowAsset(*_image3Ds[std::size_t(i)], *asset);
    }
    Get<GridLayout>("grid")->SetCellSize(glm::vec2(amount.cell));
    ShowMaps();

    const auto write = [this](std::string_view label, std::string_view title, std::string_view value) {
        Get<Label>(label)->SetText(fmt::format("{}: <b>{}</b>", title, value));
    };
    write("panel/asset/label", "Asset", asset ? asset->name : "None");
    write("panel/amount/label", "Amount", EnumUtil::ToString(info.assetAmount));
    write("panel/map/label", "Map", EnumUtil::ToString(info.mapAmount));
    DeveloperTools::SetFpsMonitorOnScreen(true);
}

void BenchmarkManager::ShowAsset(Image3D& view, const AssetInfo& info)
{
    using enum Image3D::Camera3DSetting;
    // The identity rotation undoes what Step has turned, so the copies start alike.
    view.Container()->SetLocalRotation({1, 0, 0, 0});
    Object& copy = info.asset->Clone(view.Container());
    copy.SetLayerBelow(Layer::UI3D_ID());
    _assetInstanceList.emplace_back(copy);
    view.SetCustom(info.type == AssetType::TroopPiece ? StandardTroopPiece : StandardDice);
}

void BenchmarkManager::Step()
{
    if (_info.assetIndex < 0 || _assets.empty()) return;
    const float turn = glm::radians(50.0f) * float(Clock::GameDelta());
    const bool isDie = _assets[std::size_t(_info.assetIndex)].type == AssetType::Dice;
    for (Image3D* view : _image3Ds) {
        if (!view->IsEnabledInTree() || view->IsDragging()) continue;
        Object& container = *view->Container();
        const glm::quat now = container.LocalRotation();
        glm::vec3 axis(0, 1, 0);
        // A die turns about the camera's up axis, a piece about its own. The product below applies
        // the turn in the container's frame, so the camera's axis is brought into that frame
        // first: now * R(inverse(now) * up) equals R(up) * now.
        if (isDie) axis = glm::inverse(now) * view->GetCamera()->Self().Rotation() * axis;
        container.SetLocalRotation(now * glm::angleAxis(turn, axis));
    }
}
