#pragma once
#include "engine/canvas/Image.h"
#include "ui/elements/UIComponent.h"

class Camera;

// The board out of focus, behind screens that aren't about it. While one of these is seen, the main camera draws for it
// instead of for the window. Where no board is shown it is the ground of the menus.
class SoftBoard final : public UIComponent {
public:
    static void SetBoard(Object& board); // the camera sees it while it is active

    void Created() override;
    void Disabled() override;
    void LateStep() override;

private:
    bool IsDrawn() const;
    void SetSeen(bool seen);
    void ShowMenu(bool isShown);

    static Ref<Object>& Board();

    static inline int _count = 0; // of those that are seen
    bool _isSeen = false;
    Ref<Image> _image;
    Ref<Camera> _camera;
    Ref<const Texture> _shown;
    Ref<Object> _menu;
};
