#pragma once
#include "engine/base/Event.h"
#include "ui/elements/UIComponent.h"
#include "ui/focus/HoverSelectable.h"
#include <memory>

class Avatar;
class GameChatAvatarCards;
class Player;
class Sprite;

// The face of a player in a match, to press, with what one should know of them: cards, defeat, alliance, who is an AI.
class GameChatAvatar final : public UISelectableComponent, public ClickHandler, public SubmitHandler {
public:
    GameChatAvatar() = default;
    GameChatAvatar(const GameChatAvatar& original);

    Event<GameChatAvatar&> OnClicked;

    void Initialize(Player& data);
    void ReloadAvatar();
    void UpdateCards();
    void UpdateCardSprite(Sprite* cardSprite);
    void UpdateAIState();

    void Mute();
    void Unmute();
    bool IsMuted() const;
    void SetNotification(bool isVisible);
    void SetAlliance(bool isVisible);
    void ShowYou();
    void HideYou();
    void ShowBubble();
    void HideBubble();
    void SetDefeated();
    void SetAlive();
    void Enable();
    void Disable(); // pale, and not to press

    bool IsEnabled() const { return _isEnabled; }
    Player* Data() const { return _data.Get(); }
    ::Avatar* Avatar() const { return _avatar.Get(); }
    HoverSelectable& Hover();

    void Read(const LayoutNode& settings) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnClick(const PointerEvent& event) override;
    void OnSubmit() override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;

private:
    void SetProperties();
    void HandleClick();
    void ScaleTo(float share, Ease ease);

    bool _isEnabled = false, _isDefeated = false;
    float _initialScale = 1;
    Ref<::Avatar> _avatar;
    // Each of these can be missing in a layout.
    Ref<GameChatAvatarCards> _cards;
    Ref<Graphic> _defeatedOverlay;
    Ref<Object> _bubble, _skull, _mute, _notification, _alliance, _ai, _you;
    Ref<Graphic> _allianceIcon, _aiBackground;
    Ref<Player> _data;
    std::unique_ptr<HoverSelectable> _hover;
};
