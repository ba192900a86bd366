/*
 * Defines the records that describe the ground, objects and spawn points of an older-format level
 * as plain data. GridObjectSave holds what the records of placed things share: a style, an id, a
 * template and a cell. Interactive objects add a type and a rotation through InteractionSave, and
 * the classes derived from it add the settings of one kind of object. A record's field list starts
 * with the fields of its base, so a new field must be named in the macro as well as declared.
 * Components receive the records through IFromGridObjectSave.
 */
#pragma once

#include <map>
#include <memory>

#include "core/Quaternion.h"
#include "data/maps/TileType.h"
#include "level/format/BlockSaves.h"
#include "level/format/InteractionSaves.h"
#include "level/theme/UserThemeData.h"

// The records of an older level format, in which each object names its template. Levels in this format can
// have objects that maps can't have.

// Like TEMPLATE_FIELDS, for a record that also has the fields of its base class.
#define FIELDS_AFTER(Base, ...)                 \
    template <class FieldList>                  \
    void AddTemplateFieldsTo(FieldList& list) { \
        Base::AddTemplateFieldsTo(list);        \
        list.Add(#__VA_ARGS__, __VA_ARGS__);    \
    }

namespace Orvanta::Older {

// InstantBoost is 0 and MAX, which follows InteractionRail, is 29, the number of real types. A
// name inserted in the middle would shift the values of the names after it.
enum class OldInteractionType {
    NONE = -1,
    InstantBoost,
    Box,
    ItemBox,
    TimingBoostArea,
    TimingBoostBlock,
    BuffBoost,
    DeadArea,
    TimingDrop,
    TimingDropWire,
    TouchDrop,
    TouchDropWire,
    SpringBlock,
    PathBlocker,
    Switch,
    Crown,
    MovingPlatform,
    BoostArea,
    ProjectileShooter,
    WirePoint,
    GoalArea,
    TeleportArea,
    SmallBoostPad,
    Button,
    BlinkingBlock,
    Windmill,
    TriggerArea,
    ConveyorBelt,
    JumpSpring,
    InteractionRail,
    MAX
};
enum class LevelDirection { Left, Right };
enum class WirePointDirection { Left, Right };
using JumpDirection = ClimbDirection;

struct GridObjectSave {
    // Makes the records polymorphic, so code that holds a button as an InteractionSave can still
    // find out its class with dynamic_cast.
    virtual ~GridObjectSave() = default;
    int32_t StyleID = 0, ID = 0;
    TemplateReference Reference;
    Vector2Int Grid;
    TEMPLATE_FIELDS(StyleID, ID, Reference, Grid)
};

// --- interactive objects

struct InteractionSave : GridObjectSave {
    // Derived records inherit this default: a ButtonSave made in code says InstantBoost until Type
    // is set.
    OldInteractionType Type = OldInteractionType::InstantBoost;
    Quaternion Rot;
    FIELDS_AFTER(GridObjectSave, Type, Rot)
};
struct ButtonSave : InteractionSave {
    int32_t GroupID = 1;
    float Duration = 2;
    FIELDS_AFTER(InteractionSave, GroupID, Duration)
};
// Has no fields of its own, but as a separate class it selects its own IFromGridObjectSave.
struct GoalAreaSave : InteractionSave {};
struct InteractionRailSave : InteractionSave {
    Vector2Int TargetGrid;
    FIELDS_AFTER(InteractionSave, TargetGrid)
};
struct BlockerConnectionInfo {
    int32_t GroupID = 1;
    TEMPLATE_FIELDS(GroupID)
};
struct PathBlockerSave : InteractionSave {
    std::vector<BlockerConnectionInfo> ConnectionInfos;
    TemplateReference LineReference;
    FIELDS_AFTER(InteractionSave, ConnectionInfos, LineReference)
    bool HasGroupID(int32_t groupID) const;
};
struct TouchDropBlockSave : InteractionSave {
    float Duration = 1.5f;
    FIELDS_AFTER(InteractionSave, Duration)
};
struct WirePointSave : InteractionSave {
    WirePointDirection Direction = WirePointDirection::Left;
    FIELDS_AFTER(InteractionSave, Direction)
};

// --- ground, and where runners start

struct JumpSave : GridObjectSave {
    JumpDirection Direction = JumpDirection::Left;
    FIELDS_AFTER(GridObjectSave, Direction)
};
struct OldTileSave : GridObjectSave {
    TileType Type = TileType::Block;
    LevelDirection Direction = LevelDirection::Left;
    FIELDS_AFTER(GridObjectSave, Type, Direction)
};
struct SpawnPointSave : GridObjectSave {
    std::vector<Vector3> ChildPoints;
    Orvanta::SpawnPointDirection SpawnPointDirection = Orvanta::SpawnPointDirection::Right;
    bool IsStartingPoint = false;
    FIELDS_AFTER(GridObjectSave, ChildPoints, SpawnPointDirection, IsStartingPoint)
};
struct TileBlockSave : GridObjectSave {
    TileBlockType Type = TileBlockType::Block;
    FIELDS_AFTER(GridObjectSave, Type)
};
struct TileChunkSave {
    Vector2Int ChunkGrid;
    std::vector<TileBlockSave> TileBlockSaves;
    TEMPLATE_FIELDS(ChunkGrid, TileBlockSaves)
};
struct WireSave : GridObjectSave {};
struct DecorationSave : GridObjectSave {
    float Angle = 0;
    FIELDS_AFTER(GridObjectSave, Angle)
};

// The interface of components that are set up with a record of the class Save before their first frame.
template <class Save>
class IFromGridObjectSave {
public:
    virtual ~IFromGridObjectSave() = default;
    // Each Save gives an unrelated interface: a component that implements it for InteractionSave
    // doesn't thereby implement it for ButtonSave.
    virtual void SetData(const Save& save) = 0;
};

}  // namespace Orvanta::Older
