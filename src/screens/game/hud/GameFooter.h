#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Tween.h"
#include "screens/game/GameModule.h"
#include <vector>

class DAnimationCurve;
class DepressButtonScale;
class GameFooterStatsButton;
class Image;
class Label;
class SlideButton;
class TranslationComponent;

// The lower edge of the match screen: at the right the buttons for cards, chat and what can be shown on the map, at the
// left how far the match has got. It slides out of the way of battles and of the unit picker.
class GameFooter final : public GameModule {
public:
    void Open() { OpenModule(); }
    void Close() { CloseModule(); }
    void ShowFooter();
    void HideFooter();
    void SetStatusVisible(bool visible); // how far the match has got
    void SetCovered(bool isCovered);     // it isn't there meanwhile, whatever slides in or out
    bool IsAbovePanel() const;           // of the turn, which takes the whole edge of a narrow window
    static bool TellsStatus();           // in this mode, or of a scenario's objective
    void OnUpdateState();                // after every change of the match
    void OnCardsClick();
    GameFooterStatsButton* StatsButton() const { return _statsButton.Get(); }
    DepressButtonScale* CardsButton() const { return _cardsButton.Get(); }

    void Init() override;
    void Enter() override;
    void Exit() override;
    void RectChanged() override;

private:
    void Slide(float y, const DAnimationCurve& curve);
    void ToggleChatButton();
    void OnMapReady(bool success);
    void OnChatClick();
    void Explain(std::string_view text, Label& label);
    void SwapPersona(int by);

    void UpdateRound();
    void UpdatePercentage();
    void UpdateCapital();
    void UpdateSpeedy();
    void UpdateScenario();
    void UpdatePersona();
    void UpdateCardCount();
    static void Emphasize(Label& label, const glm::vec4& outline, bool pulses, Tween& pulse);

    void EnableCardToolTip(bool enable);
    void OnToolTipHover(bool hoverOn);
    void KillToolTipTweens();

    Ref<GameFooterStatsButton> _statsButton;
    Ref<DepressButtonScale> _cardsButton, _chatButton;
    Ref<Label> _cardsCountLabel;
    Ref<Image> _cardsImage;
    Ref<Object> _roundContainer, _percentageContainer, _capitalContainer, _scenarioContainer, _personaContainer;
    Ref<Label> _roundLabel, _percentageLabel, _capitalLabel, _personaLabel;
    Ref<TranslationComponent> _scenarioObjectiveLabel;
    Ref<SlideButton> _cardsTooltip;   // tells that a set can be traded
    Ref<Rectangle> _toolTipContainer; // the part of it that slides
    Ref<Image> _toolTipHoverIcon;
    Ref<Rectangle> _footerButtonContainer, _statusContainer;
    Tween _containerTween, _roundTween, _percentageTween;
    std::vector<Tween> _toolTipTweens;
    EventToken _mapReady;
    bool _isCovered = false;
};
