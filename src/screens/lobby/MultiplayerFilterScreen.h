/*
 * Declares the screen on which the match filters are edited; its rows are built once in Init and
 * refilled from the stored choice on each Enter.
 */
#pragma once
#include "screens/setup/MapSettingGameModeOption.h"
#include "ui/screens/BaseScreen.h"

// Narrows the list of strangers' matches. Next keeps what was chosen, back drops it.
class MultiplayerFilterScreen final : public BaseScreen {
public:
    MultiplayerFilterScreen() : BaseScreen(eState::multiplayerFilter, false) {}

    void Init() override;
    void Enter() override;
    void OnNextButtonPressed() override;
    void OnBackButtonPressed() override;
    void OnBackKeyPressed() override { OnBackButtonPressed(); }

private:
    // Pairs a row with a getter for its filter as a plain number, so that Enter can refill enum
    // and rating rows in one loop.
    struct Row {
        Ref<MapSettingFilter> view;
        std::function<int()> get;
    };
    void AddModes();
    void AddRows();
    // A template because each filter has its own enum type; it is defined in the source file and
    // used only there.
    template <class T> void Add(std::string_view name, std::string_view icon, T& filter,
                                const DTranslation* (*textOf)(T), int count, std::string_view label,
                                std::string_view tooltip);
    void AddRank(std::string_view name, int& filter, bool isMinimum);
    MapSettingFilter& CreateMapFilter(std::string_view name, std::string_view icon, int defaultValue);
    void CheckFilters(); // the own rating always lies within the limits
    void GoBack();

    Ref<MapSettingGameModeOption> gameModeFilter;
    Ref<Object> templateFilter, filterContainer;
    std::vector<Row> allFilters;
    Ref<MapSettingFilter> minimumRankFilter, maximumRankFilter;
};
