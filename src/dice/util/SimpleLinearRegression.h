#pragma once
#include <span>
#include <string>

namespace Qel::Dice::Utility {

// The straight line that fits points best.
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
    static double GetCorrelation(std::span<const double> x, std::span<const double> y);
    static double GetCorrelation(std::span<const int> x, std::span<const int> y);
    static double GetSlope(std::span<const double> x, std::span<const double> y);
    static double GetSlope(std::span<const int> x, std::span<const int> y);
    static double GetIntercept(std::span<const double> x, std::span<const double> y);
    static double GetIntercept(std::span<const int> x, std::span<const int> y);
    // Throws std::invalid_argument for such lists.
    static Equation GetEquation(std::span<const double> x, std::span<const double> y);
    static Equation GetEquation(std::span<const int> x, std::span<const int> y);
};

} // namespace Qel::Dice::Utility
