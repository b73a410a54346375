#pragma once

// Three screens that show how all are made: a way in with large cards, a match with trays, a page of settings. The
// program opens them until the real ones are there.
class SampleScreens {
public:
    static void Open();
};
