/*
 * Assembles the classic opponent: phases first, then objectives, timing and helper, and the
 * persona last. Initialize is a separate step because the objectives need the stats of a persona
 * that is already set.
 */
#include "ai/ClassicAI.h"
#include "ai/AIAttack.h"
#include "ai/AIObjectives.h"
#include "ai/AITime.h"
#include "ai/ClassicAIClaim.h"
#include "ai/ClassicAIDeploy.h"
#include "ai/ClassicAIFortify.h"
#include "ai/ClassicAIHelper.h"

ClassicAI::ClassicAI(Type type, Player& player, Difficulty difficulty, Persona persona)
    : AIController(type, player, difficulty)
{
    _claim = std::make_unique<ClassicAIClaim>(*this);
    _deploy = std::make_unique<ClassicAIDeploy>(*this);
    _attack = std::make_unique<AIAttack>(*this);
    _fortify = std::make_unique<ClassicAIFortify>(*this);
    _objectives = std::make_unique<AIObjectives>();
    _time = std::make_unique<AITime>(player);
    _helper = std::make_unique<ClassicAIHelper>(player);
    // During construction a virtual call does not reach overrides in derived classes.
    if (persona == Persona::none)
        ChangePersona();
    else
        SetPersona(persona);
}

void ClassicAI::Initialize()
{
    _objectives->SetupForMode(GetPlayer(), persona().Stats());
}
