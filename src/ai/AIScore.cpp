#include "ai/AIScore.h"
#include "engine/base/Log.h"
#include <fmt/format.h>

float AIScore::Normalized() const
{
    if (value > maximum)
        Log::Error(fmt::format("Error trying to normalize a score, max score exceeded score. | Score: {} | Max: {}",
                               value, maximum));
    return std::max(value, 0.0f) / maximum;
}
