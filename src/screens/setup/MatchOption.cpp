/*
 * Builds the table of match options and keeps their values consistent. The table holds no values:
 * its getters and setters work directly on the static fields of GameManager, and its visibility
 * and lock tests are evaluated at each call, so they follow the current mode, map and kind of
 * match. Enter corrects the turn time and goes on to SetGameMode, which ends in CheckOptions. The
 * setters don't call CheckOptions themselves, so whoever uses one has to do it afterwards.
 */
#include "screens/setup/MatchOption.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DPlayerRating.h"
#include "data/GameData.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "ui/elements/UICopy.h"

namespace {
// The order of the values is the order of the options, and their position is used as an index for
// the turn timer.
template <class T> std::vector<OptionInfo> Values(std::initializer_list<T> values, UICopy::Text (*nameOf)(T))
{
    std::vector<OptionInfo> options;
    for (T value : values) options.push_back({int(value), nameOf(value), {}});
    return options;
}

std::vector<OptionInfo> OffOn()
{
    return Values({false, true}, &UICopy::GetBlockers);
}

// The value is captured by reference and must live as long as the table, which is never freed. The
// static fields of GameManager do.
MatchOption Switch(std::string_view name, std::string_view label, std::string_view tooltip, std::string_view icon,
                   bool& value)
{
    return {name, label, tooltip, icon, OffOn(), [&value] { return int(value); }, [&value](int on) { value = on; },
            {},   {}};
}

template <class T> MatchOption Choice(std::string_view name, std::string_view label, std::string_view tooltip,
                                      std::string_view icon, std::vector<OptionInfo> options, T& value)
{
    return {name,
            label,
            tooltip,
            icon,
            std::move(options),
            [&value] { return int(value); },
            [&value](int chosen) { value = T(chosen); },
            {},
            {}};
}

int OwnRank()
{
    // The filter value of the tier that the rank falls in, not the rank itself, so that it can be
    // compared with the limits.
    return DPlayerRating::GetRatingFromRank(Settings::rank())->rankFilter;
}

// Between strangers the rating counts.
bool IsRated()
{
    return Config::SetupIsOnline() && !Config::SetupIsFriends();
}

// A player can't shut himself out: the minimum offers tiers up to his own, the maximum tiers from
// his own. With tiers 10, 20, 30 and 40 and an own tier of 30, the minimum offers 10, 20 and 30,
// the maximum 30 and 40. If his tier is already the end one, there is nothing left to choose and
// the option is locked.
MatchOption RankLimit(std::string_view name, std::string_view label, std::string_view tooltip, int& value,
                      std::string_view DPlayerRating::* text, bool isMinimum)
{
    std::vector<OptionInfo> options;
    for (const DPlayerRating* tier : GameData::playerRating())
        options.push_back({tier->rankFilter, UICopy::Row(tier->*text), [tier, isMinimum] {
                               return isMinimum ? OwnRank() >= tier->rankFilter : tier->rankFilter >= OwnRank();
                           }});
    MatchOption option = Choice(name, label, tooltip, "opt_place", std::move(options), value);
    option.checkIsVisible = IsRated;
    option.checkIsLocked = [isMinimum] {
        const DPlayerRating* end = isMinimum ? DPlayerRating::MinRating() : DPlayerRating::MaxRating();
        return !IsRated() || OwnRank() == end->rankFilter;
    };
    return option;
}

bool IsFrozen()
{
    // The first test keeps a map that isn't set from counting as frozen, should the other side be
    // null too.
    return MapManager::MapData() && MapManager::MapData() == GameData::map().frozenClassic();
}

std::vector<MatchOption> MakeAll()
{
    using M = GameManager;
    const auto isRapid = [] { return M::gameMode == eGameMode::RapidRound; };
    const auto isShort = [] {
        return M::gameMode == eGameMode::RapidRound || M::gameMode == eGameMode::RapidPercentage;
    };
    const auto isOnline = [] { return Config::SetupIsOnline(); };
    const auto isOffline = [] { return !Config::SetupIsOnline(); };
    std::vector<MatchOption> all;

    // Shown the other way round than it is stored: on means isAutoSetup is false. In the rapid
    // modes CheckOptions forces isAutoSetup to true, so the locked row reads off.
    all.push_back({"ManualPlacement",
                   "ui_settingsMap_ManualPlacement",
                   "ui_settingsMap_manualPlacementHelp",
                   "opt_place",
                   OffOn(),
                   [] { return int(!M::isAutoSetup); },
                   [](int on) { M::isAutoSetup = !on; },
                   {},
                   isShort});
    all.push_back({"CardBonus",
                   "Ui_settingsMap_labelCardType",
                   "Ui_settingsMap_labelCardTypeHelp",
                   "opt_cards",
                   Values({false, true}, &UICopy::GetCardBonus),
                   [] { return int(M::isFixedCardValues); },
                   [](int isFixed) { M::isFixedCardValues = isFixed; },
                   {},
                   isRapid});
    using enum eAIDifficulty;
    all.push_back(Choice("AIDifficulty", "Ui_settingsMap_labelAiDificulty", "Ui_settingsMap_labelAiDificultyHelp",
                         "opt_robot", Values({easy, medium, hard, expert, beginner}, &UICopy::GetDifficulty),
                         M::botDifficulty));

    using enum eTurnTime;
    MatchOption timer = Choice(
        "TurnTimer", "Ui_settingsMap_labelTurnTimer", "Ui_settingsMap_labelTurnTimerHelp", "opt_time",
        Values({Seconds60, Seconds90, Seconds120, Minutes3, Minutes5, Minutes8, Unlimited}, &UICopy::GetTurnTimer),
        M::turnTime);
    // These are Minutes8 and Unlimited by their position in the list above. A value inserted
    // before them would move the restriction to the wrong ones.
    timer.options[5].checkIsVisible = timer.options[6].checkIsVisible = isOffline;
    timer.checkIsVisible = [] { return Config::setupGameType() != eGameSetupType::localSingle; };
    timer.checkIsLocked = [] { return Config::setupGameType() == eGameSetupType::localSingle; };
    all.push_back(std::move(timer));

    all.push_back(
        Switch("FogOfWar", "ui_settingsMap_FogOfWar", "ui_gameSelect_Filters_FogOfWarHelp", "opt_fog", M::isFogOfWar));
    all.push_back(
        Switch("Blockers", "ui_settingsMap_Blockers", "ui_gameSelect_Filters_BlockerHelp", "opt_block", M::isBlockers));
    // Refers to the option just added, so these lines must stay directly behind their push_back.
    // The lock goes with CheckOptions, which turns blockers on for the same map.
    all.back().checkIsLocked = IsFrozen;
    all.push_back(
        Switch("Alliance", "ui_settingsMap_Alliances", "ui_gameSelect_Filters_Alliances", "alliance", M::isAlliance));
    all.back().checkIsVisible = isOnline;
    all.push_back(Switch("Ranked", "ui_settingsMap_Ranked", "ui_gameSelect_Filters_Ranked", "star", M::isRanked));
    all.back().checkIsVisible = IsRated;
    all.push_back(RankLimit("MinimumRank", "ui_settingsMap_MinimumRank", "ui_gameSelect_Filters_MinimumRank",
                            M::minimumRank, &DPlayerRating::minimumRankName, true));
    all.push_back(RankLimit("MaximumRank", "ui_settingsMap_MaximumRank", "ui_gameSelect_Filters_MaximumRank",
                            M::maximumRank, &DPlayerRating::maximumRankName, false));
    all.push_back(Choice("DiceRolls", "ui_settingsMap_diceRolls", "ui_gameSelect_Filters_DiceRolls", "opt_dice",
                         Values({eDiceRoll::TrueRandom, eDiceRoll::BalancedBlitz}, &UICopy::GetDiceRolls),
                         M::diceRolls));
    // Asked once, when the table is built. A feature switched later doesn't add or remove its row.
    if (Config::FeatureMaxTroops())
        all.push_back(Choice("MaxTroops", "ui_settingsMap_MaxTroops", "ui_gameSelect_Filters_MaxTroopsHelp", "people",
                             Values({eMaxTroops::Unlimited, eMaxTroops::Max15, eMaxTroops::Max30, eMaxTroops::Max60},
                                    &UICopy::GetMaxTroops),
                             M::maxTroops));
    if (Config::FeaturePortals())
        all.push_back(Choice("Portals", "ui_settingsMap_Portals", "ui_gameSelect_Filters_PortalsHelp", "compass",
                             Values({ePortals::Off, ePortals::On}, &UICopy::GetPortals), M::portals));
    return all;
}
} // namespace

