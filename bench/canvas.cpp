/*
 * Measures what a frame of canvas elements costs at rest, with running tweens, with new texts and
 * with a window that changes size. A Scene builds the elements and keeps pointers to them, so that
 * a benchmark can change some and then call Frame, which steps the loop and paints the canvas. Run
 * lets the frames settle before it counts; only the benchmark of the window times its frames
 * itself. The loop and the window outlive each benchmark, so the loop is reset first and a changed
 * window size is put back.
 */
#include "engine/canvas/Canvas.h"
#include "Allocations.h"
#include "engine/canvas/CanvasDrawing.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/controls/Controls.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Tween.h"

// What a frame costs with 2,000 canvas elements, 5,000 glyphs and 1,000 running tweens. The picture goes to a painter
// without a window, so the graphics card's part, or its software, isn't counted.
namespace {
struct Scene {
    std::vector<Rectangle*> pieces;
    std::vector<Label*> labels;
    Painter painter;
    CanvasDrawing drawing;

    // 50 panels with 39 elements each make 2,000 with the panels themselves, and 12 labels in each
    // make 600. The closing Frame leaves the first layout and drawing out of every measurement.
    Scene()
    {
        Loop::Reset();
        Controls::Init();
        Object& canvas = Object::New("canvas");
        canvas.Add<Canvas>();
        for (int panel = 0; panel < 50; ++panel) {
            Shape& shape = Object::New("panel", &canvas).Add<Shape>();
            shape.SetStyle("panel");
            shape.Place().SetSize({180, 200});
            // Ten columns and five rows around the middle: x runs from -855 to 855 and y from -420
            // to 420, which leaves 10 units between panels.
            shape.Place().SetAnchoredPosition({float(panel % 10) * 190 - 855, float(panel / 10) * 210 - 420});
            for (int i = 0; i < 39; ++i) {
                Object& object = Object::New("element", &shape.Self());
                if (i < 12) {
                    Label& label = object.Add<Label>();
                    label.SetText("Piece 42x");
                    labels.push_back(&label);
                } else {
                    object.Add<Shape>().SetStyle(i % 2 ? "bar" : "knob");
                }
                object.OwnRectangle()->SetSize({30, 16});
                object.OwnRectangle()->SetAnchoredPosition({float(i % 5) * 34 - 68, float(i / 5) * 22 - 80});
                pieces.push_back(object.OwnRectangle());
            }
        }
        Frame();
    }
    void Frame()
    {
        Loop::Step(1.0 / 60);
        painter.Begin(Window::Frame());
        drawing.Draw(painter);
        painter.End();
    }
};
} // namespace

static void FrameWithoutChange(benchmark::State& state)
{
    Scene scene;
    Run(state, [&] { scene.Frame(); });
}
BENCHMARK(FrameWithoutChange)->Unit(benchmark::kMillisecond);

static void FrameWithThousandTweens(benchmark::State& state)
{
    Scene scene;
    for (int i = 0; i < 500; ++i) {
        // Every third piece, so the highest index is 1,497 of 1,950. Two tweens on each of 500
        // pieces make the thousand.
        Rectangle& piece = *scene.pieces[i * 3];
        Tween::AnchoredY(piece, piece.AnchoredPosition().y + 5, 0.5).SetLoops(-1, Repeat::BackAndForth);
        Tween::Alpha(*piece.FirstGraphic(), 0.5f, 0.7).SetLoops(-1, Repeat::BackAndForth);
    }
    Run(state, [&] { scene.Frame(); });
}
BENCHMARK(FrameWithThousandTweens)->Unit(benchmark::kMillisecond);

// What they cost by themselves, without anything to draw.
static void ThousandTweensAndTwoHundredSequences(benchmark::State& state)
{
    Loop::Reset();
    for (int i = 0; i < 1000; ++i) Tween::LocalX(Object::New("piece"), 5, 0.5).SetLoops(-1, Repeat::BackAndForth);
    for (int i = 0; i < 200; ++i) {
        Object& icon = Object::New("icon");
        Sequence().Append(Tween::Scale(icon, 1.2f, 0.1)).Gap(0.3).Append(Tween::Scale(icon, 1, 0.2)).SetLoops(-1);
    }
    Run(state, [] { Loop::Step(1.0 / 60); });
    Loop::Reset();
}
BENCHMARK(ThousandTweensAndTwoHundredSequences)->Unit(benchmark::kMillisecond);

static void FrameWithThreeHundredNewTexts(benchmark::State& state)
{
    Scene scene;
    int number = 0;
    Run(state, [&] {
        ++number;
        // Label i shows number + i, so each of the 300 texts differs from the one it had a frame
        // ago.
        for (int i = 0; i < 300; ++i) scene.labels[i]->SetText(std::to_string(number + i));
        scene.Frame();
    });
}
BENCHMARK(FrameWithThreeHundredNewTexts)->Unit(benchmark::kMillisecond);

static void FrameWithResizedWindow(benchmark::State& state)
{
    Scene scene;
    int width = 0;
    for (auto _ : state) {
        // The width runs through 1600 to 1899 and is never the same twice in a row, so each frame
        // has to deal with a new size.
        Window::SetSize({1600 + ++width % 300, 1080});
        scene.Frame();
    }
    Window::SetSize({1920, 1080});
}
BENCHMARK(FrameWithResizedWindow)->Unit(benchmark::kMillisecond);
