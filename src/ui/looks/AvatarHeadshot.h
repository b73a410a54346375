#pragma once
#include "assets/AvatarThumbnailAsset.h"
#include "assets/ZorvAddressableHandle.h"
#include "engine/base/Event.h"
#include "ui/elements/UIComponent.h"

class HoverButton;
class Player;

// A player's head before the player's colour, to press: in lists and messages.
class AvatarHeadshot : public UIComponent {
public:
    Event<> OnClicked;

    // Nothing changes when that avatar is shown already in that colour.
    void SetData(const Player& player);
    void SetData(std::string_view avatarID, std::string_view colorID);
    void SetData(std::string_view avatarID, const glm::vec4& color);
    void SetAvatar(const DAvatar* avatar);
    void Unload();

    const DAvatar* Data() const { return _data; }
    HoverButton* Button() const { return _button.Get(); }

    void Read(const LayoutNode& settings) override;
    void Started() override;

private:
    void Show(AvatarThumbnailAsset& headshot);

    float _corner = 999;      // of the picture: a disc
    bool _isByRemote = false; // it can be pressed on TVs, too
    glm::vec4 _color{1};
    Ref<Graphic> _background;
    Ref<Object> _container;
    Ref<HoverButton> _button;
    Fresh<const DAvatar*> _data;
    ZorvAddressableHandle<AvatarThumbnailAsset> _assetHandle;
    Ref<AvatarThumbnailAsset> _asset;
    EventToken _clicked;
};
