#pragma once
#include "core/values/EnumUtil.h"
#include "engine/scene/Component.h"
#include "ui/screens/BaseScreen.h"

namespace Qel {
// Walks through the menus into a match and out again, for ever, while somebody watches the memory. It confirms whatever
// asks on its way.
class ZorvMemoryBot final : public Component {
public:
    enum class BotMemoryTesterState {
        NONE = 0,
        STARTUP = 1,
        HOME_SCREEN = 2,
        MAP_SELECT_SCREEN = 3,
        MAP_SETTTINGS_SCREEN = 4,
        SCENARIO_SCREEN = 5,
        GAMEPLAY = 6,
        POPUP_EXIT = 7,
    };
    bool IsSuperSpeed = false;
    float TimeScaleSuperSpeed = 4.17f;                // of the game then
    bool TakeMemorySnapshots = false;                 // writes the memory used into the log after each loop
    bool Log = false;                                 // each step
    double timeElapsed = 0, timeGateReport = 1.74;    // it begins after so long
    double GameTimeElapsed = 0, GameTimeTotal = 4.17; // and waits so long before each step
    int LoopTimes = 174;                              // a test has so many loops
    int currentLoopTimes = 0;
    bool finished = false; // all of them are done; it goes on
    BotMemoryTesterState GameState = BotMemoryTesterState::STARTUP;
    bool IsTestFinished() const { return finished; }

    void DetermineStateIfLost(); // goes on from home or the map list, when one of them is open

    void Created() override;
    void Step() override;

private:
    void GoOn(BotMemoryTesterState next, std::string_view line);
    void Act();
    void ActAtHome();
    void ActAtMapSettings();
    void Exit();

    bool UpdateGate = false; // it has begun
};
} // namespace Qel
