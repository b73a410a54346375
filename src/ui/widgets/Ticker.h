#pragma once
#include "engine/canvas/Label.h"
#include "engine/scene/Tween.h"
#include <deque>

// A number or text that rolls: the new one comes in while the old one leaves, up or down. Numbers that come during a
// roll wait for their turn.
class Ticker final : public CanvasComponent {
public:
    // What is shown at once, without a roll. A range of -1 to -1 is unknown and shows "-".
    void Init(int min, int max, int current);
    bool initialised() const { return _isInitialised; }
    void SetMin(int min) { _min = min; }
    void SetMax(int max);
    void SetValue(int index); // rolls the way that is shorter round the range
    void SetValueAndMax(int index, int max);
    void SetText(std::string_view text, bool cycleDown);
    void SetFontOutline(float thickness, const glm::vec4& color);
    void ForceValue(int value); // at once; nothing waits any more
    void ForceIndex(int value); // only seen: the ticker still counts from where it was

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void Step() override;

private:
    void SetNumber(int value);
    bool GoesDown(int value) const;
    void Animate(bool down);
    void OnAnimComplete();
    void StopRolling();
    void ShowAtOnce(std::string_view text);

    Ref<Label> _shown, _next, _maxLabel; // the first two take turns
    int _min = 0, _max = 0, _currentIndex = 0;
    bool _isFast = false; // rolls to the last waiting number only
    float _verticalOffset = 0.5f;
    Fresh<std::string> _currentText;
    Fresh<bool> _isInitialised, _isAnimating;
    Fresh<std::deque<int>> _waiting;
    Tween _oldFade, _oldMove, _newFade, _newMove;
};
