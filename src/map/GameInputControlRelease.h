#pragma once
#include <functional>

// Tells once when a gesture that is reported frame by frame has ended.
class GameInputControlRelease {
public:
    GameInputControlRelease() = default;
    GameInputControlRelease(std::function<void()> onReleaseCallback, double timeCheckConfirm)
        : _onReleaseCallback(std::move(onReleaseCallback)), _timeCheckConfirm(timeCheckConfirm)
    {
    }

    bool isTouch() const { return _isTouch; }
    void SetIsTouch(bool isTouch); // false ends it only after a quiet while
    void Reset() { _isTouch = false; }

private:
    std::function<void()> _onReleaseCallback;
    double _timeCheckConfirm = 0, _isTouchTime = 0;
    bool _isTouch = false;
};
