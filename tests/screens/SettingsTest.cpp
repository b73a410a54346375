/*
 * Checks how reported display modes are reduced to the list that is offered.
 */
#include "screens/settings/SettingsResolutionUtilities.h"
#include <gtest/gtest.h>

TEST(SettingsTest, EachSizeOfADisplayIsOfferedOnceWithItsHighestRate)
{
    using Modes = std::vector<Window::DisplayMode>;
    const Modes reported = {{{1920, 1080}, 60}, {{1920, 1080}, 144}, {{1280, 720}, 60},
                            {{1280, 720}, 60},  {{720, 1280}, 50},   {{1003, 717}, 0}};
    // Ordered by pixel count: 719151, twice 921600, then 2073600. Width and height swapped make a
    // size of their own, and a rate of 0 is kept.
    const Modes offered = {{{1003, 717}, 0}, {{1280, 720}, 60}, {{720, 1280}, 50}, {{1920, 1080}, 144}};
    EXPECT_EQ(SettingsResolutionUtilities::Filter(reported), offered);
    EXPECT_EQ(SettingsResolutionUtilities::Filter({}), Modes());
}
