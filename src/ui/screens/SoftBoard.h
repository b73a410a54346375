#pragma once
#include "engine/canvas/Image.h"
#include "ui/elements/UIComponent.h"

class Camera;

// The board out of focus, behind screens that aren't about it. While one of these is seen, the main camera draws for it
// instead of for the window.
class SoftBoard final : public UIComponent {
public:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Step() override;

private:
    static inline int _count = 0; // of those that are seen
    Ref<Image> _image;
    Ref<Camera> _camera;
    Ref<const Texture> _shown;
};
