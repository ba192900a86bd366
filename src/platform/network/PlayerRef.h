#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <string>

namespace Orvanta {

// Identifies a participant of a session: a player, a bot or an NPC. All participants share one range of ids,
// which begins with 0.
struct PlayerRef {
    int32_t Raw = 0;  // the id + 1, or 0 for no participant

    static constexpr PlayerRef FromId(int id) { return {id + 1}; }
    constexpr int Id() const { return Raw - 1; }
    constexpr bool IsNone() const { return Raw == 0; }
    explicit constexpr operator bool() const { return Raw != 0; }
    friend constexpr auto operator<=>(PlayerRef, PlayerRef) = default;
};

inline std::string ToText(PlayerRef player) {
    return player ? "[Player:" + std::to_string(player.Id()) + "]" : "[Player:None]";
}

// Identifies a networked object. The id is the same on every peer of the session.
struct NetworkId {
    uint32_t Raw = 0;  // 0 for no object

    explicit constexpr operator bool() const { return Raw != 0; }
    friend constexpr auto operator<=>(NetworkId, NetworkId) = default;
};

}  // namespace Orvanta

template <>
struct std::hash<Orvanta::PlayerRef> {
    size_t operator()(Orvanta::PlayerRef player) const noexcept { return size_t(player.Raw); }
};
template <>
struct std::hash<Orvanta::NetworkId> {
    size_t operator()(Orvanta::NetworkId id) const noexcept { return id.Raw; }
};
