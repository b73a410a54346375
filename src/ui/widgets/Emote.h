#pragma once
#include "assets/EmoteAsset.h"
#include "ui/elements/UIComponent.h"

class DAudio;
class SpriteSheetImage;

// Shows an animated emote with its sound.
class Emote final : public UIComponent {
public:
    // Shown pictures stay until Clear. It repeats so many times what the emote itself repeats; -1 is endless.
    void SetData(const DChatEmote& data, ::EmoteAsset& asset, int repeatTimes);
    void Show(bool fadeIn);
    void Hide();
    void Clear();
    void UnloadSprites() { _sprites.clear(); }
    void Completed(); // its bubble has gone: nothing is heard or held any more

    ::EmoteAsset* Asset() const { return _asset.Get(); }
    const DChatEmote* Data() const { return _data; }
    ::SpriteSheetImage* SpriteSheetImage() const;
    const ::EmoteAsset::Frames& Sprites() const { return _sprites; }
    const DAudio* Audio() const; // or none

private:
    void SetupSpriteSheet(int framesPerSecond, int repeatTimes);

    Ref<::EmoteAsset> _asset;
    const DChatEmote* _data = nullptr;
    ::EmoteAsset::Frames _sprites;
    Tween _fade;
};
