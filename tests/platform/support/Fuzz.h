#pragma once

#include <gtest/gtest.h>

#include <span>

#include "network/Bytes.h"
#include "support/CorruptPacket.h"
#include "support/FuzzTime.h"

namespace Orvanta {

// Calls `read` with random bytes and with damaged copies of the samples. It may throw MalformedPacket; any
// other exception fails the test. The random seed is fixed, so that errors can be reproduced.
template <class Reader>
void Fuzz(const std::vector<std::vector<uint8_t>>& samples, Reader read) {
    const FuzzTime time;
    std::mt19937 random(11);
    for (int round = 0; round % 64 || !time.IsOver(); ++round) {
        std::vector<uint8_t> bytes = samples[random() % samples.size()];
        if (random() % 4 == 0) bytes.assign(random() % 64, 0);
        if (random() % 6) CorruptPacket(bytes, random);
        try {
            read(std::span<const uint8_t>(bytes));
        } catch (const MalformedPacket&) {
        } catch (const std::exception& error) {
            FAIL() << "round " << round << ": " << error.what();
        }
    }
}

}  // namespace Orvanta
