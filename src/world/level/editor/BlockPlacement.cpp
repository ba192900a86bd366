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

// Returns the cells of a slope: a diagonal from `start`, with blocks below it for a ramp and above it for an
// eave.
Cells<Terrain> SlopeCells(TileType type, Vector2Int start, Vector2Int end) {
    const Vector2Int drag = end - start;
    const Vector2Int direction{drag.x < 0 ? -1 : 1, drag.y < 0 ? -1 : 1};
    const bool risesToRight = direction.x == direction.y;
    const bool isRamp = type == TileType::Ramp;
    const TileBlockType ramp = risesToRight ? TileBlockType::RampLeft : TileBlockType::RampRight;
    const TileBlockType eave = risesToRight ? TileBlockType::EaveRight : TileBlockType::EaveLeft;
    // True if the blocks lie beyond the slope in each row, seen from `start`. Otherwise they lie beyond it in
    // each column.
    const bool fillsRows = isRamp == (direction.y > 0);
    Cells<Terrain> cells;
    for (int row = 0; row <= std::abs(drag.y); ++row)
        for (int column = 0; column <= std::abs(drag.x); ++column) {
            const bool isAir = fillsRows ? column < row : row < column;
            if (isAir) continue;
            const Vector2Int cell = start + Vector2Int{column * direction.x, row * direction.y};
            cells[cell] = row == column ? Terrain{.TileType = type, .BlockType = isRamp ? ramp : eave}
                                        : Terrain{.BlockType = TileBlockType::Block};
        }
    return cells;
}

// ------------------------------------------------------------------------------------------- styles

// Returns the flags of the directions in which there is a neighbour.
template <class Flags, class HasNeighbour>
Flags FindNeighbours(
    std::initializer_list<std::pair<Vector2Int, Flags>> directions, const HasNeighbour& hasNeighbour) {
    int32_t found = 0;
    for (const auto& [direction, flag] : directions)
        if (hasNeighbour(direction)) found |= int32_t(flag);
    return Flags(found);
}

int32_t FindStyle(const EditedMap& map, const UserThemeData& theme, Vector2Int cell, const Terrain& terrain) {
    const auto hasNeighbour = [&](Vector2Int direction) {
        const Terrain* other = map.Find<Terrain>(cell + direction);
        return other &&
               (other->TileType == terrain.TileType || (IsTile(other->TileType) && IsTile(terrain.TileType)));
    };
    const auto indexIn = [](const std::vector<UserBrushStyle>& styles, const UserBrushStyle& style) {
        return int32_t(&style - styles.data());
    };
    if (terrain.TileType == TileType::Wire) {
        using enum WirePattern;
        const auto sides = FindNeighbours<WirePattern>({{{1, 0}, E}, {{-1, 0}, W}}, hasNeighbour);
        return indexIn(theme.WireBrush.UserWireStyles, theme.WireBrush.GetMatchedStyle(sides));
    }
    if (terrain.TileType == TileType::Climb) {
        using enum ClimbPattern;
        const auto sides = FindNeighbours<ClimbPattern>({{{0, 1}, N}, {{0, -1}, S}}, hasNeighbour);
        return indexIn(
            theme.ClimbBrush.UserClimbStyles, theme.ClimbBrush.GetMatchedStyle(terrain.Direction, sides));
    }
    using enum TilePattern;
    const auto sides = FindNeighbours<TilePattern>(
        {{{0, 1}, BlockN}, {{1, 1}, BlockNE}, {{1, 0}, BlockE}, {{1, -1}, BlockSE}, {{0, -1}, BlockS},
            {{-1, -1}, BlockSW}, {{-1, 0}, BlockW}, {{-1, 1}, BlockNW}},
        hasNeighbour);
    return indexIn(
        theme.TileBrush.UserBrushStyles, theme.TileBrush.GetMatchedStyle(terrain.BlockType, sides));
}

}  // namespace

void ClearInteractionInfosByTiles(EditedMap& map, const Cells<Terrain>& cells, const CellArea& area) {
    for (const Vector2Int origin : GetInteractionsOnArea(map, area)) {
        const PlacedObject& object = *map.Find<PlacedObject>(origin);
        const CellArea covered = GetAreaOf(object);
        const bool isReplaceable =
            DataManager::InteractionInfoData[object.Type()].TileType == InteractionTileType::Remove;
        const bool isCovered = std::ranges::any_of(
            cells, [&](const auto& cell) { return IsTile(cell.second.TileType) && covered.Has(cell.first); });
        if (isReplaceable && isCovered && !object.Rides) ClearInteractionInfoOnCell(map, origin);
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
    // Checked first, because GetCellsOnArea would create all cells of a huge area.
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
        styled.ID = FindStyle(map, theme, cell, styled);
        map.Set<Terrain>(cell, styled);
    });
}

void ClearBlockInfoBySize(EditedMap& map, const CellArea& area) {
    area.ForEach([&map](Vector2Int cell) { map.Set<Terrain>(cell, {}); });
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
