/*
 * Lets the persona score the candidates of each phase and hands the scored list to SelectChoice,
 * which returns one of the best. Repeated requests walk through these by _choiceIndex, which the
 * Suggest methods share, until ResetChoices sets it back. Attack and fortification go through
 * SuggestPair, which scores a source and a target together. Null, or a pair of nulls, means that
 * there is nothing to advise.
 */
#include "ai/assistant/AIAssistantPlanner.h"
#include "ai/AIHelper.h"
#include "ai/AIPersona.h"
#include "match/GameManager.h"
#include "match/turns/GameControlCards.h"

// With the flag set, the first request that finds a tradable set suggests the trade.
void AIAssistantPlanner::ResetChoices()
{
    _suggestCardFlag = true;
    _choiceIndex = 0;
}

Territory* AIAssistantPlanner::SuggestClaim()
{
    // Without units left to place there is no move, and the caller gets null.
    if (_player.Units() <= 0) return nullptr;
    if (AIHelper::IsClaimableTerritories())
        return SelectChoice(AIHelper::GetChoices(AIHelper::GetClaimableTerritories(), [this](Territory* territory) {
            return _persona.GetClaimCountry(*territory);
        }));
    // When no land is free, the player's own territories are scored for a further unit instead.
    return SelectChoice(AIHelper::GetChoices(AIHelper::GetCountries(_player, 1, true), [this](Territory* territory) {
        return _persona.GetClaimUnitsCountry(*territory);
    }));
}

Territory* AIAssistantPlanner::SuggestCapitalSelect()
{
    if (GameManager::gameMode != eGameMode::CapitalConquest) return nullptr;
    return SelectChoice(AIHelper::GetChoices(AIHelper::GetCountries(_player, 1, false), [this](Territory* territory) {
        return _persona.GetCapitalCountry(*territory);
    }));
}

bool AIAssistantPlanner::SuggestCardTrade()
{
    if (_player.cards.size() < Card::perSet || !GameManager::game()->cards().MatchAvailable()) return false;
    // Returns the old flag and stores its opposite: true, false, true and so on. A call that fails
    // the test above leaves the flag alone, so the turn isn't lost. Trades don't advance
    // _choiceIndex either: the deployment after the first trade is still the best one.
    return std::exchange(_suggestCardFlag, !_suggestCardFlag);
}

Territory* AIAssistantPlanner::SuggestDeployment()
{
    if (_player.Units() <= 0) return nullptr;
    return SelectChoice(AIHelper::GetChoices(AIHelper::GetCountries(_player, 1, false), [this](Territory* territory) {
        return _persona.GetDeployCountry(*territory, _player.Units());
    }));
}

// All moves whose source and whose target are nearly as good as the best.
template <class Targets, class SourceScore, class TargetScore> AIAssistantPlanner::Pair
AIAssistantPlanner::SuggestPair(SourceScore scoreSource, Targets targetsOf, TargetScore scoreTarget)
{
    std::vector<AIParam<Pair>> pairs;
    const auto sources = AIHelper::GetChoices(AIHelper::GetCountries(_player, 2, false), scoreSource);
    for (const AIParam<Territory*>& source : sources) {
        // Stopping at the first weak source relies on the list being sorted best first. With a
        // best score of 10, the first source under 6 ends the loop.
        if (source.score < sources.front().score * ChoiceScoreRatio) break;
        const auto targets = AIHelper::GetChoices(
            targetsOf(source.value), [&](Territory* target) { return scoreTarget(*source.value, *target); });
        // Targets are measured against the best target of their own source, not against those of
        // other sources.
        for (const AIParam<Territory*>& target : targets)
            if (target.score >= targets.front().score * ChoiceScoreRatio)
                pairs.push_back({{source.value, target.value}, source.score + target.score});
    }
    // The sums are compared once more: if the best pair has 20, a pair with 11 is dropped, as it
    // is under 12. At most three pairs take turns.
    return SelectChoice(std::move(pairs));
}

AIAssistantPlanner::Pair AIAssistantPlanner::SuggestAttack()
{
    return SuggestPair(
        [this](Territory* source) { return _persona.GetAttackSourceCountry(*source); },
        [](Territory* source) { return source->Enemies(); },
        [this](Territory& source, Territory& target) { return _persona.GetAttackTargetCountry(source, target); });
}

// Here the targets are the territories connected to the source, where an attack takes its enemies.
AIAssistantPlanner::Pair AIAssistantPlanner::SuggestFortification()
{
    return SuggestPair(
        [this](Territory* source) { return _persona.GetFortifySourceCountry(*source); },
        [](Territory* source) { return AIHelper::GetCountriesConnected(source, true); },
        [this](Territory& source, Territory& target) { return _persona.GetFortifyTargetCountry(source, target); });
}
