/*
 * Loads a die, troop piece or map pack, places a clone below a container far from the board and
 * draws it through a camera of its own into an image's texture. Initialize must come first, as it
 * makes container and camera. SetData goes through Show, which takes down the old thing, and the
 * load ends in OnLoaded. Step then places the camera each frame, and AfterLate decides whether it
 * draws. The instances list is shared by all elements: it gives them their spots and their turns.
 */
#include "assets/Image3D.h"
#include "assets/DieAsset.h"
#include "assets/MapPackAsset.h"
#include "assets/TroopPieceAsset.h"
#include "core/objects/Layer.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Window.h"
#include <limits>

namespace {
std::vector<Ref<Image3D>> instances; // in order of initialisation; the place gives the spot

Camera& NewCamera(const std::string& name)
{
    Camera& camera = Object::New(name).Add<Camera>();
    camera.fieldOfView = 30;
    camera.nearClip = 5;
    camera.layers = Layer::UI3D_Mask();
    camera.light.from = {-0.45f, 0.8f, -0.95f};
    camera.light.color = {0.88f, 0.84f, 0.77f, 1};
    camera.light.ground = {0.48f, 0.47f, 0.5f, 1};
    camera.light.turnsWithCamera = true;
    camera.SetEnabled(false);
    return camera;
}

// Makes the third axis point along the direction. It must be neither zero nor straight up or down,
// since the cross product would then vanish.
glm::quat LookAlong(const glm::vec3& direction)
{
    const glm::vec3 ahead = glm::normalize(direction);
    const glm::vec3 right = glm::normalize(glm::cross(glm::vec3(0, 1, 0), ahead));
    return glm::quat_cast(glm::mat3(right, glm::cross(ahead, right), ahead));
}
} // namespace

void Image3D::Read(const LayoutNode& settings)
{
    glm::vec2 resolution(_resolution);
    settings.Read("resolution", resolution);
    _resolution = glm::ivec2(resolution);
    settings.Read("draggable", _interactable);
    settings.Read("drag-sensitivity", _dragSensitivity);
    settings.Read("turns-itself", _isRelativeDragSpace);
    settings.Read("saves-memory", _dynamicRenderTexture);
    settings.Read("rests", _rests);
}

void Image3D::Initialize(const std::string& name)
{
    if (_container) {
        _container->SetName(name);
        _camera->Self().SetName(name + " camera");
        return;
    }
    _container = Object::New(name);
    _camera = NewCamera(name + " camera");
    // Replaces a pivot that was set before.
    _pivot = {-50, 50, 50};
    instances.emplace_back(this);
    if (!_dynamicRenderTexture) MakeTexture();
}

void Image3D::Destroyed()
{
    // Comes first, so that a waiting callback hears of the abort while camera and container still
    // exist.
    Unload();
    ReleaseTexture();
    if (_camera) _camera->Self().Destroy();
    if (_container) _container->Destroy();
    std::erase(instances, this);
}

Image* Image3D::RawImage() const
{
    return Self().Get<Image>();
}

// No finer than it is seen: that would look jagged, and cost the more.
glm::ivec2 Image3D::NeededResolution() const
{
    // A resolution of 1024 seen at 200 pixels is halved to 512 and 256, then stops, as 256 is less
    // than 400. Below 128 on the shorter side it isn't halved any more.
    const glm::vec2 seen = Place().Pixels().Size();
    glm::ivec2 size = _resolution;
    while (size.x >= 2 * seen.x && size.y >= 2 * seen.y && std::min(size.x, size.y) >= 128) size /= 2;
    return size;
}

void Image3D::MakeTexture()
{
    if (!_camera || _camera->Result()) return;
    _camera->UseTexture(NeededResolution(), 4);
    if (Image* image = RawImage()) image->SetTexture(_camera->Result());
}

void Image3D::ReleaseTexture()
{
    // The image lets go of the texture before the camera does.
    if (Image* image = RawImage()) image->SetTexture(nullptr);
    if (!_camera) return;
    _camera->SetEnabled(false);
    _camera->UseWindow();
}

void Image3D::UpdateContainers()
{
    std::erase_if(instances, [](const Ref<Image3D>& one) { return !one; });
    for (int i = 0; i < int(instances.size()); ++i) {
        if (!instances[i]->_container) continue;
        // The spots form a grid of 50 by 50, 1000 apart: index 0 is at (-25000, -25000), index 51
        // at (-24000, -24000). When an element goes, later ones move up; their cameras follow in
        // Step.
        instances[i]->_container->SetPosition({i % 50 * 1000 - 25000, i / 50 % 50 * 1000 - 25000, 5000});
        instances[i]->_container->SetRotation({1, 0, 0, 0});
    }
}

