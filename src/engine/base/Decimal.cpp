/*
 * Holds the scale of 10^28 and the rounding division behind products, quotients and ToInteger.
 */
#include "engine/base/Decimal.h"
#include <stdexcept>

const Decimal::Units& Decimal::One()
{
    static const Units one = boost::multiprecision::pow(Units(10), 28);
    return one;
}

Decimal::Units Decimal::Divide(const Units& value, const Units& by)
{
    if (by == 0) throw std::domain_error("division by zero");
    Units quotient, rest;
    divide_qr(value, by, quotient, rest);
    Units twice = abs(rest) * 2, whole = abs(by);
    // 5 by 2 leaves rest 1, a tie, and the even 2 stays; 7 by 2 goes from 3 to 4.
    if (twice > whole || (twice == whole && quotient % 2 != 0)) quotient += (value < 0) == (by < 0) ? 1 : -1;
    return quotient;
}
