/*
 * Loads an avatar's skeleton, plays its clips and colours it through a material of its own.
 * Initialize numbers each request, and an answer whose number is out of date is dropped. Show then
 * sets data, mask, movement, tint, scale and place, in that order. The material outlives a change
 * of avatar, while the asset handle is replaced with each one. Unload also raises the number, so a
 * load under way can't bring the figure back.
 */
#include "ui/looks/AvatarSkeleton.h"
#include "assets/AvatarAssets.h"
#include "assets/MaskedPicture.h"
#include "data/DAvatarAnimations.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Skeleton.h"
#include "ui/elements/UIExtension.h"

void AvatarSkeleton::Initialize(const DAvatar* avatar, AnimationType animation, float baseScale, Callback onInitialized)
{
    // Taken once, before SetOffset moves the figure. Taken later, it would add the offset of one
    // avatar to the next.
    if (!_initialPosition) _initialPosition = UIExtension::GetPosition(*_skeleton);
    _baseScale = baseScale;
    if (!avatar) {
        if (!_loading && onInitialized) onInitialized();
        return;
    }
    const int request = ++*_request;
    _loading = true;
    _avatar = avatar;
    _avatarAssetsHandle->reset();
    auto handle = avatar->GetAvatarAssets(
        *this, [this, request, animation, done = std::move(onInitialized)](const AvatarAssets* assets) {
            // If A is request 1 and B request 2, A's late answer finds 1 against 2 and ends here,
            // without calling its callback.
            if (request != _request) return;
            if (assets) Show(*assets, animation);
            // Cleared before the callback, which may itself begin another load.
            _loading = false;
            if (done) done();
        });
    if (request == _request) _avatarAssetsHandle = std::move(handle); // the answer may have asked for another one
}

void AvatarSkeleton::Show(const AvatarAssets& assets, AnimationType animation)
{
    _skeleton->SetEnabled(true);
    _skeleton->SetData(&assets.GetSkeletonData());
    Material().SetTexture("_Mask", &assets.MaskTexture());
    _skeleton->SetMaterial(&Material());
    // A movement may take over at once, but the rest after it always comes softly.
    _clipEnded = _skeleton->Ended.Add([this](const std::string&) {
        if (const DAvatarAnimations* idle = (*_avatar)->BaseIdleAnimation()) _skeleton->SetMix(idle->blendInTime);
    });
    if (animation != AnimationType::none) PlayRandomAnimation(animation, true);
    _skeleton->SetColor((*_avatar)->tint);
    SetScale();
    // Needs the scale that SetScale has just set.
    SetOffset();
    SetMystery();
}

void AvatarSkeleton::Unload()
{
    ++*_request;
    _loading = false;
    _avatar = nullptr;
    _avatarAssetsHandle->reset();
    _clipEnded.Clear();
    _skeleton->SetData(nullptr);
    _skeleton->SetEnabled(false);
    Material().SetTexture("_Mask", nullptr);
}

void AvatarSkeleton::PlayRandomAnimation(AnimationType type, bool clearExistingAnim)
{
    const DAvatarAnimations* animation = _avatar ? (*_avatar)->GetRandomAnimation(type) : nullptr;
    if (!animation) return Play("idle", true);
    if (clearExistingAnim) _skeleton->Clear();
    _skeleton->SetMix(animation->blendInTime);
    const DAvatarAnimations* idle = (*_avatar)->BaseIdleAnimation();
    // The base idle clip follows only if the row asks for it and the avatar has one. Otherwise
    // nothing is queued behind the clip.
    Play(animation->clipName, false, animation->backToIdle && idle ? idle->clipName : std::string_view());
}

void AvatarSkeleton::Play(std::string_view clipName, bool loop, std::string_view nextClip)
{
    // Calls made before the skeleton is loaded have no effect.
    if (!_skeleton->Data() || CurrentAnimation() == clipName) return;
    static int figures = 0; // those that appear together neither breathe nor blink together
    // The counter is shared by all figures. Times 3, modulo 8, the first ones get 3, 6, 1 and 4
    // steps of 0.23, so 0.69, 1.38, 0.23 and 0.92. As 3 and 8 share no factor, eight figures in a
    // row get eight different values, from 0 to 1.61.
    if (clipName == "idle" && CurrentAnimation().empty())
        _skeleton->Queue(clipName, loop, 0.23 * (++figures * 3 % 8));
    else
        _skeleton->Play(clipName, loop);
    if (!nextClip.empty()) _skeleton->Queue(nextClip, true);
}

