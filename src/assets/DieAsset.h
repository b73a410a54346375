#pragma once
#include "assets/DieGlowInfo.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/Component.h"
#include <array>
#include <memory>

class DDice;

// A die that shows a face, glows and rolls. Its template is at the address of a row of the dice.
class DieAsset : public Component {
public:
    enum class AnimationType { None = 0, Idle = 1, Roll = 2 };
    enum class FaceType { Top = 0, Bottom = 1, Front = 2, Back = 3, Right = 4, Left = 5 };
    enum class RotationType { Rotation0 = 0, Rotation90 = 1, Rotation180 = 2, Rotation270 = 3 };
    enum class GlowType { Off = 0, Idle = 1, Blitz = 2, Slow = 3, On = 4 };
    struct FaceInfo {
        FaceType face = FaceType::Top;
        RotationType rotation = RotationType::Rotation0;
    };
    static glm::vec3 AnglesFor(FaceInfo info); // turns that face up

    // What a template sets once.
    void SetBody(MeshRenderer& body, std::shared_ptr<void> surface)
    {
        _meshRenderer = body;
        _surface = std::move(surface);
    }
    void SetSparks(MeshRenderer& sparks) { _sparks = sparks; }
    void SetFaces(const std::array<FaceInfo, 6>& faces, FaceInfo defaultFace);

    const DDice* Data() const { return _data; }
    void SetData(const DDice* dice);
    void SetValueIndex(int value);                // 0 for a one
    void SetDefaultValue() { SetValueIndex(-1); } // the face that it shows before it is thrown
    int ValueIndex() const { return _valueIdx; }
    void SetGlow(GlowType glow);
    static const DieGlowInfo& GetGlowInfo(GlowType glow);
    GlowType Glow() const { return _glow; }
    void PlayAnimation(AnimationType animation);
    void SetVisible(bool visible) { Self().SetActive(visible); }
    bool IsVisible() const { return Self().IsActive(); }

    Object& Container() const { return Self(); }                           // is placed and scaled by its users
    Object& Transform() const { return _meshRenderer->Self(); }            // its body, turned to show a face
    Material& GetMaterial() const { return _meshRenderer->OwnMaterial(); } // this die's own

    void Started() override { Refresh(); }
    void Step() override;

private:
    void Refresh();

    const DDice* _data = nullptr;
    int _valueIdx = -1;
    GlowType _glow = GlowType::Off;
    float _glowTime = 0;
    Ref<MeshRenderer> _meshRenderer, _sparks;
    std::shared_ptr<void> _surface; // keeps material and picture
    std::array<FaceInfo, 6> _faces;
    FaceInfo _defaultFace;
};
