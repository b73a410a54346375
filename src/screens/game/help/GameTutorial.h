#pragma once
#include "engine/scene/Tween.h"
#include "screens/game/GameModule.h"
#include "screens/game/help/GameTutorialHighlighter.h"
#include "screens/game/help/GameTutorialPlace.h"
#include <array>
#include <functional>
#include <optional>

class Avatar;
class Button;
class Group;
class Label;
class Player;
class Region;

// The guide of the tutorial match. He lights up one thing at a time, says a sentence about it and waits for a click.
// The match asks for a step whenever it becomes relevant; most steps lead on to others.
class GameTutorial final : public GameModule {
public:
    // Does nothing unless the tutorial is played, no step is on screen and this one hasn't been seen. The callback
    // hears once that the last step of the chain has closed, or at once that nothing was shown. The delay replaces the
    // step's own.
    using GameModule::Show;
    void Show(const DTutorial* tutorial, std::function<void()> tutorialClosed = {}, std::optional<double> delay = {});
    void Hide() override;
    void Reset();                 // as if nothing had been shown; nobody is told
    void PopUpDownGuide(bool up); // out of the way while the match is paused

    bool IsOpen() const { return _isOpen; }
    bool IsTransitioning() const { return _isTransitioning; }
    const DTutorial* CurrentTutorial() const { return _currentTutorial; }

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;
    void RectChanged() override { _isResized = true; }
    void OnUpdateState(); // after every change of the match

private:
    void GoOn(const class GameControl& game);
    bool IsWanted(const DTutorial* tutorial) const;
    static bool HasSubject(const DTutorial& tutorial);
    bool IsMatchBusy() const;
    void Begin(const DTutorial& tutorial, std::optional<double> delay);
    void PrepareBattle(const DTutorial& tutorial);
    void Present();
    void PopIn(float height);
    void MoveOn(float height);
    void Glide(float height);
    void StepAside();                         // when the camera has brought something below him that is to be seen
    void ShowText(const ::Region* continent); // that he speaks of, or none
    void Rearrange();
    std::array<Rect, 3> Seen() const; // that he doesn't cover
    float GuideHeight() const;
    void FadeControls(bool areAway); // those over the land that he speaks of
    void OnButtonBlockerPressed();
    void OnPressed();
    void SetBlocking(bool blocks);
    bool IsCovered() const; // by something that comes first
    void ShowReceivedUnits();
    const DTutorial* NextOf(const DTutorial& tutorial) const;
    void LeaveBattle(const DTutorial& tutorial);
    void OnClosed(DTutorial::eGoOn next);
    void GoOnByKeys(DTutorial::eGoOn next);
    Territory* BestLand(const Player& player) const;
    void TakeFocus();

    std::function<void()> OnTutorialClosed; // of the chain that is shown or just closing
    const DTutorial* _currentTutorial = nullptr;
    const DTutorial* _awaited = nullptr; // that nobody will ask for again: it shows as soon as it can
    bool _isOpen = false, _isTransitioning = false, _isResized = false;
    GameTutorialHighlighter _highlighter;
    GameTutorialPlace _place;

    Ref<Avatar> _guide;
    Ref<Group> _group;
    Ref<Object> _contentContainer;
    Ref<Rectangle> _ring, _speechBubble;
    Ref<Label> _titleLabel, _bodyLabel;
    Ref<Button> _blockerButton;
    Ref<Object> _selectedBeforeTutorial;
    Tween _tutorialCloseTween, _awaitedTween, _battleTween;
    std::vector<Tween> _guideTweens;
};
