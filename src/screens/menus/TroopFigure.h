#pragma once
#include "assets/AvatarData.h"
#include "ui/elements/UIComponent.h"
#include <optional>

class Image3D;

// A troop piece that stands on a screen for decoration: a fixed one, or that of the player.
class TroopFigure final : public UIComponent {
public:
    void Wear(const AvatarData& looks); // the piece and colour of another player from now on

    void Read(const LayoutNode& settings) override;
    void Started() override;
    void Enabled() override; // the player may have chosen another one

private:
    void Show();

    std::string _piece, _color; // empty: the player's own
    float _turn = 0;            // degrees
    std::optional<AvatarData> _looks;
    Ref<Image3D> _view;
};
