/*
 * Walks through the menus into a match and out again, round after round, by pressing what a player
 * would press. Step measures the wait and calls Act, which does what the current state asks for;
 * GoOn then sets the next state and starts the wait anew. A menu step that doesn't find its screen
 * keeps its state and tries again after another wait. Popups on the way are confirmed, except in a
 * match, where the question about leaving belongs to Exit.
 */
#include "app/devtools/ZorvMemoryBot.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/controls/FrameRateMonitor.h"
#include "engine/scene/Scene.h"
#include "screens/menus/HomeScreen.h"
#include "screens/setup/MapSelectScreen.h"
#include "screens/setup/MapSettingsScreen.h"
#include "screens/setup/ScenarioScreen.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <fmt/format.h>

using namespace Qel;
using eState = BaseScreen::eState;

namespace {
// The answer tells whether a popup was open and has been confirmed, so Step does nothing else to
// the screen in that frame.
bool ConfirmPopup()
{
    OverlayScreen* overlay = UIManager::overlay();
    if (!overlay || !overlay->Popup()->IsOpen()) return false;
    overlay->Popup()->OnClickOk();
    return true;
}

// Null both when there is no screen and when it is of another class, so one call finds the screen
// and tests it.
template <class Screen> Screen* Current()
{
    return dynamic_cast<Screen*>(UIManager::current.Get());
}
} // namespace

void ZorvMemoryBot::Created()
{
    Clock::SetScale(1);
    // The bot itself loads a scene in the state NONE, and would go with the old one without this.
    Self().KeepAcrossLoads();
    GameState = BotMemoryTesterState::STARTUP;
    ::Log::Info("MyGameTester Awake");
}

void ZorvMemoryBot::Step()
{
    // Set anew in each frame, so it prevails over other code that changes the scale.
    if (IsSuperSpeed) Clock::SetScale(TimeScaleSuperSpeed);
    timeElapsed += Clock::GameDelta();
    // Lets a frame through when the report time is reached, or at once when UpdateGate is open.
    if (timeElapsed < timeGateReport && !UpdateGate) return;
    timeElapsed = 0;

    BaseScreen* screen = UIManager::current.Get();
    // ConfirmPopup acts as well as answers, so it stands last: during a match it isn't called, and
    // Exit still finds its question open.
    const bool wasAsked = screen && screen->State() != eState::game && ConfirmPopup();
    if (!wasAsked && screen && screen->State() == eState::welcomeNotifications) {
        screen->OnNextButtonPressed();
        GameTimeElapsed = 0;
    }
    GameTimeElapsed += Clock::GameDelta();
    // Compares by the order of the enum, so moving its states changes when the gate opens.
    if (GameState <= BotMemoryTesterState::HOME_SCREEN) UpdateGate = true;
    if (GameTimeElapsed >= GameTimeTotal) Act();
}

void ZorvMemoryBot::DetermineStateIfLost()
{
    ConfirmPopup();
    if (Current<MapSelectScreen>())
        GameState = BotMemoryTesterState::MAP_SELECT_SCREEN;
    else if (Current<HomeScreen>())
        GameState = BotMemoryTesterState::HOME_SCREEN;
}

void ZorvMemoryBot::GoOn(BotMemoryTesterState next, std::string_view line)
{
    GameState = next;
    GameTimeElapsed = 0;
    if (Log) ::Log::Info(line);
}

void ZorvMemoryBot::Act()
{
    using enum BotMemoryTesterState;
    switch (GameState) {
    case NONE:
        GoOn(STARTUP, "ZorvMemoryTest To Restarting to First Scene");
        return Scene::Load("game");
    case STARTUP:
        // Reset before the check, so that a missing screen costs a whole wait and not a try in
        // each frame.
        GameTimeElapsed = 0;
        if (!UIManager::current) return;
        GoOn(HOME_SCREEN, "Bot: From:STARTUP to HOME_SCREEN");
        // Has to follow GoOn, which sets the time to zero.
        GameTimeElapsed = GameTimeTotal; // acts in the next frame
        return;
    case HOME_SCREEN:
        return ActAtHome();
    case MAP_SELECT_SCREEN:
        ConfirmPopup();
        GameTimeElapsed = 0;
        if (auto* maps = Current<MapSelectScreen>()) {
            maps->SetupGame(nullptr);
            GoOn(MAP_SETTTINGS_SCREEN, "Bot: From:MAP_SELECT_SCREEN to MAP_SETTTINGS_SCREEN");
        }
        return;
    case MAP_SETTTINGS_SCREEN:
        return ActAtMapSettings();
    case SCENARIO_SCREEN:
        ConfirmPopup();
        GameTimeElapsed = 0;
        if (auto* scenario = Current<ScenarioScreen>()) {
            scenario->OnNextButtonPressed();
            GoOn(GAMEPLAY, "Bot: From:SCENARIO_SCREEN to GAMEPLAY");
        }
        return;
    case GAMEPLAY:
        if (UIManager::current) UIManager::current->OnBackKeyPressed();
        return GoOn(POPUP_EXIT, "Bot: From:GAMEPLAY to POPUP_EXIT");
    case POPUP_EXIT:
        return Exit();
    }
}

void ZorvMemoryBot::ActAtHome()
{
    GameTimeElapsed = 0;
    HomeScreen* home = Current<HomeScreen>();
    if (!home) return;
    ConfirmPopup();
    home->OnSinglePlayerClick();
    // Rounds are counted on leaving the home screen, so the number includes the one under way.
    ++currentLoopTimes;
    GoOn(BotMemoryTesterState::MAP_SELECT_SCREEN,
         fmt::format("Bot: From:HOME_SCREEN to MAP_SELECT_SCREEN - Loop {{{}}}", currentLoopTimes));
}

void ZorvMemoryBot::ActAtMapSettings()
{
    ConfirmPopup();
    GameTimeElapsed = 0;
    if (auto* settings = Current<MapSettingsScreen>()) {
        settings->OnNextButtonPressed();
        GoOn(BotMemoryTesterState::SCENARIO_SCREEN, "Bot: From:MAP_SETTTINGS_SCREEN to SCENARIO_SCREEN");
    } else if (auto* scenario = Current<ScenarioScreen>()) {
        // Where the map settings are passed over, the scenario is already open. It is confirmed
        // here, so the next state is GAMEPLAY and not SCENARIO_SCREEN.
        scenario->OnNextButtonPressed();
        GoOn(BotMemoryTesterState::GAMEPLAY, "Bot: From:SCENARIO_SCREEN (no map_settings) to GAMEPLAY");
    }
}

// Of the match, by the question that the back key has opened.
void ZorvMemoryBot::Exit()
{
    if (TakeMemorySnapshots) ::Log::Info(fmt::format("Memory: {:.0f} MB", FrameRateMonitor::MemoryUsed()));
    GameTimeElapsed = 0;
    if (!UIManager::overlay()->Popup()->IsOpen()) {
        // No question is open, so the back key has to be pressed again after the wait.
        GameState = BotMemoryTesterState::GAMEPLAY;
        return;
    }
    if (currentLoopTimes >= LoopTimes) {
        finished = true;
        if (Log) ::Log::Info(fmt::format("Bot: Test Completed with Loops: {}", currentLoopTimes));
    }
    ConfirmPopup();
    GoOn(BotMemoryTesterState::STARTUP, "Bot: From:GAMEPLAY(POPUP_EXIT) to STARTUP");
}
