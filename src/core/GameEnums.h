/*
 * Defines enumerations with fixed numbers and, next to each, a table of names built at compile
 * time as a specialisation of EnumNames. A value and its text therefore travel together: code that
 * turns one into the other finds the table by the type of the enumeration. The numbers are written
 * out, so moving a line does not change what a stored number means. A new value needs a line in
 * the enumeration and another in its table, since nothing here compares the two.
 */
#pragma once
#include "core/EnumUtil.h"

// Enumerations that preferences store and that the match, the set-up and the texts share. Their owners give them
// their full names: GameManager::eGameMode, Config::eGameSetupType, AI::Difficulty, DTranslation::eLanguage.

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
// The length comes from the list itself through to_array, so a new entry needs no count. As the
// table is inline, the header can be included in many sources and they still share one object.
template <>
inline constexpr auto EnumNames<eGameMode> = std::to_array<EnumName<eGameMode>>({
    {eGameMode::WorldDomination, "WorldDomination"},
    {eGameMode::RapidRound, "RapidRound"},
    {eGameMode::RapidPercentage, "RapidPercentage"},
    {eGameMode::ZombieApocalypse, "ZombieApocalypse"},
    {eGameMode::CapitalConquest, "CapitalConquest"},
    {eGameMode::Speedy, "Speedy"},
    {eGameMode::SecretMission, "SecretMission"},
    {eGameMode::CaptureTheFlag, "CaptureTheFlag"},
    {eGameMode::KingOfTheHill, "KingOfTheHill"},
});

// The numbers are places in the list, not durations: Seconds90 is 1 and Minutes3 is 3. Code that
// needs a length of time has to map them.
enum class eTurnTime {
    Seconds60 = 0,
    Seconds90 = 1,
    Seconds120 = 2,
    Minutes3 = 3,
    Minutes5 = 4,
    Minutes8 = 5,
    Unlimited = 6,
};
template <>
inline constexpr auto EnumNames<eTurnTime> = std::to_array<EnumName<eTurnTime>>({
    {eTurnTime::Seconds60, "Seconds60"},
    {eTurnTime::Seconds90, "Seconds90"},
    {eTurnTime::Seconds120, "Seconds120"},
    {eTurnTime::Minutes3, "Minutes3"},
    {eTurnTime::Minutes5, "Minutes5"},
    {eTurnTime::Minutes8, "Minutes8"},
    {eTurnTime::Unlimited, "Unlimited"},
});

// The value is the cap of units on a territory.
enum class eMaxTroops { Unlimited = 0, Max15 = 15, Max30 = 30, Max60 = 60 };
// Unlimited has the value 0, so code that uses the value as a cap must test for it first, or no
// unit would fit.
template <>
inline constexpr auto EnumNames<eMaxTroops> = std::to_array<EnumName<eMaxTroops>>({
    {eMaxTroops::Unlimited, "Unlimited"},
    {eMaxTroops::Max15, "Max15"},
    {eMaxTroops::Max30, "Max30"},
    {eMaxTroops::Max60, "Max60"},
});

enum class eDiceRoll { TrueRandom = 0, BalancedBlitz = 1 };
template <>
inline constexpr auto EnumNames<eDiceRoll> = std::to_array<EnumName<eDiceRoll>>({
    {eDiceRoll::TrueRandom, "TrueRandom"},
    {eDiceRoll::BalancedBlitz, "BalancedBlitz"},
});

enum class ePortals { Off = 0, On = 1 };
template <>
inline constexpr auto EnumNames<ePortals> =
    std::to_array<EnumName<ePortals>>({{ePortals::Off, "Off"}, {ePortals::On, "On"}});

// The local set-ups, 4 to 6, lie between the online and friends ones, 0 to 3, and the automatch
// ones, 7 and 8. A single comparison such as "below 4" therefore does not find everything that is
// not local.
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
template <>
inline constexpr auto EnumNames<eGameSetupType> = std::to_array<EnumName<eGameSetupType>>({
    {eGameSetupType::onlineHost, "onlineHost"},
    {eGameSetupType::onlineJoin, "onlineJoin"},
    {eGameSetupType::friendsHost, "friendsHost"},
    {eGameSetupType::friendsJoin, "friendsJoin"},
    {eGameSetupType::localSingle, "localSingle"},
    {eGameSetupType::localGroup, "localGroup"},
    {eGameSetupType::localScenario, "localScenario"},
    {eGameSetupType::automatchHost, "automatchHost"},
    {eGameSetupType::automatchJoin, "automatchJoin"},
});

// beginner is the weakest and has the highest number.
enum class eAIDifficulty { easy = 0, medium = 1, hard = 2, expert = 3, beginner = 4 };
// The entries run from weakest to strongest, not by number: the first is beginner, whose number is
// 4. A place in this table must not be taken for a value.
template <>
inline constexpr auto EnumNames<eAIDifficulty> = std::to_array<EnumName<eAIDifficulty>>({
    {eAIDifficulty::beginner, "beginner"},
    {eAIDifficulty::easy, "easy"},
    {eAIDifficulty::medium, "medium"},
    {eAIDifficulty::hard, "hard"},
    {eAIDifficulty::expert, "expert"},
});

enum class eLanguage { en = 0, fr = 1, de = 2, es = 3, it = 4, pt = 5, ru = 6, tr = 7, zh = 8 };
template <>
inline constexpr auto EnumNames<eLanguage> = std::to_array<EnumName<eLanguage>>({
    {eLanguage::en, "en"},
    {eLanguage::fr, "fr"},
    {eLanguage::de, "de"},
    {eLanguage::es, "es"},
    {eLanguage::it, "it"},
    {eLanguage::pt, "pt"},
    {eLanguage::ru, "ru"},
    {eLanguage::tr, "tr"},
    {eLanguage::zh, "zh"},
});
