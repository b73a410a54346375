/*
 * Lets the player set the mode and the options of a match on the chosen map. Init builds one row
 * for each MatchOption; a row writes through its option's set and is filled again from get. A
 * change that isn't silent ends in CheckOptions, which settles the options and refreshes the rows,
 * because one option may change or lock another. Enter starts that by setting the mode, Exit saves
 * the settings, and the next button creates or hosts the match.
 */
#include "screens/setup/MapSettingsScreen.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DGameMode.h"
#include "data/GameData.h"
#include "engine/scene/Tween.h"
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/MapDisplay.h"
#include "map/MapThemeInfo.h"
#include "match/GameManager.h"
#include "match/MatchSettings.h"
#include "match/board/MapManager.h"
#include "network/room/NetworkManager.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/lobby/AutoConnect.h"
#include "screens/setup/SetupScreens.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void MapSettingsScreen::Init()
{
    BaseScreen::Init();
    gameModeOption = Get<MapSettingGameModeOption>("all/SafeArea/GameModeOption");
    optionScrollRect = Get<ScrollView>("all/SafeArea/ScrollRect");
    optionContainer = Get("all/SafeArea/ScrollRect/ScrollContent/OptionGrid");
    templateOption = Get(*optionContainer, "TemplateOption");

    // Filled in step, since the mode row uses one index for both.
    std::vector<OptionInfo> modes;
    std::vector<MapSettingGameModeOption::GameModeOptionInfo> infos;
    for (const DGameMode* mode : DGameMode::VisibleGameModes()) {
        if (mode == GameData::gameMode().gameMode_any()) continue;
        modes.push_back({mode->uid, mode->name, {}});
        infos.push_back({mode->uid, mode->description, mode->fillColor});
    }
    gameModeOption->Init();
    gameModeOption->SetData(std::move(infos));
    // Label and tip are empty because this row has no label part and takes its tip from the mode.
    gameModeOption->SetData(std::move(modes), [this](int value, bool) { OnGameModeChanged(value); }, {}, {});
    templateOption->SetActive(false);
    for (const MatchOption& option : MatchOption::All()) AddRow(option);
}

void MapSettingsScreen::AddRow(const MatchOption& option)
{
    Object& object = templateOption->Clone(optionContainer.Get());
    object.SetName(std::string(option.name));
    MapSettingOption& row = *object.Get<MapSettingOption>();
    row.Init();
    row.SetData(
        option.options,
        [this, &option](int value, bool silent) {
            option.set(value);
            // CheckOptions sets the rows silently; without this test those calls would start it
            // again, without end.
            if (!silent) CheckOptions();
        },
        option.label, option.tooltip);
    row.SetIcon(option.icon);
    row.checkIsVisible = option.checkIsVisible;
    allOptions.push_back({&option, Ref<MapSettingOption>(row)});
}

void MapSettingsScreen::Enter()
{
    isEntered = true;
    BaseScreen::Enter();
    UIManager::overlay()->Title()->Open(UICopy::Row("ui_settingsMap_title"));
    UIManager::overlay()->Module<OverlayFriendsButton>()->Show();
    SetupScreens::ShowBoard();
    SetNextButtonVisibility(true);
    SetBackButtonVisibility(true);
    SetupScreens::FocusNext();
    MatchOption::Enter();
    // This leads through OnGameModeChanged to CheckOptions, which gives the other rows their
    // values, so MatchOption::Enter comes before it.
    gameModeOption->SetValue(int(GameManager::gameMode), false);
    for (const Row& row : allOptions) row.view->Self().SetActive(row.view->IsVisible());
    optionScrollRect->SetNormalizedPosition({0, 1});
    hoverManager->AddAutoScroll(*optionScrollRect);
    if (!Config::SetupIsOnline()) return;
    AutoConnect::Check();
    ShowThatItScrolls();
}

