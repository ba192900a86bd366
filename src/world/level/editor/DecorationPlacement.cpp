/*
 * Finds, places, moves, turns and erases decorations, which an EditedMap stores under their lower
 * left cells. Placing and moving share one routine, which checks the target area and the limit
 * before it changes the map. The public edits open their own UndoStep, so they can be undone alone
 * or become part of a larger edit, such as the eraser's.
 */
#include "level/editor/DecorationPlacement.h"

#include "data/constants/GameConfigData.h"
#include "data/maps/InteractionPlacement.h"

namespace Orvanta {

// Returns the lower left cells of the decorations that overlap the area.
static std::vector<Vector2Int> GetDecorationsOnArea(const EditedMap& map, const CellArea& area) {
    // Collects the cells first, because callers remove decorations, which would invalidate an
    // iterator over the map.
    std::vector<Vector2Int> found;
    for (const auto& [cell, decoration] : map.All<PlacedDecoration>())
        if (GetAreaOf(map, cell, decoration).Overlaps(area)) found.push_back(cell);
    return found;
}

std::optional<Vector2Int> GetDecorationOnGrid(const EditedMap& map, Vector2Int cell) {
    const std::vector<Vector2Int> found = GetDecorationsOnArea(map, CellArea{cell});
    return found.empty() ? std::nullopt : std::optional(found.front());
}

static EditResult PlaceDecoration(EditedMap& map, const PlacedDecoration& decoration, Vector2Int cell) {
    const CellArea area = GetAreaOf(map, cell, decoration);
    if (!GetMapArea().HasAll(area)) return EditResult::OutsideMap;
    const std::vector<Vector2Int> replacedCells = GetDecorationsOnArea(map, area);
    // Decorations that will be replaced don't count: with a limit of 10 and 10 present, covering
    // one leaves 9, which is allowed.
    const size_t remainingCount = map.All<PlacedDecoration>().size() - replacedCells.size();
    if (int(remainingCount) >= DataManager::GameConfig->LevelEditorDecorationLimit)
        return EditResult::TooManyDecorations;
    for (const Vector2Int replacedCell : replacedCells) map.Remove<PlacedDecoration>(replacedCell);
    map.Set<PlacedDecoration>(cell, decoration);
    return EditResult::Done;
}

EditResult InstantiateDecorationById(EditedMap& map, int id, Vector2Int cell, float angle) {
    const EditedMap::UndoStep undoStep(map);
    return PlaceDecoration(map, {id, angle}, cell);
}

EditResult MoveDecoration(EditedMap& map, Vector2Int from, Vector2Int to) {
    const EditedMap::UndoStep undoStep(map);
    // `from` must identify a decoration, because Find returns null for other cells. This is a
    // copy, as Remove erases the entry that Find points to.
    const PlacedDecoration moved = *map.Find<PlacedDecoration>(from);
    // Removed before the check, so that the decoration doesn't count towards the limit or get
    // replaced by itself.
    map.Remove<PlacedDecoration>(from);
    const EditResult result = PlaceDecoration(map, moved, to);
    // With the old value back on its cell, a failed move leaves no undo record.
    if (result != EditResult::Done) map.Set<PlacedDecoration>(from, moved);
    return result;
}

void RotateDecoration(EditedMap& map, Vector2Int cell) {
    const EditedMap::UndoStep undoStep(map);
    PlacedDecoration turned = *map.Find<PlacedDecoration>(cell);
    turned.Angle = GetNextAngleByAngleType(InteractionAngleType::Degree45, turned.Angle);
    map.Set<PlacedDecoration>(cell, turned);
}

void ClearDecorationBySize(EditedMap& map, const CellArea& area) {
    const EditedMap::UndoStep undoStep(map);
    for (const Vector2Int cell : GetDecorationsOnArea(map, area)) map.Remove<PlacedDecoration>(cell);
}

}  // namespace Orvanta
