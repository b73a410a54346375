#pragma once
#include "core/values/IntUtil.h"
#include "core/values/MathUtil.h"
#include "engine/base/NumberText.h"
#include <span>
#include <stdexcept>

// The straight line that fits points best, in single precision, as the older odds use it. Lists hold ints or floats.
class SimpleLinearRegression {
public:
    struct Equation {
        float slope = 0;
        float intercept = 0;
        float EvaluateY(float x) const { return slope * x + intercept; }
        float EvaluateX(float y) const { return (y - intercept) / slope; }
        std::string ToString() const // "y = 2x + 1"
        {
            return "y = " + NumberText::Write(slope) + "x + " + NumberText::Write(intercept);
        }
    };

    // The sum of cross-deviations. This one, the slope and the intercept are 0 for empty lists or unequal counts.
    template <class List> static float GetCorrelation(const List& x, const List& y)
    {
        if (!IsUsable(x, y)) return 0;
        float sum = 0;
        for (std::size_t i = 0; i < x.size(); ++i) sum += float(Product(x[i], y[i]));
        return sum - MathUtil::Average(x) * MathUtil::Average(y) * float(x.size());
    }
    template <class List> static float GetSlope(const List& x, const List& y)
    {
        return IsUsable(x, y) ? GetCorrelation(x, y) / MathUtil::SumOfSquares(x) : 0;
    }
    template <class List> static float GetIntercept(const List& x, const List& y)
    {
        return IsUsable(x, y) ? MathUtil::Average(y) - MathUtil::Average(x) * GetSlope(x, y) : 0;
    }
    template <class List> static Equation GetEquation(const List& x, const List& y)
    {
        if (!IsUsable(x, y)) throw std::invalid_argument("A line needs as many x as y, and at least one");
        return {GetSlope(x, y), GetIntercept(x, y)};
    }

private:
    template <class List> static bool IsUsable(const List& x, const List& y)
    {
        return !x.empty() && x.size() == y.size();
    }
    static int Product(int x, int y) { return IntUtil::Multiply(x, y); }
    static float Product(float x, float y) { return x * y; }
};
