/*
 * Makes one to five random edits to a packet in place, with all choices drawn from the caller's
 * generator.
 */
#pragma once

#include <cstdint>
#include <iterator>
#include <random>
#include <vector>

namespace Orvanta {

// Changes, removes or inserts some bytes of a packet at random.
inline void CorruptPacket(std::vector<uint8_t>& bytes, std::mt19937& random) {
    const auto randomBelow = [&](size_t limit) { return random() % limit; };
    constexpr uint8_t Extremes[] = {0, 1, 0x7F, 0x80, 0xFF};
    // A cut at the first byte empties the packet, which ends the loop because no byte is left to
    // pick.
    for (size_t changes = 1 + randomBelow(5); changes > 0 && !bytes.empty(); --changes) {
        // Picked anew each time, since erasing and inserting invalidate iterators.
        const auto byte = bytes.begin() + randomBelow(bytes.size());
        switch (randomBelow(5)) {
            case 0:
                *byte = uint8_t(random());
                break;
            case 1:
                *byte ^= 1 << randomBelow(8);
                break;
            case 2:
                *byte = Extremes[randomBelow(std::size(Extremes))];
                break;
            case 3:
                bytes.erase(byte, bytes.end());
                break;
            case 4:
                bytes.insert(byte, 1 + randomBelow(12), uint8_t(random()));
                break;
        }
    }
}

}  // namespace Orvanta
