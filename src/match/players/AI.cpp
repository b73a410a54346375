/*
 * Makes the AI of a seat through the maker given to SetMaker, or a plain one that does nothing
 * when none is set.
 */
#include "match/players/AI.h"

namespace {
AI::Maker& TheMaker()
{
    static AI::Maker maker;
    return maker;
}
} // namespace

void AI::SetMaker(Maker maker)
{
    TheMaker() = std::move(maker);
}

std::unique_ptr<AI> AI::CreateAI(Type type, Player& player, Difficulty difficulty, Persona persona)
{
    if (TheMaker()) return TheMaker()(type, player, difficulty, persona);
    return std::make_unique<AI>(type, player, difficulty, persona);
}
