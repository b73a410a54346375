/*
 * Seeds the stream inside Run, which puts the shared source's earlier state back afterwards.
 */
#include "dice/util/RandomStream.h"
#include "engine/base/Seeds.h"

namespace Qel::Dice::Utility {

RandomStream::RandomStream() : RandomStream(int(Seeds::NextOfClock())) {}

RandomStream::RandomStream(int seed)
{
    Run([&] { ::Random::Seed(seed); });
}

} // namespace Qel::Dice::Utility
