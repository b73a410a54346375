/*
 * Gives a die and its glow their own materials and picks the picture cell they show.
 */
#include "app/devtools/lab/GameDie.h"
#include "engine/canvas/Animator.h"
#include <algorithm>

void GameDie::Initialize(Object& container, Object& glow, MeshRenderer& renderer, MeshRenderer& glowRenderer,
                         const Material& material, const Material& glowMaterial)
{
    _container = container;
    _glow = glow;
    _material = material;
    _glowMaterial = glowMaterial;
    _renderer = renderer;
    _glowRenderer = glowRenderer;
    // Assigning copies the given materials, so later changes of texture or cell leave the
    // originals untouched.
    _renderer->OwnMaterial() = material;
    _glowRenderer->OwnMaterial() = glowMaterial;
    _animation = container.Get<::Animator>();
    _initialPosition = container.LocalPosition();
    _initialRotation = container.LocalEuler();
    SetScale(glm::vec3(0.1f));
    Hide();
}

void GameDie::SetTextures(const Texture& die, const Texture& glow)
{
    _renderer->OwnMaterial().SetTexture("_MainTex", &die);
    _glowRenderer->OwnMaterial().SetTexture("_MainTex", &glow);
}

void GameDie::SetTextureIndex(int idxValue, int idxColor, bool updateGlow)
{
    constexpr float width = 170.66667f / 1024, height = 160.0f / 1024;
    // The first two numbers scale the picture, the last two shift it. A column is a sixth wide, so
    // value 2 shifts by 0, value 1 by -1/6 and value 6 by 4/6. Colours above 5 use row 5, a shift
    // of -0.78125.
    const glm::vec4 cell(4 / 3.0f, 1, float(idxValue - 2) * width, float(std::min(idxColor, 5)) * -height);
    _renderer->OwnMaterial().SetVector("_MainTex_ST", cell);
    if (updateGlow) _glowRenderer->OwnMaterial().SetVector("_MainTex_ST", cell);
}
