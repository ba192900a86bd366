#include "level/editor/BlockPlacement.h"

#include <cstdlib>

#include "data/constants/GameConfigData.h"
#include "data/maps/EditorInfoData.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/ObjectPlacement.h"

namespace Orvanta {

namespace {

// ------------------------------------------------------------------------------------------- shapes

bool IsTile(TileType type) {
    return type == TileType::Block || type == TileType::Ramp || type == TileType::Eave;
}

// Returns the slanted tile for a ramp (a floor) or an eave (a ceiling).
Terrain SlopeTile(TileType type, bool risesToRight) {
    const TileBlockType ramp = risesToRight ? TileBlockType::RampLeft : TileBlockType::RampRight;
    const TileBlockType eave = risesToRight ? TileBlockType::EaveRight : TileBlockType::EaveLeft;
    return {.TileType = type, .BlockType = type == TileType::Ramp ? ramp : eave};
}

// Returns the cells of a slope: a diagonal from `start`, with blocks below it for a ramp and above it for an
// eave.
Cells<Terrain> SlopeCells(TileType type, Vector2Int start, Vector2Int end) {
    const Vector2Int drag = end - start;
    const Vector2Int direction{drag.x < 0 ? -1 : 1, drag.y < 0 ? -1 : 1};
    const bool risesToRight = direction.x == direction.y;
    const Terrain slope = SlopeTile(type, risesToRight);
    Cells<Terrain> cells;
    for (int row = 0; row <= std::abs(drag.y); ++row)
        for (int column = 0; column <= std::abs(drag.x); ++column) {
            const Vector2Int cell = start + Vector2Int{column * direction.x, row * direction.y};
            const int diagonalY = start.y + column * direction.y;
            const bool isFilled = type == TileType::Ramp ? cell.y < diagonalY : cell.y > diagonalY;
            if (cell.y == diagonalY)
                cells[cell] = slope;
            else if (isFilled)
                cells[cell] = Terrain{.BlockType = TileBlockType::Block};
        }
    return cells;
}

// ------------------------------------------------------------------------------------------- styles

template <class Flags>
using DirectionFlags = std::initializer_list<std::pair<Vector2Int, Flags>>;

// Returns the flags of those `directions` in which the ground of the cell continues. A tile continues with
// any other tile, but a wire or climbable wall only with its own type.
template <class Flags>
Flags FindNeighbours(const EditedMap& map, Vector2Int cell, DirectionFlags<Flags> directions) {
    const TileType type = map.Find<Terrain>(cell)->TileType;
    int32_t flags = 0;
    for (const auto& [direction, flag] : directions) {
        const Terrain* neighbour = map.Find<Terrain>(cell + direction);
        if (!neighbour) continue;
        const bool areTiles = IsTile(neighbour->TileType) && IsTile(type);
        if (neighbour->TileType == type || areTiles) flags |= int32_t(flag);
    }
    return Flags(flags);
}

// Returns the index of a style that is an element of `styles`.
int32_t IndexOf(const UserBrushStyle& style, const std::vector<UserBrushStyle>& styles) {
    return int32_t(&style - styles.data());
}

int32_t FindWireStyle(const EditedMap& map, const UserWireBrush& brush, Vector2Int cell) {
    using enum WirePattern;
    const auto neighbours = FindNeighbours<WirePattern>(map, cell, {{{1, 0}, E}, {{-1, 0}, W}});
    return IndexOf(brush.GetMatchedStyle(neighbours), brush.UserWireStyles);
}

int32_t FindClimbStyle(const EditedMap& map, const UserClimbBrush& brush, Vector2Int cell) {
    using enum ClimbPattern;
    const auto neighbours = FindNeighbours<ClimbPattern>(map, cell, {{{0, 1}, N}, {{0, -1}, S}});
    const ClimbDirection direction = map.Find<Terrain>(cell)->Direction;
    return IndexOf(brush.GetMatchedStyle(direction, neighbours), brush.UserClimbStyles);
}

int32_t FindTileStyle(const EditedMap& map, const UserTileBrush& brush, Vector2Int cell) {
    using enum TilePattern;
    const auto neighbours = FindNeighbours<TilePattern>(map, cell,
        {{{0, 1}, BlockN}, {{1, 1}, BlockNE}, {{1, 0}, BlockE}, {{1, -1}, BlockSE}, {{0, -1}, BlockS},
            {{-1, -1}, BlockSW}, {{-1, 0}, BlockW}, {{-1, 1}, BlockNW}});
    const TileBlockType type = map.Find<Terrain>(cell)->BlockType;
    return IndexOf(brush.GetMatchedStyle(type, neighbours), brush.UserBrushStyles);
}

// Returns the index of the theme's style that fits the ground on the cell and its neighbours.
int32_t FindStyle(const EditedMap& map, const UserThemeData& theme, Vector2Int cell) {
    switch (map.Find<Terrain>(cell)->TileType) {
        case TileType::Wire:
            return FindWireStyle(map, theme.WireBrush, cell);
        case TileType::Climb:
            return FindClimbStyle(map, theme.ClimbBrush, cell);
        default:
            return FindTileStyle(map, theme.TileBrush, cell);
    }
}

}  // namespace

void ClearInteractionInfosByTiles(EditedMap& map, const Cells<Terrain>& cells, const CellArea& area) {
    for (const Vector2Int origin : GetInteractionsOnArea(map, area)) {
        const PlacedObject& object = *map.Find<PlacedObject>(origin);
        const CellArea objectArea = GetAreaOf(object);
        const bool isReplaceable =
            DataManager::InteractionInfoData[object.Type()].TileType == InteractionTileType::Remove;
        const bool isCovered = std::ranges::any_of(cells, [&](const auto& entry) {
            const auto& [cell, terrain] = entry;
            return IsTile(terrain.TileType) && objectArea.Has(cell);
        });
        const bool isOnRail = object.Rides.has_value();
        if (isReplaceable && isCovered && !isOnRail) ClearInteractionInfoOnCell(map, origin);
    }
}

Cells<Terrain> GetCellsOnArea(TileType type, Vector2Int start, Vector2Int end) {
    if (type == TileType::Ramp || type == TileType::Eave) return SlopeCells(type, start, end);
    Terrain terrain{.TileType = type};
    if (type == TileType::Block) terrain.BlockType = TileBlockType::Block;
    if (type == TileType::Wire) end.y = start.y;
    if (type == TileType::Climb) {
        terrain.Direction = end.x < start.x ? ClimbDirection::Left : ClimbDirection::Right;
        end.x = start.x;
    }
    Cells<Terrain> cells;
    CellArea::Between(start, end).ForEach([&](Vector2Int cell) { cells[cell] = terrain; });
    return cells;
}

EditResult CheckBlockPlacement(const EditedMap& map, const Cells<Terrain>& cells) {
    const CellArea mapArea = GetMapArea();
    int addedCount = 0;
    for (const auto& [cell, terrain] : cells) {
        if (!mapArea.Has(cell)) return EditResult::OutsideMap;
        if (IsGroundOnStart(map, cell, terrain)) return EditResult::Taken;
        if (!map.Find<Terrain>(cell)) ++addedCount;
    }
    const bool fits = GetTotalBlockCount(map) + addedCount <= DataManager::GameConfig->LevelEditorBlockLimit;
    return fits ? EditResult::Done : EditResult::TooManyBlocks;
}

EditResult ConfirmBlockPlacement(EditedMap& map, TileType type, Vector2Int start, Vector2Int end) {
    // GetCellsOnArea creates every cell of the area, so huge areas must be rejected before.
    const CellArea mapArea = GetMapArea();
    if (!mapArea.Has(start) || !mapArea.Has(end)) return EditResult::OutsideMap;
    const Cells<Terrain> cells = GetCellsOnArea(type, start, end);
    const EditResult result = CheckBlockPlacement(map, cells);
    if (result != EditResult::Done) return result;
    const CellArea area = CellArea::Between(start, end);
    const EditedMap::Edit edit(map);
    for (const auto& [cell, terrain] : cells) map.Set<Terrain>(cell, terrain);
    RepaintTargetCells(map, area.Grown(1));
    ClearInteractionInfosByTiles(map, cells, area);
    return EditResult::Done;
}

void RepaintTargetCells(EditedMap& map, const CellArea& area) {
    const UserThemeData& theme = ThemeOf(map);
    area.ForEach([&](Vector2Int cell) {
        const Terrain* terrain = map.Find<Terrain>(cell);
        if (!terrain) return;
        Terrain styled = *terrain;
        styled.ID = FindStyle(map, theme, cell);
        map.Set<Terrain>(cell, styled);
    });
}

void ClearBlockInfoBySize(EditedMap& map, const CellArea& area) {
    area.ForEach([&map](Vector2Int cell) { map.Remove<Terrain>(cell); });
    RepaintTargetCells(map, area.Grown(1));
}

void ConfirmEraser(EditedMap& map, Vector2Int start, Vector2Int end) {
    const CellArea area = CellArea::Between(start, end);
    const EditedMap::Edit edit(map);
    ClearBlockInfoBySize(map, area);
    for (const Vector2Int origin : GetInteractionsOnArea(map, area))
        ClearInteractionInfoOnCell(map, origin, RemoveRail);
    ClearDecorationBySize(map, area);
}

}  // namespace Orvanta
