#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Orvanta {

// The state of one object at the ticks where it changed, as far back as somebody may still ask.
class StateHistory {
public:
    // Ticks only grow. A state equal to the newest one takes no room.
    void Add(int tick, std::span<const uint32_t> words);
    // As it was at a tick; none if that is forgotten or lies before its first.
    const uint32_t* At(int tick) const;
    const uint32_t* Newest() const { return _versions.empty() ? nullptr : _versions.back().words.data(); }
    int NewestTick() const { return _versions.empty() ? 0 : _versions.back().tick; }
    // Nobody asks for what was before this tick any more.
    void ForgetBefore(int tick);

private:
    static constexpr size_t MostVersions = 64;
    struct Version {
        int tick;
        std::vector<uint32_t> words;
    };
    void DropOldest(size_t count);

    std::vector<Version> _versions;  // oldest first
    std::vector<uint32_t> _spare;
};

}  // namespace Orvanta
