/*
 * Turns a finished score into its share of the maximum and passes factors on to the record.
 */
#include "ai/AIScore.h"
#include "ai/devtools/AIDebuggerStats.h"
#include "engine/base/Log.h"
#include <fmt/format.h>

void AIScore::Record(const char* factor, float measure, float weight, bool isNegative)
{
    record->AddProperty(factor, measure, weight, isNegative);
}

float AIScore::Normalized() const
{
    if (value > maximum)
        Log::Error(fmt::format("Error trying to normalize a score, max score exceeded score. | Score: {} | Max: {}",
                               value, maximum));
    // A value of -5 gives 0 and 30 of 40 gives 0.75. One above the maximum is logged but not
    // capped.
    return std::max(value, 0.0f) / maximum;
}
