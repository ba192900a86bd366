#pragma once

#include "core/Peer.h"
#include "match/MatchType.h"

namespace Orvanta {

// What is played in this session.
struct NetworkRoomInfo {
    Orvanta::MatchType MatchType = Orvanta::MatchType::HostJoin;
};

inline const PerPeer<NetworkRoomInfo> RoomInfo;

}  // namespace Orvanta
