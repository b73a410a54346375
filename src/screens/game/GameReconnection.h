#pragma once
#include "engine/base/Event.h"
#include "ui/screens/OverlayPopup.h"

class GameScreen;

// The line to the others is gone in the middle of a match: the match stands still while this device looks for its room
// again, and the player may give up.
class GameReconnection {
public:
    explicit GameReconnection(GameScreen& screen);

    void Initialize() { _isReconnecting = false; }
    void Start();
    void OnUpdate();
    void Close(); // the line is back, or the match is over
    void TimeOut();
    void CancelReconnection();
    bool IsReconnecting() const { return _isReconnecting; }

private:
    using Response = OverlayPopup::Response;
    void OnConfirmButtonsSingle(Response response); // the line is lost: give up?
    void OnConfirmResponse(Response response);      // really?
    void OnConfirmButtonsDouble(Response response); // the time is up: try again?

    GameScreen& _screen;
    bool _isReconnecting = false;
    EventToken _connectionFailed, _timedOut;
};
