#pragma once
#include "engine/canvas/Image.h"
#include "ui/elements/UIComponent.h"

class Camera;

// The board out of focus, behind screens that aren't about it. While one of these is seen, the main camera draws for it
// instead of for the window.
class SoftBoard final : public UIComponent {
public:
    void Created() override;
    void Disabled() override;
    void LateStep() override;

private:
    bool IsDrawn() const;
    void SetSeen(bool seen);

    static inline int _count = 0; // of those that are seen
    bool _isSeen = false;
    Ref<Image> _image;
    Ref<Camera> _camera;
    Ref<const Texture> _shown;
};
