/*
 * Declares the reasons for each kind of advice and the class that draws one of them for a given
 * move. An enumerator serves twice: its number picks the weight in the reasoner, and its name
 * picks the text in the advisor. Order and spelling are therefore both part of the contract.
 * Whoever adds a reason has to extend the enum, its name list and its weight table at the same
 * position.
 */
#pragma once
#include "core/values/EnumUtil.h"

class Player;
class Territory;

// Why a move is advised. The rows with the texts call the reasons by these names.
enum class ClaimReason { None, Generic, StartRegion, ContinueRegion, CompleteRegion, StealRegion };
// In each of these enums None stands for having no move and Generic for a reason that fits every
// move.
enum class CapitalSelectReason { None, Generic, NoEnemies, StrongTerritory };
enum class CardTradeReason { None, Generic, CardLimit, OverCardLimit, BonusAvailable, FixedMax };
enum class DeployReason { None, Generic, DefendRegion, ClaimRegion, CounterThreat, DefendCapital, OnlyTerritory };
// The two DefeatPlayer reasons exclude each other, and so do ClaimRegion, StealRegion and
// ProgressRegion; the others can hold side by side.
enum class AttackReason {
    None,
    Generic,
    DefeatPlayerWithCards,
    DefeatPlayer,
    ClaimRegion,
    ProgressRegion,
    StealRegion,
    AttackingStrongPlayer,
    AttackingWeakPlayer,
    WeakTerritory,
    SecureCard,
    IsCapital
};
// DefensiveMove and OffensiveMove are never candidates together.
enum class FortifyReason {
    None,
    Generic,
    MovingToFrontline,
    ToCapital,
    DefendRegion,
    DefensiveMove,
    OffensiveMove,
    AbandonPosition
};

// Finds the reasons that hold for a move and draws one: the weightier it is, the more often.
class AIAssistantReasoner {
public:
    // Keeps a reference, so the player must outlive the reasoner. Board and cards are read afresh
    // at each call.
    explicit AIAssistantReasoner(const Player& player) : _player(player) {}

    ClaimReason GetClaimReason(const Territory& territory) const;
    CapitalSelectReason GetCapitalSelectReason(const Territory& territory) const;
    // Needs a running match, as it asks the match for the best set of cards.
    CardTradeReason GetCardTradeReason() const;
    DeployReason GetDeployReason(const Territory& territory) const;
    // Expects a real move with both ends; the caller handles the case without one. Against a
    // target that somebody holds, it also needs the running match.
    AttackReason GetAttackReason(const Territory& source, const Territory& target) const;
    FortifyReason GetFortifyReason(const Territory& source, const Territory& target) const;

private:
    const Player& _player; // who is advised
};

// Names are matched to enumerators by position. They stand in the header so that
// EnumUtil::ToString sees them wherever a reason is turned into the key of its text.
template <> inline constexpr auto EnumNames<ClaimReason> =
    NamesInOrder<ClaimReason>({"None", "Generic", "StartRegion", "ContinueRegion", "CompleteRegion", "StealRegion"});
template <> inline constexpr auto EnumNames<CapitalSelectReason> =
    NamesInOrder<CapitalSelectReason>({"None", "Generic", "NoEnemies", "StrongTerritory"});
template <> inline constexpr auto EnumNames<CardTradeReason> =
    NamesInOrder<CardTradeReason>({"None", "Generic", "CardLimit", "OverCardLimit", "BonusAvailable", "FixedMax"});
template <> inline constexpr auto EnumNames<DeployReason> = NamesInOrder<DeployReason>(
    {"None", "Generic", "DefendRegion", "ClaimRegion", "CounterThreat", "DefendCapital", "OnlyTerritory"});
template <> inline constexpr auto EnumNames<AttackReason> = NamesInOrder<AttackReason>({
    "None",
    "Generic",
    "DefeatPlayerWithCards",
    "DefeatPlayer",
    "ClaimRegion",
    "ProgressRegion",
    "StealRegion",
    "AttackingStrongPlayer",
    "AttackingWeakPlayer",
    "WeakTerritory",
    "SecureCard",
    "IsCapital",
});
template <> inline constexpr auto EnumNames<FortifyReason> = NamesInOrder<FortifyReason>({
    "None",
    "Generic",
    "MovingToFrontline",
    "ToCapital",
    "DefendRegion",
    "DefensiveMove",
    "OffensiveMove",
    "AbandonPosition",
});
