#pragma once

#include "data/maps/InteractionType.h"
#include "level/format/BlockSaves.h"
#include "level/format/Connections.h"
#include "level/format/InteractionSaves.h"
#include "level/format/UserLevelMetaData.h"

namespace Orvanta {

// The content of a map, whether official or built by a player.
struct UserLevelData {
    static constexpr int32_t CHUNK_SIZE_X = 25;
    static constexpr int32_t CHUNK_SIZE_Y = 20;

    UserLevelDataFlag FlagData = UserLevelDataFlag::None;
    std::string DocId;
    std::string Name;
    std::string CreatorId;
    std::string CreatorTag;
    std::string AuthorId, AuthorNickname;
    int32_t ThemeID = 0;
    Orvanta::ModeType ModeType = Orvanta::ModeType::Main;
    Orvanta::CameraMode CameraMode = Orvanta::CameraMode::Share;
    bool DeadZoneOn = true;

    std::vector<ChunkSave> ChunkSaves;
    std::vector<WireSave> WireSaves;
    std::vector<ClimbSave> ClimbSaves;
    std::vector<DecorationSave> DecorationSaves;

#define MAP_OBJECT(kind, number, saves, Save) std::vector<Save> saves;
#include "data/maps/MapObjects.inc"

    std::vector<RailConnection> RailConnections;
    std::vector<PathBlockerConnection> PathBlockerConnections;
    std::vector<TeleportAreaConnection> TeleportAreaConnections;
    std::vector<WaygateConnection> WaygateConnections;

    std::string Behind;  // what players see behind the map, see Scenery

    template <class Collector>
    void ReportMembers(Collector& collector) const {
        REPORT_MAP_MEMBERS(FlagData, DocId, Name, CreatorId, CreatorTag, AuthorId, AuthorNickname, ThemeID,
            ModeType, CameraMode, DeadZoneOn, ChunkSaves, WireSaves, ClimbSaves, DecorationSaves);
#define MAP_OBJECT(kind, number, saves, Save) REPORT_MAP_MEMBERS(saves);
#include "data/maps/MapObjects.inc"
        REPORT_MAP_MEMBERS(
            RailConnections, PathBlockerConnections, TeleportAreaConnections, WaygateConnections, Behind);
    }

    UserLevelMetaData GetMetaData() const;

    // Returns an estimate of how many assets the level needs.
    int32_t GetTotalAssetCount() const;
};

// Calls `action` for each kind of object in MapObjects.inc, with its type and with the map's list of these
// objects.
template <class Map, class Action>
void ForEachKind(Map& map, Action&& action) {
#define MAP_OBJECT(kind, number, saves, Save) action(InteractionType::kind, map.saves);
#include "data/maps/MapObjects.inc"
}

// ClassOf of these two types also instantiates ClassOf for all nested records. To save compile time, only
// UserLevelData.cpp does this.
extern template const MapRecords::RecordClass& MapRecords::ClassOf<UserLevelData>();
extern template const MapRecords::RecordClass& MapRecords::ClassOf<UserLevelMetaData>();

}  // namespace Orvanta
