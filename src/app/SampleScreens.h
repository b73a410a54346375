#pragma once

// Two screens that show how all are made: a way in with large cards and a page of settings. The program opens them
// beside the match until the real ones are there.
class SampleScreens {
public:
    static void Open();
};
