/*
 * Shows one row of a table twice: in the older views and as three copies in one Image3D. Created
 * prepares both and picks the first row; ShowPanel, and later the choice of another asset, calls
 * RefreshComponents for the views and LoadThings for the copies. Changed settings go through
 * ApplyValues to the selected copies, by way of the Apply that DiceLab or TroopPieceLab supplies.
 */
#include "app/devtools/lab/DiceLab.h"
#include "assets/Image3D.h"
#include "assets/older/AddressableAssetManager.h"
#include "assets/older/OldImage3D.h"
#include "core/objects/Layer.h"
#include "data/GameData.h"
#include <algorithm>

using namespace Lab;

namespace {
template <class Row> const auto& Table()
{
    // The two tables have different types, so the branch has to be chosen while compiling for the
    // return type to be deduced.
    if constexpr (std::is_same_v<Row, DDice>)
        return GameData::dice();
    else
        return GameData::troopPiece();
}
} // namespace

template <class Asset> void ThingLab<Asset>::Created()
{
    AddressableAssetManager::Initialise(); // the older views find their assets by it
    _components = Self().template GetBelow<OldImage3D>(Inactive::Include);
    for (OldImage3D* view : _components) view->Initialize(true);
    _view = Get<Image3D>("things");
    _view->Initialize("Lab");
    _view->SetCustom(Image3D::Camera3DSetting::GameAttackTrayDice);
    _view->SetPivot(areDice ? glm::vec3(0, 150, 130) : glm::vec3(0, 90, 210));
    _view->SetOffset({0, areDice ? 0 : 26, 0});
    _id = Table<Row>().Item(0)->id;
}

template <class Asset> void ThingLab<Asset>::ShowPanel(LabPanel& panel)
{
    // The empty entry at place 0 stands for no row, which unloads the views and removes the
    // copies.
    std::vector<std::string> ids{""};
    for (const Row* row : Table<Row>()) ids.emplace_back(row->id);
    panel.AddChoice("Asset", ids, int(std::ranges::find(ids, _id) - ids.begin()), [this, ids](int chosen) {
        _id = ids[std::size_t(chosen)];
        RefreshComponents();
        LoadThings();
    });
    const auto apply = [this] { ApplyValues(); };
    panel.AddSwitch("Show", _show, apply);
    AddSettings(panel);
    for (int i = 0; Thing & thing : _things)
        panel.AddSwitch("Settings are for number " + std::to_string(++i), thing.selected, apply);
    RefreshComponents();
    LoadThings();
}

template <class Asset> void ThingLab<Asset>::RefreshComponents()
{
    const Row* row = Table<Row>().Item(_id);
    for (OldImage3D* view : _components) {
        if (row)
            view->SetData(row, [this, view] { OnLoaded(*view); });
        else
            view->Unload();
    }
}

template <class Asset> void ThingLab<Asset>::LoadThings()
{
    // The former copies are destroyed before the row is looked up, so they go even when nothing
    // takes their place.
    for (Thing& thing : _things)
        if (thing.asset) thing.asset->Self().Destroy();
    const Row* row = Table<Row>().Item(_id);
    if (!row) return _handle.Release();
    _handle = ZorvAddressable::Load(*row);
    _handle.AddLoadListener([this, row](Asset* loaded) {
        if (!loaded) return;
        for (int i = 0; Thing & thing : _things) {
            Object& copy = loaded->Self().Clone(_view->Container());
            // The three stand at -34, 0 and 34, the second in the middle.
            copy.SetLocalPosition({(i++ - 1) * 34, 0, 0});
            if (!areDice) copy.SetLocalEuler({0, 90, 0}); // they look to the left
            copy.SetLayerBelow(Layer::UI3D_ID());
            thing.asset = copy.Get<Asset>();
            thing.asset->SetData(row);
            // A new copy gets the current settings whether or not its switch is on.
            Apply(*thing.asset);
        }
    });
}

template <class Asset> void ThingLab<Asset>::ApplyValues()
{
    for (Thing& thing : _things) {
        // A copy that is not selected keeps its look, so different settings can be compared side
        // by side.
        if (!thing.selected || !thing.asset) continue;
        thing.asset->SetVisible(_show);
        Apply(*thing.asset);
    }
}

void DiceLab::AddSettings(LabPanel& panel)
{
    panel.AddChoice("Value", {"None", "1", "2", "3", "4", "5", "6"}, _value, [this](int chosen) {
        _value = chosen;
        ApplyValues();
    });
    panel.AddChoice("Animation", {"None", "Idle", "Roll"}, int(_animation), [this](int chosen) {
        _animation = DieAsset::AnimationType(chosen);
        ApplyValues();
    });
    panel.AddChoice("Glow", {"Off", "Idle", "Blitz", "Slow", "On"}, int(_glowType), [this](int chosen) {
        _glowType = DieAsset::GlowType(chosen);
        ApplyValues();
    });
}

void DiceLab::Apply(DieAsset& die)
{
    // The list begins with None, so 6 gives index 5 and None gives -1.
    die.SetValueIndex(_value - 1);
    die.SetGlow(_glowType);
    die.PlayAnimation(_animation);
}

void TroopPieceLab::AddSettings(LabPanel& panel)
{
    // No row is left out, so a place in this list is also the row's place in the table, as Apply
    // needs.
    std::vector<std::string> colors;
    for (const DPlayerColor* row : GameData::playerColor()) colors.emplace_back(row->id);
    panel.AddChoice("Colour", std::move(colors), _color, [this](int chosen) {
        _color = chosen;
        ApplyValues();
    });
}

void TroopPieceLab::Apply(TroopPieceAsset& piece)
{
    piece.SetColor(GameData::playerColor().Item(_color)->game);
}

void TroopPieceLab::OnLoaded(OldImage3D& view)
{
    if (TroopPieceAsset* piece = view.GetTroopPieceAsset()) piece->SetColor(GameData::playerColor().color_red()->game);
}

// The member definitions stand in this source file, so they must be instantiated here for other
// files to link; another kind of asset would need its own line.
template class Lab::ThingLab<DieAsset>;
template class Lab::ThingLab<TroopPieceAsset>;
