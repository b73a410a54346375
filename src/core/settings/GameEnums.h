/*
 * Gives each option a scoped enumeration with fixed numbers and, beside it, a compile-time
 * EnumNames table that pairs the numbers with texts. NamesInOrder takes names without numbers, so
 * their order in the list has to follow the enumerators; it counts from 0 unless a second argument
 * gives another start. Values that leave gaps need a table with written-out pairs. The Filter
 * types mirror the options of a match with 0 kept for "All", which shifts or reorders the other
 * numbers, so a value can't simply be cast from one family to the other.
 */
#pragma once
#include "core/values/EnumUtil.h"

// Enumerations that preferences store and that the match, the set-up, the texts and the account share. Their owners
// give them their full names: GameManager::eGameMode, Config::eGameSetupType, AI::Difficulty, DTranslation::eLanguage,
// Zorv::ReviewStateType, MultiplayerFilter::FilterMap.

enum class eGameMode {
    WorldDomination = 0,
    RapidRound = 1,
    RapidPercentage = 2,
    ZombieApocalypse = 3,
    CapitalConquest = 4,
    Speedy = 5,
    SecretMission = 6,
    CaptureTheFlag = 7,
    KingOfTheHill = 8,
};
// The position is the number: "ZombieApocalypse" stands fourth and so names 3. A mode put in the
// middle would shift the names after it, and FilterGameMode would have to move along.
template <> inline constexpr auto EnumNames<eGameMode> =
    NamesInOrder<eGameMode>({"WorldDomination", "RapidRound", "RapidPercentage", "ZombieApocalypse", "CapitalConquest",
                             "Speedy", "SecretMission", "CaptureTheFlag", "KingOfTheHill"});

// The number is a position and not a duration: Seconds120 is 2. Unlimited stays last, which lets
// FilterTurnTimer be this number plus one for the six limited times.
enum class eTurnTime {
    Seconds60 = 0,
    Seconds90 = 1,
    Seconds120 = 2,
    Minutes3 = 3,
    Minutes5 = 4,
    Minutes8 = 5,
    Unlimited = 6,
};
template <> inline constexpr auto EnumNames<eTurnTime> =
    NamesInOrder<eTurnTime>({"Seconds60", "Seconds90", "Seconds120", "Minutes3", "Minutes5", "Minutes8", "Unlimited"});

// The value is the cap of units on a territory.
enum class eMaxTroops { Unlimited = 0, Max15 = 15, Max30 = 30, Max60 = 60 };
// The pairs are written out because the values jump from 0 to 15, 30 and 60; NamesInOrder would
// number them 0, 1, 2, 3. Unlimited is 0, so code that compares a count with the cap has to treat
// 0 apart, or no unit would fit.
template <> inline constexpr auto EnumNames<eMaxTroops> = std::to_array<EnumName<eMaxTroops>>({
    {eMaxTroops::Unlimited, "Unlimited"},
    {eMaxTroops::Max15, "Max15"},
    {eMaxTroops::Max30, "Max30"},
    {eMaxTroops::Max60, "Max60"},
});

enum class eDiceRoll { TrueRandom = 0, BalancedBlitz = 1 };
template <> inline constexpr auto EnumNames<eDiceRoll> = NamesInOrder<eDiceRoll>({"TrueRandom", "BalancedBlitz"});

enum class ePortals { Off = 0, On = 1 };
template <> inline constexpr auto EnumNames<ePortals> = NamesInOrder<ePortals>({"Off", "On"});

// Hosting and joining alternate, but odd and even don't tell them apart: onlineHost is 0 and
// friendsHost 2, while automatchHost is 7. Compare with the enumerators themselves.
enum class eGameSetupType {
    onlineHost = 0,
    onlineJoin = 1,
    friendsHost = 2,
    friendsJoin = 3,
    localSingle = 4,
    localGroup = 5,
    localScenario = 6,
    automatchHost = 7,
    automatchJoin = 8,
};
template <> inline constexpr auto EnumNames<eGameSetupType> =
    NamesInOrder<eGameSetupType>({"onlineHost", "onlineJoin", "friendsHost", "friendsJoin", "localSingle", "localGroup",
                                  "localScenario", "automatchHost", "automatchJoin"});

// beginner is the weakest and has the highest number.
enum class eAIDifficulty { easy = 0, medium = 1, hard = 2, expert = 3, beginner = 4 };
// The names follow the numbers and not the strength, so "beginner" comes last. A comparison by
// number would rank beginner (4) above expert (3).
template <> inline constexpr auto EnumNames<eAIDifficulty> =
    NamesInOrder<eAIDifficulty>({"easy", "medium", "hard", "expert", "beginner"});

// en is 0 and also the default of the language preference.
enum class eLanguage { en = 0, fr = 1, de = 2, es = 3, it = 4, pt = 5, ru = 6, tr = 7, zh = 8 };
template <> inline constexpr auto EnumNames<eLanguage> =
    NamesInOrder<eLanguage>({"en", "fr", "de", "es", "it", "pt", "ru", "tr", "zh"});

enum class ColorblindMode { None = 0, Protanopia = 1, Deuteranopia = 2, Tritanopia = 3 };
template <> inline constexpr auto EnumNames<ColorblindMode> =
    NamesInOrder<ColorblindMode>({"None", "Protanopia", "Deuteranopia", "Tritanopia"});

// Who may invite the player to games.
enum class GameRequestSettingType { All = 1, FriendsAndSimilarRank = 2, FriendsOnly = 3, Off = 4 };
// The 1 is the number of the first name, which makes "All" 1 and "Off" 4. Without it each name
// would sit one too low and "All" would belong to 0, which is no enumerator here.
template <> inline constexpr auto EnumNames<GameRequestSettingType> =
    NamesInOrder<GameRequestSettingType>({"All", "FriendsAndSimilarRank", "FriendsOnly", "Off"}, 1);

