/*
 * Builds the horde from its own phases, timing and helper, with the general objectives. Its helper
 * also serves as the outbreak rules, so both views share one object that the controller owns.
 */
#include "ai/ZombieAI.h"
#include "ai/AIObjectives.h"
#include "ai/ZombieAIAttack.h"
#include "ai/ZombieAIClaim.h"
#include "ai/ZombieAIDeploy.h"
#include "ai/ZombieAIFortify.h"
#include "ai/ZombieAIHelper.h"
#include "ai/ZombieAITime.h"

ZombieAI::ZombieAI(Player& player, Difficulty difficulty) : AIController(Type::zombie, player, difficulty)
{
    _claim = std::make_unique<ZombieAIClaim>(*this);
    _deploy = std::make_unique<ZombieAIDeploy>(*this);
    _attack = std::make_unique<ZombieAIAttack>(*this);
    _fortify = std::make_unique<ZombieAIFortify>(*this);
    _objectives = std::make_unique<AIObjectives>();
    _time = std::make_unique<ZombieAITime>(player);
    _helper = std::make_unique<ZombieAIHelper>(player);
    SetPersona(Persona::zombie);
}

void ZombieAI::ChangePersona()
{
    // A request for another persona gives the same one again.
    SetPersona(Persona::zombie);
}

ZombieOutbreaks* ZombieAI::Outbreaks()
{
    // Valid only while the constructor puts a ZombieAIHelper into _helper.
    return static_cast<ZombieAIHelper*>(_helper.get());
}
