/*
 * Lets the player change preferences during a match, and pause or leave it. The table of switches
 * drives the toggles: Init ties each row to its setter, and ShowPreferences reads the same entries
 * to show the saved values. A change takes effect at once, but the account is updated only when
 * the tray closes, if KeptOnline differs from the copy taken at opening.
 */
#include "screens/game/pause/GameSettings.h"
#include "backend/Zorv.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/sound/Sfx.h"
#include "data/DGameMode.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/GameUnits.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "screens/QualitySettings.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameScreen.h"
#include "screens/game/battle/GameAttackTray.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/hud/InfoNotification.h"
#include "screens/game/pause/GamePause.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/setup/MapSettingGameModeOption.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericToggle.h"

// A preference with a row of its own, found by the row's name.
struct GameSettings::Switch {
    // Names the object under Container/rows, and is also what Init compares to find the switches
    // that do more than store a value.
    const char* row;
    bool (*get)();
    void (*set)(bool on);
};

// A new preference needs an entry here and a row of the same name with a switch in the layout. The
// listeners keep references to these entries, which hold because the table is static.
const GameSettings::Switch GameSettings::switches[] = {
    {"cameraAnimations", [] { return ::Settings::CameraAnimations(); },
     [](bool on) { ::Settings::SetCameraAnimations(on); }},
    {"aiAdvisor", [] { return ::Settings::AIAdvisor(); }, [](bool on) { ::Settings::SetAIAdvisor(on); }},
    {"turnHints", [] { return ::Settings::TurnInfoNotifications(); },
     [](bool on) { ::Settings::SetTurnInfoNotifications(on); }},
    {"phaseIndicator", [] { return ::Settings::PhaseIndicator(); }, [](bool on) { ::Settings::SetPhaseIndicator(on); }},
    {"confirmPhase", [] { return ::Settings::confirmEndPhase(); }, [](bool on) { ::Settings::SetConfirmEndPhase(on); }},
    {"vibration", [] { return ::Settings::turnVibration(); }, [](bool on) { ::Settings::SetTurnVibration(on); }},
    {"territoryNames", [] { return ::Settings::territoryNames(); }, [](bool on) { ::Settings::SetTerritoryNames(on); }},
    {"batterySaving", [] { return ::Settings::BatterySavingMode(); },
     [](bool on) { ::Settings::SetBatterySavingMode(on); }},
};

void GameSettings::Init()
{
    GameModule::Init();
    const std::string rows = "Container/rows/";
    for (const Switch& one : switches)
        Get<GenericToggle>(rows + one.row + "/switch")->OnToggled.Add(*this, [this, &one](bool on) {
            // A toggle that reports the value already saved changes nothing, so neither the setter
            // nor the effects below run.
            if (on == one.get()) return;
            one.set(on);
            // The string_view makes this compare the letters; two plain char pointers would be
            // compared by address.
            if (one.row == std::string_view("cameraAnimations")) OnCameraAnimations(on);
            if (one.row == std::string_view("batterySaving")) QualitySettings::Update();
            if (one.row == std::string_view("turnHints") && !on)
                Screen().Header()->InfoNotification()->HideInfoNotification();
        });
    auto onSlide = [&](const char* row, void (*set)(float), bool isHeard) {
        // Only set and isHeard are copied into the listener, as rows and the other locals are gone
        // by the time a slider moves.
        Get<Slider>(rows + row + "/bar")->ValueChanged.Add(*this, [set, isHeard](float value) {
            set(value);
            if (isHeard) GameData::audio().sfx_UiSliderClick()->Play();
        });
    };
    onSlide("sounds", Sfx::SetVolumeSfx, true);
    onSlide("music", Sfx::SetVolumeMusic, true);
    onSlide("labelSize", ::Settings::SetUIScale, false);
    Get(rows + "vibration")->SetActive(Platform::SupportsVibration());
    Get(rows + "batterySaving")->SetActive(Platform::IsMobile());
    Get<Button>("Container/buttons/pause")->Clicked.Add(*this, [this] { OnPauseClick(); });
    Get<Button>("Container/buttons/quit")->Clicked.Add(*this, [this] { OnQuitClick(); });
    Get<Button>("Container/btnClose")->Clicked.Add(*this, [this] {
        GameData::audio().sfx_UiRedCloseButton()->Play();
        CloseTray();
    });
}

void GameSettings::Enter()
{
    GameModule::Enter();
    const bool hasAdvisor = Config::FeatureAIAssistant() && Config::setupGameType() == eGameSetupType::localSingle;
    Get("Container/rows/aiAdvisor")->SetActive(hasAdvisor);
    ShowPreferences();
    const GameControl* game = GameManager::game();
    // A spectator has nothing to surrender, so the button shows a home icon, and OnQuitClick then
    // leaves without asking.
    const bool isWatching = game && game->devicePlayer() && game->devicePlayer()->isSpectator;
    Get<Image>("Container/buttons/quit/icon")->SetSprite(isWatching ? "icon_home_large" : "icon_surrender");
}

