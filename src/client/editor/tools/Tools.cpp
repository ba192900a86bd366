#include "editor/tools/Tools.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "data/localization/LocalizationManager.h"
#include "data/maps/EditorInfoData.h"
#include "editor/EditorMarks.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/BlockPlacement.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/ObjectPlacement.h"
#include "level/editor/Rails.h"

namespace Orvanta {

EditResult BlockTool::Build(EditedMap& map, Vector2Int start, Vector2Int end) const {
    return ConfirmBlockPlacement(map, _tileType, start, end);
}

EditResult EraserTool::Build(EditedMap& map, Vector2Int start, Vector2Int end) const {
    ConfirmEraser(map, start, end);
    return EditResult::Done;
}

void EraserTool::DrawMarks(EditorMarks& marks, const EditPreview& preview) const {
    if (_aim.CurrentPhase == Aim::Phase::None) return;
    for (const CellArea& area : preview.Removed) marks.DrawFrame(area, EditorMarks::WrongColor);
    marks.DrawFrame(
        Area(), EditorMarks::WrongColor, IsPressed() ? EditorMarks::NormalLine : EditorMarks::ThinLine);
    const std::optional<Vector2Int> cell = FindObjectAt(_editor.Map(), _aim.End);
    const PlacedObject* object = cell ? _editor.Map().Find<PlacedObject>(*cell) : nullptr;
    if (object && IsPermanent(_editor.Map(), *object))
        marks.DrawTextAbove(GetAreaOf(*object), LocalizationManager::Get("editor_stays"));
}

// ----------------------------------------------------------------------------------------- objects

EditResult ObjectTool::Build(EditedMap& map, Vector2Int start, Vector2Int end) const {
    return CreateInteractionPlacements(map, _editor.SettingsFor(_type, _subType), start, end);
}

// Selects the new object if the player has clicked. A drag can place several objects, so it selects nothing.
void ObjectTool::OnBuilt() {
    if (_aim.Start != _aim.End) return;
    PlacedObject object;
    object.Save = _editor.SettingsFor(_type, _subType);
    const Vector2Int cell = SnapToRail(_editor.Map(), object, _aim.Start);
    if (_editor.Map().Find<PlacedObject>(cell)) _editor.Select({.Cell = cell});
}

void RailTool::Begin() {
    _track = {_aim.Start};
}

static int RoundedQuotient(int dividend, int divisor) {
    return int(std::lround(float(dividend) / float(divisor)));
}

// A fast pointer skips cells. So this function extends the track cell by cell on a straight line from the
// pointer's previous cell to its new one.
void RailTool::OnDrag(Vector2Int cell) {
    const Vector2Int previousCell = _aim.End, offset = cell - previousCell;
    _aim.End = cell;
    if (!IsPressed() || _aim.GrabTarget) return;
    const int stepCount = std::max(std::abs(offset.x), std::abs(offset.y));
    // The loop also continues after an error, because the track may be able to reach a later cell.
    for (int step = 1; step <= stepCount; ++step) {
        const int offsetX = RoundedQuotient(offset.x * step, stepCount);
        const int offsetY = RoundedQuotient(offset.y * step, stepCount);
        const Vector2Int passedCell = previousCell + Vector2Int{offsetX, offsetY};
        const EditResult previousResult = _trackResult;
        _trackResult = ExtendTrack(_editor.Map(), _track, passedCell);
        // Shows an error only when it begins, and not again for each cell. Doesn't show that a cell is taken,
        // because players see that themselves.
        const bool needsMessage = _trackResult != EditResult::Done && _trackResult != EditResult::Taken;
        if (needsMessage && _trackResult != previousResult) _editor.ShowError(_trackResult);
    }
}

EditResult RailTool::Build(EditedMap& map, Vector2Int start, Vector2Int /*end*/) const {
    return CreateRails(map, IsPressed() ? _track : std::vector{start});
}

// Selects the new rail if it is a single one, which the player has built with a click. The rails of a drawn
// track aren't selected.
void RailTool::OnBuilt() {
    if (_track.size() == 1) _editor.Select({.Cell = _aim.Start});
}

// Draws the usual marks, and a short line in each direction in which the next rail can lead.
void RailTool::DrawMarks(EditorMarks& marks, const EditPreview& preview) const {
    EditorTool::DrawMarks(marks, preview);
    if (_aim.CurrentPhase == Aim::Phase::None || _aim.GrabTarget) return;
    const Vector2Int railStart = IsPressed() ? _track.back() : _aim.Start;
    const Vector2 middle = CellArea{railStart}.Middle();
    constexpr float lineStart = 0.7f, lineEnd = 1.1f;  // from the middle, in cells along each axis
    constexpr Vector2Int directions[] = {
        {-1, -1}, {0, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {0, 1}, {1, 1}};
    for (const Vector2Int direction : directions) {
        const Vector2Int railEnd = railStart + direction + direction;  // a rail ends two cells from its start
        if (!IsRailPlacementOnGridAvailable(_editor.Map(), railStart, railEnd)) continue;
        const Vector2 offset{float(direction.x), float(direction.y)};
        marks.DrawLine({middle + offset * lineStart, middle + offset * lineEnd}, EditorMarks::PlainColor);
    }
}

// Places the decoration with its middle at the pointer.
EditResult DecorationTool::Build(EditedMap& map, Vector2Int /*start*/, Vector2Int end) const {
    const Vector2Int size = GetAreaOf(map, end, PlacedDecoration{_id, 0}).Size;
    return InstantiateDecorationById(map, _id, end - Vector2Int{size.x / 2, size.y / 2});
}

// --------------------------------------------------------------------------------------- selection

bool SelectTool::CanGrab(Vector2Int cell) const {
    return !_group || !_group->Frame.Has(cell);
}

bool SelectTool::IsMovingGroup() const {
    return IsPressed() && _group && _group->Frame.Has(_aim.Start);
}

// Unselects the group, because the grabbed object or decoration is outside of it.
void SelectTool::OnGrabbed() {
    _group.reset();
    _editor.NotifyChanged();
}

void SelectTool::Begin() {
    if (!IsMovingGroup()) _group.reset();
}

EditResult SelectTool::Build(EditedMap& map, Vector2Int start, Vector2Int end) const {
    if (!IsMovingGroup()) return EditResult::Done;  // the drag selects a group, in OnBuilt
    const Vector2Int offset = end - start;
    return CurrentAim().IsCopy ? CopyGroup(map, *_group, offset) : MoveGroup(map, *_group, offset);
}

// Selects the moved or copied group, or the content of the rectangle that the player has drawn.
void SelectTool::OnBuilt() {
    _group = IsMovingGroup() ? _group->Moved(_aim.End - _aim.Start) : FindGroup(_editor.Map(), Area());
}

void SelectTool::DrawMarks(EditorMarks& marks, const EditPreview& preview) const {
    if (_group) marks.DrawFrame(_group->Frame, EditorMarks::SelectedColor, EditorMarks::ThickLine);
    if (_aim.GrabTarget || IsMovingGroup()) return EditorTool::DrawMarks(marks, preview);
    if (IsPressed())
        marks.DrawFrame(Area(), EditorMarks::SelectedColor);
    else if (_aim.CurrentPhase == Aim::Phase::Hovering)
        marks.DrawFrame(Area(), EditorMarks::PlainColor, EditorMarks::ThinLine);
}

}  // namespace Orvanta
