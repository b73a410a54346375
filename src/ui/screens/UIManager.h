#pragma once
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"
#include "ui/screens/BaseScreen.h"
#include <span>

class AdScreen;
class BackgroundScreen;
class CustomizationScreen;
class DebugScreen;
class GameEndScreen;
class GameScreen;
class HelpCenterScreen;
class HomeScreen;
class LeaderboardScreen;
class MapPreviewScreen;
class MapSelectScreen;
class Material;
class MultiplayerAutomatchScreen;
class MultiplayerGamesScreen;
class NewsScreen;
class OverlayScreen;
class PlayerSelectScreen;
class PremiumScreen;
class ProfileScreen;
class SettingsScreen;
class StoreScreen;

// Shows one screen at a time and goes from one to the next: over a short black, with a history for the way back. Below
// its object stand two canvases, one with the screens and one above it with the overlay.
class UIManager final : public Component {
public:
    using eState = BaseScreen::eState;

    // Makes the router with its canvases and, on them, the screens of these layouts. Each layout's outermost element is
    // a screen class; dialogs lie above all screens. Then Init.
    static UIManager& Build(std::span<const std::string_view> layouts, std::span<const std::string_view> dialogs = {});
    // The same piece by piece, for a scene that still sleeps. Init comes once it is awake.
    static UIManager& Make(Object* parent);
    void AddScreen(std::string_view layout);
    void AddDialog(std::string_view layout); // above the earlier ones, below popups and bubbles
    static void Init();                      // finds and sets up all screens below the router; none is shown yet

    // Asks for another screen; the change runs over the next frames. With isHistory the present one is where Back
    // leads.
    static void Goto(eState target, bool isHistory = true, bool doFade = true);
    static void Back(); // to the newest screen of the history, or home
    static void BackTo(eState state);
    static BaseScreen* previous(); // the newest of the history, or none

    static Ref<UIManager> instance;
    static Ref<BaseScreen> current;                   // none until the first change
    static eState last;                               // that was left by the last change
    static std::vector<Ref<BaseScreen>> listPrevious; // newest first
    static bool backButtonEnabled;                    // cleared while a platform's dialog covers the game
    static bool IsTransitioning() { return _isTransitioning; }
    static double timeLastGoto() { return _timeLastGoto; }
    static bool IsWriting();                       // the player, into a field
    static bool TvOSInput() { return _tvOSInput; } // false while the remote's button is held: one press acts once

    // The screen registered for the state, or none.
    static BaseScreen* Get(eState state);
    template <class T> static T* Get(eState state) { return dynamic_cast<T*>(Get(state)); }
    // Each needs its screen's header where it is used.
    template <class T = OverlayScreen> static T* overlay() { return Get<T>(eState::overlay); }
    template <class T = DebugScreen> static T* debug() { return Get<T>(eState::debug); }
    template <class T = BackgroundScreen> static T* background() { return Get<T>(eState::background); }
    template <class T = GameScreen> static T* game() { return Get<T>(eState::game); }
    template <class T = HomeScreen> static T* home() { return Get<T>(eState::home); }
    template <class T = ProfileScreen> static T* profile() { return Get<T>(eState::profile); }
    template <class T = HelpCenterScreen> static T* helpCenter() { return Get<T>(eState::helpCenter); }
    template <class T = NewsScreen> static T* news() { return Get<T>(eState::news); }
    template <class T = GameEndScreen> static T* gameEnd() { return Get<T>(eState::gameEnd); }
    template <class T = PlayerSelectScreen> static T* settingsPlayers() { return Get<T>(eState::settingsPlayers); }
    template <class T = MapSelectScreen> static T* settingsMap() { return Get<T>(eState::mapSelect); }
    template <class T = MultiplayerGamesScreen> static T* multiplayerGames()
    {
        return Get<T>(eState::multiplayerGames);
    }
    template <class T = MultiplayerAutomatchScreen> static T* multiplayerAutomatch()
    {
        return Get<T>(eState::multiplayerAutomatch);
    }
    template <class T = LeaderboardScreen> static T* leaderboardScreen() { return Get<T>(eState::leaderboard); }
    template <class T = AdScreen> static T* ad() { return Get<T>(eState::ad); }
    template <class T = SettingsScreen> static T* Settings() { return Get<T>(eState::settings); }
    template <class T = CustomizationScreen> static T* Customization() { return Get<T>(eState::customization); }
    template <class T = StoreScreen> static T* Store() { return Get<T>(eState::store); }
    template <class T = PremiumScreen> static T* Premium() { return Get<T>(eState::premium); }
    template <class T = MapPreviewScreen> static T* MapPreview() { return Get<T>(eState::mapPreview); }
    static bool InGameScreen(); // a match or its end

    static Camera* MainCamera(); // of the board; none until there is one
    static void SetMainCamera(Camera* camera);
    static Canvas* MainCanvas();
    static Canvas* OverlayCanvas();
    static Material& TintMaterial(); // its "_Color" lies over all images that share it
    static float Width();            // of the main canvas
    static float Height();
    glm::ivec2 ScreenSize() const { return _screenSize; } // pixels
    float ScreenRatio() const { return _screenRatio; }
    Event<> OnScreenChanged; // size or ratio of the window
    static float Dpi();      // by which gestures are measured

    static bool CloseOverlayModules(); // the first open dialog of the overlay; false when none is
    static void SetScreenInset(float inset);
    // The pixel lies on something of the current screen or the overlay that takes input.
    static bool GetHit(glm::vec2 pixel);
    static bool GetRectangleHit(const Rectangle& rectangle, glm::vec2 pixel) { return rectangle.IsPixelInside(pixel); }
    static glm::vec2 WorldToViewportPosition(const glm::vec3& position); // of a canvas element: 0 to 1 over the window
    static void SetUIObjectActive(Object* object, bool isActive);        // none is ignored
    static void SetUIObjectActive(Component* component, bool isActive);

    void Created() override;
    void Step() override;
    void LateStep() override;

private:
    static Routine Change(eState target, bool isHistory, bool doFade);
    static void BuildFade();
    void Update_BackButton();
    void UpdateScreen();

    static bool _isTransitioning, _tvOSInput;
    static double _timeLastGoto;

    Ref<Camera> _mainCamera;
    Ref<Canvas> _mainCanvas, _overlayCanvas;
    glm::ivec2 _screenSize{0};
    float _screenRatio = 0;
    bool _wasWriting = false; // in the frame before
};
