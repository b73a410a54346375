/*
 * Turns the draws of one owned generator into numbers, vectors, picks and shuffles. All of them
 * end in its NextInt, NextDouble or NextBytes, so its rules for bounds apply here too, and each
 * draw moves the sequence for the next. Picks from an empty list throw before anything is drawn.
 */
#pragma once
#include "dice/gameRandom/IRNG.h"
#include <concepts>
#include <glm/glm.hpp>
#include <memory>
#include <stdexcept>
#include <utility>
#include <vector>

namespace Rizezed::Random {

// What a game draws from a generator: numbers, coin flips, directions, colours, picks from lists and shuffles.
class RNG {
public:
    RNG(); // draws from the engine's shared random source
    // Takes ownership. The generator must not be null, since draws use it without a check.
    explicit RNG(std::unique_ptr<IRNG> rng) : _rng(std::move(rng)) {}

    int Int() { return _rng->NextInt(); }
    int Int(int max) { return _rng->NextInt(max); }
    // Sorts the ends, so 5 and 2 draw like 2 and 5: 2, 3 or 4. Equal ends are passed on as they
    // are, and PCGRNG throws on them.
    int Int(int a, int b) { return _rng->NextInt(std::min(a, b), std::max(a, b)); }
    double Double() { return _rng->NextDouble(); }
    double Double(double max) { return Double() * max; }
    double Double(double a, double b) { return std::min(a, b) + Double() * (std::max(a, b) - std::min(a, b)); }
    uint8_t Byte() { return uint8_t(Int(0, 255)); } // 255 never comes
    std::vector<uint8_t> Bytes(int length = 1);
    void Bytes(std::span<uint8_t> data) { _rng->NextBytes(data); }
    // A chance of 0 never holds, since no draw is below 0. A chance of 1 fails only with a
    // generator that can reach 1.
    bool Bool(double chance = 0.5) { return Double() < chance; }
    float Float() { return float(Double()); }
    float Float(double max) { return float(Double(max)); }
    float Float(double a, double b) { return float(Double(a, b)); }
    int Sign() { return Bool() ? 1 : -1; }

    // A direction of length 1, or of a length up to a maximum or between two. The diagonals come more often.
    template <class... Magnitudes> glm::vec2 Vector2(Magnitudes... magnitudes) { return Vector<2>(magnitudes...); }
    template <class... Magnitudes> glm::vec3 Vector3(Magnitudes... magnitudes) { return Vector<3>(magnitudes...); }
    template <class... Magnitudes> glm::vec4 Vector4(Magnitudes... magnitudes) { return Vector<4>(magnitudes...); }

    glm::vec4 Color();
    glm::vec4 Color(float alpha);

    template <class List> typename List::value_type Element(const List& list)
    {
        CheckNotEmpty(list, "list must have at least 1 element");
        return list[Int(int(list.size()))];
    }
    // Chosen by weight; weights of 0 or less never win, unless all are.
    template <class List, class Weights>
        requires requires(const Weights& weights) { weights.size(); }
    // Draws a number between 0 and the sum of the positive weights, then walks their running total
    // until it reaches that number. With weights 1, 0 and 3, a draw of 0.5 picks the first element
    // and 2.5 the third.
    typename List::value_type WeightedElement(const List& elements, const Weights& weights)
    {
        CheckNotEmpty(elements, "elements must have at least 1 element");
        if (elements.size() != weights.size()) throw std::invalid_argument("elements count must equal weights count");
        float sum = 0;
        // Must leave out the same weights as the loop below, or the running total would not end at
        // this sum.
        for (float weight : weights) sum += std::max(weight, 0.0f);
        // Without a weight above 0 there is nothing to walk, so each element gets the same chance.
        if (sum == 0) return Element(elements);
        const float drawn = Float(sum);
        float total = 0;
        for (std::size_t i = 0; i < elements.size(); ++i) {
            // Without this, a draw of exactly 0 would pick a leading element of weight 0, as 0 <=
            // 0 holds.
            if (weights[i] <= 0) continue;
            total += weights[i];
            if (drawn <= total) return elements[i];
        }
        // Ordinary weights return above, because the total ends at the sum the draw was scaled to.
        // A NaN weight makes the sum NaN, every comparison fails, and the call ends here.
        throw std::runtime_error("An element should have been returned by now");
    }
    // Calls the selector once for each element, in list order, and leaves the pick to the overload
    // that takes weights.
    template <class List, std::invocable<const typename List::value_type&> WeightSelector>
    typename List::value_type WeightedElement(const List& list, WeightSelector weightSelector)
    {
        CheckNotEmpty(list, "list must have at least 1 element");
        std::vector<float> weights;
        for (const auto& element : list) weights.push_back(std::max(float(weightSelector(element)), 0.0f));
        return WeightedElement(list, weights);
    }
    // Fills the places from the back, each with one of the n elements not yet placed. Int(n) can
    // also give n - 1, so an element may stay where it is; without that, some orders could never
    // come. Lists of 0 or 1 elements take no draw.
    template <class List> void Shuffle(List& list)
    {
        for (int n = int(list.size()); n > 1; --n) {
            using std::swap;
            swap(list[n - 1], list[Int(n)]);
        }
    }

private:
    template <class List> static void CheckNotEmpty(const List& list, const char* message)
    {
        if (list.empty()) throw std::invalid_argument(message);
    }

    // Draws each component around 0, scales the whole to length 1 and then multiplies by Float of
    // the magnitudes. No magnitude keeps length 1 and saves that draw, one gives a length from 0
    // up to it, and two give a length between them.
    template <int N, class... Magnitudes> glm::vec<N, float> Vector(Magnitudes... magnitudes)
    {
        glm::vec<N, float> direction;
        for (int i = 0; i < N; ++i) direction[i] = Float() - 0.5f;
        const float length = glm::length(direction);
        // A vector of zeros has no direction and is returned as it is, since dividing by its
        // length would give NaN.
        if (length == 0) return direction;
        direction /= length;
        if constexpr (sizeof...(magnitudes) > 0) direction *= Float(magnitudes...);
        return direction;
    }

    std::unique_ptr<IRNG> _rng;
};

} // namespace Rizezed::Random
