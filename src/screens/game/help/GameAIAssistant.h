#pragma once
#include "ai/assistant/AIAdvice.h"
#include "engine/base/Event.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"
#include "screens/game/GameModule.h"
#include <deque>
#include <optional>

class Button;
class GameAIAssistantAdviceCounter;
class GameAIAssistantHighlighter;
class GameAIAssistantMessageBubble;
class GameAIAssistantThinkingBubble;

// The adviser in matches alone against AI players. Now and then he has an idea and keeps it; a press on his button
// tells the oldest one, or makes him think at once. Any other press sends him away, and whatever happens in the match
// makes him forget.
class GameAIAssistant final : public GameModule {
public:
    bool IsAdvising() const { return _isAdvising; }
    void StopAdvice();

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnUpdate() override;
    void RectChanged() override;

private:
    static constexpr int mostIdeas = 5;

    bool IsWanted() const;
    void UpdateVisibility();
    void ShowContainer();
    void HideContainer();
    void RestartAutoThinkTimer();
    void HandleAutoThink();
    void Think();
    bool CanAddAdvice(const std::optional<AIAdvice>& advice) const;
    Routine StartThinking(AIAdvice advice);
    Routine PlayAdvice(AIAdvice advice);
    void PointAt(const AIAdvice& advice);
    void ShowLand();
    void Emphasize(bool on); // the land of the last advice
    void OnAIAssistantClick();
    void OnAnyInput();
    void OnGameStateChanged();

    Ref<Button> _adviceButton;
    Ref<GameAIAssistantMessageBubble> _messageBubble;
    Ref<GameAIAssistantThinkingBubble> _thinkingBubble;
    Ref<GameAIAssistantHighlighter> _highlighter;
    Ref<GameAIAssistantAdviceCounter> _counter;
    Ref<Rectangle> _container;

    float _autoThinkTimer = 0; // seconds until the next idea
    bool _showingContainer = true, _isThinking = false, _isAdvising = false, _showAfterThinking = false;
    std::deque<AIAdvice> _adviceQueue;
    AIAdvice _lastAdvice;
    RoutineHandle _adviceCoroutine;
    Tween _sliding;
    EventToken _clicked, _anyInput, _stateChanged;
};
