#pragma once
#include "engine/base/Event.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Routine.h"
#include "ui/screens/BaseTray.h"
#include "ui/screens/OverlayPopup.h"

class BaseModule;
class Canvas;
class Selectable;

// A full screen of the program. The router enters and leaves it; it drives its modules and hosts their trays.
class BaseScreen : public BaseTray {
public:
    // The numbers are the router's keys. 28 has two names.
    enum class eState {
        unkown = -1,
        debug = 0,
        home = 1,
        game = 2,
        multiplayerGames = 3,
        settingsAdvanced = 4,
        settingsPlayers = 5,
        helpCenter = 8,
        gameEnd = 11,
        welcomeNotifications = 13,
        settings = 14,
        leaderboard = 17,
        profile = 18,
        statistics = 19,
        overlay = 20,
        mapSelect = 21,
        background = 22,
        age = 23,
        multiplayerAutomatch = 24,
        loading = 25,
        updateRequired = 26,
        mapSettings = 27,
        multiplayerFilter = 28,
        endFriends = 28,
        news = 29,
        credits = 30,
        scenario = 31,
        ad = 32,
        initial = 33,
        login = 34,
        customization = 37,
        store = 38,
        premium = 39,
        mapPreview = 40,
    };

    BaseScreen(eState state, bool showHelpButton);
    ~BaseScreen();

    eState State() const { return _state; }
    Canvas* GetCanvas() const { return _canvas.Get(); }
    bool IsActive() const { return _isActive; } // from Enter to Exit
    bool ShowsHelpButton() const { return _showHelpButton; }
    int64_t EnterEpochTime() const { return _enterEpochTime; }
    Group* CanvasGroup() const { return _canvasGroup.Get(); }
    Rectangle& rectTransform() const { return Place(); }
    bool IsCurrentState() const;

    // The module is set up at once. None is an error in the log.
    void AddModule(BaseModule* module);
    // Finds or makes the module at the path, or anywhere below the screen when there is no path, and adds it.
    template <class T> T* CreateModule(std::string_view path = {});
    const std::vector<Ref<BaseModule>>& Modules() const { return _listModules; }

    void CheckTexts();                // they are in the language that is set from here on
    void SetScreenInset(float inset); // of TVs that cut the edges
    // Only the current screen decides about the overlay's buttons.
    void SetNextButtonVisibility(bool visible, bool isNextPlayGame = false);
    void SetBackButtonVisibility(bool visible);

    void FadeToGame(std::function<void()> onComplete = {}); // before a match is shown
    void QuitApp();                                         // after a question
    void OnConfirmQuitApp(OverlayPopup::Response response);
    void AutoConnect_Clear(); // a pending automatic join of a room is given up
    static void ShowRichPresence(std::string_view steamRow, std::string_view discordRow, std::string_view details = {});

    static Event<BaseScreen&> NotifyScreenEntered; // also for the overlay and the background
    static Event<BaseScreen&> NotifyAutoConnectCleared;

    virtual void Init(); // once
    virtual void Enter();
    virtual void EnterAnim() {}
    virtual void Exit(eState stateNext, bool isCloseTray);
    virtual void OnBackKeyPressed();
    virtual void OnControllerShake() {}   // a TV's remote; once, until it has been held still
    virtual void OnNextButtonPressed() {} // the overlay's
    virtual void OnBackButtonPressed();   // the overlay's
    virtual void OnJoinedLobby() {}
    virtual void Reconnect_Succeeded(); // a dropped online match was joined again
    virtual void OnModuleOpened(BaseModule& module) {}
    virtual void OnModuleClosed(BaseModule& module) {}
    virtual void UpdateRichPresence(); // what friends see
    virtual void OnHelpPressed() {}    // the overlay's

    // What the frame asks of the match's screens.
    virtual bool IgnoresBackKey() const { return false; }     // while the match counts down to its start
    virtual bool ShowsHeaderButtons() const { return false; } // at the upper left, where the help button goes too
    virtual void SetBackgroundButtonsVisible(bool visible) {} // below an open chat or battle log
    // On TVs: what can be reached even beside an open dialog, and who gets the focus after it when the control that had
    // it has gone. None is the first that can be seen.
    virtual bool IsNeverFrozen(const Selectable& control) const { return false; }
    virtual Selectable* FocusInsteadOf(const Object& gone) const { return nullptr; }

    void Step() override;

private:
    void DetectShake();
    static Routine FadeToGameSteps(std::function<void()> onComplete);
    void LogNoContainer(const std::type_info& type) const;

    eState _state;
    Ref<Canvas> _canvas;
    bool _isActive = false, _showHelpButton;
    bool _canDetectShake = false;
    RoutineHandle _fadeToGameRoutine;
    int64_t _enterEpochTime = 0;
    Ref<Group> _canvasGroup;
    std::vector<Ref<BaseModule>> _listModules;
};

template <> inline constexpr auto EnumNames<BaseScreen::eState> = std::to_array<EnumName<BaseScreen::eState>>({
    {BaseScreen::eState::unkown, "unkown"},
    {BaseScreen::eState::debug, "debug"},
    {BaseScreen::eState::home, "home"},
    {BaseScreen::eState::game, "game"},
    {BaseScreen::eState::multiplayerGames, "multiplayerGames"},
    {BaseScreen::eState::settingsAdvanced, "settingsAdvanced"},
    {BaseScreen::eState::settingsPlayers, "settingsPlayers"},
    {BaseScreen::eState::helpCenter, "helpCenter"},
    {BaseScreen::eState::gameEnd, "gameEnd"},
    {BaseScreen::eState::welcomeNotifications, "welcomeNotifications"},
    {BaseScreen::eState::settings, "settings"},
    {BaseScreen::eState::leaderboard, "leaderboard"},
    {BaseScreen::eState::profile, "profile"},
    {BaseScreen::eState::statistics, "statistics"},
    {BaseScreen::eState::overlay, "overlay"},
    {BaseScreen::eState::mapSelect, "mapSelect"},
    {BaseScreen::eState::background, "background"},
    {BaseScreen::eState::age, "age"},
    {BaseScreen::eState::multiplayerAutomatch, "multiplayerAutomatch"},
    {BaseScreen::eState::loading, "loading"},
    {BaseScreen::eState::updateRequired, "updateRequired"},
    {BaseScreen::eState::mapSettings, "mapSettings"},
    {BaseScreen::eState::multiplayerFilter, "multiplayerFilter"},
    {BaseScreen::eState::endFriends, "endFriends"},
    {BaseScreen::eState::news, "news"},
    {BaseScreen::eState::credits, "credits"},
    {BaseScreen::eState::scenario, "scenario"},
    {BaseScreen::eState::ad, "ad"},
    {BaseScreen::eState::initial, "initial"},
    {BaseScreen::eState::login, "login"},
    {BaseScreen::eState::customization, "customization"},
    {BaseScreen::eState::store, "store"},
    {BaseScreen::eState::premium, "premium"},
    {BaseScreen::eState::mapPreview, "mapPreview"},
});

template <class T> T* BaseScreen::CreateModule(std::string_view path)
{
    T* module = nullptr;
    if (path.empty()) {
        auto found = Self().GetBelow<T>(Inactive::Include);
        module = found.empty() ? &Object::New(TypeName(typeid(T)), &Self()).template Add<T>() : found.front();
    } else if (Object* container = Self().Find(path)) {
        module = container->Get<T>();
        if (!module) module = &container->Add<T>();
    } else {
        LogNoContainer(typeid(T));
    }
    AddModule(module);
    return module;
}
