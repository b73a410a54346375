/*
 * Draws six dice shares as bars scaled against the largest one.
 */
#include "screens/profile/ProfileDice.h"
#include <algorithm>
#include <cmath>
#include <fmt/format.h>

void ProfileDice::Enter(const std::array<float, 6>& percentages)
{
    // A largest share of 0.2 gives 0.3, so its bar fills two thirds of the track.
    const float longest = std::min(std::ranges::max(percentages) + 0.1f, 1.0f);
    for (std::size_t i = 0; i < percentages.size(); ++i) {
        const std::string die = fmt::format("die{}/", i + 1);
        ShowBar(die + "track/bar", percentages[i] / longest);
        ShowText(die + "label", fmt::format("{}%", int(std::floor(percentages[i] * 100))));
    }
}
