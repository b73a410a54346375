#pragma once
#include "dice/BalanceConfig.h"
#include "dice/RoundConfig.h"
#include "dice/util/SimpleLinearRegression.h"
#include <optional>

namespace Qel::Dice {

// The lines that the estimator has fitted. For the main thread only.
class EstimatorCache {
public:
    using Line = Utility::SimpleLinearRegression::Equation;

    // What a line was fitted for: two questions can have one key, and the later one then takes the place.
    struct Question {
        double value; // the ratio of the armies, or the wanted win chance
        int defendUnits;
        RoundConfig roundConfig;
        std::optional<BalanceConfig> balanceConfig;
        bool operator==(const Question&) const = default;
    };

    static bool TryGetWinChance(int key, const Question& question, Line& line);
    static void AddWinChance(int key, const Question& question, const Line& line);
    static bool TryGetIdealUnit(int key, const Question& question, Line& line);
    static void AddIdealUnit(int key, const Question& question, const Line& line);
    static void Clear();
};

} // namespace Qel::Dice
