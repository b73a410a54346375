#pragma once
#include "data/DAvatar.h"
#include "engine/base/Event.h"
#include "engine/drawing/Material.h"
#include "ui/elements/UIComponent.h"
#include <optional>

class DPlayerColor;
class Label;
class Skeleton;

// The moving figure of an avatar, in a player's colour.
class AvatarSkeleton final : public UIComponent {
public:
    using AnimationType = DAvatar::AvatarAnimationType;
    using Callback = std::function<void()>;

    // Loads the figure, begins a movement of that kind and answers, also when there is nothing to show. Who asks for
    // another avatar meanwhile hears of that one only. A figure is 300 units tall at a scale of 55.
    void Initialize(const DAvatar* avatar, AnimationType animation, float baseScale, Callback onInitialized = nullptr);
    void Unload();

    void PlayRandomAnimation(AnimationType type, bool clearExistingAnim); // "idle" where the avatar has none
    // Does nothing while that clip plays. The next one follows it and loops.
    void Play(std::string_view clipName, bool loop, std::string_view nextClip = {});
    void PlayIdle();
    void PlayClip(std::string_view clipName); // once
    std::string_view CurrentAnimation() const;
    double CurrentLength() const; // of that clip, in seconds; 0 while nothing is loaded

    void SetColor(const glm::vec4& color);
    void SetColor(const DPlayerColor& color); // the mystery avatar keeps its own
    void Tint(const glm::vec4& color);        // multiplies the whole figure, the mystery avatar excepted
    void SetAlpha(float alpha);
    void SetAlphaClip(float value); // hides what is less opaque
    void SetFlipped(bool flipped);  // its container is mirrored, and the label has to stay readable

    const DAvatar* Avatar() const { return _avatar; }
    ::Skeleton* Skeleton() const { return _skeleton.Get(); }
    Label* MysteryLabel() const { return _mysteryLabel.Get(); }

    void Read(const LayoutNode& settings) override;

private:
    void Show(const AvatarAssets& assets, AnimationType animation);
    void SetScale();
    void SetOffset();
    void SetMystery();
    bool IsMystery() const;
    ::Material& Material();

    Ref<::Skeleton> _skeleton;
    Ref<Label> _mysteryLabel; // seen on the mystery avatar alone
    Fresh<const DAvatar*> _avatar;
    Fresh<float> _baseScale;
    Fresh<std::unique_ptr<::Material>> _material;
    std::optional<glm::vec2> _initialPosition; // of the figure, before any avatar moves it
    Fresh<std::shared_ptr<void>> _avatarAssetsHandle;
    Fresh<int> _request; // counts what was asked to be shown
    Fresh<bool> _loading;
    EventToken _clipEnded;
};
