#pragma once
#include "match/GameManager.h"
#include <string>

class DScenario;

// What --any-match draws by lot for the next match, from all that can be chosen. NewMatch begins it.
class DrawnMatch {
public:
    static inline bool isWhole = false; // from its beginning, for somebody who plays to the end

    static bool IsSetUpByPlayer(eGameSetupType type); // now and then through the screens for it
    static bool StartScenario(eGameSetupType type);   // true when it has begun one instead
    static void DrawOptions();
    static std::string DrawSeats(eGameSetupType type); // as for --seats
    static void DealAsIfLate();                        // most don't begin at the beginning

private:
    static const DScenario& DrawScenario();
};