// Once, to whoever sees more options than fit.
void MapSettingsScreen::ShowThatItScrolls()
{
    constexpr float up = 250;
    constexpr double seconds = 1.25, delay = 0.35;
    Rectangle& content = *optionScrollRect->Content();
    FitOptions();
    // In a view 600 high the content needs at least 850. The flag is set after this test, so
    // whoever has a short list now can still be shown it another time.
    if (Settings::hasSeenSettingsScrolling() || content.Height() < optionScrollRect->Place().Height() + up) return;
    Settings::SetHasSeenSettingsScrolling(true);
    content.SetAnchoredY(up);
    Tween::AnchoredY(content, 0, seconds).SetEase(Ease::CubicOut).SetDelay(delay);
}

// The list is as long as its options, where there is room for it.
void MapSettingsScreen::FitOptions()
{
    const float height = optionScrollRect->Content()->PreferredHeight();
    // Runs at each step while the screen is active, so the size is set when it differs and not
    // otherwise.
    if (height != optionScrollRect->Place().PreferredHeight()) optionScrollRect->Place().SetPreferred({-1, height});
}

void MapSettingsScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    if (!isEntered) return;
    MatchSettings::SaveGameSettings();
    // The slide that shows the scrolling may still be running.
    Tween::KillAll(*optionScrollRect->Content());
    if (BoardModules::camera) BoardModules::camera->StopSequence();
}

void MapSettingsScreen::Step()
{
    BaseScreen::Step();
    if (!IsActive()) return;
    FitOptions();
    if (BoardModules::camera) BoardModules::camera->UpdateSequence();
}

void MapSettingsScreen::OnGameModeChanged(int value)
{
    // The mode goes first, as the expected theme may depend on it. The board is shown again when
    // its theme no longer fits.
    MatchOption::SetGameMode(eGameMode(value));
    const MapThemeInfo* theme = MapDisplay::MapTheme();
    if (theme && theme->ID() != MapDisplay::GetExpectedMapThemeID()) MapDisplay::Show(true, false);
    CheckOptions();
}

// Some options follow others.
void MapSettingsScreen::CheckOptions()
{
    MatchOption::CheckOptions();
    for (const Row& row : allOptions) {
        // Read after MatchOption::CheckOptions, which may have changed values. Though silent, the
        // row still hands the value back to the option's set.
        row.view->SetValue(row.option->get(), true);
        row.view->SetLockState(row.option->IsLocked());
    }
    // Last, because it reads the index that SetValue has just settled.
    CheckWorldDominationCustom();
}

// The first mode with further rules is a game of its own kind.
void MapSettingsScreen::CheckWorldDominationCustom()
{
    const bool isDomination = GameManager::gameMode == eGameMode::WorldDomination;
    if (isDomination) gameModeOption->CheckWorldDominationCustom();
    for (const Row& row : allOptions) {
        const std::string_view name = row.option->name;
        if (name != "FogOfWar" && name != "Blockers" && name != "Portals") continue;
        const bool isOn = isDomination && row.view->CurrentIndex() == 1;
        // White is set as well, so that a row loses its red when the mode changes or the option
        // goes off.
        row.view->SetValueColor(isOn ? GameData::colorPreset().ui_red()->GetColor() : glm::vec4(1));
    }
}

// Online the match gets its record once its room is there.
void MapSettingsScreen::OnNextButtonPressed()
{
    using enum NetworkManager::eHostType;
    if (!Config::SetupIsOnline()) {
        GameManager::Create(Config::setupGameType(), nullptr, SetupScreens::OnErrorCreateServerSession);
    } else {
        // Without a lobby the press does nothing, and the screen stays.
        if (!NetworkManager::isLobby()) return;
        // Read before the setup type changes, and needed again after that for Host.
        const bool isFriends = Config::SetupIsFriends();
        Config::SetSetupGameType(isFriends ? eGameSetupType::friendsHost : eGameSetupType::onlineHost);
        NetworkManager::Host(isFriends ? friends : others);
    }
    UIManager::Goto(eState::settingsPlayers);
}

void MapSettingsScreen::OnBackButtonPressed()
{
    UIManager::Goto(Config::SetupIsOnline() ? eState::multiplayerGames : eState::mapSelect, false);
}
