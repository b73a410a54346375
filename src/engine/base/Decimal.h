#pragma once
#include <boost/multiprecision/cpp_int.hpp>
#include <concepts>
#include <cstdint>

// A decimal number with 28 places: shares and percentages come out as on paper. What doesn't end within them is
// rounded, halves to even.
class Decimal {
public:
    Decimal(std::integral auto value) : _units(Units(value) * One()) {}

    friend Decimal operator+(const Decimal& a, const Decimal& b) { return Decimal(Units(a._units + b._units)); }
    friend Decimal operator-(const Decimal& a, const Decimal& b) { return Decimal(Units(a._units - b._units)); }
    friend Decimal operator*(const Decimal& a, const Decimal& b) { return Decimal(Divide(a._units * b._units, One())); }
    friend Decimal operator/(const Decimal& a, const Decimal& b) // by 0: throws a std::domain_error
    {
        return Decimal(Divide(a._units * One(), b._units));
    }
    friend bool operator==(const Decimal& a, const Decimal& b) { return a._units == b._units; }

    int64_t ToInteger() const { return int64_t(Divide(_units, One())); } // the nearest, halves to even
    double ToDouble() const { return double(_units) / 1e28; }

private:
    using Units = boost::multiprecision::int512_t; // of the last place
    explicit Decimal(Units units) : _units(std::move(units)) {}
    static const Units& One();
    static Units Divide(const Units& value, const Units& by);

    Units _units;
};
