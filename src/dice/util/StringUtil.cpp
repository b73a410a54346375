#include "dice/util/StringUtil.h"
#include <fmt/format.h>

namespace Qel::Dice::Utility {

std::string StringUtil::ToPercentString(double percent, int significantFigures)
{
    std::string text = fmt::format("{:.{}f}", percent * 100, significantFigures);
    if (text.find('.') != std::string::npos) {
        text.erase(text.find_last_not_of('0') + 1);
        if (text.back() == '.') text.pop_back();
    }
    return text + "%";
}

} // namespace Qel::Dice::Utility
