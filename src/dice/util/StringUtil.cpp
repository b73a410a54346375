/*
 * Turns a share into percent text: 0.125 is scaled to 12.5 before it is written.
 */
#include "dice/util/StringUtil.h"
#include "engine/base/Culture.h"

namespace Qel::Dice::Utility {

std::string StringUtil::ToPercentString(double percent, int significantFigures)
{
    return Culture::ShortNumber(percent * 100, significantFigures) + "%";
}

} // namespace Qel::Dice::Utility
