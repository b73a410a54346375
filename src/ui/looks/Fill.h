#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/drawing/Texture.h"
#include "ui/elements/UIComponent.h"
#include <string>

class DPlayerColor;
class EmoteAsset;
class Image3D;

// Fills an element of a layout that no other code fills, such as the picture of an offer, or a screen that is only
// drawn yet: with a thing of the catalogue, a country or the picture of a board, and after bars with a colour and a
// frame. A shape takes the colour, darker below 1.
//
//   <AvatarView Fill.shows="AVATAR 1-M-FR|color_red|frame_wreath"/> <Shape Fill.shows="color_red" Fill.light="0.8"/>
class Fill final : public UIComponent {
public:
    void Read(const LayoutNode& settings) override;
    void Started() override;

private:
    void ShowSolid(Image3D& view);
    void ShowPicture();
    void Tint();

    std::string _thing, _frame;
    const DPlayerColor* _color = nullptr;
    std::string _plays = "idle";
    float _light = 1;
    glm::vec2 _turn{0}; // of what is solid, in degrees
    int _camera = -1;
    bool _isGrey = false, _moves = false;
    ZorvAddressableHandle<Texture> _picture;
    ZorvAddressableHandle<EmoteAsset> _emote;
};
