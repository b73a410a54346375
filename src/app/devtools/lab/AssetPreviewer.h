/*
 * Declares a page that previews one asset at a time, with most of the panel's choices gathered in
 * one struct.
 */
#pragma once
#include "app/devtools/lab/LabPage.h"
#include "app/devtools/lab/PreviewSceneManager.h"

namespace Lab {
// Chooses what is shown, where, and how.
class AssetPreviewer final : public Page {
public:
    void ShowPanel(LabPanel& panel) override;
    void Created() override;
    void Step() override;

private:
    struct Settings {
        AssetType type = AssetType::Dice;
        int asset = 0; // its row
        SceneType scene = SceneType::Nothing;
        float scale = 1;
        bool autoRotate = true;
        DieAsset::GlowType glow = DieAsset::GlowType::Off;
        std::string color = "None";
    };
    void SetupScene();
    void Show(const Object* asset);
    // Within this template AssetType is the class of the asset and hides the enum of that name.
    template <class AssetType, class Row> void Load(const Row* row);
    template <class E> void AddEnum(std::string_view title, std::vector<std::string> names, E& value);

    Settings _settings;
    float _rotateSpeedX = 40, _rotateSpeedY = 0; // degrees a second
    Ref<LabPanel> _panel;
    Ref<PreviewSceneManager> _manager;
    // Made once in Created and indexed by _settings.asset when the type is Custom.
    std::vector<Ref<Object>> _customAssets;
    std::shared_ptr<void> _handle; // on what is shown
};
} // namespace Lab