const std::vector<MatchOption>& MatchOption::All()
{
    // Built at the first call and never deleted, so pointers and references to its entries stay
    // valid until the program ends.
    static const std::vector<MatchOption>& all = *new std::vector<MatchOption>(MakeAll());
    return all;
}

void MatchOption::Enter()
{
    const eGameSetupType type = Config::setupGameType();
    if (type == eGameSetupType::localSingle || type == eGameSetupType::localScenario)
        GameManager::turnTime = eTurnTime::Unlimited;
    else if (Config::SetupIsOnline() && GameManager::turnTime == eTurnTime::Unlimited)
        GameManager::turnTime = eTurnTime::Seconds120;
    SetGameMode(GameManager::gameMode);
}

void MatchOption::SetGameMode(eGameMode mode)
{
    GameManager::gameMode = mode;
    // Done only when the mode is set, not after every change. It comes before CheckOptions, so the
    // frozen map still gets its blockers back.
    if (mode == eGameMode::WorldDomination) GameManager::isBlockers = GameManager::isFogOfWar = false;
    CheckOptions();
}

// Can be called repeatedly: the same input gives the same values. Options that are hidden or
// locked are set here as well, so that an earlier choice doesn't reach a match where it can't be
// seen or changed.
void MatchOption::CheckOptions()
{
    const eGameMode mode = GameManager::gameMode;
    if (mode == eGameMode::RapidRound || mode == eGameMode::RapidPercentage) GameManager::isAutoSetup = true;
    if (mode == eGameMode::RapidRound) GameManager::isFixedCardValues = true;
    if (Config::setupGameType() == eGameSetupType::localSingle) GameManager::turnTime = eTurnTime::Unlimited;
    if (IsFrozen()) GameManager::isBlockers = true; // its ice is made of them
    // Keeps the own tier inside the range: with an own tier of 30, a minimum of 40 becomes 30, and
    // a maximum of 20 becomes 30 too. Where the rating doesn't count, the range is opened to both
    // ends.
    GameManager::minimumRank =
        IsRated() ? std::min(GameManager::minimumRank, OwnRank()) : DPlayerRating::MinRating()->rankFilter;
    GameManager::maximumRank =
        IsRated() ? std::max(GameManager::maximumRank, OwnRank()) : DPlayerRating::MaxRating()->rankFilter;
    if (!Config::SetupIsOnline()) GameManager::isAlliance = false;
    if (!IsRated()) GameManager::isRanked = false;
}
