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
    const Vector2Int way = end - start;
    const Vector2Int direction{way.x < 0 ? -1 : 1, way.y < 0 ? -1 : 1};
    const bool leansRight = direction.x == direction.y;
    const bool isRamp = type == TileType::Ramp;
    const TileBlockType slope = isRamp       ? leansRight ? TileBlockType::RampLeft : TileBlockType::RampRight
                                : leansRight ? TileBlockType::EaveRight
                                             : TileBlockType::EaveLeft;
    const bool isBelow = isRamp == (direction.y > 0);
    Cells<Terrain> cells;
    for (int row = 0; row <= std::abs(way.y); ++row)
        for (int column = 0; column <= std::abs(way.x); ++column) {
            if (isBelow ? column < row : row < column) continue;
            const Vector2Int cell = start + Vector2Int{column * direction.x, row * direction.y};
            cells[cell] = row == column ? Terrain{.TileType = type, .BlockType = slope}
                                        : Terrain{.BlockType = TileBlockType::Block};
        }
    return cells;
}

// ------------------------------------------------------------------------------------------- styles

template <class Flags, class IsThere>
Flags Neighbours(std::initializer_list<std::pair<Vector2Int, Flags>> sides, const IsThere& isThere) {
    int32_t there = 0;
    for (const auto& [side, flag] : sides)
        if (isThere(side)) there |= int32_t(flag);
    return Flags(there);
}

int32_t FindStyle(const EditedMap& map, const UserThemeData& theme, Vector2Int cell, const Terrain& terrain) {
    const auto isAlike = [&](Vector2Int side) {
        const Terrain* other = map.Find<Terrain>(cell + side);
        return other &&
               (other->TileType == terrain.TileType || (IsTile(other->TileType) && IsTile(terrain.TileType)));
    };
    const auto placeIn = [](const std::vector<UserBrushStyle>& styles, const UserBrushStyle& style) {
        return int32_t(&style - styles.data());
    };
    if (terrain.TileType == TileType::Wire) {
        using enum WirePattern;
        const auto sides = Neighbours<WirePattern>({{{1, 0}, E}, {{-1, 0}, W}}, isAlike);
        return placeIn(theme.WireBrush.UserWireStyles, theme.WireBrush.GetMatchedStyle(sides));
    }
    if (terrain.TileType == TileType::Climb) {
        using enum ClimbPattern;
        const auto sides = Neighbours<ClimbPattern>({{{0, 1}, N}, {{0, -1}, S}}, isAlike);
        return placeIn(
            theme.ClimbBrush.UserClimbStyles, theme.ClimbBrush.GetMatchedStyle(terrain.Direction, sides));
    }
    using enum TilePattern;
    const auto sides = Neighbours<TilePattern>(
        {{{0, 1}, BlockN}, {{1, 1}, BlockNE}, {{1, 0}, BlockE}, {{1, -1}, BlockSE}, {{0, -1}, BlockS},
            {{-1, -1}, BlockSW}, {{-1, 0}, BlockW}, {{-1, 1}, BlockNW}},
        isAlike);
    return placeIn(
        theme.TileBrush.UserBrushStyles, theme.TileBrush.GetMatchedStyle(terrain.BlockType, sides));
}

}  // namespace

void ClearInteractionInfosByTiles(EditedMap& map, const Cells<Terrain>& cells, const CellArea& area) {
    for (const Vector2Int origin : GetInteractionsOnArea(map, area)) {
        const PlacedObject& object = *map.Find<PlacedObject>(origin);
        const CellArea covered = GetAreaOf(object);
        const bool makesRoom =
            DataManager::InteractionInfoData[object.Type()].TileType == InteractionTileType::Remove;
        const bool isCovered = std::ranges::any_of(
            cells, [&](const auto& one) { return IsTile(one.second.TileType) && covered.Has(one.first); });
        if (makesRoom && isCovered && !object.Rides) ClearInteractionInfoOnCell(map, origin);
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
    const CellArea room = GetMapArea();
    int more = 0;
    for (const auto& [cell, terrain] : cells) {
        if (!room.Has(cell)) return EditResult::OutsideMap;
        if (IsGroundOnStart(map, cell, terrain)) return EditResult::Taken;
        more += !map.Find<Terrain>(cell);
    }
    const bool fits = GetTotalBlockCount(map) + more <= DataManager::GameConfig->LevelEditorBlockLimit;
    return fits ? EditResult::Done : EditResult::TooManyBlocks;
}

EditResult ConfirmBlockPlacement(EditedMap& map, TileType type, Vector2Int start, Vector2Int end) {
    // Checked first, because GetCellsOnArea would create all cells of a huge area.
    const CellArea room = GetMapArea();
    if (!room.Has(start) || !room.Has(end)) return EditResult::OutsideMap;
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
        ClearInteractionInfoOnCell(map, origin, true);
    ClearDecorationBySize(map, area);
}

}  // namespace Orvanta
