/*
 * Gives each caller a PCGRNG of its own, started from Seeds.
 */
#include "dice/rng/RNGUtil.h"
#include "dice/rng/PCGRNG.h"
#include "engine/base/Seeds.h"

namespace Qel::Dice::RNG {

std::unique_ptr<IRNG> RNGUtil::Default()
{
    return std::make_unique<PCGRNG>(Seeds::Next());
}

} // namespace Qel::Dice::RNG