void Image3D::SetCameraSetting(Camera3DSetting cameraSetting)
{
    _cameraSetting = cameraSetting;
    UpdateCameraSetting();
}

void Image3D::UpdateCameraSetting()
{
    struct Framing {
        float farClip;
        glm::vec3 pivot, offset;
    };
    // Indexed by the value of Camera3DSetting, so both must keep the same order. The empty first
    // one stands for None, which returns before the lookup and so keeps pivot and offset as they
    // are.
    static constexpr Framing framings[] = {
        {},
        {100, {-53, 46, 37}, {0, 0.5f, 0}},
        {200, {-120, 62, 0}, {0, 27, 0}},
        {200, {0, 36, 90}, {0, -0.8f, 0}},
        {400, {0, 103.5f, 90}, {0, 0, -8}},
        {2000, {0, 520, -300}, {0, -10, -10}},
        {400, {0, 100, 100}, {0, 0, -18}},
        {200, {-110, 4, 0}, {-8, 28, 2}},
    };
    _forceRender = true;
    // Set before the return below, so that a piece has its shadow even without a camera setting.
    const bool isPiece = _state == StateType::TroopPiece || _cameraSetting == Camera3DSetting::StandardTroopPiece;
    if (_camera) _camera->light.shadow = isPiece ? 0.42f : 0;
    if (_cameraSetting == Camera3DSetting::None || !_camera) return;
    const Framing& framing = framings[int(_cameraSetting)];
    _camera->farClip = framing.farClip;
    _pivot = framing.pivot;
    _offset = framing.offset;
}

void Image3D::SetData(const DDice* dice, Camera3DSetting cameraSetting, Callback onComplete)
{
    Show<DieAsset>(StateType::Dice, dice, cameraSetting, std::move(onComplete));
}

void Image3D::SetData(const DTroopPiece* troopPiece, Camera3DSetting cameraSetting, Callback onComplete)
{
    Show<TroopPieceAsset>(StateType::TroopPiece, troopPiece, cameraSetting, std::move(onComplete));
}

void Image3D::SetData(const DMapPack* mapPack, Camera3DSetting cameraSetting, Callback onComplete)
{
    Show<MapPackAsset>(StateType::MapPack, mapPack, cameraSetting, std::move(onComplete));
}

template <class AssetType, class Row>
void Image3D::Show(StateType state, const Row* row, Camera3DSetting setting, Callback done)
{
    if (!_container) {
        if (done) done(notInitialized);
        return;
    }
    const bool isSame = _state == state && _row == row;
    // The load goes on with the new callback and framing; the earlier callback is dropped without
    // a call.
    if (isSame && _isLoading) {
        _loadCallback = std::move(done);
        _cameraSetting = setting;
        return;
    }
    if (isSame && _shown) {
        UpdateContainers();
        SetCameraSetting(setting);
        if (done) done(success);
        return;
    }
    // The old callback is taken here but called only when the new request is fully noted, because
    // it may ask for something else itself. That raises _request, and this call then has to stop.
    Callback aborted = TakeDown();
    _state = state;
    _row = row;
    _loadCallback = std::move(done);
    _cameraSetting = setting;
    _isLoading = true;
    if (_dynamicRenderTexture) MakeTexture();
    const int request = _request;
    if (aborted) aborted(loadAborted);
    if (request != _request) return; // it has asked for something else
    // Showing nothing still clears the old thing, and ends with assetNotFound.
    if (!row) return OnLoaded<AssetType>(nullptr);
    // The answer can come at once, and then may show something else here.
    auto handle = std::make_shared<ZorvAddressableHandle<AssetType>>(ZorvAddressable::Load(*row));
    // Stored before the listener is added, which may run at once. The local pointer keeps the
    // handle alive should a callback reset _handle meanwhile.
    _handle = handle;
    handle->AddLoadListener([this, row](AssetType* asset) {
        AssetType* placed = asset ? asset->Self().Clone(_container.Get()).template Get<AssetType>() : nullptr;
        if (placed) placed->SetData(row);
        OnLoaded(placed);
    });
}

template <class AssetType> void Image3D::OnLoaded(AssetType* asset)
{
    // Cleared before Complete, so that the callback finds the load ended and can start another.
    _isLoading = false;
    if (!asset) return Complete(assetNotFound);
    _shown = asset->Self();
    _shown->SetLayerBelow(Layer::UI3D_ID());
    UpdateContainers();
    // Uses the latest setting, which may have been changed while loading.
    UpdateCameraSetting();
    Complete(success);
}

void Image3D::Complete(int code)
{
    // Emptied before the call: it runs once, and a new load begun inside it can store its own
    // callback.
    if (Callback callback = std::exchange(_loadCallback, nullptr)) callback(code);
}

