#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "backend/inventory/ZorvStoreUnconfirmedContentItem.h"
#include "backend/matches/ZorvMilestones.h"
#include "engine/drawing/Material.h"
#include "engine/scene/Tween.h"
#include "ui/screens/OverlayModule.h"
#include <optional>

class Animator;
class AvatarCharacter;
class DContent;
class Image3D;

// Dice or maps for what the player has reached. They fly in, hang there still blank, and show what they are with a
// jump.
class OverlayMilestoneReward final : public OverlayModule {
public:
    // How it ended, however that was: SUCCESS, or why the player still hasn't got to know it.
    using Closed = std::function<void(int error)>;
    // Without an unconfirmed item it only shows the thing.
    void Open(const DContent& data, const ZorvStoreUnconfirmedContentItem* unconfirmedItem, Closed onClosed = {});

    bool CoversScreens() const override { return true; }
    int BackKeyOrder() const override { return 33; }
    void Close() override { OnCloseClicked(); }
    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;
    void OnUpdate() override;

private:
    void Load();
    void LoadMap();
    void OnDiceLoaded(int code);
    void FlyIn(Object& container, float endScale);
    void Hover();
    void RewardJump();
    void OnMark(const std::string& mark); // of the reveal
    void ShowCharacter();
    void ShowDialog();
    void SwapBackToNormal();
    void AmbientAnimation();
    void Bounce(); // again and again
    void OnCloseClicked();
    void OnButtonClicked();
    void OnConfirmed(int error);
    void End(int error);
    const ZorvMilestones::Item* Milestone() const; // what it is for, or none
    Object& Die() const;                           // its body

    const DContent* _data = nullptr;
    std::optional<ZorvStoreUnconfirmedContentItem> _unconfirmedItem;
    Closed _onClosed;
    bool _3DReward = false, _isClosing = false;
    Ref<Object> _rewardContainer;      // scales, hovers and jumps
    std::optional<Material> _material; // the die's own, while it is blank
    Ref<Image3D> _image3D;
    Ref<Animator> _sequence;
    Ref<AvatarCharacter> _character;
    Tween _ambientAnimation, _bouncer;
    ZorvAddressableHandle<Texture> _mapThumbnailHandle;
};
