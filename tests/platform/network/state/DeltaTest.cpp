/*
 * Checks the encoding of a state, an array of words, as its difference from an earlier one. Random
 * states are written and read back, typical changes and a simulated race must stay within byte
 * limits, and damaged or unfitting data must be refused. Reading starts from the same earlier
 * state that the writer compared with, because a delta holds only the changes.
 */
#include "network/state/Delta.h"

#include <gtest/gtest.h>

#include <deque>
#include <random>

#include "support/SimulatedRace.h"

namespace Orvanta {
namespace {

using Words = std::vector<uint32_t>;

ByteWriter MakeDelta(const Words& before, const Words& now) {
    ByteWriter bytes;
    WriteDelta(bytes, before, now);
    return bytes;
}

// Takes the words by value, so the caller's earlier state stays as it was. Leftover bytes count as
// an error, since they would be taken for the data that follows a delta.
Words ApplyDelta(Words words, std::span<const uint8_t> delta) {
    ByteReader bytes(delta);
    ReadDelta(bytes, words);
    EXPECT_EQ(bytes.Remaining(), 0u);
    return words;
}

TEST(Delta, TurnsAnyStateIntoAnyOther) {
    std::mt19937 random(1);
    for (int round = 0; round < 20'000; ++round) {
        Words before(random() % 100);
        // The random shift yields small numbers as well as large ones.
        for (uint32_t& word : before) word = random() >> random() % 32;
        Words now = before;
        // From 1, where each word is picked for a change, to 40, where few are.
        const uint32_t oneIn = 1 + random() % 40;
        for (uint32_t& word : now)
            if (random() % oneIn == 0) word = random() % 4 ? word + (random() >> random() % 32) : 0;
        ASSERT_EQ(ApplyDelta(before, MakeDelta(before, now).Bytes()), now) << "round " << round;
    }
}

TEST(Delta, TakesFewBytesForSmallChanges) {
    const auto milli = [](float value) { return uint32_t(Milli(value).Count); };
    // Keeps the float's bits. Those of 0.5 and 0.6 differ in many places, hence the higher limit
    // of 7 bytes.
    const auto raw = [](float value) { return std::bit_cast<uint32_t>(value); };
    const struct {
        const char* change;
        size_t firstWord;
        Words before, now;
        size_t maxBytes;
    } cases[] = {
        {"nothing", 0, {}, {}, 1},
        {"a flag", 5, {0}, {1}, 2},
        {"a runner's step", 0, {milli(812.4f), milli(3)}, {milli(812.9f), milli(3.1f)}, 4},
        {"a timer set to a new tick", 20, {7000}, {7300}, 4},
        {"a timer stopped", 20, {7000}, {0}, 3},
        {"a raw float", 150, {raw(0.5f)}, {raw(0.6f)}, 7},
        {"a name of four letters", 90, {0, 0, 0, 0, 0}, {4, 'M', 'i', 'n', 'a'}, 10},
    };
    for (const auto& c : cases) {
        Words before(200), now(200);
        std::copy(c.before.begin(), c.before.end(), before.begin() + c.firstWord);
        std::copy(c.now.begin(), c.now.end(), now.begin() + c.firstWord);
        EXPECT_LE(MakeDelta(before, now).Size(), c.maxBytes) << c.change;
    }
}

TEST(Delta, TakesLessThan15KilobytesASecondForARace) {
    SimulatedRace race;
    std::deque<std::vector<Words>> unconfirmedStates;
    const int seconds = 20;
    size_t bytes = 0;
    // Two ticks for each state make 30 states from 60 ticks a second.
    for (int state = 0; state < 30 * seconds; ++state) {
        race.Tick();
        race.Tick();
        unconfirmedStates.push_back(race.Objects);
        // With five states queued, the front is four older than the newest: state 4 is written
        // against state 0.
        if (unconfirmedStates.size() < 5) continue;  // clients confirm a state four states later
        bytes += race.Write(unconfirmedStates.front()).Size();
        unconfirmedStates.pop_front();
    }
    RecordProperty("BytesPerSecond", int(bytes / seconds));
    EXPECT_LT(bytes / seconds, 15'000u);
}

TEST(Delta, RejectsDataThatExceedsTheState) {
    Words before(40), changed(40);
    // Only the last word differs, so the delta has to reach beyond the 20 words of the shorter
    // state.
    changed[39] = 1;
    const ByteWriter delta = MakeDelta(before, changed);
    Words shorter(20);
    ByteReader tooLong(delta.Bytes());
    EXPECT_THROW(ReadDelta(tooLong, shorter), MalformedPacket);
    ByteReader tooShort(delta.Bytes().first(1));
    EXPECT_THROW(ReadDelta(tooShort, before), MalformedPacket);
}

}  // namespace
}  // namespace Orvanta
