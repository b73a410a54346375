#pragma once
#include "engine/base/Event.h"
#include "engine/canvas/CanvasComponent.h"
#include "engine/drawing/Camera.h"
#include <algorithm>

// A surface with elements on it. Screen canvases are 1080 units high and as wide as the window; a position in the world
// is a pixel there, from the lower left. World canvases stand among the board's things and are seen by a camera.
class Canvas final : public CanvasComponent {
public:
    static constexpr float unitsHigh = 1080;
    enum class Mode {
        Screen,
        World,
        Nested, // on another canvas, but drawn and hit in an order of its own; where there is one above, it is this
    };

    Mode GetMode() const { return _mode; }
    void SetMode(Mode mode);
    void SetOrder(int order);
    void RiseAbove(const Canvas& other) { SetOrder(std::max(_order, other._order + 1)); }
    Camera* GetCamera() const { return _camera.Get(); }
    void SetCamera(Camera* camera) { _camera = camera; } // by which the pointer finds a world canvas

    glm::vec2 Size() const { return Place().Size(); } // in its units
    float PixelsPerUnit() const;                      // of a screen canvas
    Event<> SizeChanged;                              // once for each real change of size or ratio

    // The window on every screen canvas.
    static float ScreenPixelsPerUnit();
    static glm::vec2 UnitsAt(glm::vec2 pixel); // from the middle of the screen

    // Something seen on a canvas changed; all are drawn anew.
    static void Redraw() { ++_changes; }
    static unsigned Changes() { return _changes; }
    static bool IsFinal();                    // the last picture needs no better sprites or texts any more
    static const std::vector<Canvas*>& All(); // active ones, the lowest first
    // Canvases, layouts and input take part in every frame from now on.
    static void Init();

    Canvas() = default;
    Canvas(const Canvas& original)
        : CanvasComponent(original), _mode(original._mode), _order(original._order), _camera(original._camera)
    {
    }
    void Read(const LayoutNode& settings) override;
    void Enabled() override;
    void Disabled() override;

private:
    friend class Rectangle;
    static void FitAll(); // to the window
    void FitToWindow();
    void ShowInWorld();

    static inline unsigned _changes = 1;
    Mode _mode = Mode::Screen;
    int _order = 0;
    Ref<Camera> _camera;
    glm::ivec2 _window{0};
};