void Image3D::SetCustom(Camera3DSetting cameraSetting)
{
    if (!_container) return;
    Unload();
    UpdateContainers();
    // Must follow Unload, which resets the state to None.
    _state = StateType::Custom;
    if (_dynamicRenderTexture) MakeTexture();
    SetCameraSetting(cameraSetting);
}

void Image3D::Unload()
{
    if (Callback aborted = TakeDown()) aborted(loadAborted);
}

// Gives back who waits for a load that is under way.
Image3D::Callback Image3D::TakeDown()
{
    // Tells a Show that is still running further up the stack that its request is outdated.
    ++_request;
    if (_shown) _shown->Destroy();
    _shown = nullptr;
    _handle.reset();
    _row = nullptr;
    if (_dynamicRenderTexture) ReleaseTexture();
    _state = StateType::None;
    _cameraSetting = Camera3DSetting::None;
    _isLoading = false;
    return std::exchange(_loadCallback, nullptr);
}

DieAsset* Image3D::GetDieAsset() const
{
    return _shown ? _shown->Get<DieAsset>() : nullptr;
}

TroopPieceAsset* Image3D::GetTroopPieceAsset() const
{
    return _shown ? _shown->Get<TroopPieceAsset>() : nullptr;
}

MapPackAsset* Image3D::GetMapPackAsset() const
{
    return _shown ? _shown->Get<MapPackAsset>() : nullptr;
}

void Image3D::Disabled()
{
    if (_camera) _camera->SetEnabled(false);
}

void Image3D::Step()
{
    if (!_container) return;
    const glm::vec3 spot = _container->Position();
    _camera->Self().SetPosition(spot + _pivot + _offset);
    // Aimed along the pivot alone, so the offset shifts the view without tilting it.
    _camera->Self().SetRotation(LookAlong(-_pivot));
    if (!_interactable) {
        _isDragging = false;
        // Without dragging the container is set upright in every step, so a turn given to it from
        // elsewhere doesn't last.
        _container->SetLocalRotation({1, 0, 0, 0});
    }
    // Only the centre's horizontal place counts, with a fifth of the width to spare: -200 to 1200
    // in a window of 1000 pixels.
    const float x = Place().CenterPixel().x / float(Window::Size().x);
    _isInView = x >= -0.2f && x <= 1.2f;
}

// Of those that can be seen. Who has drawn in this frame ends the search: the next ones have their turn later.
Image3D* Image3D::LongestWaiting()
{
    const double now = Clock::Unscaled();
    Image3D* longest = nullptr;
    double earliest = std::numeric_limits<int>::max();
    for (const Ref<Image3D>& one : instances) {
        if (!one || !one->IsEnabledInTree() || !one->_isInView || one->_rests) continue;
        if (one->_lastRenderTime == now) break;
        // Who has never drawn has time 0 and so goes first; on a tie, the one initialised earlier
        // wins.
        if (one->_lastRenderTime < earliest) earliest = one->_lastRenderTime, longest = one.Get();
    }
    return longest;
}

void Image3D::AfterLate()
{
    if (!_camera) return;
    constexpr double longestPause = 1.0 / 24;
    // A resting element draws again only when its size asks for another resolution. Others draw
    // when their last picture is older than 1/24 second, or when they have waited longest.
    const auto isLate = [this] {
        if (_rests) return _camera->Size() != NeededResolution();
        return Clock::Unscaled() - _lastRenderTime > longestPause || LongestWaiting() == this;
    };
    const bool isDue = _isInView && _camera->Result() && (_forceRender || isLate());
    _camera->SetEnabled(isDue);
    if (!isDue) return;
    _camera->UseTexture(NeededResolution(), 4);
    _lastRenderTime = Clock::Unscaled();
    // Cleared only once it draws, so a request made out of sight or without a texture waits.
    _forceRender = false;
}

void Image3D::OnDragBegin(const PointerEvent& event)
{
    _isDragging = _interactable;
}

void Image3D::OnDragEnd(const PointerEvent& event)
{
    _isDragging = false;
}

void Image3D::OnDrag(const PointerEvent& event)
{
    if (!_interactable || !_container) return;
    const glm::quat now = _container->LocalRotation();
    glm::vec3 up(0, 1, 0), right(1, 0, 0);
    if (!_isRelativeDragSpace) {
        // The turn below is multiplied on the right and so acts around the container's own axes;
        // the camera's axes are therefore brought into its frame first.
        const glm::quat toLocal = glm::inverse(now) * _camera->Self().Rotation();
        up = toLocal * up;
        right = toLocal * right;
    }
    // Sensitivity is in degrees a pixel: 10 pixels at 0.5 turn it by 5 degrees.
    const glm::vec2 turn = glm::radians(event.movement * _dragSensitivity);
    _container->SetLocalRotation(now * (glm::angleAxis(-turn.x, up) * glm::angleAxis(turn.y, right)));
}
