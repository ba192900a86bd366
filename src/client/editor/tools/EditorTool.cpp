#include "editor/tools/EditorTool.h"

#include "editor/EditorMarks.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/ObjectPlacement.h"

namespace Orvanta {

void EditorTool::TouchOn(Vector2Int cell) {
    _start = _end = cell;
    _taken = TakesObjects() ? GetInteractionOnGrid(_editor.Map(), cell) : std::nullopt;
    _isDecoration = false;
    if (!_taken && TakesObjects()) {
        _taken = GetDecorationOnGrid(_editor.Map(), cell);
        _isDecoration = bool(_taken);
    }
    if (_taken) return;
    _editor.Unselect();
    _isDragging = true;
    Begin();
}

void EditorTool::OnDrag(Vector2Int cell) {
    _end = cell;
}

void EditorTool::TouchOff(Vector2Int cell) {
    _end = cell;
    if (_taken)
        Drop();
    else if (_isDragging)
        Use();
    Cancel();
}

void EditorTool::Cancel() {
    _taken.reset();
    _isDragging = false;
}

// One that was only tapped is selected; one that is selected already and rides a rail turns round.
void EditorTool::Drop() {
    EditedMap& map = _editor.Map();
    const Vector2Int cell = *_taken, target = cell + _end - _start;
    if (target != cell) {
        const EditResult result =
            _isDecoration ? ReplaceDecoration(map, cell, target) : ReplaceTargetGrid(map, cell, target);
        _editor.Tell(result);
        const bool isThere =
            _isDecoration ? bool(map.Find<PlacedDecoration>(target)) : bool(map.Find<PlacedObject>(target));
        if (result == EditResult::Done && isThere) _editor.Select({target, _isDecoration});
        return;
    }
    const UserLevelEditorController::Selection wanted{cell, _isDecoration};
    if (!_isDecoration && _editor.Selected() == wanted) ChangeRailObjectMode(map, cell);
    _editor.Select(wanted);
}

void EditorTool::ShowArea(EditorMarks& marks, const CellArea& area, EditResult result) const {
    marks.Frame(
        area, result == EditResult::Done ? Color{0.2f, 0.85f, 0.45f, 1} : Color{0.95f, 0.25f, 0.25f, 1});
    if (result != EditResult::Done)
        marks.Write({float(area.Start.x) + float(area.Size.x) / 2, float(area.Start.y + area.Size.y) + 0.3f},
            UserLevelEditorController::TextOf(result), {1, 1, 1, 1}, 0.7f);
}

void EditorTool::ShowHelp(EditorMarks& marks, std::optional<Vector2Int> pointer) {
    constexpr Color white{1, 1, 1, 1};
    if (_taken && _end != _start) {
        const EditedMap& map = _editor.Map();
        CellArea area = _isDecoration ? GetAreaOf(map, *_taken, *map.Find<PlacedDecoration>(*_taken))
                                      : GetAreaOf(*map.Find<PlacedObject>(*_taken));
        area.Start = area.Start + _end - _start;
        return marks.Frame(area, white, 0.16f);
    }
    if (pointer) marks.Frame({*pointer}, white, 0.08f);
}

}  // namespace Orvanta
