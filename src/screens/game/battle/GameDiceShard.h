#pragma once
#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/Component.h"
#include <memory>
#include <vector>

// What is left of a die that lost: pieces in its own look that fly apart, fall and vanish.
class GameDiceShard final : public Component {
public:
    void Init(bool isLeft);
    void Explode(const glm::vec3& position, const glm::quat& rotation);
    void SetVisible(bool visible) { Self().SetActive(visible); }
    void SetMaterial(const Material& material); // copied: the die goes before its pieces

    void Step() override;

private:
    struct Piece {
        Ref<MeshRenderer> renderer;
        glm::vec3 speed{0}, spin{0};
    };
    std::vector<Piece> _pieces;
    std::unique_ptr<Material> _material;
    float _age = 0;
};
