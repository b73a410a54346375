/*
 * Shows one content item as a flat picture, a model or a moving figure, and holds its assets only
 * while it is near the screen. Initialize stores what to show, and Step then loads, turns or
 * unloads it. LoadThumbnail picks a route by category; the routes meet in OnLoaded, some at once
 * and others from a load listener. _assetLoading and _assetLoaded steer all this, and a pale sign
 * stands in until the asset is there.
 */
#include "ui/looks/AssetThumbnail.h"
#include "assets/AvatarThumbnailAsset.h"
#include "assets/DieAsset.h"
#include "assets/MapPackAsset.h"
#include "assets/TroopPieceAsset.h"
#include "core/objects/RendererExtension.h"
#include "data/DAudio.h"
#include "data/DChatEmote.h"
#include "data/DDice.h"
#include "data/DFrame.h"
#include "data/DMapPack.h"
#include "data/DPlayerColor.h"
#include "data/DTroopPiece.h"
#include "data/DataHost.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Skeleton.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/UIExtension.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/Emote.h"
#include <fmt/format.h>

namespace {
constexpr double fadeSeconds = 0.5;

void FadeIn(Graphic& graphic)
{
    // An earlier fade on the same graphic would otherwise go on changing the alpha beside the new
    // one.
    Tween::KillAll(graphic);
    graphic.SetAlpha(0);
    Tween::Alpha(graphic, 1, fadeSeconds);
}

std::string_view SignOf(ContentItemType category)
{
    switch (category) {
    case ContentItemType::MapPack:
        return "opt_map";
    case ContentItemType::Avatar:
    case ContentItemType::Frame:
        return "person";
    case ContentItemType::Emote:
        return "chat";
    case ContentItemType::Dice:
        return "opt_dice";
    case ContentItemType::Troop:
        return "troop";
    default: // the others are there at once
        return {};
    }
}
} // namespace

void AssetThumbnail::Read(const LayoutNode& settings)
{
    settings.Read("spins", _spin3D);
    settings.Read("spin-amount", _spinAmount);
}

void AssetThumbnail::Created()
{
    // Initialize may come before this and find the parts itself. A second search would end in
    // HideAll and hide what is shown by then.
    if (!_image3D) FindParts();
}

void AssetThumbnail::FindParts()
{
    // The layout must have a "stage" with all the parts named below, since the results are used
    // without a check.
    const Object& stage = *PartFinder::Get(Self(), "stage");
    auto find = [&stage](std::string_view name) { return PartFinder::Get(stage, name); };
    _coming = find("coming")->Get<Image>();
    _avatarThumbnail = find("avatar");
    _avatarCharacter = find("character")->Get<AvatarCharacter>();
    _color = find("color")->Get<Graphic>();
    _frame = find("frame");
    _frameSilhouette = find("silhouette")->Get<Graphic>();
    _image3D = find("solid")->Get<::Image3D>();
    _diceThumbnail = find("dice")->Get<Image>();
    _emoteContainer = find("emote");
    _emoteThumbnail = find("emote/picture")->Get<Image>();
    _emote = find("emote/moving")->Get<Emote>();
    HideAll();
}

void AssetThumbnail::Initialize(const DContent* data, const DPlayerColor* playerColor, bool isEmoteAutoPlay,
                                bool useDiceThumbnail, bool useAvatarThumbnail)
{
    if (!_image3D) FindParts();
    // Drops the old item while _data and _category still describe it. The new one isn't loaded
    // here but by the next Step that finds it near the screen.
    if (_assetLoading || _assetLoaded) Unload();
    _data = data;
    _playerColor = playerColor;
    _category = data ? data->Category() : ContentItemType::None;
    _isEmoteAutoPlay = isEmoteAutoPlay;
    _useDiceThumbnail = useDiceThumbnail;
    _useAvatarThumbnail = useAvatarThumbnail;
}

void AssetThumbnail::Step()
{
    if (!_data || !UIManager::instance) return;
    const bool isNear = IsNearScreen();
    // Only a finished load is dropped; one still under way goes on, and a later Step unloads it.
    // _data stays, so the item loads again when it comes back.
    if (_assetLoaded && !isNear) return Unload();
    if (isNear && !_assetLoaded && !_assetLoading) LoadThumbnail();
    Spin();
}

