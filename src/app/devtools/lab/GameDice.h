#pragma once
#include "engine/drawing/MeshRenderer.h"

// A die that can glow with all that share its material.
class GameDice final : public Component {
public:
    void Setup(MeshRenderer& meshRenderer) { _meshRenderer = meshRenderer; }
    void SetAnimateGlow(bool animateGlow); // off, it is dark
    float glowSpeed = 3;                   // radians a second

    void Started() override;
    void Step() override;
    void Destroyed() override;

private:
    Ref<MeshRenderer> _meshRenderer;
    bool _animateGlow = false;
    float _glow = 0;
    Ref<Material> _material;
};
