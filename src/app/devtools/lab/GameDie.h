/*
 * Declares a plain class that steers a die built elsewhere: Initialize takes its objects and
 * renderers, and the setters pass changes on to them. The die begins hidden, so Show has to follow
 * before it is seen.
 */
#pragma once
#include "engine/drawing/MeshRenderer.h"

class Animator;

// A die whose faces are cells of one picture: a column for each value, a row for each colour.
class GameDie {
public:
    // Must come before the calls that use the container, the renderers or the materials, as those
    // do not test for null.
    void Initialize(Object& container, Object& glow, MeshRenderer& renderer, MeshRenderer& glowRenderer,
                    const Material& material, const Material& glowMaterial);
    void Show() { _container->SetActive(true); }
    void Hide() { _container->SetActive(false); }
    // May be asked before Initialize and then answers false.
    bool isVisible() const { return _container && _container->IsActive(); }

    void SetTextures(const Texture& die, const Texture& glow);
    // Row 0 is used when no colour is given.
    void SetTextureIndex(int idxValue, bool updateGlow) { SetTextureIndex(idxValue, 0, updateGlow); }
    void SetTextureIndex(int idxValue, int idxColor, bool updateGlow);
    static void SetTextureIntensity(Material& mat, float intensity) { mat.SetFloat("_Intensity", intensity); }
    void SetPosition(const glm::vec3& position) { _container->SetLocalPosition(position); }
    void SetRotation(const glm::vec3& degrees) { _container->SetLocalEuler(degrees); }
    void SetScale(const glm::vec3& scale) { _container->SetLocalScale(scale); }

    Object* container() const { return _container.Get(); }
    Object* glow() const { return _glow.Get(); }
    // Stays as it was given: SetTextures and SetTextureIndex change the renderer's own copy.
    const Material& material() const { return *_material; } // the one that was copied
    const Material& glowMaterial() const { return *_glowMaterial; }
    Material& sharedMaterial() const { return *_renderer->GetMaterial(); } // in use
    ::Animator* animation() const { return _animation.Get(); }
    // Where the container stood when Initialize was called; SetPosition does not change it.
    const glm::vec3& initialPosition() const { return _initialPosition; }
    const glm::vec3& initialRotation() const { return _initialRotation; }

private:
    Ref<Object> _container, _glow;
    Ref<const Material> _material, _glowMaterial;
    Ref<MeshRenderer> _renderer, _glowRenderer;
    Ref<::Animator> _animation;
    glm::vec3 _initialPosition{0}, _initialRotation{0};
};
