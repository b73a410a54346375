#pragma once
#include "app/devtools/lab/LabPage.h"
#include "assets/DieAsset.h"
#include "assets/TroopPieceAsset.h"
#include "assets/ZorvAddressable.h"

class Image3D;
class OldImage3D;

namespace Lab {
// One row of the catalogue in the older views, and as things that stand in the scene and are told how to look. Which of
// these follow the settings can be chosen.
template <class Asset> class ThingLab : public Page {
public:
    void Created() override;
    void ShowPanel(LabPanel& panel) override;
    void RefreshComponents(); // the older views

protected:
    using Row = std::remove_cvref_t<decltype(*std::declval<Asset>().Data())>;
    virtual void AddSettings(LabPanel& panel) = 0;
    virtual void Apply(Asset& thing) = 0;
    virtual void OnLoaded(OldImage3D& view) {}
    void ApplyValues(); // to the chosen things
    void LoadThings();

    bool _show = true;

private:
    static constexpr bool areDice = std::is_same_v<Asset, DieAsset>;
    struct Thing {
        bool selected = true;
        Ref<Asset> asset;
    };
    std::vector<OldImage3D*> _components;
    std::array<Thing, 3> _things;
    Ref<Image3D> _view; // they stand in it
    ZorvAddressableHandle<Asset> _handle;
    std::string _id; // of the row; empty: nothing is shown
};

class DiceLab final : public ThingLab<DieAsset> {
protected:
    void AddSettings(LabPanel& panel) override;
    void Apply(DieAsset& die) override;

private:
    int _value = 6; // 0 shows the face before a throw
    DieAsset::AnimationType _animation = DieAsset::AnimationType::None;
    DieAsset::GlowType _glowType = DieAsset::GlowType::Off;
};

class TroopPieceLab final : public ThingLab<TroopPieceAsset> {
protected:
    void AddSettings(LabPanel& panel) override;
    void Apply(TroopPieceAsset& piece) override;
    void OnLoaded(OldImage3D& view) override; // red

private:
    int _color = 0; // its row
};
} // namespace Lab