void GameSettings::ShowPreferences()
{
    const std::string rows = "Container/rows/";
    for (const Switch& one : switches) Get<GenericToggle>(rows + one.row + "/switch")->SetOn(one.get());
    // Set silently, so that showing a saved value doesn't run the listeners of Init, which would
    // store it again and play the click.
    Get<Slider>(rows + "sounds/bar")->SetValueSilently(Sfx::volumeSfx());
    Get<Slider>(rows + "music/bar")->SetValueSilently(Sfx::volumeMusic());
    Get<Slider>(rows + "labelSize/bar")->SetValueSilently(::Settings::UIScale());
}

void GameSettings::OnOpenTray()
{
    GameModule::OnOpenTray();
    Screen().Header()->HideButtons();
    UIManager::overlay()->SetHelpVisible(false);
    if (BoardModules::units) BoardModules::units->CloseIfOptional();
    Screen().Action()->ClearScreen();
    Screen().CloseAllTrays(this);
    UIManager::overlay()->Title()->Open(true, UICopy::Row("ui_game_settings_title"));
    const DGameMode& mode = *DGameMode::GetGameMode(GameManager::gameMode);
    Label& modeName = *Get<Label>("Container/mode");
    modeName.SetText(mode.name->copy());
    MapSettingGameModeOption::Paint(modeName, mode.GetFillColor(false));
    Get("Container/buttons/pause")->SetActive(!Config::SetupIsOnline());
    ShowPreferences();
    _keptOnline = KeptOnline();
    GameData::audio().sfx_GameSettingsAppear()->Play();
    // The tray needs at least one selectable, as front() on an empty list is undefined. The focus
    // is set before the tutorial is asked for.
    Screen().hoverManager->SetFocus(Self().GetBelow<Selectable>().front()); // where the guide gives it back
    MatchHost::Popups().ShowTutorial("tutorial_settingsTray");
}

void GameSettings::OnCloseTray()
{
    GameModule::OnCloseTray();
    GameData::audio().sfx_GameSettingsDisappear()->Play();
    Screen().Header()->ShowButtons();
    UIManager::overlay()->SetHelpVisible(true);
    UIManager::overlay()->Title()->Close();
    if (GameChatSidebar* players = Screen().ChatSidebar()) players->Open();
    // Only the two ends are compared: a switch turned on and off again sends nothing, whereas
    // {true, false, true} becoming {true, true, true} sends the settings once.
    if (_keptOnline != KeptOnline()) Zorv::UpdateUserSettings(nullptr, false);
}

// What the player's account remembers.
std::array<bool, 3> GameSettings::KeptOnline()
{
    // These are three of the eight switches; changing only the others causes no update when the
    // tray closes.
    return {::Settings::confirmEndPhase(), ::Settings::territoryNames(), ::Settings::CameraAnimations()};
}

void GameSettings::OnCameraAnimations(bool on)
{
    GameCamera* camera = BoardModules::camera.Get();
    if (!camera) return;
    // Off sends the camera back. On has something to do only if the last view was a battle, which
    // ShowBattle then sets up again.
    if (!on)
        camera->Return(false);
    else if (camera->lastType == GameCamera::eType::attackBattle)
        ShowBattle(*camera);
}

void GameSettings::ShowBattle(GameCamera& camera)
{
    // Cleared first, so that SetCamera doesn't find the battle on record as the last view.
    camera.lastType = GameCamera::eType::undefined;
    Screen().AttackTray()->SetCamera();
}

void GameSettings::OnPauseClick()
{
    const GameControl* game = GameManager::game();
    Player* own = game ? game->devicePlayer() : nullptr;
    // Without a player at this device the click does nothing, not even play its sound.
    if (!own) return;
    GameData::audio().sfx_UiSmallButton()->Play();
    MatchHost::Relay().SetPause(own->IdxPlayer(), true);
    Screen().Pause()->SetPause(own, true);
}

void GameSettings::OnQuitClick()
{
    GameData::audio().sfx_UiSmallButton()->Play();
    const GameControl* game = GameManager::game();
    const Player* own = game ? game->devicePlayer() : nullptr;
    // It captures nothing, so the popup can keep a copy and call it after this method has ended.
    auto leave = [] { GameManager::Quit(true, nullptr); };
    // With no match, or for a spectator, there is nothing to give up and no question. When AI
    // players are alone, own is null but game isn't, so it still asks.
    if (!game || (own && own->isSpectator)) return leave();
    UIManager::overlay()->Popup()->Open(
        OverlayPopup::Type::Attention, true, true,
        [leave](OverlayPopup::Response response) {
            if (response == OverlayPopup::Response::Confirm) leave();
        },
        UICopy::Row("popup_gameExitGame"));
}
