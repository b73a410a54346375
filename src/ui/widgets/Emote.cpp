/*
 * Plays an emote's frames, with its sound, in a sheet image below this object. SetData takes the
 * frames from the asset only while none are held, so Clear or UnloadSprites has to come before new
 * ones. Completed ends the use of the asset and lets go of it.
 */
#include "ui/widgets/Emote.h"
#include "assets/SpriteSheetImage.h"
#include "data/GameData.h"
#include "ui/elements/UIExtension.h"

SpriteSheetImage* Emote::SpriteSheetImage() const
{
    return Self().GetBelow<::SpriteSheetImage>(Inactive::Include).at(0);
}

void Emote::SetData(const DChatEmote& data, ::EmoteAsset& asset, int repeatTimes)
{
    _data = &data;
    if (!_sprites.empty()) return;
    // The asset held so far is told that its use is over before its reference is replaced.
    if (_asset) _asset->MarkCompleted();
    _asset = asset;
    _asset->SetData(&data);
    _sprites = asset.SpriteAtlas();
    // Asked for 2 rounds of an emote that itself repeats 3 times, the sheet gets 6; -1 is passed
    // on unmultiplied, so that it stays endless.
    SetupSpriteSheet(asset.Framerate(), repeatTimes == -1 ? -1 : repeatTimes * asset.RepeatTimes());
}

const DAudio* Emote::Audio() const
{
    return _data && !_data->audio.empty() ? GameData::audio().Item(_data->audio) : nullptr;
}

void Emote::SetupSpriteSheet(int framesPerSecond, int repeatTimes)
{
    ::SpriteSheetImage& sheet = *SpriteSheetImage();
    sheet.Initialize(_sprites, framesPerSecond, repeatTimes, Audio());
    // A wide emote gets 227 by 113, any other a square of 139.
    UIExtension::SetDimensions(sheet, _data->isWide ? glm::vec2(227, 113) : glm::vec2(139));
}

void Emote::Show(bool fadeIn)
{
    UIExtension::Show(*this);
    Image& image = *SpriteSheetImage()->Image();
    UIExtension::Show(image);
    if (fadeIn) {
        image.SetAlpha(0);
        _fade.Kill();
        _fade = Tween::Alpha(image, 1, 0.5);
    }
    if (_asset) _asset->MarkUse();
}

void Emote::Hide()
{
    UIExtension::Hide(*SpriteSheetImage());
    UIExtension::Hide(*this);
}

void Emote::Clear()
{
    _fade.Kill(); // it would show the empty image
    SpriteSheetImage()->Clear();
    _sprites.clear();
}

void Emote::Completed()
{
    SpriteSheetImage()->StopAudio();
    Clear();
    if (_asset) _asset->MarkCompleted();
    _asset = nullptr;
}
