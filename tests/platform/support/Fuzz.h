#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <random>
#include <span>
#include <vector>

#include "network/Bytes.h"

namespace Orvanta {

// Throws random bytes and damaged copies of the samples at a reader. It may refuse them as malformed; any
// other error fails the test, and the sanitizers see the rest. Takes a moment, or FUZZ_SECONDS; the bytes are
// the same in every run, so what was found once is found again.
template <class Reader>
void Fuzz(const std::vector<std::vector<uint8_t>>& samples, Reader read) {
    const char* seconds = std::getenv("FUZZ_SECONDS");
    const auto end =
        std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds ? std::atof(seconds) : 0.3);
    std::mt19937 random(11);
    const auto below = [&](size_t limit) { return limit ? random() % limit : 0; };
    constexpr uint8_t Extremes[] = {0, 1, 0x7F, 0x80, 0xFF};

    for (int round = 0; round % 64 || std::chrono::steady_clock::now() < end; ++round) {
        std::vector<uint8_t> bytes = samples[below(samples.size())];
        if (below(4) == 0) bytes.assign(below(64), 0);
        for (size_t damage = below(6); damage > 0 && !bytes.empty(); --damage) {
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
                    bytes.erase(at, bytes.end());
                    break;
                case 4:
                    bytes.insert(at, 1 + below(12), uint8_t(random()));
                    break;
            }
        }
        try {
            read(std::span<const uint8_t>(bytes));
        } catch (const MalformedPacket&) {
        } catch (const std::exception& error) {
            FAIL() << "round " << round << ": " << error.what();
        }
    }
}

}  // namespace Orvanta