void AvatarSkeleton::PlayIdle()
{
    if (const DAvatarAnimations* idle = _avatar ? (*_avatar)->BaseIdleAnimation() : nullptr) Play(idle->clipName, true);
}

void AvatarSkeleton::PlayClip(std::string_view clipName)
{
    const DAvatarAnimations* idle = _avatar ? (*_avatar)->BaseIdleAnimation() : nullptr;
    Play(clipName, false, idle ? idle->clipName : std::string_view());
}

std::string_view AvatarSkeleton::CurrentAnimation() const
{
    return _skeleton->Clip();
}

double AvatarSkeleton::CurrentLength() const
{
    // Ask after starting a clip: AvatarCharacter times its popdown by this.
    return _skeleton->Length(_skeleton->Clip());
}

void AvatarSkeleton::SetColor(const glm::vec4& color)
{
    MaskedPicture::SetPlayerColor(Material(), color);
    // Puts the avatar's own limit back, so a value from SetAlphaClip has to be set after the
    // colour.
    if (_avatar) Material().SetFloat("_AlphaClip", (*_avatar)->alphaClip);
    _skeleton->SetMaterial(&Material());
}

void AvatarSkeleton::SetColor(const DPlayerColor& color)
{
    if (IsMystery()) return;
    SetColor(color.ui);
    // Returns to the avatar's tint and so replaces what Tint has set.
    if (_avatar) _skeleton->SetColor((*_avatar)->tint);
}

void AvatarSkeleton::Tint(const glm::vec4& color)
{
    if (!IsMystery()) _skeleton->SetColor(color);
}

void AvatarSkeleton::SetAlpha(float alpha)
{
    _skeleton->SetAlpha(alpha);
}

void AvatarSkeleton::SetAlphaClip(float value)
{
    Material().SetFloat("_AlphaClip", value);
    _skeleton->SetMaterial(&Material());
}

void AvatarSkeleton::SetFlipped(bool flipped)
{
    if (_mysteryLabel) UIExtension::SetScaleX(*_mysteryLabel, flipped ? -1 : 1);
}

void AvatarSkeleton::SetScale()
{
    const float scale = _baseScale * (*_avatar)->scale;
    // This avatar is mirrored by a negative x scale, which SetOffset then takes over for its x
    // offset.
    const bool looksLeft = _avatar == GameData::avatars().AVATAR21MDRG();
    UIExtension::SetScale(*_skeleton, {looksLeft ? -scale : scale, scale});
}

void AvatarSkeleton::SetOffset()
{
    constexpr float scaleOfOffsets = 55;
    const glm::vec2 scale(UIExtension::GetScale(*_skeleton));
    // Offsets are meant for a scale of 55. At 42 an offset of 11 becomes 11 * 42 / 55 = 8.4, and
    // -8.4 along x for the mirrored avatar.
    UIExtension::SetPosition(*_skeleton, *_initialPosition + (*_avatar)->avatarOffset * scale / scaleOfOffsets);
}

void AvatarSkeleton::SetMystery()
{
    if (_mysteryLabel) UIExtension::SetVisible(*_mysteryLabel, IsMystery());
}

bool AvatarSkeleton::IsMystery() const
{
    return _avatar == GameData::avatars().AVATAR22MYSTERY();
}

Material& AvatarSkeleton::Material()
{
    // Made at first use, one for each figure, so that colours and masks don't spill over to
    // others.
    if (!*_material) _material = std::make_unique<::Material>("Zorv/UI/Avatar");
    return **_material;
}

void AvatarSkeleton::Read(const LayoutNode& settings)
{
    settings.Link("figure", _skeleton);
    settings.Link("mystery", _mysteryLabel);
}
