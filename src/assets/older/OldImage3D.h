#pragma once
#include "engine/canvas/CanvasComponent.h"
#include "engine/drawing/Camera.h"
#include <functional>

class DDice;
class DTroopPiece;
class DieAsset;
class Image;
class TroopPieceAsset;

// Shows a die or a troop piece in the flat interface, as the lab did before Image3D: its camera draws in every frame.
class OldImage3D final : public CanvasComponent {
public:
    enum class State { None = 0, Dice = 1, TroopPiece = 2, Custom = 3 };
    enum class Usage { Any = 0, Dice = 1, TroopPiece = 2 }; // its camera sees what other views of this usage show
    using Callback = std::function<void()>;

    void Initialize(bool automaticCamera); // it frames what is shown by itself
    // The callback comes when it is shown or can't be. Another row is refused while one loads.
    void SetData(const DDice* dice, Callback onComplete = {});
    void SetData(const DTroopPiece* troopPiece, Callback onComplete = {});
    void SetTarget(Object& target); // shows an object of the caller's
    void Unload();

    State StateType() const { return _state; }
    bool IsLoading() const { return _isLoading; }
    Image* RawImage() const;
    ::Camera* GetCamera() const { return _camera.Get(); }
    const DDice* Dice() const { return _dice; } // the row that is shown, or none
    const DTroopPiece* TroopPiece() const { return _troopPiece; }
    DieAsset* GetDieAsset() const;
    TroopPieceAsset* GetTroopPieceAsset() const;
    const glm::vec3& Pivot() const { return _pivot; }
    void SetPivot(const glm::vec3& pivot) { _pivot = pivot; }
    const glm::vec3& Offset() const { return _offset; }
    void SetOffset(const glm::vec3& offset) { _offset = offset; }

    void Read(const LayoutNode& settings) override;
    void Step() override;
    void Destroyed() override;

private:
    template <class AssetType, class Row>
    void Show(State state, std::string_view kind, const Row& row, Callback onComplete);
    void Place(Object& target);
    int Layer() const;

    Usage _usage = Usage::Any;
    glm::ivec2 _size{200};
    Ref<::Camera> _camera;
    State _state = State::None;
    glm::vec3 _pivot{-50, 50, 50}, _offset{0};
    bool _automaticCamera = true, _isLoading = false;
    const DDice* _dice = nullptr;
    const DTroopPiece* _troopPiece = nullptr;
    std::string _id, _address; // of the row
    Ref<Object> _placed;       // what is looked at
    std::vector<Callback> _loadCallbacks;
    int _request = 0; // counts what was asked to be shown
};
