/*
 * Explains a move that has already been chosen. Each method tests the board for the reasons of its
 * kind, collects those that hold in a Reasons list, and lets Select draw one by weight. The draw
 * is random, so the same move can be explained differently when asked again. None is never drawn;
 * callers use it themselves when they have no move.
 */
#include "ai/assistant/AIAssistantReasoner.h"
#include "engine/base/Random.h"
#include "match/GameManager.h"
#include "match/board/Region.h"
#include "match/turns/GameControlCards.h"
#include <algorithm>
#include <vector>

namespace {
// How often each reason is told, by its number.
constexpr float ClaimReasonWeights[] = {0, 10, 40, 30, 100, 50};
// The enumerator's number is the index, so a new reason needs its weight at the same place. The
// leading 0 belongs to None.
constexpr float CapitalSelectWeights[] = {0, 10, 50, 30};
constexpr float CardTradeWeights[] = {0, 10, 50, 80, 15, 30};
constexpr float DeployReasonWeights[] = {0, 10, 30, 30, 20, 40, 100};
constexpr float AttackReasonWeights[] = {0, 10, 200, 180, 80, 10, 60, 15, 15, 10, 20, 70};
constexpr float FortifyReasonWeights[] = {0, 10, 40, 40, 20, 15, 15, 30};

// The reasons that hold for one move.
template <class Reason> class Reasons {
public:
    // Generic holds for every move, so the list is never empty and Select has something to return.
    explicit Reasons(const float* weights) : _weights(weights) { Add(Reason::Generic); }
    void Add(Reason reason) { _reasons.push_back(reason); }

    // Draws a point on a line on which each reason takes up its weight. With Generic 10,
    // DefendRegion 30 and OnlyTerritory 100 the total is 140; a draw of 25 lies beyond 10 but
    // within 40, so DefendRegion is told, as in about 30 of 140 cases.
    Reason Select() const
    {
        float total = 0, sum = 0;
        for (Reason reason : _reasons) total += Weight(reason);
        const float drawn = Random::Range(0.0f, total);
        for (Reason reason : _reasons)
            if (drawn <= (sum += Weight(reason))) return reason;
        // Only for a draw above the running sum; the first entry is Generic, which fits in any
        // case.
        return _reasons.front();
    }

private:
    float Weight(Reason reason) const { return _weights[int(reason)]; }
    const float* _weights;
    std::vector<Reason> _reasons;
};
} // namespace

ClaimReason AIAssistantReasoner::GetClaimReason(const Territory& territory) const
{
    const Region& region = *territory.Region();
    // Blocked territories don't count, so a region can be completed without them.
    const int all = region.UnblockedTerritoryCount(), own = region.GetTerritoryOwnedCount(&_player);
    Reasons<ClaimReason> reasons(ClaimReasonWeights);
    if (region.UnclaimedTerritoryCount() == all) reasons.Add(ClaimReason::StartRegion);
    // With 6 territories, owning 5 means that this claim completes the region, and owning 1 to 4
    // that it continues it.
    if (own == all - 1)
        reasons.Add(ClaimReason::CompleteRegion);
    else if (own >= 1)
        reasons.Add(ClaimReason::ContinueRegion);
    int ofLeader = 0;
    region.GetLeadingPlayer(ofLeader);
    // In a region of 6 where the player has nothing, the leader must hold at least 4 for this to
    // count as getting in the way.
    if (own == 0 && ofLeader >= all - 2) reasons.Add(ClaimReason::StealRegion);
    return reasons.Select();
}

CapitalSelectReason AIAssistantReasoner::GetCapitalSelectReason(const Territory& territory) const
{
    Reasons<CapitalSelectReason> reasons(CapitalSelectWeights);
    if (territory.CountEnemies() == 0) reasons.Add(CapitalSelectReason::NoEnemies);
    if (territory.CountEnemyUnits() < territory.Units()) reasons.Add(CapitalSelectReason::StrongTerritory);
    return reasons.Select();
}

CardTradeReason AIAssistantReasoner::GetCardTradeReason() const
{
    // Exactly five cards and more than five are separate reasons, so at most one of them is added.
    constexpr std::size_t limit = 5;
    Reasons<CardTradeReason> reasons(CardTradeWeights);
    if (_player.cards.size() == limit) reasons.Add(CardTradeReason::CardLimit);
    if (_player.cards.size() > limit) reasons.Add(CardTradeReason::OverCardLimit);
    // One card is enough that isn't wild and shows a territory the player holds.
    if (std::ranges::any_of(_player.cards, [this](const Card& card) {
            return card.type != Card::Wild && card.territory && card.territory->Player() == &_player;
        }))
        reasons.Add(CardTradeReason::BonusAvailable);
    int troops = 0;
    // Called for the troops it writes into its second argument; they are then compared with the
    // first of the fixed values.
    GameManager::game()->cards().GetBestCardMatch(_player, troops);
    if (GameManager::isFixedCardValues && troops == GameControlCards::fixedValues.front())
        reasons.Add(CardTradeReason::FixedMax);
    return reasons.Select();
}

