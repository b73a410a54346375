#pragma once
#include "core/ZorvErrorCode.h"
#include "engine/scene/Routine.h"
#include "ui/screens/BaseScreen.h"

// The first screen of the router: what the others wait for happens here, then it chooses where the player begins.
class LoadingScreen final : public BaseScreen {
public:
    LoadingScreen() : BaseScreen(eState::loading, false) {}

    void GotoFirstScreen();

    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;

private:
    Routine Begin();
    void StartSession();

    bool _hasAnswer = false; // about the session
    int _loginError = SUCCESS;

    RoutineHandle _begin;
};
