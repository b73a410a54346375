#pragma once

// A page of settings that shows how screens are made. The program uses it until the real one is there.
class SampleScreens {
public:
    static void Register(); // for layouts
};
