#pragma once

#include "data/tables/Table.h"
#include "level/InteractionPlacement.h"
#include "level/InteractionType.h"
#include "level/TileType.h"

namespace Orvanta {

// What the level editor calls the things that one can build with.
struct TileInfoData {
    TileType Type = Column("tile_type");
    std::string NameKey = Column("name_key").In(Texts).Filled();

    std::string Name() const;
};

struct InteractionInfoData {
    InteractionType Type = Column("interaction_type");
    std::string NameKey = Column("name_key").In(Texts).Filled();
    std::string DescKey = Column("desc_key").In(Texts);
    std::string VideoPath = Column("video_path");            // shows what it does
    int Width = Column("width"), Height = Column("height");  // in cells
    InteractionAngleType AngleType = Column("angle_type").Default(InteractionAngleType::NONE);
    InteractionDragType DragType = Column("drag_type");
    InteractionTileType TileType = Column("tile_type");

    std::string Name() const;
    std::string Desc() const;
};

namespace DataManager {
inline const Table<TileInfoData, &TileInfoData::Type> TileInfoData{"TileInfoData"};
inline const Table<InteractionInfoData, &InteractionInfoData::Type> InteractionInfoData{
    "InteractionInfoData"};
}  // namespace DataManager

}  // namespace Orvanta