// Within half a screen of it.
bool AssetThumbnail::IsNearScreen() const
{
    const glm::vec2 place = RendererExtension::GetNormalizedPosition(Self(), UIManager::MainCamera());
    // The screen spans 0 to 1 on both axes. A place at 1.4 across and 0.5 up is near, one at 1.6
    // across is not.
    auto isNear = [](float share) { return share > -0.5f && share < 1.5f; };
    return isNear(place.x) && isNear(place.y);
}

// Hides the sign too, so ShowComing must run after this. Unload leaves the flat pictures visible;
// they go when the next load calls this.
void AssetThumbnail::HideAll()
{
    for (Component* part :
         std::initializer_list<Component*>{_coming.Get(), _avatarCharacter.Get(), _color.Get(), _frameSilhouette.Get(),
                                           _image3D.Get(), _diceThumbnail.Get(), _emoteThumbnail.Get(), _emote.Get()})
        UIExtension::Hide(*part);
    for (Object* holder : {_avatarThumbnail.Get(), _frame.Get(), _emoteContainer.Get()}) holder->SetActive(false);
}

void AssetThumbnail::ShowComing()
{
    constexpr float pale = 0.22f;
    const std::string_view sign = SignOf(_category);
    if (sign.empty()) return;
    UIExtension::Show(*_coming);
    _coming->SetSprite(sign);
    // Set at each load, because OnLoaded fades the sign down to 0.
    _coming->SetAlpha(pale);
}

void AssetThumbnail::LoadThumbnail()
{
    if (!_data) return;
    // Set before the switch, since a color or an avatar's character calls OnLoaded before this
    // method returns.
    _assetLoading = true;
    _assetLoaded = false;
    HideAll();
    ShowComing();
    using enum ::Image3D::Camera3DSetting;
    switch (_category) {
    case ContentItemType::MapPack:
        return LoadSolid<DMapPack>("CustomizationMapPack_", StandardMapPack);
    case ContentItemType::Avatar:
        return LoadAvatar();
    case ContentItemType::Emote:
        return LoadEmote();
    case ContentItemType::Dice:
        return _useDiceThumbnail ? LoadDice() : LoadSolid<DDice>("CustomizationDice_", StandardDice);
    case ContentItemType::Troop:
        return LoadSolid<DTroopPiece>("CustomizationTroop_", StandardTroopPiece);
    case ContentItemType::Frame:
        return LoadFrame();
    case ContentItemType::Color:
        return ShowColor();
    // _assetLoading stays true here, which keeps Step from calling this again for such an item.
    default: // nothing to show, ever
        return;
    }
}

// Row must be the type that belongs to _category, as the cast isn't checked. A die with id 12 gets
// the name "CustomizationDice_12".
template <class Row> void AssetThumbnail::LoadSolid(std::string_view name, ::Image3D::Camera3DSetting setting)
{
    UIExtension::Show(*_image3D);
    _image3D->Initialize(fmt::format("{}{}", name, (*_data)->id));
    // Keeps the image unseen until OnSolidLoaded fades it in with its model.
    _image3D->RawImage()->SetAlpha(0);
    _image3D->SetData(static_cast<const Row*>(*_data), setting, [this](int code) { OnSolidLoaded(code); });
}

void AssetThumbnail::OnSolidLoaded(int code)
{
    // Leaves the flags alone, since they may already belong to a newer load.
    if (code == ::Image3D::loadAborted) return; // it scrolled away, or shows another thing by now
    TroopPieceAsset* piece = _image3D->GetTroopPieceAsset();
    DieAsset* die = _image3D->GetDieAsset();
    // A success code isn't enough: one of the three kinds of model must be there too, or the load
    // counts as failed.
    const bool isShown = code == ::Image3D::success && (piece || die || _image3D->GetMapPackAsset());
    if (!isShown) {
        if (_category == ContentItemType::Dice)
            Log::Error(fmt::format("[OnDiceLoaded] Could not load dice | ID: {}", (*_data)->id), &Self());
        else
            Log::Error(_category == ContentItemType::Troop ? "[OnTroopLoaded] Could not load troop"
                                                           : "[OnMapPackLoaded] Could not load map pack",
                       &Self());
        return OnLoaded(false);
    }
    // Each newly loaded model starts its turn from the same angle.
    _spinValue = 0;
    FadeIn(*_image3D->RawImage());
    if (die) die->SetGlow(DieAsset::GlowType::Idle);
    if (piece && _playerColor) piece->SetColor((*_playerColor)->game);
    OnLoaded(true);
}

