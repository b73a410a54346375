#pragma once
#include "ui/elements/UIComponent.h"

class Image;
class Label;
class Sprite;

// How many cards a player holds.
class GameChatAvatarCards final : public UIComponent {
public:
    void Initialize(int count); // none hides it
    void UpdateSprite(Sprite* cardSprite);

    void Read(const LayoutNode& settings) override;

private:
    Ref<Image> _singleIcon;
    Ref<Label> _cardsLabel;
};
