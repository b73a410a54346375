/*
 * Builds one row of options per filter and ties each row to a static member of the filter class.
 * Picking an option writes straight into that member, so the edit is live in memory but not yet
 * stored. Enter reloads the stored choice and pushes it into the rows through the getters kept in
 * allFilters. Leaving by Next saves the members, leaving by Back reloads them, and both ways then
 * have the list of matches apply the result.
 */
#include "screens/lobby/MultiplayerFilterScreen.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DColorPreset.h"
#include "data/DGameMode.h"
#include "data/DPlayerRating.h"
#include "data/GameData.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/lobby/AutoConnect.h"
#include "screens/lobby/MultiplayerFilter.h"
#include "screens/lobby/MultiplayerGamesScreen.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

using Filter = MultiplayerFilter;

// Turns the stored rank into the rankFilter scale, the one the two limits and the options of the
// rating rows use.
static int OwnRank()
{
    return DPlayerRating::GetRatingFromRank(::Settings::rank())->rankFilter;
}

void MultiplayerFilterScreen::Init()
{
    // The container must be found before the template inside it, and both before AddRows, since
    // CreateMapFilter clones the one into the other.
    BaseScreen::Init();
    Filter::Load();
    gameModeFilter = Get<MapSettingGameModeOption>("SafeArea/all/GameModeFilter");
    filterContainer = Get("SafeArea/all/FilterGrid");
    templateFilter = Get(*filterContainer, "TemplateFilter");
    AddModes();
    AddRows();
    // Hidden last, once the rows are cloned from it, so that it doesn't stand among them as an
    // extra row.
    templateFilter->SetActive(false);
}

void MultiplayerFilterScreen::AddModes()
{
    // Two lists run in parallel, one with names for the options and one with descriptions and
    // colours. An entry of each carries the same filter number, which is what links them.
    std::vector<OptionInfo> modes;
    std::vector<MapSettingGameModeOption::GameModeOptionInfo> infos;
    for (const DGameMode* mode : DGameMode::VisibleGameModes()) {
        modes.push_back({int(mode->Filter()), mode->name, {}});
        infos.push_back({int(mode->Filter()), mode->description, mode->fillColor});
    }
    gameModeFilter->Init();
    gameModeFilter->SetData(std::move(infos));
    gameModeFilter->SetData(std::move(modes), [](int value, bool) { Filter::gameMode = FilterGameMode(value); }, {},
                            {});
}

void MultiplayerFilterScreen::AddRows()
{
    Add("Setup", "opt_place", Filter::setup, &UICopy::GetSetup, 3, "ui_settingsMap_ManualPlacement",
        "ui_gameSelect_Filters_SetupHelp");
    Add("CardBonus", "opt_cards", Filter::cardBonus, &UICopy::GetCardBonus, 3, "Ui_settingsMap_labelCardType",
        "ui_gameSelect_Filters_CardBonusHelp");
    Add("Map", "opt_map", Filter::map, &UICopy::GetMapFilter, 2, "ui_gameSelect_Filters_Map",
        "ui_gameSelect_Filters_Maps");
    // The count includes All: six is All and the five difficulties that CheckDifficulty lists. A
    // new difficulty needs a higher count here and a place in that array.
    Add("Difficulty", "opt_robot", Filter::difficulty, &UICopy::GetDifficulty, 6, "Ui_settingsMap_labelAiDificulty",
        "ui_gameSelect_Filters_DifficultyHelp");
    Add("TurnTime", "opt_time", Filter::turnTime, &UICopy::GetTurnTimer, 7, "Ui_settingsMap_labelTurnTimer",
        "ui_gameSelect_Filters_TurnTimeHelp");
    Add("FogOfWar", "opt_fog", Filter::fogOfWar, &UICopy::GetFogOfWar, 3, "ui_settingsMap_FogOfWar",
        "ui_gameSelect_Filters_FogOfWarHelp");
    Add("Blockers", "opt_block", Filter::blockers, &UICopy::GetBlockers, 3, "ui_settingsMap_Blockers",
        "ui_gameSelect_Filters_BlockerHelp");
    Add("Alliance", "opt_alliance", Filter::alliance, &UICopy::GetAlliance, 3, "ui_settingsMap_Alliances",
        "ui_gameSelect_Filters_Alliances");
    Add("Ranked", "opt_ranked", Filter::ranked, &UICopy::GetRanked, 3, "ui_settingsMap_Ranked",
        "ui_gameSelect_Filters_Ranked");
    Add("DiceRolls", "opt_dice", Filter::diceRoll, &UICopy::GetDiceRolls, 3, "ui_settingsMap_diceRolls",
        "ui_gameSelect_Filters_DiceRolls");
    if (Config::FeatureMaxTroops())
        Add("MaxTroops", "people", Filter::maxTroops, &UICopy::GetMaxTroops, 5, "ui_settingsMap_MaxTroops",
            "ui_gameSelect_Filters_MaxTroopsHelp");
    if (Config::FeaturePortals())
        Add("Portals", "compass", Filter::portals, &UICopy::GetPortals, 3, "ui_settingsMap_Portals",
            "ui_gameSelect_Filters_PortalsHelp");
    AddRank("MinimumRank", Filter::minimumRank, true);
    AddRank("MaximumRank", Filter::maximumRank, false);
}

