/*
 * Draws each frame in the loop's draw phase: first the cameras with textures, then those of the
 * window, then the interface over them. For each camera it lists the visible parts of the
 * renderers, sorts them, updates the shadow map, sends the values shared by all shaders and lets
 * the renderers draw. Cameras are listed from Created to Destroyed, renderers while enabled. The
 * lists of items and casters are shared and filled anew for each camera, so one Draw has to finish
 * before the next begins.
 */
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/GpuName.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/ShaderFrame.h"
#include "engine/drawing/ShadowMap.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Library.h"
#include "engine/scene/Loop.h"
#include <algorithm>
#include <epoxy/gl.h>
#include <filesystem>
#include <glm/gtc/matrix_transform.hpp>

namespace {
// One part of a renderer, and when its turn comes.
struct Item {
    Renderer* renderer;
    int part, queue, order;
    float place; // smaller ones first
    int number;  // then in the order listed
};

// Plain pointers that own nothing: whoever adds itself must remove itself before it is gone.
// DrawFrame walks this list, so no camera may come or go during it.
std::vector<Camera*> cameras;
std::vector<Renderer*> renderers;
std::vector<Item> items; // kept for its memory, as the next
std::vector<Renderer*> casters;
bool isDrawing = true;

glm::mat4 Projection(const Camera& camera)
{
    // What lies at this slope touches the upper edge: about 1.73 for 60 degrees.
    float up = 1 / glm::tan(glm::radians(camera.fieldOfView) / 2);
    glm::vec2 size(camera.Size());
    float near = camera.nearClip, far = camera.farClip;
    glm::mat4 projection(0);
    projection[0][0] = up * size.y / size.x;
    projection[1][1] = up;
    // Depth falls quickly near the camera: with clips at 1 and 1000 it is already about 0.5 at a
    // distance of 2.
    projection[2][2] = near / (near - far); // depth 1 at the near clip, 0 at the far one
    projection[3][2] = near * far / (far - near);
    // Multiplied by z here and divided by it later, so the shift is the same at every distance; 1
    // moves the picture by half its width.
    projection[2][0] = camera.shift.x;
    projection[2][1] = camera.shift.y;
    // Clip w becomes the distance ahead, which makes far things smaller.
    projection[2][3] = 1;
    return projection;
}

// Whether a box lies wholly outside one side of the picture.
bool IsOutside(const View& view, const Bounds& bounds)
{
    glm::mat4 rows = glm::transpose(view.toClip);
    // Measured from the eye, since toClip turns and projects but doesn't move.
    glm::vec3 centre = bounds.Centre() - view.eye, half = bounds.Size() * 0.5f;
    // A point is inside when -w <= x <= w, -w <= y <= w and 0 <= z <= w, which gives six sides.
    // The box's half size, weighed by the side's absolute values, reaches its innermost corner; if
    // even that is negative, the whole box is out. A box near a corner of the picture may pass
    // though it is unseen, which costs only its drawing.
    for (const glm::vec4& side :
         {rows[3] + rows[0], rows[3] - rows[0], rows[3] + rows[1], rows[3] - rows[1], rows[2], rows[3] - rows[2]})
        if (glm::dot(glm::vec3(side), centre) + side.w + glm::dot(glm::abs(glm::vec3(side)), half) < 0) return true;
    return false;
}

void ListVisible(const View& view)
{
    const Camera& camera = view.camera;
    glm::vec3 ahead = camera.Self().Rotation() * glm::vec3(0, 0, 1);
    items.clear();
    casters.clear();
    for (Renderer* renderer : renderers) {
        if (!renderer->IsEnabledInTree() || !(camera.layers >> renderer->Self().LayerIndex() & 1)) continue;
        Bounds bounds = renderer->GetBounds();
        if (bounds.IsEmpty()) continue;
        // To the nearest point of the box, so 0 when the eye is within it.
        const float far = glm::distance(glm::clamp(view.eye, bounds.low, bounds.high), view.eye);
        // Listed before the test against the picture, because something beyond its edge can still
        // throw a shadow into it.
        if (camera.light.shadow > 0 && far < camera.farClip && renderer->CastsShadow()) casters.push_back(renderer);
        if (IsOutside(view, bounds)) continue;
        float distance = glm::dot(bounds.Centre() - view.eye, ahead);
        for (int part = 0; part < renderer->PartCount(); ++part) {
            int queue = renderer->Queue(part);
            bool isClear = queue >= Renderer::sortedQueue;
            // Solid parts go near to far, so that the near ones hide the others early. Clear ones
            // must blend over what is behind them: distances 5 and 9 become -5 and -9, and the
            // farther one comes first.
            float place = !isClear                                    ? distance
                          : camera.sorting == Camera::Sorting::Height ? renderer->Self().Position().y
                                                                      : -distance;
            items.push_back({renderer, part, queue, renderer->order, place, int(items.size())});
        }
    }
    // The number settles ties, so parts with equal keys don't swap places between frames, though
    // std::sort alone doesn't promise that.
    std::sort(items.begin(), items.end(), [](const Item& a, const Item& b) {
        return std::tie(a.queue, a.order, a.place, a.number) < std::tie(b.queue, b.order, b.place, b.number);
    });
}

AssetStore::Finish ReadSprite(const std::string& file)
{
    // The file is read at once, but the sprite is made only when the returned function is called.
    auto drawing = std::make_shared<Drawing>(Drawing::Load(file));
    std::string name = std::filesystem::path(file).stem();
    return [drawing, name] { return std::make_shared<Sprite>(name, *drawing); };
}

AssetStore::Finish ReadTexture(const std::string& file)
{
    Picture picture = Picture::Load(file);
    if (picture.IsEmpty()) throw std::runtime_error("this is no picture");
    return [texture = std::make_shared<Texture>(std::move(picture), Texture::Filter::Mipmaps)] { return texture; };
}
} // namespace

