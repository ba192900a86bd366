#pragma once

#include "data/maps/InteractionPlacement.h"
#include "data/maps/InteractionType.h"
#include "data/maps/TileType.h"
#include "data/modes/ModeType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// The name and the description of a kind of ground in the level editor.
struct TileInfoData {
    TileType Type = Column("tile_type");
    std::string NameKey = Column("name_key").In(Texts).Filled();
    std::string DescKey = Column("desc_key").In(Texts).Filled();

    std::string Name() const;
    std::string Desc() const;
};

// The categories of objects in the level editor's palette.
enum class ObjectCategory { None, Motion, Dangers, Treats, Blocks, Switches, Course };

struct InteractionInfoData {
    InteractionType Type = Column("interaction_type");
    ObjectCategory Category = Column("category").Default(ObjectCategory::None);  // None: not in the palette
    std::vector<ModeType> Modes = Column("modes");  // in which it is available; empty: all
    std::string NameKey = Column("name_key").In(Texts).Filled();
    std::string DescKey = Column("desc_key").In(Texts);
    std::string VideoPath = Column("video_path");            // shows what the object does
    int Width = Column("width"), Height = Column("height");  // in cells
    int SeenHeight = Column("seen_height").Default(0);       // only if it looks higher than Height
    InteractionAngleType AngleType = Column("angle_type").Default(InteractionAngleType::NONE);
    InteractionDragType DragType = Column("drag_type");
    InteractionTileType TileType = Column("tile_type");

    std::string Name() const;
    std::string Desc() const;
    bool IsIn(ModeType mode) const;
};

enum class SettingUnit { None, Seconds, Share };

// A setting that players can change in the level editor, for one kind of object.
struct ObjectSettingData {
    InteractionType Type = Column("interaction_type");
    // The field with the setting in the data that a map stores for the object. "Data.NpcLevel" is the field
    // NpcLevel of the nested record Data.
    std::string Member = Column("member");
    std::string NameKey = Column("name_key").In(Texts).Filled();
    // Only numbers have Min, Max and Step. Other settings are switches, choices or texts.
    float Min = Column("min").Default(0).Signed();
    float Max = Column("max").Default(0);
    float Step = Column("step").Default(0);
    float Start = Column("start").Default(0);
    std::string ChoicesName = Column("choices");  // of a list of choices, see ObjectSettings.cpp
    SettingUnit Unit = Column("unit").Default(SettingUnit::None);
};

namespace DataManager {
inline const Table<ObjectSettingData> ObjectSettingData{"ObjectSettingData"};
inline const Table<TileInfoData, &TileInfoData::Type> TileInfoData{"TileInfoData"};
inline const Table<InteractionInfoData, &InteractionInfoData::Type> InteractionInfoData{
    "InteractionInfoData"};
}  // namespace DataManager

}  // namespace Orvanta
