/*
 * Calls the release callback once per touch, after false has come for longer than the confirm time
 * since the last true and the camera isn't tweening.
 */
#include "map/GameInputControlRelease.h"
#include "engine/base/Clock.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"

void GameInputControlRelease::SetIsTouch(bool isTouch)
{
    if (isTouch) {
        _isTouchTime = Clock::Unscaled();
        _isTouch = true;
        return;
    }
    const bool isTweening = BoardModules::camera && BoardModules::camera->IsTweening();
    if (!_isTouch || isTweening || Clock::Unscaled() - _isTouchTime <= _timeCheckConfirm) return;
    _isTouch = false;
    _onReleaseCallback();
}
