#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"

class DepressButtonScale;
class GameScreen;
class HoverButton;
class Image;
class Sprite;

// Opens three switches for what can be shown beside and on the map: the numbers of all players, the continents, and
// where the territories of the own cards lie. Continents and cards are never shown together.
class GameFooterStatsButton final : public UIComponent {
public:
    void Initialize(GameScreen& screen);
    void Enter();
    void Arrange(bool isBeside); // the switches left of the buttons instead of above them
    void Open();
    void Close();
    void Enable() { SetInteractable(true); }
    void Disable() { SetInteractable(false); }
    void OnPlayerClick();
    void OnContinentClick();
    void OnCardClick();
    void DisableContinentView();        // the map left it by itself
    void OnRegionOverlay(bool isShown); // the continents came or went, whoever asked for it

    void Step() override;

private:
    void SetInteractable(bool interactable);
    void Focus(HoverButton& button); // on TVs
    void OnCloseClick();
    void RefreshPlayer();
    void RefreshContinent();
    void RefreshCard(bool shouldAnimate);
    void CheckStatus();
    static void UpdateButton(Image& icon, bool isActive);
    void ShowButtons();
    void HideButtons();
    void Move(float y, double seconds, Ease ease, std::function<void()> whenDone = {});
    void ShowNotice(std::string_view id, std::string_view text, const HoverButton& beside);

    GameScreen* _screen = nullptr;
    bool _isOpen = false, _playerToggled = false, _continentToggled = false, _cardToggled = false;
    bool _hasSeenFogWarWarning = false; // in this match
    bool _isBeside = false;
    Ref<DepressButtonScale> _button;
    Ref<Image> _buttonIcon;
    Ref<HoverButton> _closeButton;
    Ref<Rectangle> _container; // the panel of the three
    Ref<HoverButton> _playerButton, _continentButton, _cardButton;
    Ref<Image> _playerIcon, _continentIcon, _cardIcon;
    Ref<Sprite> _statsInactiveSprite, _statsActiveSprite;
};