// Off is 3 here but 4 in GameRequestSettingType, so the two can't be cast into each other.
enum class FriendRequestSettingType { All = 1, SimilarRank = 2, Off = 3 };
template <> inline constexpr auto EnumNames<FriendRequestSettingType> =
    NamesInOrder<FriendRequestSettingType>({"All", "SimilarRank", "Off"}, 1);

enum class ReviewStateType { NotReviewed = 0, HasReviewed = 1, ReviewLater = 2, NeverReview = 3 };
template <> inline constexpr auto EnumNames<ReviewStateType> =
    NamesInOrder<ReviewStateType>({"NotReviewed", "HasReviewed", "ReviewLater", "NeverReview"});

// What the browser of online games shows.

enum class FilterSetup { All = 0, Auto = 1, Manual = 2 };
template <> inline constexpr auto EnumNames<FilterSetup> = NamesInOrder<FilterSetup>({"All", "Auto", "Manual"});

// Each mode's own number plus one.
enum class FilterGameMode {
    All = 0,
    WorldDomination = 1,
    RapidRound = 2,
    RapidPercentage = 3,
    ZombieApocalypse = 4,
    CapitalConquest = 5,
    // The name differs from eGameMode's "Speedy", so a match by text would miss this mode. By
    // number it works: 5 plus one is 6.
    SpeedyZORV = 6,
    SecretMission = 7,
    CaptureTheFlag = 8,
    KingOfTheHill = 9,
};
template <> inline constexpr auto EnumNames<FilterGameMode> =
    NamesInOrder<FilterGameMode>({"All", "WorldDomination", "RapidRound", "RapidPercentage", "ZombieApocalypse",
                                  "CapitalConquest", "SpeedyZORV", "SecretMission", "CaptureTheFlag", "KingOfTheHill"});

enum class FilterCardBonus { All = 0, Fixed = 1, Progressive = 2 };
template <> inline constexpr auto EnumNames<FilterCardBonus> =
    NamesInOrder<FilterCardBonus>({"All", "Fixed", "Progressive"});

enum class FilterMap { All = 0, Owned = 1, IAP = 2 }; // IAP: the maps of one chosen map pack
template <> inline constexpr auto EnumNames<FilterMap> = NamesInOrder<FilterMap>({"All", "Owned", "IAP"});

// Sorted by strength, unlike eAIDifficulty, so plus one doesn't convert. The first four shift by
// two, as easy goes from 0 to 2 and expert from 3 to 5, while beginner goes from 4 to 1.
enum class FilterDifficulty { All = 0, Beginner = 1, Easy = 2, Medium = 3, Hard = 4, Expert = 5 };
template <> inline constexpr auto EnumNames<FilterDifficulty> =
    NamesInOrder<FilterDifficulty>({"All", "Beginner", "Easy", "Medium", "Hard", "Expert"});

// eTurnTime plus one: Minutes3 is 3 there and 4 here. Unlimited would become 7, which has no
// enumerator.
enum class FilterTurnTimer {
    All = 0,
    Seconds60 = 1,
    Seconds90 = 2,
    Seconds120 = 3,
    Minutes3 = 4,
    Minutes5 = 5,
    Minutes8 = 6,
};
template <> inline constexpr auto EnumNames<FilterTurnTimer> =
    NamesInOrder<FilterTurnTimer>({"All", "Seconds60", "Seconds90", "Seconds120", "Minutes3", "Minutes5", "Minutes8"});

// These are positions and not caps: Max30 is 3 here but 30 in eMaxTroops, so converting takes a
// case for each value.
enum class FilterMaxTroops { All = 0, Unlimited = 1, Max15 = 2, Max30 = 3, Max60 = 4 };
template <> inline constexpr auto EnumNames<FilterMaxTroops> =
    NamesInOrder<FilterMaxTroops>({"All", "Unlimited", "Max15", "Max30", "Max60"});

enum class FilterPortals { All = 0, Off = 1, On = 2 };
template <> inline constexpr auto EnumNames<FilterPortals> = NamesInOrder<FilterPortals>({"All", "Off", "On"});

// A switch converts by adding one: false gives 1 for Off, true gives 2 for On.
enum class FilterFogOfWar { All = 0, Off = 1, On = 2 };
template <> inline constexpr auto EnumNames<FilterFogOfWar> = NamesInOrder<FilterFogOfWar>({"All", "Off", "On"});

enum class FilterBlockers { All = 0, Off = 1, On = 2 };
template <> inline constexpr auto EnumNames<FilterBlockers> = NamesInOrder<FilterBlockers>({"All", "Off", "On"});

enum class FilterAlliance { All = 0, Off = 1, On = 2 };
template <> inline constexpr auto EnumNames<FilterAlliance> = NamesInOrder<FilterAlliance>({"All", "Off", "On"});

enum class FilterRanked { All = 0, No = 1, Yes = 2 };
template <> inline constexpr auto EnumNames<FilterRanked> = NamesInOrder<FilterRanked>({"All", "No", "Yes"});

// eDiceRoll plus one, so BalancedBlitz is 1 there and 2 here.
enum class FilterDiceRolls { All = 0, TrueRandom = 1, BalancedBlitz = 2 };
template <> inline constexpr auto EnumNames<FilterDiceRolls> =
    NamesInOrder<FilterDiceRolls>({"All", "TrueRandom", "BalancedBlitz"});
