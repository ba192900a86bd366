#include "editor/tools/Tools.h"

#include "controls/InputSystem.h"
#include "data/maps/EditorInfoData.h"
#include "editor/EditorMarks.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/BlockPlacement.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/GroupPlacement.h"
#include "level/editor/ObjectPlacement.h"

namespace Orvanta {

// ------------------------------------------------------------------------------------------- ground

void BlockTool::Use() {
    _editor.Tell(ConfirmBlockPlacement(_editor.Map(), _tileType, _start, _end));
}

void BlockTool::ShowHelp(EditorMarks& marks, std::optional<Vector2Int> pointer) {
    if (!_isDragging) return EditorTool::ShowHelp(marks, pointer);
    const Cells<Terrain> cells = GetCellsOnArea(_tileType, _start, _end);
    ShowArea(marks, Area(), CheckBlockPlacement(_editor.Map(), cells));
    if (_tileType == TileType::Ramp || _tileType == TileType::Eave) {  // where the slope lies
        std::vector<Vector2> slope;
        for (const auto& [cell, terrain] : cells)
            if (terrain.TileType == _tileType) slope.push_back({float(cell.x) + 0.5f, float(cell.y) + 0.5f});
        if (slope.size() > 1) marks.Way(slope, {1, 1, 1, 1});
    }
}

void EraserTool::Use() {
    ConfirmEraser(_editor.Map(), _start, _end);
}

void EraserTool::ShowHelp(EditorMarks& marks, std::optional<Vector2Int> pointer) {
    constexpr Color red{0.95f, 0.25f, 0.25f, 1};
    if (_isDragging)
        marks.Frame(Area(), red);
    else if (pointer)
        marks.Frame({*pointer}, red, 0.08f);
}

// ------------------------------------------------------------------------------------------- objects

CellArea ObjectTool::PlaceFor(Vector2Int cell) const {
    PlacedObject object{_settings, {}, {}};
    object.SetGrid(cell);
    return GetAreaOf(object);
}

void ObjectTool::Use() {
    const PlacedObject object{_settings, {}, {}};
    if (object.Type() == InteractionType::Rail) return DrawRail();
    const EditResult result = CreateInteractionPlacements(_editor.Map(), _settings, _start, _end);
    _editor.Tell(result);
    if (result == EditResult::Done && _start == _end) _editor.Select({_start, false});
}

// A track of short pieces, as near to the drag as they can be.
void ObjectTool::DrawRail() {
    EditedMap& map = _editor.Map();
    const EditedMap::Edit edit(map);
    const auto step = [](int way) { return way >= 1 ? 2 : way <= -1 ? -2 : 0; };
    Vector2Int from = _start;
    EditResult result = EditResult::Done;
    do {
        Vector2Int way{step(_end.x - from.x), step(_end.y - from.y)};
        if (way == Vector2Int()) way = {2, 0};
        result = CreateRail(map, from, from + way);
        from = from + way;
    } while (result == EditResult::Done && (std::abs(_end.x - from.x) > 1 || std::abs(_end.y - from.y) > 1));
    _editor.Tell(result);
}

void ObjectTool::ShowHelp(EditorMarks& marks, std::optional<Vector2Int> pointer) {
    const PlacedObject object{_settings, {}, {}};
    if (_isDragging &&
        DataManager::InteractionInfoData[object.Type()].DragType != InteractionDragType::Single)
        return ShowArea(marks, Area(), EditResult::Done);
    EditorTool::ShowHelp(marks, {});
    if (pointer && !GetInteractionOnGrid(_editor.Map(), *pointer))
        marks.Frame(PlaceFor(*pointer), {0.2f, 0.85f, 0.45f, 1});
}

// ------------------------------------------------------------------------------------------- decorations

Vector2Int DecorationTool::Origin(Vector2Int cell) const {
    const Vector2Int size = GetAreaOf(_editor.Map(), cell, PlacedDecoration{_id, 0}).Size;
    return cell - Vector2Int{size.x / 2, size.y / 2};
}

void DecorationTool::Use() {
    _editor.Tell(InstantiateDecorationById(_editor.Map(), _id, Origin(_end)));
}

void DecorationTool::ShowHelp(EditorMarks& marks, std::optional<Vector2Int> pointer) {
    EditorTool::ShowHelp(marks, {});
    if (pointer)
        marks.Frame(
            GetAreaOf(_editor.Map(), Origin(*pointer), PlacedDecoration{_id, 0}), {0.2f, 0.85f, 0.45f, 1});
}

// ------------------------------------------------------------------------------------------- selection

void SelectTool::Begin() {
    _movesGroup = _group && _group->Has(_start);
    if (!_movesGroup) _group.reset();
}

void SelectTool::Use() {
    const InputSystem& input = PlayerInput();
    if (!_movesGroup) {
        if (HasGroup(_editor.Map(), Area())) _group = Area();
        return;
    }
    const bool isCopy = input.IsPressed("<Keyboard>/leftShift") || input.IsPressed("<Keyboard>/rightShift");
    const EditResult result = MoveGroup(_editor.Map(), *_group, _end - _start, isCopy);
    _editor.Tell(result);
    if (result == EditResult::Done) _group->Start = _group->Start + _end - _start;
}

void SelectTool::ShowHelp(EditorMarks& marks, std::optional<Vector2Int> pointer) {
    constexpr Color blue{0.25f, 0.55f, 1, 1};
    if (_isDragging && !_movesGroup) return marks.Frame(Area(), blue);
    if (_group) {
        CellArea shown = *_group;
        if (_isDragging) shown.Start = shown.Start + _end - _start;
        marks.Frame(shown, blue, 0.18f);
    }
    EditorTool::ShowHelp(marks, pointer);
}

}  // namespace Orvanta
