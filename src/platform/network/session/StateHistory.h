#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Orvanta {

// The past states of one object. Only ticks at which the state changed are stored.
class StateHistory {
public:
    // Stores the state at a tick, unless it equals the newest stored state. Each call must have a later tick
    // than the previous one.
    void Add(int tick, std::span<const uint32_t> words);
    // Returns the state that the object had at a tick. Null if the object had no state yet, or if the state
    // isn't stored any more.
    const uint32_t* At(int tick) const;
    const uint32_t* Newest() const { return _versions.empty() ? nullptr : _versions.back().words.data(); }
    int NewestTick() const { return _versions.empty() ? 0 : _versions.back().tick; }
    // Removes states that aren't needed for this tick or later ones.
    void RemoveBefore(int tick);

private:
    static constexpr size_t MaxVersions = 64;
    struct Version {
        int tick;  // the first one at which the object had this state
        std::vector<uint32_t> words;
    };
    void RemoveOldest(size_t count);

    std::vector<Version> _versions;        // oldest first
    std::vector<uint32_t> _reusableWords;  // saves an allocation in Add
};

}  // namespace Orvanta
