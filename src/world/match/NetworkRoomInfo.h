#pragma once

#include "data/modes/MatchType.h"
#include "data/modes/ModeType.h"
#include "level/format/UserLevelMetaData.h"
#include "network/NetworkText.h"
#include "network/NetworkValue.h"

namespace Orvanta {

// What is played in a session, where and as what.
struct NetworkRoomInfo {
    NetworkText<32> MatchmakeId;  // empty unless the matchmaker formed the room
    NetworkText<4> Region;
    NetworkText<32> RoomName;
    NetworkText<128> MapDocId;
    NetworkText<32> MapCreatorId;
    NetworkText<32> MapCreatorTag;  // how the creator is shown
    NetworkText<32> MapName;        // the name of its file
    Orvanta::MatchType MatchType = Orvanta::MatchType::HostJoin;
    float MatchTimeLimit = 0;  // seconds for a time attack; 0: the usual ones
    ModeType Mode = ModeType::Main;
    NetworkBool IsRandomMap;  // the next one is offered afterwards
    NetworkBool PreferCdn;

    // The game's own maps are on every device.
    bool IsOfficial() const { return MapCreatorId == OfficialCreatorId; }
};

}  // namespace Orvanta
