#pragma once

// The screens between the splash and the way into a match.
class MenuScreens {
public:
    static void Register(); // for layouts
};
