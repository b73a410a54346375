#pragma once
#include "assets/EmoteAsset.h"
#include "assets/FrameAsset.h"
#include "assets/Image3D.h"
#include "ui/looks/AvatarCharacter.h"

class AvatarThumbnailAsset;
class Emote;

// A small picture of one thing of the catalogue, whatever it is, for lists: dice and pieces turn, avatars and emotes
// move. It loads what it shows near the screen and lets go of it farther away, so that long lists stay light.
class AssetThumbnail final : public UIComponent {
public:
    // The player's colour, or none for the signed-in player's own. Emotes can play and dice and avatars can be still.
    void Initialize(const DContent* data, const DPlayerColor* playerColor = nullptr, bool isEmoteAutoPlay = false,
                    bool useDiceThumbnail = false, bool useAvatarThumbnail = false);
    void ForceThumbnailPreview() { LoadThumbnail(); } // wherever it is
    void SetGreyscale(bool makeGrey);                 // what is locked or can't be had
    void Unload();

    Event<bool> OnAssetLoaded; // how a load ended

    ContentItemType Category() const { return _category; }
    const DContent* Data() const { return _data; }
    ::Image3D* Image3D() const { return _image3D.Get(); }

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void Step() override;

private:
    bool IsNearScreen() const;
    void FindParts();
    void HideAll();
    void ShowComing(); // what kind of thing it will be, for whoever has to wait
    void LoadThumbnail();
    void LoadAvatar();
    void LoadEmote();
    void LoadDice();
    void LoadFrame();
    void ShowColor();
    template <class Row> void LoadSolid(std::string_view name, ::Image3D::Camera3DSetting setting);

    void OnAvatarLoaded(AvatarThumbnailAsset* asset);
    void OnPictureLoaded(Image& place, const Texture* texture);
    void OnEmoteLoaded(EmoteAsset* asset);
    void OnFrameLoaded(FrameAsset* asset);
    void OnSolidLoaded(int code);
    void OnLoaded(bool success);
    void UpdateGreyscale();
    void Spin();

    bool _spin3D = false;
    float _spinAmount = 24; // degrees a second
    Ref<Image> _coming, _diceThumbnail, _emoteThumbnail;
    Ref<Graphic> _color, _frameSilhouette;
    Ref<Object> _avatarThumbnail, _frame, _emoteContainer; // holders
    Ref<AvatarCharacter> _avatarCharacter;
    Ref<::Image3D> _image3D;
    Ref<Emote> _emote;

    Fresh<const DContent*> _data;
    Fresh<const DPlayerColor*> _playerColor;
    ContentItemType _category = ContentItemType::None;
    bool _isEmoteAutoPlay = false, _useDiceThumbnail = false, _useAvatarThumbnail = false, _isGreyscaled = false;
    Fresh<bool> _assetLoading, _assetLoaded;
    float _spinValue = 0;

    ZorvAddressableHandle<Texture> _thumbnailHandle;
    ZorvAddressableHandle<AvatarThumbnailAsset> _avatarThumbnailHandle;
    ZorvAddressableHandle<FrameAsset> _frameHandle;
    ZorvAddressableHandle<EmoteAsset> _emoteHandle;
    Ref<FrameAsset> _frameAsset;
    Ref<AvatarThumbnailAsset> _avatarThumbnailAsset;
};