// The default is the row's value for no limit: 0 for the enum filters, the rankFilter of the
// table's end for the ratings.
MapSettingFilter& MultiplayerFilterScreen::CreateMapFilter(std::string_view name, std::string_view icon,
                                                           int defaultValue)
{
    const auto& colors = GameData::colorPreset();
    const glm::vec4 outline = colors.fontOutline_darkGrey()->GetColor();
    Object& object = templateFilter->Clone(filterContainer.Get());
    object.SetName(std::string(name));
    MapSettingFilter& row = *object.Get<MapSettingFilter>();
    row.Init();
    row.SetIcon(icon);
    row.SetData(defaultValue, glm::vec4(1), colors.main_green()->GetColor(), outline, outline);
    return row;
}

template <class T> void MultiplayerFilterScreen::Add(std::string_view name, std::string_view icon, T& filter,
                                                     const DTranslation* (*textOf)(T), int count,
                                                     std::string_view label, std::string_view tooltip)
{
    MapSettingFilter& row = CreateMapFilter(name, icon, 0);
    std::vector<OptionInfo> options;
    // Runs from 0 to count - 1 and casts each number to the enum, so the enum's values must be
    // consecutive and start at 0.
    for (int value = 0; value < count; ++value) options.push_back({value, textOf(T(value)), {}});
    // Both lambdas keep a reference to the filter, which must outlive the row. The static members
    // passed in by AddRows do.
    row.SetData(std::move(options), [&filter](int value, bool) { filter = T(value); }, label, tooltip);
    allFilters.push_back({row, [&filter] { return int(filter); }});
}

void MultiplayerFilterScreen::AddRank(std::string_view name, int& filter, bool isMinimum)
{
    // The lowest tier as minimum, or the highest as maximum, sets no limit, so that option is
    // labelled as all instead of by its rank name.
    const DPlayerRating* end = isMinimum ? DPlayerRating::MinRating() : DPlayerRating::MaxRating();
    MapSettingFilter& row = CreateMapFilter(name, isMinimum ? "rank_low" : "rank_high", end->rankFilter);
    std::vector<OptionInfo> options;
    // The last part of an option tests whether it may be chosen, reading the player's rating when
    // asked. With an own rating of 3, the minimum allows tiers up to 3 and the maximum tiers from
    // 3 upwards, so no choice shuts the player out.
    for (const DPlayerRating* tier : GameData::playerRating())
        options.push_back(
            {tier->rankFilter,
             UICopy::Row(tier == end ? "ui_gameSelect_Filters_All"
                         : isMinimum ? tier->minimumRankName
                                     : tier->maximumRankName),
             [tier, isMinimum] { return isMinimum ? OwnRank() >= tier->rankFilter : tier->rankFilter >= OwnRank(); }});
    row.SetData(
        std::move(options),
        [this, &filter](int value, bool silent) {
            // A silent change is stored too, but skips the check. CheckFilters itself sets these
            // rows silently, so the two don't call each other in a circle.
            filter = value;
            if (!silent) CheckFilters();
        },
        isMinimum ? "ui_settingsMap_MinimumRank" : "ui_settingsMap_MaximumRank",
        isMinimum ? "ui_gameSelect_Filters_MinimumRank" : "ui_gameSelect_Filters_MaximumRank");
    (isMinimum ? minimumRankFilter : maximumRankFilter) = row;
    allFilters.push_back({row, [&filter] { return filter; }});
}

void MultiplayerFilterScreen::Enter()
{
    BaseScreen::Enter();
    UIManager::overlay()->Title()->Open(UICopy::Row("ui_multiplayerFilters_title"));
    UIManager::overlay()->Module<OverlayFriendsButton>()->Show();
    SetNextButtonVisibility(true);
    SetBackButtonVisibility(true);
    // Loaded on each visit, before the rows are filled, because their getters read these members.
    Filter::Load();
    gameModeFilter->SetValue(int(Filter::gameMode), false);
    for (const Row& row : allFilters) row.view->SetValue(row.get(), true);
    // Has to follow the loop: the player's rating may have changed since the limits were stored,
    // and this corrects rows that already show them.
    CheckFilters();
    AutoConnect::Check();
}

void MultiplayerFilterScreen::CheckFilters()
{
    const int own = OwnRank();
    // Pulls a limit that excludes the player to the own rating: with a rating of 3, a stored
    // minimum of 5 becomes 3.
    if (own < Filter::minimumRank) minimumRankFilter->SetValue(own, true);
    if (own > Filter::maximumRank) maximumRankFilter->SetValue(own, true);
    // At the lowest rating the minimum has a single permitted option left, so its row is locked;
    // the same goes for the maximum at the highest rating.
    minimumRankFilter->SetLockState(own == DPlayerRating::MinRating()->rankFilter);
    maximumRankFilter->SetLockState(own == DPlayerRating::MaxRating()->rankFilter);
}

void MultiplayerFilterScreen::OnNextButtonPressed()
{
    Filter::Save();
    GoBack();
}

void MultiplayerFilterScreen::OnBackButtonPressed()
{
    // Must come before GoBack, or the list would be filtered by the edits that were just dropped.
    Filter::Load();
    GoBack();
}

void MultiplayerFilterScreen::GoBack()
{
    // Applied before the change of screen, while the members already hold the final choice.
    UIManager::multiplayerGames()->ApplyFilters();
    UIManager::Goto(eState::multiplayerGames);
}