// A thumbnail comes later through its handle, while the character is set up and reported at once.
// Without a given color, the character takes the player's current one.
void AssetThumbnail::LoadAvatar()
{
    const auto* avatar = static_cast<const DAvatar*>(*_data);
    if (_useAvatarThumbnail) {
        _avatarThumbnailHandle = ZorvAddressable::Load<AvatarThumbnailAsset>(std::string(avatar->thumbnail));
        return _avatarThumbnailHandle.AddLoadListener([this](AvatarThumbnailAsset* asset) { OnAvatarLoaded(asset); });
    }
    const DPlayerColor* own = DPlayerColor::GetColor(DataHost::Get().CurrentColor(), true);
    UIExtension::Show(*_avatarCharacter);
    _avatarCharacter->Initialize(avatar, DAvatar::AvatarAnimationType::popup, (_playerColor ? *_playerColor : own)->ui);
    OnLoaded(true);
}

void AssetThumbnail::OnAvatarLoaded(AvatarThumbnailAsset* asset)
{
    if (asset) {
        // The fallback is red here, unlike the current color that the character gets in
        // LoadAvatar.
        const DPlayerColor* color = _playerColor ? *_playerColor : GameData::playerColor().color_red();
        // The clone is this object's own and Unload destroys it; the asset it came from belongs to
        // the handle.
        _avatarThumbnailAsset = asset->Self().Clone(_avatarThumbnail.Get()).Get<AvatarThumbnailAsset>();
        _avatarThumbnailAsset->Self().OwnRectangle()->Fill();
        _avatarThumbnailAsset->Initialize(static_cast<const DAvatar*>(*_data), color->ui);
        _avatarThumbnail->SetActive(true);
    }
    OnLoaded(asset);
}

// Plays the moving emote if it may start by itself, otherwise shows its still picture. Both stand
// inside _emoteContainer, so each route must switch that on as well.
void AssetThumbnail::LoadEmote()
{
    const auto* emote = static_cast<const DChatEmote*>(*_data);
    if (_isEmoteAutoPlay) {
        _emoteHandle = ZorvAddressable::Load<EmoteAsset>(std::string(emote->addressable));
        return _emoteHandle.AddLoadListener([this](EmoteAsset* asset) { OnEmoteLoaded(asset); });
    }
    _thumbnailHandle = ZorvAddressable::Load<Texture>(std::string(emote->thumbnail));
    _thumbnailHandle.AddLoadListener([this](Texture* texture) {
        // A null texture switches the container off, and OnPictureLoaded then reports the failure.
        _emoteContainer->SetActive(texture);
        OnPictureLoaded(*_emoteThumbnail, texture);
    });
}

void AssetThumbnail::OnEmoteLoaded(EmoteAsset* asset)
{
    if (asset) {
        _emoteContainer->SetActive(true);
        _emote->Clear();
        _emote->SetData(*static_cast<const DChatEmote*>(*_data), *asset, -1);
        _emote->Show(true);
    }
    OnLoaded(asset);
}

void AssetThumbnail::LoadDice()
{
    _thumbnailHandle = ZorvAddressable::Load<Texture>(std::string((*_data)->thumbnail));
    _thumbnailHandle.AddLoadListener([this](Texture* texture) { OnPictureLoaded(*_diceThumbnail, texture); });
}

// Shared by dice and still emotes. A null texture leaves the place hidden and ends in
// OnLoaded(false).
void AssetThumbnail::OnPictureLoaded(Image& place, const Texture* texture)
{
    if (texture) {
        UIExtension::Show(place);
        place.SetTexture(texture);
        FadeIn(place);
    }
    OnLoaded(texture);
}

void AssetThumbnail::LoadFrame()
{
    _frameHandle = ZorvAddressable::Load(*static_cast<const DFrame*>(*_data));
    _frameHandle.AddLoadListener([this](FrameAsset* asset) { OnFrameLoaded(asset); });
}

void AssetThumbnail::OnFrameLoaded(FrameAsset* asset)
{
    if (asset) {
        _frameAsset = asset->Self().Clone(_frame.Get()).Get<FrameAsset>();
        _frameAsset->Initialize(static_cast<const DFrame*>(*_data));
        // Without a player color the frame keeps the look that Initialize gave it.
        if (_playerColor) _frameAsset->SetColor((*_playerColor)->ui);
        _frameAsset->Self().OwnRectangle()->Fill();
        UIExtension::Show(*_frameSilhouette);
        FadeIn(_frameAsset->Graphic());
        FadeIn(*_frameSilhouette);
        _frame->SetActive(true);
    }
    OnLoaded(asset);
}

