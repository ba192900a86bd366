#include "level/editor/BlockPlacement.h"

#include <cstdlib>

#include "data/constants/GameConfigData.h"
#include "data/maps/EditorInfoData.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/ObjectPlacement.h"

namespace Orvanta {

namespace {

// ------------------------------------------------------------------------------------------- shapes

bool IsBlockOrSlope(TileType type) {
    return type == TileType::Block || type == TileType::Ramp || type == TileType::Eave;
}

// Returns the slanted tile for a ramp (a floor) or an eave (a ceiling). Left and Right in the names of these
// tiles are the side that the slanted surface faces. For example, these are the tiles next to a block (#):
//
//     RampLeft: /#    RampRight: #\    EaveLeft: \#    EaveRight: #/
Terrain SlopeTile(TileType type, bool risesToRight) {
    const TileBlockType ramp = risesToRight ? TileBlockType::RampLeft : TileBlockType::RampRight;
    const TileBlockType eave = risesToRight ? TileBlockType::EaveRight : TileBlockType::EaveLeft;
    return {.TileType = type, .BlockType = type == TileType::Ramp ? ramp : eave};
}

// Returns the cells of a slope: a diagonal from `start`, with blocks below it for a ramp and above it for an
// eave. For example, these are the ramps (/, \) and blocks (#) if the player drags up or down to the right:
//
//     up:   ../##    down:   \....
//           ./###            #\...
//           /####            ##\..
Cells<Terrain> SlopeCells(TileType type, Vector2Int start, Vector2Int end) {
    const Vector2Int drag = end - start;
    const Vector2Int direction{drag.x < 0 ? -1 : 1, drag.y < 0 ? -1 : 1};
    const bool risesToRight = direction.x == direction.y;  // dragged up to the right, or down to the left
    const Terrain slope = SlopeTile(type, risesToRight);
    const Terrain block{.BlockType = TileBlockType::Block};
    Cells<Terrain> cells;
    CellArea::Between(start, end).ForEach([&](Vector2Int cell) {
        const int diagonalY = start.y + std::abs(cell.x - start.x) * direction.y;
        const bool isOnSolidSide = type == TileType::Ramp ? cell.y < diagonalY : cell.y > diagonalY;
        if (cell.y == diagonalY)
            cells[cell] = slope;
        else if (isOnSolidSide)
            cells[cell] = block;
    });
    return cells;
}

// ------------------------------------------------------------------------------------------- styles

// Blocks and slopes join each other. Wires and climbable walls only join their own type.
bool CanJoin(TileType a, TileType b) {
    return a == b || (IsBlockOrSlope(a) && IsBlockOrSlope(b));
}

// Directions, each with the flag for a neighbour on that side.
template <class Flags>
using DirectionFlags = std::initializer_list<std::pair<Vector2Int, Flags>>;

// Returns the combined flags of the neighbours that ground of this type joins if it is on the cell.
template <class Flags>
Flags FindJoinedNeighbours(
    const EditedMap& map, Vector2Int cell, TileType type, DirectionFlags<Flags> directions) {
    int32_t joinedFlags = 0;
    for (const auto& [direction, flag] : directions) {
        const Terrain* neighbour = map.Find<Terrain>(cell + direction);
        if (neighbour && CanJoin(neighbour->TileType, type)) joinedFlags |= int32_t(flag);
    }
    return Flags(joinedFlags);
}

// Returns the index of `style`, which must be an element of `styles` itself, not a copy.
int32_t IndexOf(const UserBrushStyle& style, const std::vector<UserBrushStyle>& styles) {
    return int32_t(&style - styles.data());
}

int32_t FindWireStyle(const EditedMap& map, const UserWireBrush& brush, Vector2Int cell) {
    using enum WirePattern;
    const auto neighbours =
        FindJoinedNeighbours<WirePattern>(map, cell, TileType::Wire, {{{1, 0}, E}, {{-1, 0}, W}});
    return IndexOf(brush.GetMatchedStyle(neighbours), brush.UserWireStyles);
}

int32_t FindClimbStyle(
    const EditedMap& map, const UserClimbBrush& brush, Vector2Int cell, ClimbDirection direction) {
    using enum ClimbPattern;
    const auto neighbours =
        FindJoinedNeighbours<ClimbPattern>(map, cell, TileType::Climb, {{{0, 1}, N}, {{0, -1}, S}});
    return IndexOf(brush.GetMatchedStyle(direction, neighbours), brush.UserClimbStyles);
}

int32_t FindTileStyle(
    const EditedMap& map, const UserTileBrush& brush, Vector2Int cell, const Terrain& terrain) {
    using enum TilePattern;
    const auto neighbours = FindJoinedNeighbours<TilePattern>(map, cell, terrain.TileType,
        {{{0, 1}, BlockN}, {{1, 1}, BlockNE}, {{1, 0}, BlockE}, {{1, -1}, BlockSE}, {{0, -1}, BlockS},
            {{-1, -1}, BlockSW}, {{-1, 0}, BlockW}, {{-1, 1}, BlockNW}});
    return IndexOf(brush.GetMatchedStyle(terrain.BlockType, neighbours), brush.UserBrushStyles);
}

// Returns the index of the theme's style for `terrain`, the ground on `cell`. The style also depends on the
// ground on the neighbouring cells.
int32_t FindStyle(const EditedMap& map, const UserThemeData& theme, Vector2Int cell, const Terrain& terrain) {
    switch (terrain.TileType) {
        case TileType::Wire:
            return FindWireStyle(map, theme.WireBrush, cell);
        case TileType::Climb:
            return FindClimbStyle(map, theme.ClimbBrush, cell, terrain.Direction);
        default:
            return FindTileStyle(map, theme.TileBrush, cell, terrain);
    }
}

bool IsCovered(const PlacedObject& object, const Cells<Terrain>& ground) {
    const CellArea objectArea = GetAreaOf(object);
    return std::ranges::any_of(ground, [&](const auto& entry) {
        const auto& [cell, terrain] = entry;
        return IsBlockOrSlope(terrain.TileType) && objectArea.Has(cell);
    });
}

}  // namespace

void ClearInteractionInfosByTiles(EditedMap& map, const Cells<Terrain>& cells, const CellArea& area) {
    for (const Vector2Int objectCell : GetObjectsOnArea(map, area)) {
        const PlacedObject& object = *map.Find<PlacedObject>(objectCell);
        const InteractionInfoData& kind = DataManager::InteractionInfoData[object.Type()];
        const bool canShareCells = kind.TileType == InteractionTileType::Ignore;
        const bool isOnRail = object.RailRide.has_value();
        if (!canShareCells && !isOnRail && IsCovered(object, cells))
            ClearInteractionInfoOnCell(map, objectCell);
    }
}

Cells<Terrain> GetCellsOnArea(TileType type, Vector2Int start, Vector2Int end) {
    if (type == TileType::Ramp || type == TileType::Eave) return SlopeCells(type, start, end);
    Terrain terrain{.TileType = type};
    if (type == TileType::Block) terrain.BlockType = TileBlockType::Block;  // wires and walls have none
    if (type == TileType::Wire) end.y = start.y;                            // wires are horizontal
    if (type == TileType::Climb) {
        terrain.Direction = end.x < start.x ? ClimbDirection::Left : ClimbDirection::Right;
        end.x = start.x;  // climbable walls are vertical
    }
    Cells<Terrain> cells;
    CellArea::Between(start, end).ForEach([&](Vector2Int cell) { cells[cell] = terrain; });
    return cells;
}

EditResult CheckBlockPlacement(const EditedMap& map, const Cells<Terrain>& cells) {
    const CellArea mapArea = GetMapArea();
    const std::vector<CellArea> startsAndGoals = FindStartsAndGoals(map);
    int addedCount = 0;
    for (const auto& [cell, terrain] : cells) {
        if (!mapArea.Has(cell)) return EditResult::OutsideMap;
        if (CellArea{cell}.OverlapsAny(startsAndGoals)) return EditResult::Taken;
        if (!map.Find<Terrain>(cell)) ++addedCount;
    }
    const bool fits = GetTotalBlockCount(map) + addedCount <= DataManager::GameConfig->LevelEditorBlockLimit;
    return fits ? EditResult::Done : EditResult::TooManyBlocks;
}

EditResult ConfirmBlockPlacement(EditedMap& map, TileType type, Vector2Int start, Vector2Int end) {
    // GetCellsOnArea creates every cell of the area, so huge areas must be rejected first.
    const CellArea mapArea = GetMapArea();
    if (!mapArea.Has(start) || !mapArea.Has(end)) return EditResult::OutsideMap;
    const Cells<Terrain> cells = GetCellsOnArea(type, start, end);
    const EditResult result = CheckBlockPlacement(map, cells);
    if (result != EditResult::Done) return result;
    const CellArea area = CellArea::Between(start, end);
    const EditedMap::UndoStep undoStep(map);
    for (const auto& [cell, terrain] : cells) map.Set<Terrain>(cell, terrain);
    RepaintTargetCells(map, area.Grown(1));          // the styles of the neighbours also change
    ClearInteractionInfosByTiles(map, cells, area);  // removes the objects that are covered now
    return EditResult::Done;
}

void RepaintTargetCells(EditedMap& map, const CellArea& area) {
    const UserThemeData& theme = ThemeOf(map);
    area.ForEach([&](Vector2Int cell) {
        const Terrain* terrain = map.Find<Terrain>(cell);
        if (!terrain) return;
        Terrain styled = *terrain;
        styled.StyleID = FindStyle(map, theme, cell, *terrain);
        map.Set<Terrain>(cell, styled);
    });
}

void ClearBlockInfoBySize(EditedMap& map, const CellArea& area) {
    area.ForEach([&map](Vector2Int cell) { map.Remove<Terrain>(cell); });
    RepaintTargetCells(map, area.Grown(1));
}

void ConfirmEraser(EditedMap& map, Vector2Int start, Vector2Int end) {
    const CellArea area = CellArea::Between(start, end);
    const EditedMap::UndoStep undoStep(map);
    ClearBlockInfoBySize(map, area);
    for (const Vector2Int objectCell : GetObjectsOnArea(map, area))
        ClearInteractionInfoOnCell(map, objectCell, RemoveRail);
    ClearDecorationBySize(map, area);
}

}  // namespace Orvanta
