#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Tween.h"
#include "ui/screens/OverlayModule.h"

class Graphic;
class HoverButton;
class Label;

// The player's gems, at the upper edge of the screens that show them. A press leads to more.
class OverlayGems final : public OverlayModule {
public:
    enum class Position { Standard = 0, NoFriends = 1 }; // beside the friends' button, or in its place

    static OverlayGems& Get();
    void ShowAt(Position position);
    void SetGemCount(int gemCount);
    void ForceUpdateCounter(); // what the player has now
    int GemCount() const { return _gemCount; }
    Rectangle& GemDestination() const; // where gems fly to
    Rectangle& Counter() const;
    void Bounce();
    void SetLooping(bool isLooping) { _isLooping = isLooping; } // one bounce follows the other
    void KeepAboveDialogs(); // of the store, where one sees whether one can afford it; others cover it

    Selectable* ScreenButton() const override;
    void Init() override;

private:
    void SetPosition(Position position);
    void OnClick();

    int _gemCount = 0;
    bool _isLooping = false;
    Ref<HoverButton> _button;
    Ref<Label> _gemCountLabel;
    Ref<Graphic> _flash;
    Tween _bounceTween;
    EventToken _clicked;
};
