/*
 * Shows a player's picture with its markers and turns presses into OnClicked. Initialize binds the
 * player and resets the look, and the other calls change it from there. Read links the parts by
 * name; a layout may leave out markers, cards or overlay, which are tested before use, but the
 * avatar itself is used unchecked. Being enabled and being defeated are kept apart: the first
 * governs input, the second the look.
 */
#include "screens/game/players/GameChatAvatar.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "engine/canvas/LayoutNode.h"
#include "match/players/Player.h"
#include "screens/game/players/GameChatAvatarCards.h"
#include "ui/elements/UIExtension.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/UIManager.h"

static void SetVisible(const Ref<Object>& marker, bool visible)
{
    if (marker) marker->SetActive(visible);
}

// Takes over the links to the parts but neither the player nor the hover helper, so a copy needs
// its own Initialize.
GameChatAvatar::GameChatAvatar(const GameChatAvatar& original)
    : UISelectableComponent(original), _avatar(original._avatar), _cards(original._cards),
      _defeatedOverlay(original._defeatedOverlay), _bubble(original._bubble), _skull(original._skull),
      _mute(original._mute), _notification(original._notification), _alliance(original._alliance), _ai(original._ai),
      _you(original._you), _allianceIcon(original._allianceIcon), _aiBackground(original._aiBackground)
{
}

void GameChatAvatar::Initialize(Player& data)
{
    _data = data;
    SetProperties();
    ReloadAvatar();
}

void GameChatAvatar::SetProperties()
{
    _isEnabled = true;
    _isDefeated = false;
    // ScaleTo multiplies this, so it has to be read at rest: taken in the middle of a press, the
    // smaller size would count as full.
    _initialScale = UIExtension::GetScaleX(*this);
    if (_cards) UIExtension::Hide(*_cards);
    if (_defeatedOverlay) UIExtension::Hide(*_defeatedOverlay);
    for (const Ref<Object>* marker : {&_bubble, &_skull, &_mute, &_notification, &_alliance, &_ai, &_you})
        SetVisible(*marker, false);
    // Comes after the hiding above, because it only turns the marker on and does nothing for a
    // human player.
    UpdateAIState();
}

void GameChatAvatar::ReloadAvatar()
{
    _avatar->Initialize(AvatarData(*_data), DAvatar::AvatarAnimationType::idle);
    _avatar->SetAlphaClip(0);
}

void GameChatAvatar::UpdateAIState()
{
    if (!_data->isAi()) return;
    SetVisible(_ai, true);
    if (_aiBackground) _aiBackground->SetColor(_data->PlayerColor().UI());
}

void GameChatAvatar::UpdateCards()
{
    if (_cards) _cards->Initialize(int(_data->cards.size()));
}

void GameChatAvatar::UpdateCardSprite(Sprite* cardSprite)
{
    if (_cards) _cards->UpdateSprite(cardSprite);
}

void GameChatAvatar::Mute()
{
    SetVisible(_mute, true);
}

void GameChatAvatar::Unmute()
{
    SetVisible(_mute, false);
}

bool GameChatAvatar::IsMuted() const
{
    // The marker itself keeps the state. Without one in the layout this is false even after Mute.
    return _mute && _mute->IsActive();
}

void GameChatAvatar::SetNotification(bool isVisible)
{
    SetVisible(_notification, isVisible);
}

void GameChatAvatar::SetAlliance(bool isVisible)
{
    SetVisible(_alliance, isVisible);
}

void GameChatAvatar::ShowYou()
{
    SetVisible(_you, true);
}

void GameChatAvatar::HideYou()
{
    SetVisible(_you, false);
}

void GameChatAvatar::ShowBubble()
{
    SetVisible(_bubble, true);
}

void GameChatAvatar::HideBubble()
{
    SetVisible(_bubble, false);
}

void GameChatAvatar::SetDefeated()
{
    // A repeated call does nothing until SetAlive or Initialize clears the flag.
    if (std::exchange(_isDefeated, true)) return;
    SetVisible(_skull, true);
    for (const Ref<Object>* marker : {&_alliance, &_ai, &_bubble, &_you}) SetVisible(*marker, false);
    if (_defeatedOverlay) {
        constexpr float overlayAlpha = 0.7f;
        _defeatedOverlay->SetColor({glm::vec3(_data->PlayerColor().UI()), overlayAlpha});
        // With an overlay the avatar keeps its own colours; the grey below is for layouts without
        // one.
        return UIExtension::Show(*_defeatedOverlay);
    }
    const glm::vec4 grey = GameData::colorPreset().ui_lightGrey()->GetColor();
    _avatar->SetAvatarTint(grey);
    _avatar->SetColor(grey);
}

