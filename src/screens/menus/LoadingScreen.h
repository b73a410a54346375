#pragma once
#include "engine/scene/Routine.h"
#include "ui/screens/BaseScreen.h"

// The first screen of the router: what the others wait for happens here, then it chooses where the player begins.
class LoadingScreen final : public BaseScreen {
public:
    LoadingScreen() : BaseScreen(eState::loading, false) {}

    void GotoFirstScreen();

    void Enter() override;

private:
    Routine Begin();
    static void SignIn();

    RoutineHandle _begin;
};
