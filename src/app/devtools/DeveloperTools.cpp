/*
 * Gives the developers' console its keys, commands and windows. Init registers the commands and
 * joins the loop to watch the keys, and most commands lead to the public methods or to the small
 * helpers at the top. Both windows share DeveloperWindow, which loads on first use and remembers
 * the last wish, so that a call made during loading counts too. The memory bot is held by
 * reference, while its speed is stored apart and so outlasts it.
 */
#include "app/devtools/DeveloperTools.h"
#include "ai/devtools/AIBattleSeries.h"
#include "ai/devtools/AIDebugger.h"
#include "app/devtools/ZorvMemoryBot.h"
#include "assets/ZorvAddressable.h"
#include "assets/older/AddressableManager.h"
#include "core/values/EnumUtil.h"
#include "engine/base/Log.h"
#include "engine/canvas/Canvas.h"
#include "engine/controls/Input.h"
#include "engine/controls/TextCommands.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "match/devtools/CardChecks.h"
#include "platform/lighting/GameSenseManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <fmt/format.h>

namespace {
// A window above all else, loaded when it is first shown.
struct DeveloperWindow {
    const char* address;
    ZorvAddressableHandle<Canvas> handle;
    Ref<Object> object;
    bool isOpen = false; // or will be, once it is loaded

    void Show(bool show)
    {
        // Stored first because Update reads it later. Show(true) and then Show(false) during
        // loading leave a window that is made but hidden.
        isOpen = show;
        if (object) return Update();
        // Hiding a window that was never loaded needs no load; the flag is enough.
        if (!show) return;
        handle = ZorvAddressable::Load<Canvas>(address);
        // The listener keeps a pointer to this struct, so a DeveloperWindow must not move or go
        // away while it loads. The two globals below fulfil that.
        handle.AddLoadListener([this](Canvas* asset) {
            if (!asset) {
                // The object stays empty after a failure, so the next Show(true) tries to load
                // again.
                handle.Release();
                return Log::Error(fmt::format("DeveloperTools Could not Load {}", address));
            }
            // The board doesn't hear clicks on what belongs to the overlay.
            object = asset->Self().Clone(UIManager::overlay() ? &UIManager::overlay()->Self() : nullptr);
            Update();
        });
    }
    void Update() const { object->SetActive(isOpen); }
};

DeveloperWindow console{DeveloperTools::InGameConsoleAddressable}, fpsMonitor{DeveloperTools::FpsMonitorZorv};
Ref<Qel::ZorvMemoryBot> zorvMemoryBot;
bool botSuperSpeed = false; // of the next bot, too

void SetPhaseStepped(const std::string& phase, bool isStepped)
{
    constexpr std::pair<std::string_view, void (*)(bool)> phases[] = {
        {"claim", AIDebugger::ToggleClaimPhase},     {"deploy", AIDebugger::ToggleDeployPhase},
        {"attack", AIDebugger::ToggleAttackPhase},   {"fortify", AIDebugger::ToggleFortifyPhase},
        {"capital", AIDebugger::ToggleCapitalPhase},
    };
    // The first match calls its function and ends the search: "attack" with true calls
    // ToggleAttackPhase(true). Only an unknown name gets to the error below.
    for (const auto& [name, toggle] : phases)
        if (name == phase) return toggle(isStepped);
    Log::Error("There is no phase " + phase);
}

void LoadTest(const std::string& kind)
{
    // Has to come before the loads below, whichever kind is asked for.
    AddressableAssetManager::Initialise();
    if (kind == "dice") return AddressableManager::LoadDieTest();
    if (kind == "pieces") return AddressableManager::LoadTroopPieceTest();
    if (kind == "frames") return AddressableManager::LoadFrameTest();
    if (kind == "emotes") return AddressableManager::LoadEmoteTest();
    Log::Error("There are no " + kind);
}

void TestLights(const std::string& device)
{
    // Leaves before the binding, which would otherwise add the events that are to be removed.
    if (device == "off") return GameSenseManager::RemoveEvents();
    // The tests below fire events, so these are bound first.
    GameSenseManager::BindTestEvents();
    if (device == "keyboard") return GameSenseManager::TestKeyboardEvent();
    if (device == "mouse") return GameSenseManager::TestMouseEvent();
    if (device == "earcups") return GameSenseManager::TestEarcupsEvent();
    Log::Error("There are no lights in " + device);
}

void AddCommands()
{
    // Registered in both spellings, so that either can be typed.
    for (const char* name : {"Msaa", "msaa"}) TextCommands::Add(name, "msaa {1,2,4}", DeveloperTools::SetMSAA);
    for (const char* name : {"Whatscreen", "whatscreen"})
        TextCommands::Add(name, "What Screen", DeveloperTools::WhatScreen);
    for (const char* name : {"Whatoverlay", "whatoverlay"})
        TextCommands::Add(name, "What Overlay", DeveloperTools::WhatOverlay);
    TextCommands::Add("console", "Show Console {false, true}", DeveloperTools::ShowConsole);
    TextCommands::Add("fps", "Show Frame Rate {false, true}", DeveloperTools::SetFpsMonitorOnScreen);

    for (const char* name : {"Memorybot", "memorybot"})
        TextCommands::Add(name, "Set Memory Bot To {start/fast/normal/stop}", DeveloperTools::ConsoleMemoryBot);

    TextCommands::Add("aidebugger", "Show What AI Players Think {false, true}", [](bool isOn) {
        // Without a match screen the command is refused, for turning off as well as for turning
        // on.
        if (!UIManager::InGameScreen()) return Log::Error("There is no match");
        isOn ? AIDebugger::Enable() : AIDebugger::Disable();
    });
    TextCommands::Add("aistep", "Stop AI Players In {claim,deploy,attack,fortify,capital} {false, true}",
                      SetPhaseStepped);
    TextCommands::Add("aibattles", "Let AI Players Meet So Often {5}", AIBattleSeries::Start);
    TextCommands::Add("cards", "Check The Deck, List All Cards {false, true}",
                      [](bool listsAll) { UnitTestCardsOnMap::GetCards(listsAll); });
    TextCommands::Add("loadtest", "Load All Of {dice,pieces,frames,emotes}", LoadTest);
    TextCommands::Add("lights", "Test Those Of {keyboard,mouse,earcups}, Or Turn Them {off}", TestLights);
    TextCommands::Add("countries", "Check The Board For Land Of One Name", UnitTestDuplicateCountries::Check);
    TextCommands::Add("cardbonus", "What So Many Sets Of Cards Give", UnitTestProgressiveCardBonus::Test);
}
} // namespace

