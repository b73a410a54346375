#pragma once
#include "assets/ZorvAddressable.h"
#include "engine/canvas/CanvasComponent.h"
#include "engine/controls/InputEvents.h"

class Camera;
class Image;

// A solid thing in the flat interface: a die, a troop piece, a map pack, or what its user places below Container. Each
// element has a spot of its own far from the board, and a camera there that draws into the element's image. The cameras
// take turns, and rest while their element is out of sight.
class Image3D : public CanvasComponent, public DragHandler {
public:
    enum class StateType { None = 0, Custom = 1, Dice = 2, TroopPiece = 3, MapPack = 4 };
    enum class Camera3DSetting {
        None = 0,
        StandardDice = 1,
        StandardTroopPiece = 2,
        StandardMapPack = 3,
        GameAttackTrayDice = 4,
        GameAttackDice = 5,
        GameStatusDice = 6,
        ConfirmPurchaseTroopPiece = 7,
    };

    // How a load ended.
    static constexpr int success = -1, loadAborted = 9401, notInitialized = 9402, assetNotFound = 9403;
    using Callback = std::function<void(int code)>;

    void Initialize(const std::string& name); // comes first; later it only gives another name

    // Shows what a row of the catalogue looks like. The callback comes once, perhaps before this returns; asking for
    // the same row again while it loads replaces it.
    void SetData(const DDice* dice, Camera3DSetting cameraSetting, Callback onComplete = nullptr);
    void SetData(const DTroopPiece* troopPiece, Camera3DSetting cameraSetting, Callback onComplete = nullptr);
    void SetData(const DMapPack* mapPack, Camera3DSetting cameraSetting, Callback onComplete = nullptr);
    void SetCustom(Camera3DSetting cameraSetting);
    void SetCameraSetting(Camera3DSetting cameraSetting);
    void Unload(); // what a custom user placed stays

    StateType State() const { return _state; }
    bool IsLoading() const { return _isLoading; }
    bool IsDragging() const { return _isDragging; }
    Image* RawImage() const;
    Camera* GetCamera() const { return _camera.Get(); }
    Object* Container() const { return _container.Get(); }            // the spot
    const DDice* Dice() const { return Row<DDice>(StateType::Dice); } // what it shows, or none
    const DTroopPiece* TroopPiece() const { return Row<DTroopPiece>(StateType::TroopPiece); }
    const DMapPack* MapPack() const { return Row<DMapPack>(StateType::MapPack); }
    DieAsset* GetDieAsset() const;
    TroopPieceAsset* GetTroopPieceAsset() const;
    MapPackAsset* GetMapPackAsset() const;

    const glm::vec3& Pivot() const { return _pivot; } // the camera's place, from the spot
    void SetPivot(const glm::vec3& pivot) { _pivot = pivot; }
    const glm::vec3& Offset() const { return _offset; } // its shift after it was aimed at the spot
    void SetOffset(const glm::vec3& offset) { _offset = offset; }
    bool Interactable() const { return _interactable; } // dragging turns it
    void SetInteractable(bool interactable) { _interactable = interactable; }
    glm::vec2 DragSensitivity() const { return _dragSensitivity; }
    void SetDragSensitivity(glm::vec2 degreesAPixel) { _dragSensitivity = degreesAPixel; }
    void SetTurnsItself(bool turns) { _isRelativeDragSpace = turns; }
    void Redraw() { _forceRender = true; } // what rests was changed

    void Read(const LayoutNode& settings) override;
    void Disabled() override;
    void Destroyed() override;
    void Step() override;
    void AfterLate() override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;

private:
    template <class T> const T* Row(StateType state) const
    {
        return _state == state ? static_cast<const T*>(_row) : nullptr;
    }
    template <class AssetType, class Row>
    void Show(StateType state, const Row* row, Camera3DSetting setting, Callback done);
    template <class AssetType> void OnLoaded(AssetType* asset);
    void UpdateCameraSetting();
    static void UpdateContainers();
    static Image3D* LongestWaiting();
    glm::ivec2 NeededResolution() const;
    void MakeTexture();
    void ReleaseTexture();
    void Complete(int code);
    Callback TakeDown();

    glm::ivec2 _resolution{1024}; // the finest
    glm::vec2 _dragSensitivity{1};
    bool _interactable = false;
    bool _isRelativeDragSpace = false;  // turns around the thing's own axes, not the camera's
    bool _dynamicRenderTexture = false; // the texture is there only while something is shown
    bool _rests = false;                // drawn once, and again after Redraw or a change of its size
    StateType _state = StateType::None;
    Camera3DSetting _cameraSetting = Camera3DSetting::None;
    glm::vec3 _pivot{-50, 50, 50}, _offset{0};
    bool _isLoading = false, _isDragging = false, _isInView = false, _forceRender = false;
    double _lastRenderTime = 0;
    Ref<Camera> _camera;
    Ref<Object> _container, _shown;
    const void* _row = nullptr;    // of the catalogue
    std::shared_ptr<void> _handle; // its claim
    Callback _loadCallback;
    int _request = 0; // counts what was asked to be shown
};
