/*
 * Renders a loaded die or troop piece, or an object of the caller's, into an image's texture
 * through a camera of its own. SetData goes to Show, which loads the asset, clones it and has
 * Place set the clone far off in the scene; Step then keeps the camera on it. _request numbers
 * what is asked for, so an overtaken answer is dropped. Initialize comes after Read, whose size
 * and usage it takes over once, and before SetData, since automatic framing changes the camera.
 */
#include "assets/older/OldImage3D.h"
#include "assets/DieAsset.h"
#include "assets/TroopPieceAsset.h"
#include "assets/older/AddressableManager.h"
#include "core/objects/Layer.h"
#include "data/DDice.h"
#include "data/DTroopPiece.h"
#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutNode.h"
#include <fmt/format.h>

void OldImage3D::Read(const LayoutNode& settings)
{
    glm::vec2 size(_size);
    settings.Read("resolution", size);
    _size = glm::ivec2(size);
    std::string usage;
    settings.Read("usage", usage);
    _usage = usage == "Dice" ? Usage::Dice : usage == "TroopPiece" ? Usage::TroopPiece : Usage::Any;
}

int OldImage3D::Layer() const
{
    return _usage == Usage::Dice         ? ::Layer::UI3D_DiceID()
           : _usage == Usage::TroopPiece ? ::Layer::UI3D_TroopPieceID()
                                         : ::Layer::UI3D_ID();
}

void OldImage3D::Initialize(bool automaticCamera)
{
    if (_camera) return;
    _automaticCamera = automaticCamera;
    _camera = Object::New(Self().Name() + " older camera").Add<::Camera>();
    _camera->fieldOfView = 36;
    _camera->nearClip = 5;
    _camera->layers = 1u << Layer();
    _camera->light.from = {-0.45f, 0.8f, -0.95f};
    _camera->light.turnsWithCamera = true;
    _camera->UseTexture(_size, 4);
    RawImage()->SetTexture(_camera->Result());
}

Image* OldImage3D::RawImage() const
{
    return Self().Get<Image>();
}

DieAsset* OldImage3D::GetDieAsset() const
{
    return _placed ? _placed->Get<DieAsset>() : nullptr;
}

TroopPieceAsset* OldImage3D::GetTroopPieceAsset() const
{
    return _placed ? _placed->Get<TroopPieceAsset>() : nullptr;
}

void OldImage3D::SetData(const DDice* dice, Callback onComplete)
{
    Show<DieAsset>(State::Dice, "dice", *dice, std::move(onComplete));
}

void OldImage3D::SetData(const DTroopPiece* troopPiece, Callback onComplete)
{
    Show<TroopPieceAsset>(State::TroopPiece, "troop piece", *troopPiece, std::move(onComplete));
}

template <class AssetType, class Row>
void OldImage3D::Show(State state, std::string_view kind, const Row& row, Callback onComplete)
{
    const bool isSame = _state == state && _id == row.id;
    if (_isLoading && isSame) return _loadCallbacks.push_back(std::move(onComplete));
    // A refused row, like one already on show, still gets its callback at the end of the method.
    if (_isLoading) {
        Log::Error(fmt::format("Cannot load {} because we are already loading | Requested: {} | Loading: {}", kind,
                               row.id, _id));
    } else if (!isSame || !_placed) {
        // Clears the fields set below and raises _request before the lambda captures it, so the
        // order matters.
        Unload();
        _state = state;
        if constexpr (std::is_same_v<Row, DDice>)
            _dice = &row;
        else
            _troopPiece = &row;
        _id = row.id;
        _address = row.addressable;
        _isLoading = true;
        _loadCallbacks = {std::move(onComplete)};
        return AddressableManager::Load<AssetType>(
            _address, [view = Ref<OldImage3D>(this), request = _request, &row](AssetType* asset) {
                if (!view || view->_request != request) return;
                if (view->_automaticCamera) {
                    const bool isDie = view->_state == State::Dice;
                    // The pivot's length is the viewing distance: about 87 for a die, within its
                    // far clip of 100, and about 111 for a troop piece, within 200.
                    view->_pivot = isDie ? glm::vec3(-50, 50, 50) : glm::vec3(-70, 85, -15);
                    view->_offset = {0, isDie ? 0 : 20, 0};
                    view->_camera->farClip = isDie ? 100 : 200;
                }
                // Without an asset nothing is placed, yet the callbacks run; asking for the same
                // row again then starts a new load.
                if (asset) {
                    AssetType& placed = *asset->Self().Clone(nullptr).template Get<AssetType>();
                    placed.SetData(&row);
                    view->Place(placed.Self());
                }
                // Off before the callbacks, so one of them can already ask for another row.
                view->_isLoading = false;
                for (const Callback& call : std::exchange(view->_loadCallbacks, {}))
                    if (call) call();
            });
    }
    if (onComplete) onComplete();
}

void OldImage3D::Place(Object& target)
{
    static int instanceIndex = 0;
    target.SetLayerBelow(Layer());
    target.SetPosition({instanceIndex * 300, 3000, 1000});
    target.SetActive(true);
    // All views share the 51 spots, x from 0 to 15000 in steps of 300; the 52nd object gets x 0
    // again.
    instanceIndex = (instanceIndex + 1) % 51;
    _placed = target;
}

void OldImage3D::SetTarget(Object& target)
{
    // Leaves the state at None, so a later Unload forgets the caller's object without destroying
    // it.
    Unload();
    Place(target);
}

void OldImage3D::Unload()
{
    ++_request;
    if (_state != State::None) {
        if (_placed) _placed->Destroy();
        // Another view may have ended it for all.
        if (!_isLoading && AddressableAssetManager::IsLoaded(_address)) AddressableManager::Unload(_address);
    }
    _placed = nullptr;
    _dice = nullptr;
    _troopPiece = nullptr;
    _id.clear();
    _isLoading = false;
    _loadCallbacks.clear();
    _state = State::None;
}

void OldImage3D::Step()
{
    if (!_placed || !_camera) return;
    // The camera looks along -_pivot, so _offset moves the point looked at: a piece at (300, 3000,
    // 1000) with the automatic values is seen from (230, 3105, 985) towards (300, 3020, 1000).
    _camera->Self().SetPosition(_placed->Position() + _pivot + _offset);
    _camera->Self().SetRotation(Maths::LookRotation(-_pivot));
}

void OldImage3D::Destroyed()
{
    Unload();
    if (RawImage()) RawImage()->SetTexture(nullptr);
    if (_camera) _camera->Self().Destroy();
}
