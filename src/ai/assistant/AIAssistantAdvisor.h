#pragma once
#include "ai/assistant/AIAdvice.h"
#include "ai/assistant/AIAssistantReasoner.h"
#include "data/DAIAdvice.h"
#include <optional>
#include <vector>

class Region;

// Puts a move and its reason into words, in the player's language.
class AIAssistantAdvisor {
public:
    AIAssistantAdvisor(Player& player, DAIAdvice::PersonalityType personality)
        : _player(player), _personality(personality)
    {
    }

    // Without land there is nothing left to do in the phase, and the advice points at the button that ends it.
    std::optional<AIAdvice> GetClaimAdvice(ClaimReason reason, Territory* territory) const;
    std::optional<AIAdvice> GetCapitalSelectAdvice(CapitalSelectReason reason, Territory* territory) const;
    std::optional<AIAdvice> GetCardTradeAdvice(CardTradeReason reason) const;
    std::optional<AIAdvice> GetDeployAdvice(DeployReason reason, Territory* territory) const;
    std::optional<AIAdvice> GetAttackAdvice(AttackReason reason, Territory* source, Territory* target) const;
    std::optional<AIAdvice> GetFortifyAdvice(FortifyReason reason, Territory* source, Territory* target) const;

    // Names as rich text, with the sign of the owner.
    static std::string GetTerritoryText(const Territory* territory);
    static std::string GetPlayerText(const Player* player);
    static std::string GetRegionText(const Region* region);

private:
    using Arguments = std::vector<std::string>;
    std::optional<AIAdvice> Word(DAIAdvice::AdviceType type, const std::string& reason,
                                 const Arguments& arguments) const;
    template <class Reason> std::optional<AIAdvice> AdviseMove(DAIAdvice::AdviceType type, Reason reason,
                                                               const Arguments& arguments, Territory* source,
                                                               Territory* target) const;
    Arguments AboutTerritory(const Territory* territory) const;

    Player& _player;
    DAIAdvice::PersonalityType _personality;
};
