/*
 * A classic AI with one phase of its own, for capitalSelect; the other modes get the phases of
 * ClassicAI.
 */
#include "ai/CapitalAI.h"
#include "ai/CapitalAISelect.h"

CapitalAI::CapitalAI(Player& player, Difficulty difficulty, Persona persona)
    : ClassicAI(Type::capital, player, difficulty, persona), _capitalSelect(std::make_unique<CapitalAISelect>(*this))
{
}

AIPhase* CapitalAI::GetPhase(GameControl::eMode mode) const
{
    return mode == GameControl::eMode::capitalSelect ? _capitalSelect.get() : ClassicAI::GetPhase(mode);
}
