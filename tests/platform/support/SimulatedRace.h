/*
 * Produces a repeatable stream of changing object states, as raw 32-bit words, and encodes the
 * difference between two of them. A caller copies Objects, calls Tick once or more, and passes the
 * copy to Write. Objects 0 to 3 are the runners' bodies, 4 to 7 their players, and 8 to 203 the
 * small ones, from which Tick picks platforms, creatures and boxes by fixed index. The random
 * generator has a fixed seed and is shared by all steps, so adding or reordering a random call
 * changes everything that follows.
 */
#pragma once

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>
#include <random>
#include <vector>

#include "network/Milli.h"
#include "network/state/Delta.h"

namespace Orvanta {

// Simulates the replicated state of a race: 4 runners, their 4 players and 196 other objects. Runners run,
// jump, turn and get effects; 12 platforms and 6 creatures move, and now and then a box is hit.
class SimulatedRace {
public:
    std::vector<std::vector<uint32_t>> Objects;

    SimulatedRace() {
        for (int i = 0; i < Runners; ++i) Objects.emplace_back(220);
        for (int i = 0; i < Runners; ++i) Objects.emplace_back(260);
        for (int i = 0; i < 196; ++i) Objects.emplace_back(12);
        // Runs 240 ticks, or four seconds, so that the first state a caller sees is that of a race
        // under way and not mostly zeros.
        for (int i = 0; i < 4 * 60; ++i) Tick();
    }

    void Tick() {
        ++_tick;
        for (int i = 0; i < Runners; ++i) Run(_runners[i], Objects[i], Objects[Runners + i]);
        for (int i = 0; i < 12; ++i) {
            // Takes every third object from 20 to 53, so that changed objects are spread out and
            // the index gaps in Write differ.
            auto& platform = Objects[20 + i * 3];
            Put(platform, 0, {i * 20 + 4 * std::sin(_tick / 60.f + i), 5, 0});
        }
        for (int i = 0; i < 6; ++i) {
            auto& creature = Objects[100 + i];
            // The integer division flips the direction every 120 ticks, and neighbouring creatures
            // move in opposite directions.
            const float speed = (_tick / 120 + i) % 2 ? 2.f : -2.f;
            Put(creature, 0, {i * 30 + speed * (_tick % 120) / 60.f, 1, 0});
            Put(creature, 3, {speed, 0, 0});
        }
        if (Chance(0.02f)) {
            // Picks one of the objects 120 to 199, clear of the platforms and creatures.
            auto& box = Objects[120 + _random() % 80];
            box[6] ^= 1;
            box[7] = _tick + 180;
        }
    }

    // Writes the difference to the state `before`: the index and the delta of each changed object.
    ByteWriter Write(const std::vector<std::vector<uint32_t>>& before) const {
        // The state `before` must have the same number of objects with the same sizes. Indices are
        // written as distances from the previous changed object: changes in 0, 3 and 20 give 0, 3
        // and 17, which keeps the varints short.
        ByteWriter bytes;
        size_t previousIndex = 0;
        for (size_t i = 0; i < Objects.size(); ++i) {
            if (Objects[i] == before[i]) continue;
            bytes.WriteVarint(i - previousIndex);
            WriteDelta(bytes, before[i], Objects[i]);
            previousIndex = i;
        }
        return bytes;
    }

private:
    static constexpr int Runners = 4;

    struct Runner {
        Vector3 position, velocity{9, 0, 0};
        double secondsAlive = 0;
    };

    // The generator returns 32 random bits, so the probability is scaled by 2^32: 0.02 is true for
    // values below about 85.9 million.
    bool Chance(float probability) { return _random() < probability * 4294967296.0; }
    static void Put(std::vector<uint32_t>& words, size_t offset, Vector3 vector) {
        for (const float part : {vector.x, vector.y, vector.z}) words[offset++] = uint32_t(Milli(part).Count);
    }
    // Takes two words, the lower half first, so the next free offset is two further on.
    static void Put(std::vector<uint32_t>& words, size_t offset, double value) {
        const auto bits = std::bit_cast<uint64_t>(value);
        words[offset] = uint32_t(bits);
        words[offset + 1] = uint32_t(bits >> 32);
    }

    void Run(Runner& runner, std::vector<uint32_t>& body, std::vector<uint32_t>& player) {
        runner.velocity.x += std::uniform_real_distribution(-0.2f, 0.2f)(_random);
        // This word is both output and the simulation's own state. It begins as 0, so a new runner
        // falls and lands in its first tick.
        uint32_t& grounded = body[10];
        if (grounded && Chance(0.03f)) {
            grounded = 0;
            runner.velocity.y = 11;
            body[20] = _tick;
            body[11] = 4;
        }
        // Also runs in the tick of the jump itself. A start at 11 that loses a third per tick
        // brings the runner down after about 66 ticks.
        if (!grounded) {
            runner.velocity.y -= 20 / 60.f;
            // Tests the next height before moving, so that the runner never gets below 0.
            if (runner.position.y + runner.velocity.y / 60 < 0) {
                grounded = 1;
                runner.velocity.y = runner.position.y = 0;
                body[11] = 3;
            }
        }
        if (Chance(0.005f)) runner.velocity.x = -runner.velocity.x;
        runner.position += runner.velocity / 60;

        Put(body, 0, runner.position);
        Put(body, 3, {0, runner.velocity.x > 0 ? 90.f : 270.f, 0});
        Put(body, 6, runner.velocity);
        // Rises by 0.2 a tick, stays at 100 from tick 500 to 899 of each 900, then starts again at
        // 0.
        body[12] = uint32_t(Milli(std::min(100.f, float(_tick % 900) / 5)).Count);  // a gauge that fills up
        body[40] = std::bit_cast<uint32_t>(std::abs(runner.velocity.x) / 10);  // the speed of the animator
        if (Chance(0.01f)) {  // an effect begins or ends: id, owner, target, skill
            // There are four slots of five words, at 60, 65, 70 and 75. A first word other than 0
            // marks a slot as taken, so hitting it again clears it.
            const size_t slot = 60 + _random() % 4 * 5;
            const bool begins = body[slot] == 0;
            const uint32_t effect[] = {40012, 17, 18, 30011, 40012};
            for (int i = 0; i < 5; ++i) body[slot + i] = begins ? effect[i] : 0;
        }

        Put(player, 0, runner.secondsAlive += 1 / 60.0);
        if (_tick % 30 == 0) Put(player, 2, double(40 + _random() % 20));  // the round trip in ms
    }

    std::mt19937 _random{7};
    uint32_t _tick = 0;
    Runner _runners[Runners];
};

}  // namespace Orvanta
