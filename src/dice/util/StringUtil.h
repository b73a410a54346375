#pragma once
#include <string>

namespace Qel::Dice::Utility {

class StringUtil {
public:
    // A share as percent, as the user writes numbers, without zeros at the end: 0.125 is "12.5%" or "12,5%".
    static std::string ToPercentString(double percent, int significantFigures = 99); // decimals at most
};

} // namespace Qel::Dice::Utility
