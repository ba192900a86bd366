#pragma once

#include "data/modes/MatchType.h"
#include "data/modes/ModeType.h"
#include "level/format/UserLevelMetaData.h"
#include "network/NetworkText.h"
#include "network/NetworkValue.h"

namespace Orvanta {

// Describes the match of a session: its map, its rules and how it was started.
struct NetworkRoomInfo {
    NetworkText<32> MatchmakeId;  // empty unless the matchmaker created the room
    NetworkText<4> Region;
    NetworkText<32> RoomName;
    NetworkText<128> MapDocId;
    NetworkText<32> MapCreatorId;
    NetworkText<32> MapCreatorTag;  // the creator's name, as players see it
    NetworkText<32> MapName;        // the name of the map's file, without extension
    Orvanta::MatchType MatchType = Orvanta::MatchType::HostJoin;
    float MatchTimeLimit = 0;  // of a time attack, in seconds; 0 means the default
    ModeType Mode = ModeType::Main;
    NetworkBool IsRandomMap;  // the result screen offers another random map
    NetworkBool PreferCdn;

    // Returns true for the maps that ship with the game. They are never downloaded.
    bool IsOfficial() const { return MapCreatorId == OfficialCreatorId; }
};

}  // namespace Orvanta
