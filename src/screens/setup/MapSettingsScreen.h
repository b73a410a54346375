/*
 * Declares the screen that sets up the match options: it keeps a row for each option it is given,
 * holds the game mode in a view of its own, and has separate checks for the options and for world
 * domination.
 */
#pragma once
#include "engine/controls/ScrollView.h"
#include "screens/setup/MapSettingGameModeOption.h"
#include "screens/setup/SetupScreens.h"
#include "ui/screens/BaseScreen.h"

// The options of the match, before its players are chosen. They are stored whenever the screen is left.
class MapSettingsScreen final : public BaseScreen {
public:
    MapSettingsScreen() : BaseScreen(eState::mapSettings, false) {}

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void Step() override;
    void OnNextButtonPressed() override;
    void OnBackButtonPressed() override;
    void UpdateRichPresence() override { SetupScreens::ShowRichPresence(); }

private:
    struct Row {
        // Held by address and not owned, so the option must outlive the row. Entries of
        // MatchOption::All() do, as that list is never destroyed.
        const MatchOption* option;
        Ref<MapSettingOption> view;
    };
    void AddRow(const MatchOption& option);
    void OnGameModeChanged(int value);
    void CheckOptions();
    void CheckWorldDominationCustom();
    void FitOptions();
    void ShowThatItScrolls();

    Ref<MapSettingGameModeOption> gameModeOption;
    Ref<ScrollView> optionScrollRect;
    Ref<Object> templateOption, optionContainer;
    std::vector<Row> allOptions;
    bool isEntered = false;
};