DeployReason AIAssistantReasoner::GetDeployReason(const Territory& territory) const
{
    const Region& region = *territory.Region();
    const int own = region.GetTerritoryOwnedCount(&_player);
    Reasons<DeployReason> reasons(DeployReasonWeights);
    // A complete region is defended; from two territories on, the player is on the way to it. A
    // single one gives neither reason.
    if (own == region.UnblockedTerritoryCount())
        reasons.Add(DeployReason::DefendRegion);
    else if (own >= 2)
        reasons.Add(DeployReason::ClaimRegion);
    // A tie counts as a threat: 3 units beside an enemy stack of 3 are enough.
    if (territory.MaxEnemyUnits() >= territory.Units()) reasons.Add(DeployReason::CounterThreat);
    if (territory.IsCapital()) reasons.Add(DeployReason::DefendCapital);
    if (_player.CountriesOwnCount() == 1) reasons.Add(DeployReason::OnlyTerritory);
    return reasons.Select();
}

AttackReason AIAssistantReasoner::GetAttackReason(const Territory& source, const Territory& target) const
{
    const Region& region = *target.Region();
    Player* enemy = target.Player();
    const int own = region.GetTerritoryOwnedCount(&_player);
    Reasons<AttackReason> reasons(AttackReasonWeights);
    // The target is the last territory of its holder, so taking it defeats that player; whether
    // there are cards to gain decides between the two reasons.
    if (enemy && enemy->CountriesOwnCount() == 1)
        reasons.Add(enemy->cards.empty() ? AttackReason::DefeatPlayer : AttackReason::DefeatPlayerWithCards);
    // At most one of the three is added, and the order matters: taking the last missing territory
    // counts as ClaimRegion even if the rest of the chain would fit too.
    if (own == region.UnblockedTerritoryCount() - 1)
        reasons.Add(AttackReason::ClaimRegion);
    else if (region.Owner() && enemy)
        reasons.Add(AttackReason::StealRegion);
    else if (own >= 1)
        reasons.Add(AttackReason::ProgressRegion);
    if (_player.countriesConquered.empty()) reasons.Add(AttackReason::SecureCard);
    // More than five to one: against 2 units the source needs at least 11.
    if (target.Units() * 5 < source.Units()) reasons.Add(AttackReason::WeakTerritory);
    if (target.IsCapital()) reasons.Add(AttackReason::IsCapital);
    if (enemy) {
        GameControl& game = *GameManager::game();
        const int ownTroops = game.GetHandoutUnitInfo(*source.Player()).UnclampedTotal();
        const int enemyTroops = game.GetHandoutUnitInfo(*enemy).UnclampedTotal();
        // Compares what both would be handed, before any clamping. With 10 against 5 the enemy is
        // weak, with 5 against 10 strong, and with 6 against 10 neither.
        if (2 * enemyTroops <= ownTroops) reasons.Add(AttackReason::AttackingWeakPlayer);
        if (2 * ownTroops <= enemyTroops) reasons.Add(AttackReason::AttackingStrongPlayer);
    }
    return reasons.Select();
}

FortifyReason AIAssistantReasoner::GetFortifyReason(const Territory& source, const Territory& target) const
{
    constexpr float clearly = 1.4f;
    const Region& region = *target.Region();
    Reasons<FortifyReason> reasons(FortifyReasonWeights);
    if (source.CountEnemies() == 0 && target.CountEnemies() > 0) reasons.Add(FortifyReason::MovingToFrontline);
    if (target.IsCapital()) reasons.Add(FortifyReason::ToCapital);
    // Moving units about inside the region isn't a reason; they must come from outside into one
    // the player holds completely.
    if (region.Owner() == &_player && source.Region() != &region) reasons.Add(FortifyReason::DefendRegion);
    const auto here = float(source.CountEnemyUnits()), there = float(target.CountEnemyUnits());
    // The enemy units around both ends must differ by a factor of 1.4. With 10 at the source, up
    // to 7 at the target make the move offensive and 15 make it defensive, while 10 or 12 give
    // neither reason.
    if (there * clearly <= here)
        reasons.Add(FortifyReason::OffensiveMove);
    else if (there >= here * clearly)
        reasons.Add(FortifyReason::DefensiveMove);
    // A source with 4 units counts as given up from 13 enemy units around it.
    if (here > float(source.Units()) * 3) reasons.Add(FortifyReason::AbandonPosition);
    return reasons.Select();
}
