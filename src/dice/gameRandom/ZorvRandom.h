#pragma once
#include <cstdint>
#include <utility>

// The random choices of the game outside battles: one generator, seeded once from the cryptographic source or by the
// seed option. For the main thread only.
class ZorvRandom {
public:
    static void Init(); // starts again with a new seed
    static uint64_t GenerateSeed();

    static float GetFloat();             // 0 to 1, 1 included
    static int GetInt(int max);          // 0 to below max, which must be positive
    static int GetInt(int min, int max); // min to below max, which must be larger
    static int GetDiceRoll();            // 0 to 5

    // An empty list gives the empty value.
    template <class List> static typename List::value_type GetElement(const List& list)
    {
        if (list.empty()) return {};
        return list[GetInt(int(list.size()))];
    }

    template <class List> static void Shuffle(List& list)
    {
        for (int n = int(list.size()); n > 1; --n) {
            using std::swap;
            swap(list[n - 1], list[GetInt(n)]);
        }
    }
};
