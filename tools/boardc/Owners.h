#pragma once
#include "BoardSource.h"

// Who holds which land at the start of a scenario, for its picture.
class Owners {
public:
    // Colours the territories by the seats of scenarios/<name>.toml. Land of neutral armies is brown, and so is land
    // that nobody holds.
    static void Paint(BoardSource& source, const std::string& scenario);
};
