/*
 * Gives each caller a separate PCG32 on the default sequence, seeded by the next value of Seeds.
 */
#include "dice/battleRandom/RNGUtil.h"
#include "dice/battleRandom/PCGRNG.h"
#include "engine/base/Seeds.h"

namespace Qel::Dice::RNG {

std::unique_ptr<IRNG> RNGUtil::Default()
{
    return std::make_unique<PCGRNG>(Seeds::Next());
}

} // namespace Qel::Dice::RNG
