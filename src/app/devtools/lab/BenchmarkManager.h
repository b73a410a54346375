#pragma once
#include "app/devtools/lab/PreviewSceneManager.h"
#include "map/BoardView.h"

namespace Lab {
// Measures what solid things and boards cost: --scene benchmark. They turn as fast as the machine can.
class BenchmarkManager final : public PartFinder {
public:
    enum class AmountType { None = 0, Single = 1, High = 2, Extreme = 3 };
    struct BenchmarkInfo {
        int assetIndex = 0; // -1: none
        AmountType assetAmount = AmountType::Single, mapAmount = AmountType::None;
    };

    void Started() override;
    void Step() override;
    void Destroyed() override { ClearInstanceList(); }
    void SetBenchmark(BenchmarkInfo info); // values beyond the last begin again
    const BenchmarkInfo& Info() const { return _info; }
    void ClearInstanceList();

private:
    struct AssetInfo {
        std::string name;
        AssetType type;
        Ref<const Object> asset; // none until it is loaded
        std::shared_ptr<void> handle;
    };
    template <class T, class Row> void AddAsset(AssetType type, const Row& row);
    void AddMap(std::string_view id);
    void ShowMaps();
    void OnClick(std::string_view button, std::function<void(BenchmarkInfo&)> change);
    void ShowAsset(Image3D& view, const AssetInfo& info);

    std::vector<AssetInfo> _assets;
    std::vector<Ref<BoardView>> _maps;
    BenchmarkInfo _info;
    std::vector<Image3D*> _image3Ds; // of the grid
    std::vector<Ref<Object>> _assetInstanceList;
};
} // namespace Lab

template <> inline constexpr auto EnumNames<Lab::BenchmarkManager::AmountType> =
    NamesInOrder<Lab::BenchmarkManager::AmountType>({"None", "Single", "High", "Extreme"});
