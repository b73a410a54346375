#pragma once
#include "ai/AIDeployed.h"
#include "ai/AIObjectives.h"
#include "ai/AIPersona.h"
#include "ai/ClassicAIHelper.h"
#include "ai/assistant/AIAssistantAdvisor.h"
#include "ai/assistant/AIAssistantPlanner.h"
#include "ai/assistant/AIAssistantReasoner.h"
#include "match/turns/GameControl.h"

// Tells the player at this device what to do next, and why. It judges the board like an expert AI player, and like one
// it sees through the fog.
class AIAssistant {
public:
    // That of the running match, as long as it lasts; none without a match or without a player at this device.
    static AIAssistant* Get();

    explicit AIAssistant(Player& player, DAIAdvice::PersonalityType personality = DAIAdvice::PersonalityType::Standard);
    AIAssistant(const AIAssistant&) = delete;

    // For the phase as it is now; none while others play. Asked again, it has another idea.
    std::optional<AIAdvice> GetAdvice();

private:
    std::optional<AIAdvice> GetClaimAdvice();
    std::optional<AIAdvice> GetCapitalSelectAdvice();
    std::optional<AIAdvice> GetDeployAdvice();
    std::optional<AIAdvice> GetCombatAdvice();
    std::optional<AIAdvice> GetFortifyAdvice();

    AIPersona _persona{AI::Persona::continental};
    ClassicAIHelper _helper;
    AIObjectives _objectives; // none
    AIDeployed _deployed;
    AIAssistantPlanner _planner;
    AIAssistantReasoner _reasoner;
    AIAssistantAdvisor _advisor;
    int _lastAdviceRound = 0;
    GameControl::eMode _lastAdvicePhase = GameControl::eMode::claim;
};
