#include "core/Random.h"

#include <random>

#include "core/GameInstance.h"

namespace Orvanta {

namespace {

PerGameInstance<Random> rulesRandom, localRandom;

// Computes with doubles, because a double holds the product of two floats exactly. So every machine gets the
// same result, even if it multiplies and adds in one step.
double LengthSquared(Vector2 v) {
    return double(v.x) * v.x + double(v.y) * v.y;
}

}  // namespace

Random& RulesRandom() {
    return *rulesRandom;
}
Random& LocalRandom() {
    return *localRandom;
}

Random::Random() {
    std::random_device device;
    _state = uint64_t(device()) << 32 | device();
}

// The SplitMix64 algorithm. Don't change it: a match that is repeated from its seed needs the same sequence
// of numbers.
uint64_t Random::Next() {
    uint64_t mixed = _state += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return mixed ^ mixed >> 31;
}

int Random::Int(int from, int below) {
    if (below <= from) return from;
    const uint64_t count = uint64_t(int64_t(below) - from);
    const uint64_t random32Bits = Next() >> 32;
    return int(from + int64_t(random32Bits * count >> 32));
}

float Random::Float(float from, float to) {
    return float(from + (double(to) - from) * Unit());
}

Vector2 Random::InCircle(float radius) {
    for (;;) {  // until a random point of the square around the circle is also in the circle
        const Vector2 point{Float(-1, 1), Float(-1, 1)};
        if (LengthSquared(point) <= 1) return point * radius;
    }
}

Vector2 Random::OnCircle(float radius) {
    for (;;) {
        const Vector2 point = InCircle();
        const double length = std::sqrt(LengthSquared(point));
        const bool hasExactDirection = length > 0.01;
        if (hasExactDirection) return {float(point.x / length * radius), float(point.y / length * radius)};
    }
}

}  // namespace Orvanta