void GameChatAvatar::SetAlive()
{
    if (!std::exchange(_isDefeated, false)) return;
    // The alliance and the bubble stay hidden here; SetAlliance and ShowBubble bring them back.
    SetVisible(_skull, false);
    SetVisible(_ai, _data->isAi());
    // An AI player gets the ai marker, the human at this device the you marker, and other humans
    // neither.
    SetVisible(_you, !_data->isAi() && _data->isDevice());
    _avatar->SetAvatarTint(glm::vec4(1));
    _avatar->SetColor(_data->PlayerColor());
    if (_allianceIcon) _allianceIcon->SetColor(_data->PlayerColor().UI());
    if (_defeatedOverlay) UIExtension::Hide(*_defeatedOverlay);
}

void GameChatAvatar::Enable()
{
    _isEnabled = true;
    _avatar->SetAlpha(1);
    if (_aiBackground) _aiBackground->SetEnabled(true);
}

void GameChatAvatar::Disable()
{
    // Beside the fainter picture, this flag stops clicks, submits and the press animation.
    _isEnabled = false;
    _avatar->SetAlpha(0.35f);
    if (_aiBackground) _aiBackground->SetEnabled(false);
}

HoverSelectable& GameChatAvatar::Hover()
{
    if (!_hover) {
        _hover = std::make_unique<HoverSelectable>(*this);
        // The helper is told not to scale, which leaves the size to ScaleTo.
        _hover->scaleHover = 1;
        _hover->isScaleEffect = false;
    }
    return *_hover;
}

void GameChatAvatar::ScaleTo(float share, Ease ease)
{
    // The share is of the initial size, so presses don't add up: from 1.2, 0.95 gives 1.14 and 1
    // gives 1.2 again. An avatar that nobody listens to doesn't move.
    if (_isEnabled && OnClicked.HasListeners()) Tween::Scale(Self(), _initialScale * share, 0.1).SetEase(ease);
}

void GameChatAvatar::OnPointerDown(const PointerEvent& event)
{
    UISelectableComponent::OnPointerDown(event);
    ScaleTo(0.95f, Ease::CubicOut);
}

void GameChatAvatar::OnPointerUp(const PointerEvent& event)
{
    UISelectableComponent::OnPointerUp(event);
    ScaleTo(1, Ease::CubicIn);
}

void GameChatAvatar::OnClick(const PointerEvent&)
{
    if (_isEnabled) HandleClick();
}

void GameChatAvatar::OnSubmit()
{
    if (_isEnabled) HandleClick();
}

void GameChatAvatar::HandleClick()
{
    // On tvOS a click counts only while TvOSInput() is true; on other platforms that isn't asked.
    if (!Platform::isTvOS() || UIManager::TvOSInput()) OnClicked.Raise(*this);
}

void GameChatAvatar::OnSelect(const SelectEvent& event)
{
    UISelectableComponent::OnSelect(event);
    if (Platform::isTvOS()) Hover().SetFocus(true);
}

void GameChatAvatar::OnDeselect()
{
    UISelectableComponent::OnDeselect();
    if (Platform::isTvOS()) Hover().SetFocus(false);
}

void GameChatAvatar::Read(const LayoutNode& settings)
{
    UISelectableComponent::Read(settings);
    settings.Link("avatar", _avatar);
    settings.Link("cards", _cards);
    settings.Link("defeated", _defeatedOverlay);
    settings.Link("bubble", _bubble);
    settings.Link("skull", _skull);
    settings.Link("mute", _mute);
    settings.Link("notification", _notification);
    settings.Link("alliance", _alliance);
    settings.Link("alliance-icon", _allianceIcon);
    settings.Link("ai", _ai);
    // The same part is linked twice, as an object to show or hide and as a graphic to colour.
    settings.Link("ai", _aiBackground);
    settings.Link("you", _you);
}
