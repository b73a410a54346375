#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/drawing/Texture.h"
#include "ui/elements/UIComponent.h"

class Image;

// A slow flight over a board out of focus, behind the menus: a picture of it, so that no board has to be there.
class MenuBoard final : public UIComponent {
public:
    void Created() override;
    void Enabled() override;
    void Disabled() override { _picture.Release(); }
    void Step() override;

private:
    Ref<Image> _image;
    ZorvAddressableHandle<Texture> _picture;
};
