#pragma once
#include "core/settings/GameEnums.h"
#include "screens/setup/MapSettingOption.h"

class DColorPreset;

// The row of the mode, large, in the mode's colour and with what it is about.
class MapSettingGameModeOption final : public MapSettingOption {
public:
    struct GameModeOptionInfo {
        int value;
        const DTranslation* subtitle;
        const DColorPreset* color;
    };
    using MapSettingOption::SetData;
    void SetData(std::vector<GameModeOptionInfo> infos) { gameModeOptions = std::move(infos); }
    void CheckWorldDominationCustom() { UpdateInfo(); } // it looks different with further rules

    void Init() override;
    void Read(const LayoutNode& settings) override;
    void OnValueChanged(bool silent) override;
    void BounceText() override;

    static void Paint(Label& title, const glm::vec4& color); // a name of a mode
    static std::string_view EmblemOf(eGameMode mode);

private:
    void UpdateInfo();
    void UpdateHelp();

    bool isFilters = false; // it stands among the filters, where any mode can be chosen
    Ref<Label> subtitleText;
    Ref<Image> _emblem;
    Ref<Object> _pips;
    std::vector<GameModeOptionInfo> gameModeOptions;
    Tween modeTextBounceTween, subtitleTextBounceTween;
};