void DeveloperTools::Init()
{
    AddCommands();
    Loop::Join(Phase::Steps, [] {
        // F12 returns at once, so when both keys are pressed in one frame Escape can't close what
        // F12 has just opened.
        if (Input::IsPressed(KeyCode::F12)) return ShowConsole(!IsConsoleOpen());
        if (Input::IsPressed(KeyCode::Escape) && IsConsoleOpen()) ShowConsole(false);
    });
}

void DeveloperTools::ShowConsole(bool show)
{
    console.Show(show);
}

// Tells what was asked for last, so it is already true while the window still loads. F12 relies on
// this to turn the wish round.
bool DeveloperTools::IsConsoleOpen()
{
    return console.isOpen;
}

void DeveloperTools::SetFpsMonitorOnScreen(bool onscreen)
{
    fpsMonitor.Show(onscreen);
}

void DeveloperTools::ConsoleMemoryBot(const std::string& value)
{
    if (value == "start") return MemoryBotRun();
    if (value == "stop") return MemoryBotStop();
    if (value != "fast" && value != "slow") return;
    // Kept even when no bot runs, and MemoryBotRun passes it on: "fast" followed by "start" begins
    // with a fast bot.
    botSuperSpeed = value == "fast";
    if (zorvMemoryBot) zorvMemoryBot->IsSuperSpeed = botSuperSpeed;
}

void DeveloperTools::MemoryBotRun()
{
    // A second start leaves the running bot alone, with its state and its count of loops.
    if (zorvMemoryBot) return;
    zorvMemoryBot = Object::New("ZorvMemoryBot").Add<Qel::ZorvMemoryBot>();
    zorvMemoryBot->IsSuperSpeed = botSuperSpeed;
    // Without snapshots the bot logs no memory figure when it leaves a match.
    zorvMemoryBot->TakeMemorySnapshots = false;
    Log::Info("ZorvMemoryTester Awake - Beginning Test");
}

void DeveloperTools::MemoryBotStop()
{
    if (zorvMemoryBot) zorvMemoryBot->Self().Destroy();
    // Emptied by hand, so that a start right after the stop makes a new bot, whenever the old
    // object really goes.
    zorvMemoryBot = nullptr;
}

void DeveloperTools::SetMSAA(int msaaLevel)
{
    // A refused level is logged and the frame keeps the samples it has.
    if (msaaLevel != 1 && msaaLevel != 2 && msaaLevel != 4 && msaaLevel != 8)
        return Log::Error(fmt::format("SetMSAA must be 1,2,4 not [{}]", msaaLevel));
    Window::Frame().SetSamples(msaaLevel);
}

void DeveloperTools::WhatScreen()
{
    const BaseScreen* screen = UIManager::current.Get();
    // The typeid of the object, not of the pointer, names the actual class of the screen. The
    // check for null must come first, as typeid throws on a null pointer that is dereferenced. A
    // screen that isn't active counts as none.
    Log::Info(screen && screen->IsActive() ? "screen: " + TypeName(typeid(*screen)) : "what screen?: No Screen");
}

void DeveloperTools::WhatOverlay()
{
    const OverlayScreen* overlay = UIManager::overlay();
    Log::Info(overlay && overlay->IsActive() ? "overlay: " + TypeName(typeid(*overlay)) : "what overlay? No Overlay");
}