// A color needs no asset, so it is complete at once and there is no handle to release.
void AssetThumbnail::ShowColor()
{
    UIExtension::Show(*_color);
    _color->SetColor(static_cast<const DPlayerColor*>(*_data)->ui);
    FadeIn(*_color);
    OnLoaded(true);
}

// The flags are set before the event is raised, so listeners already see the final state. After a
// failure the pale sign stays where it is.
void AssetThumbnail::OnLoaded(bool success)
{
    _assetLoading = false;
    _assetLoaded = success;
    if (success) {
        Tween::KillAll(*_coming);
        Tween::Alpha(*_coming, 0, fadeSeconds);
        // SetGreyscale may have been called before the asset came; its choice is applied now.
        UpdateGreyscale();
    }
    OnAssetLoaded.Raise(success);
}

void AssetThumbnail::SetGreyscale(bool makeGrey)
{
    _isGreyscaled = makeGrey;
    if (_assetLoaded) UpdateGreyscale();
}

void AssetThumbnail::UpdateGreyscale()
{
    // Writes 0 as well as 1, so that a part used again loses the grey of an earlier item. The
    // figure and the clones may be missing, hence the checks.
    const float grey = _isGreyscaled ? 1 : 0;
    Graphic* figure = _avatarCharacter->SkeletonView()->Skeleton();
    for (Graphic* picture : std::initializer_list<Graphic*>{_image3D->RawImage(), _diceThumbnail.Get(),
                                                            _emoteThumbnail.Get(), _color.Get(), figure})
        if (picture) picture->SetGrey(grey);
    if (_avatarThumbnailAsset) _avatarThumbnailAsset->SetGreyscale(_isGreyscaled);
    if (_frameAsset) _frameAsset->SetGreyscale(_isGreyscaled);
}

// A die tumbles, so that one sees several faces.
void AssetThumbnail::Spin()
{
    if (!_assetLoaded || !_spin3D) return;
    Object* turned = nullptr;
    if (TroopPieceAsset* piece = _image3D->GetTroopPieceAsset()) turned = &piece->Transform();
    if (MapPackAsset* pack = _image3D->GetMapPackAsset()) turned = &pack->Self();
    DieAsset* die = _image3D->GetDieAsset();
    if (die) turned = &die->Transform();
    if (!turned) return;
    // _spinAmount is in degrees per second of game time. At 40, three seconds turn the model by
    // 120 degrees about its upright axis.
    _spinValue += _spinAmount * float(Clock::GameDelta());
    glm::quat rotation = glm::angleAxis(glm::radians(_spinValue), glm::vec3(0, 1, 0));
    // Half as fast about the second axis: 60 degrees when the first stands at 120. The die is back
    // in its first pose only after 720 degrees, not 360, so it shows more of its faces.
    if (die) rotation *= glm::angleAxis(glm::radians(_spinValue / 2), glm::vec3(1, 0, 0));
    turned->SetLocalRotation(rotation);
}

// Ends a load or a shown asset, and leaves _data as it is. It raises no event, so listeners of
// OnAssetLoaded don't hear of it.
void AssetThumbnail::Unload()
{
    _assetLoading = _assetLoaded = false;
    // The parts are found together, so without this one there is nothing to let go of yet.
    if (!_image3D) return;
    // A fade still running would go on changing the alpha of a picture that is about to lose its
    // texture or be used for another item.
    for (Graphic* fading : std::initializer_list<Graphic*>{_coming.Get(), _color.Get(), _frameSilhouette.Get(),
                                                           _diceThumbnail.Get(), _emoteThumbnail.Get()})
        Tween::KillAll(*fading);
    // The clones go before the handles that hold the assets they were made from.
    if (_avatarThumbnailAsset) _avatarThumbnailAsset->Self().Destroy();
    if (_frameAsset) _frameAsset->Self().Destroy();
    _thumbnailHandle.Release();
    _avatarThumbnailHandle.Release();
    _frameHandle.Release();
    _emoteHandle.Release();
    if (const DAudio* sound = _emote->Audio()) sound->Stop();
    _avatarCharacter->Unload();
    _emote->Clear();
    _image3D->Unload();
}