Graphics::Card Graphics::TheCard()
{
    if (!GpuName::CanDraw()) return {};
    const auto text = [](GLenum what) {
        const GLubyte* letters = glGetString(what);
        // glGetString can give null, from which no string may be made.
        return letters ? std::string(reinterpret_cast<const char*>(letters)) : "";
    };
    Card card{text(GL_RENDERER), text(GL_VENDOR)};
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &card.largestTexture);
    return card;
}

void Graphics::Draw(const Camera& camera)
{
    RenderTarget& target = camera.Target();
    // The transpose of a rotation is its inverse: it turns the world into the camera's axes. The
    // eye's position is left out and travels in the view by itself.
    glm::mat4 turn = glm::transpose(glm::mat4_cast(camera.Self().Rotation()));
    View view{camera, target, camera.Self().Position(), Projection(camera) * turn};
    // Has to come before the shadow map's update, which needs the casters found here.
    ListVisible(view);

    const Light& light = camera.light;
    ShaderFrame frame;
    glm::vec3 toLight = glm::normalize(light.turnsWithCamera ? camera.Self().Rotation() * light.from : light.from);
    if (light.shadow > 0) {
        if (!camera._shadows) camera._shadows = std::make_unique<ShadowMap>();
        camera._shadows->Update(view, toLight, casters);
        frame.toShadow = camera._shadows->ToMap(view);
    }
    target.Begin();
    if (light.shadow > 0) camera._shadows->Bind(); // a new target makes textures, which take the place of others
    if (camera.clears) target.Clear(camera.clearColor);
    glm::vec2 size(target.Size());
    frame.toClip = view.toClip;
    frame.eye = glm::vec4(view.eye, 1);
    frame.toLight = glm::vec4(toLight, 0);
    frame.lightColor = glm::vec4(glm::vec3(light.color), light.shadow);
    frame.skyColor = light.sky;
    frame.groundColor = light.ground;
    // The size and its inverse: 800 by 600 gives 800, 600, 0.00125 and about 0.00167.
    frame.target = glm::vec4(size, 1.0f / size);
    frame.Send();
    for (const Item& item : items) item.renderer->Draw(view, item.part);
    // The window's frame stays open for the next cameras and the interface; DrawFrame ends it.
    if (camera._target) target.End();
}

void Graphics::DrawFrame()
{
    if (!Window::IsOpen()) return;
    // Noted before the return below, so a texture's camera that was on only while nothing was
    // drawn still gets its picture later, if its object is active then.
    for (Camera* camera : cameras) camera->_isDue |= camera->_target && camera->IsEnabledInTree();
    if (!isDrawing || !Window::IsSeen()) return;
    // Never deleted, so nothing of it is torn down when the program ends.
    static Painter& painter = *new Painter;
    auto isBefore = [](const Camera* a, const Camera* b) { return a->order < b->order; };
    // Orders can change at any time, so they are checked each frame. The stable sort keeps cameras
    // of equal order in their present sequence.
    if (!std::is_sorted(cameras.begin(), cameras.end(), isBefore))
        std::stable_sort(cameras.begin(), cameras.end(), isBefore);
    // Textures come first, so that the window's cameras and the interface can show this frame's
    // pictures.
    for (Camera* camera : cameras) {
        if (camera->_isDue && camera->_target && camera->Self().IsActiveInTree()) Draw(*camera);
        camera->_isDue = false;
    }

    RenderTarget& frame = Window::Frame();
    frame.Begin();
    frame.Clear(glm::vec4(0, 0, 0, 1));
    for (Camera* camera : cameras)
        if (camera->IsEnabledInTree() && !camera->_target) Draw(*camera);
    painter.Begin(frame);
    DrawingInterface().Raise(painter);
    painter.End();
    frame.End();
    Window::Show();
}

void Graphics::Init()
{
    Library::Open<Sprite>("sprites");
    Library::Open<Texture>("textures");
    // The libraries are opened on every call, the rest happens once: joining the loop again would
    // draw each frame twice.
    static bool isDone = false;
    if (isDone) return;
    isDone = true;
    AssetStore::AddReader<Sprite>(".svg", ReadSprite);
    for (const char* ending : {".png", ".jpg"}) AssetStore::AddReader<Texture>(ending, ReadTexture);
    Loop::Join(Phase::Draw, DrawFrame);
}

Event<Painter&>& Graphics::DrawingInterface()
{
    // Made on first use, so listeners can join before Init.
    static Event<Painter&> drawing;
    return drawing;
}

void Graphics::SetDrawing(bool draws)
{
    isDrawing = draws;
}

void Graphics::Add(Camera& camera)
{
    cameras.push_back(&camera);
}

void Graphics::Remove(Camera& camera)
{
    std::erase(cameras, &camera);
}

void Graphics::Add(Renderer& renderer)
{
    renderers.push_back(&renderer);
}

void Graphics::Remove(Renderer& renderer)
{
    std::erase(renderers, &renderer);
}

void Renderer::Enabled()
{
    Graphics::Add(*this);
}

void Renderer::Disabled()
{
    Graphics::Remove(*this);
}
