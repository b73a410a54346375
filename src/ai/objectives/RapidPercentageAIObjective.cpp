/*
 * Makes attacks on the leader worth more the further he is past half of the map. Without a leader,
 * or when the player leads himself, the scores are 0.
 */
#include "ai/objectives/RapidPercentageAIObjective.h"
#include "match/GameManager.h"
#include "match/RapidPercentageMode.h"
#include <algorithm>

namespace {
const Player* GetLeader()
{
    const auto* mode = GameManager::GetMode<RapidPercentageMode>();
    return mode ? mode->GetLeaderPlayer() : nullptr;
}
} // namespace

float RapidPercentageAIObjective::GetLeadingPlayerRatio(const Territory& country) const
{
    const Player* leader = GetLeader();
    if (!leader || leader == &_player || country.Player() != leader) return 0;
    // Runs from 0 at half of the countries to 1 at BASE_PERCENTAGE, with 0.5 midway; below half,
    // max keeps it from turning negative.
    return std::max(0.0f, (leader->countriesOwnPercentage() - 0.5f) / (RapidPercentageMode::BASE_PERCENTAGE - 0.5f));
}

AIScore RapidPercentageAIObjective::GetAttackSourceCountry(Territory& country) const
{
    const Player* leader = GetLeader();
    if (!leader || leader == &_player) return Score(0);
    // One enemy territory of the leader adds about 0.13, two 0.27, and from three on it stays at
    // 0.4.
    auto count = std::ranges::count(country.Enemies(), leader, &Territory::Player);
    return Score(0.4f * std::min(float(count) / 3, 1.0f) + 0.6f * GetLeadingPlayerRatio(country));
}

AIScore RapidPercentageAIObjective::GetAttackTargetCountry(Territory&, Territory& country) const
{
    return Score(GetLeadingPlayerRatio(country));
}
