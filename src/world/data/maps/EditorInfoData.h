#pragma once

#include "data/maps/InteractionPlacement.h"
#include "data/maps/InteractionType.h"
#include "data/maps/TileType.h"
#include "data/modes/ModeType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// What the level editor calls the things that one can build with.
struct TileInfoData {
    TileType Type = Column("tile_type");
    std::string NameKey = Column("name_key").In(Texts).Filled();
    std::string DescKey = Column("desc_key").In(Texts).Filled();

    std::string Name() const;
    std::string Desc() const;
};

// Where players find an object.
enum class ObjectCategory { None, Motion, Dangers, Treats, Blocks, Switches, Course };

struct InteractionInfoData {
    InteractionType Type = Column("interaction_type");
    ObjectCategory Category = Column("category").Default(ObjectCategory::None);  // none can't be chosen there
    std::vector<ModeType> Modes = Column("modes");  // that know it; all if it is empty
    std::string NameKey = Column("name_key").In(Texts).Filled();
    std::string DescKey = Column("desc_key").In(Texts);
    std::string VideoPath = Column("video_path");            // shows what it does
    int Width = Column("width"), Height = Column("height");  // in cells
    int SeenHeight = Column("seen_height").Default(0);       // where it is higher than that
    InteractionAngleType AngleType = Column("angle_type").Default(InteractionAngleType::NONE);
    InteractionDragType DragType = Column("drag_type");
    InteractionTileType TileType = Column("tile_type");

    std::string Name() const;
    std::string Desc() const;
    bool IsIn(ModeType mode) const;
};

enum class SettingUnit { None, Seconds, Share };

// A setting of a kind of object that players can change in the level editor.
struct ObjectSettingData {
    InteractionType Type = Column("interaction_type");
    std::string Member = Column("member");  // of its record; "Data.NpcLevel" is in a record of that
    std::string NameKey = Column("name_key").In(Texts).Filled();
    // Of numbers; where these are all empty, it is on or off, a choice or a text.
    float Min = Column("min").Default(0).Signed();
    float Max = Column("max").Default(0);
    float Step = Column("step").Default(0);
    float Start = Column("start").Default(0);
    std::string Choices = Column("choices");  // a table whose rows one can choose from
    SettingUnit Unit = Column("unit").Default(SettingUnit::None);
};

namespace DataManager {
inline const Table<ObjectSettingData> ObjectSettingData{"ObjectSettingData"};
inline const Table<TileInfoData, &TileInfoData::Type> TileInfoData{"TileInfoData"};
inline const Table<InteractionInfoData, &InteractionInfoData::Type> InteractionInfoData{
    "InteractionInfoData"};
}  // namespace DataManager

}  // namespace Orvanta
