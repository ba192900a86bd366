#pragma once

#include <cmath>
#include <cstdint>
#include <iterator>
#include <stdexcept>
#include <utility>

#include "core/Vector.h"

namespace Orvanta {

// A random number generator whose sequence depends only on its seed, on every machine.
class Random {
public:
    Random();  // with a seed from the system
    explicit Random(uint64_t seed) : _state(seed) {}

    uint64_t Next();

    // Returns an integer from `from` to below `below`, or `from` if `below` isn't larger.
    int Int(int from, int below);
    float Unit() { return float(Next() >> 40) * 0x1p-24f; }  // from 0 to below 1
    float Float(float from, float to);                       // may return either end
    bool Chance(float probability) { return Unit() < probability; }

    // Returns a random element.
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
    Vector2 OnCircle(float radius = 1);  // a point of the circle's edge

private:
    uint64_t _state;
};

// The random number generators of a game instance. RulesRandom is for everything that can change the course
// of a match, LocalRandom for the rest, such as effects. So a match with the same seed is the same with and
// without a window. To set the seed of a match:
//
//     RulesRandom() = Random(seed);
Random& RulesRandom();
Random& LocalRandom();

}  // namespace Orvanta
