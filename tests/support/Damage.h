/*
 * Applies one to five random edits in place, so the vector can shrink, grow or end up empty; the
 * caller's generator makes all choices.
 */
#pragma once

#include <cstdint>
#include <iterator>
#include <random>
#include <vector>

namespace Orvanta {

// Damages a packet at random: changes, removes or inserts some bytes.
inline void Damage(std::vector<uint8_t>& bytes, std::mt19937& random) {
    const auto below = [&](size_t limit) { return random() % limit; };
    constexpr uint8_t Extremes[] = {0, 1, 0x7F, 0x80, 0xFF};
    // Without the check for an empty packet, below(0) would divide by zero after a cut at index 0.
    for (size_t damage = 1 + below(5); damage > 0 && !bytes.empty(); --damage) {
        const auto at = bytes.begin() + below(bytes.size());
        switch (below(5)) {
            case 0:
                *at = uint8_t(random());
                break;
            case 1:
                *at ^= 1 << below(8);
                break;
            case 2:
                *at = Extremes[below(std::size(Extremes))];
                break;
            case 3:
                // Cuts off this byte and all that follow.
                bytes.erase(at, bytes.end());
                break;
            case 4:
                bytes.insert(at, 1 + below(12), uint8_t(random()));
                break;
        }
    }
}

}  // namespace Orvanta
