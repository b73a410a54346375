#pragma once
#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Tween.h"
#include <memory>

class DTroopPiece;

// The figure that stands for a player's armies, in the player's colour.
class TroopPieceAsset : public Component {
public:
    // What a template sets once.
    void SetBody(MeshRenderer& body, std::shared_ptr<Mesh> mesh)
    {
        _meshRenderer = body;
        _mesh = std::move(mesh);
    }

    const DTroopPiece* Data() const { return _data; }
    void SetData(const DTroopPiece* troopPiece) { _data = troopPiece; }
    void SetColor(const glm::vec4& color);
    void SetLightFromEye(float light); // beside the light of the scene

    void AnimateIn();  // grows, from the size that it has while it shrinks
    void AnimateOut(); // shrinks, then hides
    void SetVisible(bool visible) { Self().SetActive(visible); }
    bool IsVisible() const { return Self().IsActive(); }

    Object& Container() const { return Self(); }
    Object& Transform() const { return _meshRenderer->Self(); }

    void Started() override { Refresh(); }

private:
    void Refresh();

    const DTroopPiece* _data = nullptr;
    glm::vec4 _color{1};
    Ref<MeshRenderer> _meshRenderer;
    std::shared_ptr<Mesh> _mesh;
    Tween _growing, _shrinking;
};
