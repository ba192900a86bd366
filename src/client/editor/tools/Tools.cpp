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
    if (_aim.State == Aim::E::None) return;
    for (const CellArea& area : preview.Removed) marks.DrawFrame(area, EditorMarks::Wrong);
    marks.DrawFrame(
        Area(), EditorMarks::Wrong, IsPressed() ? EditorMarks::NormalLine : EditorMarks::ThinLine);
    const std::optional<Vector2Int> cell = GetInteractionOnGrid(_editor.Map(), _aim.End);
    const PlacedObject* object = cell ? _editor.Map().Find<PlacedObject>(*cell) : nullptr;
    if (object && IsPermanent(_editor.Map(), *object))
        marks.DrawTextAbove(GetAreaOf(*object), LocalizationManager::Get("editor_stays"));
}

// ----------------------------------------------------------------------------------------- objects

EditResult ObjectTool::Build(EditedMap& map, Vector2Int start, Vector2Int end) const {
    return CreateInteractionPlacements(map, _editor.SettingsFor(_type, _subType), start, end);
}

void ObjectTool::OnBuilt() {
    const PlacedObject object{_editor.SettingsFor(_type, _subType), {}, {}};
    const Vector2Int cell = SnapToRail(_editor.Map(), object, _aim.Start);
    if (_aim.Start == _aim.End && _editor.Map().Find<PlacedObject>(cell)) _editor.Select({cell, false});
}

void RailTool::Begin() {
    _track = {_aim.Start};
}

// A fast pointer skips cells, so this function interpolates its way and extends the track step by step.
void RailTool::OnDrag(Vector2Int cell) {
    const Vector2Int from = _aim.End, distance = cell - from;
    _aim.End = cell;
    if (!IsPressed() || _aim.Grabbed) return;
    const int steps = std::max(std::abs(distance.x), std::abs(distance.y));
    const auto interpolate = [steps](int length, int step) {
        return int(std::lround(float(length * step) / float(steps)));
    };
    for (int step = 1; step <= steps; ++step) {
        const Vector2Int pointer =
            from + Vector2Int{interpolate(distance.x, step), interpolate(distance.y, step)};
        const EditResult previousObstacle = _obstacle;
        _obstacle = ExtendTrack(_editor.Map(), _track, pointer);
        if (_obstacle != previousObstacle && _obstacle != EditResult::Taken) _editor.ShowError(_obstacle);
    }
}

EditResult RailTool::Build(EditedMap& map, Vector2Int start, Vector2Int /*end*/) const {
    return CreateRails(map, IsPressed() ? _track : std::vector{start});
}

void RailTool::OnBuilt() {
    if (_track.size() == 1) _editor.Select({_aim.Start});
}

// Also draws rays in the directions in which the next rail can lead.
void RailTool::DrawMarks(EditorMarks& marks, const EditPreview& preview) const {
    EditorTool::DrawMarks(marks, preview);
    if (_aim.State == Aim::E::None || _aim.Grabbed) return;
    const Vector2Int from = IsPressed() ? _track.back() : _aim.Start;
    const Vector2 middle = CellArea{from}.Middle();
    const CellArea directions{{-1, -1}, {3, 3}};
    directions.ForEach([&](Vector2Int direction) {
        const Vector2 ray{float(direction.x), float(direction.y)};
        if (IsRailPlacementOnGridAvailable(_editor.Map(), from, from + direction + direction))
            marks.DrawLine({middle + ray * 0.7f, middle + ray * 1.1f}, EditorMarks::Plain);
    });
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

void SelectTool::Begin() {
    _movesGroup = _group && _group->Frame.Has(_aim.Start);
    if (!_movesGroup) _group.reset();
}

EditResult SelectTool::Build(EditedMap& map, Vector2Int start, Vector2Int end) const {
    if (!_movesGroup) return EditResult::Done;
    return CurrentAim().IsCopy ? CopyGroup(map, *_group, end - start) : MoveGroup(map, *_group, end - start);
}

void SelectTool::OnBuilt() {
    _group = _movesGroup ? _group->Moved(_aim.End - _aim.Start) : FindGroup(_editor.Map(), Area());
    _movesGroup = false;
}

void SelectTool::DrawMarks(EditorMarks& marks, const EditPreview& preview) const {
    if (_group) marks.DrawFrame(_group->Frame, EditorMarks::Selected, EditorMarks::ThickLine);
    if (_aim.Grabbed || _movesGroup) return EditorTool::DrawMarks(marks, preview);
    if (IsPressed())
        marks.DrawFrame(Area(), EditorMarks::Selected);
    else if (_aim.State == Aim::E::Hovering)
        marks.DrawFrame(Area(), EditorMarks::Plain, EditorMarks::ThinLine);
}

}  // namespace Orvanta
