/*
 * Turns a fitted line into text; the plus stays even before a negative intercept.
 */
#include "dice/util/SimpleLinearRegression.h"
#include "engine/base/NumberText.h"

namespace Qel::Dice::Utility {

std::string SimpleLinearRegression::Equation::ToString() const
{
    return "y = " + NumberText::Write(slope) + "x + " + NumberText::Write(intercept);
}

} // namespace Qel::Dice::Utility
