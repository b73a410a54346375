/*
 * Compares two territories by unit count, in a rising or a falling direction fixed when the
 * comparer is made.
 */
#pragma once
#include "match/board/Territory.h"

// Orders territories by their units, for any sort: std::ranges::sort(countries, CountryUnitComparer::Descending).
class CountryUnitComparer {
public:
    static const CountryUnitComparer Ascending, Descending; // Descending puts the most units first

    const bool isDescending;

    int Compare(const Territory* x, const Territory* y) const;
    bool operator()(const Territory* x, const Territory* y) const { return Compare(x, y) < 0; }

private:
    constexpr explicit CountryUnitComparer(bool descending) : isDescending(descending) {}
};

inline constexpr CountryUnitComparer CountryUnitComparer::Ascending{false}, CountryUnitComparer::Descending{true};

inline int CountryUnitComparer::Compare(const Territory* x, const Territory* y) const
{
    // A null on either side ties, so Units() is read only from two real territories.
    if (x == y || !x || !y) return 0;
    // With 3 units in x and 5 in y, Descending gives 2, so x does not come first.
    return isDescending ? y->Units() - x->Units() : x->Units() - y->Units();
}
