#pragma once

#include "data/maps/SoloMapData.h"
#include "data/modes/ModeType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// The look of a level.
struct ThemeData {
    int ID = Column("id");  // stored in maps
    std::string Name = Column("name");
    std::string ThemeDataPath = Column("theme_data_path");
};

// An official map for races with several runners.
struct MapData {
    int ID = Column("id");
    Orvanta::ModeType ModeType = Column("mode");
    std::string MapCreatorId = Column("map_creator_id");
    std::string MapName = Column("map_name");
    StageDifficulty Difficulty = Column("difficulty");
};

namespace DataManager {
inline const Table<ThemeData, &ThemeData::ID> ThemeData{"ThemeData"};
inline const Table<MapData, &MapData::ID> Maps{"Maps"};
}  // namespace DataManager

}  // namespace Orvanta
