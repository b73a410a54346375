#pragma once
#include "dice/util/MathUtil.h"
#include <stdexcept>
#include <string>

namespace Qel::Dice::Utility {

// The straight line that fits points best. Lists hold whole or real numbers.
class SimpleLinearRegression {
public:
    struct Equation {
        double slope = 0;
        double intercept = 0;
        double EvaluateY(double x) const { return slope * x + intercept; }
        double EvaluateX(double y) const { return (y - intercept) / slope; }
        std::string ToString() const; // "y = 2x + 0"
    };

    // The sum of cross-deviations. This one, the slope and the intercept are 0 for empty lists or unequal counts.
    template <class List> static double GetCorrelation(const List& x, const List& y)
    {
        if (!IsUsable(x, y)) return 0;
        double sum = 0;
        for (std::size_t i = 0; i < x.size(); ++i) sum += double(x[i]) * double(y[i]);
        return sum - double(x.size()) * MathUtil::Mean(x) * MathUtil::Mean(y);
    }
    template <class List> static double GetSlope(const List& x, const List& y)
    {
        return IsUsable(x, y) ? GetCorrelation(x, y) / MathUtil::SumOfSquares(x) : 0;
    }
    template <class List> static double GetIntercept(const List& x, const List& y)
    {
        return IsUsable(x, y) ? MathUtil::Mean(y) - MathUtil::Mean(x) * GetSlope(x, y) : 0;
    }
    // Refuses such lists.
    template <class List> static Equation GetEquation(const List& x, const List& y)
    {
        if (!IsUsable(x, y)) throw std::invalid_argument("");
        return {GetSlope(x, y), GetIntercept(x, y)};
    }

private:
    template <class List> static bool IsUsable(const List& x, const List& y)
    {
        return !x.empty() && x.size() == y.size();
    }
};

} // namespace Qel::Dice::Utility
