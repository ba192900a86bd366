#pragma once

#include <cmath>
#include <cstdint>
#include <iterator>
#include <stdexcept>
#include <utility>

#include "core/Vector.h"

namespace Orvanta {

// Draws the same sequence from the same seed on every machine.
class Random {
public:
    Random();  // from a seed that nobody can guess
    explicit Random(uint64_t seed) : _state(seed) {}

    uint64_t Next();

    // From the first number up to below the second; the first if there is none.
    int Int(int from, int below);
    float Unit() { return float(Next() >> 40) * 0x1p-24f; }  // 0 up to below 1
    float Float(float from, float to);                       // both ends can come up
    bool Chance(float probability) { return Unit() < probability; }

    template <class List>
    auto& Pick(List& list) {
        if (std::empty(list)) throw std::out_of_range("nothing to pick from");
        return list[size_t(Int(0, int(std::size(list))))];
    }
    template <class List>
    void Shuffle(List& list) {
        for (int left = int(std::size(list)); left > 1; --left)
            std::swap(list[size_t(left - 1)], list[size_t(Int(0, left))]);
    }

    Vector2 InCircle(float radius = 1);
    Vector2 OnCircle(float radius = 1);

private:
    uint64_t _state;
};

// A peer's two: what decides the match, and what only decorates it. Kept apart, so that a seed repeats a match
// whether or not anybody watches: `RulesRandom() = Random(seed)`.
Random& RulesRandom();
Random& ShowRandom();

}  // namespace Orvanta
