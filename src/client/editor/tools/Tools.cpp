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

void EraserTool::ShowHelp(EditorMarks& marks, const EditPreview& ahead) const {
    if (_aim.Is == Aim::E::Away) return;
    for (const CellArea& area : ahead.Removed) marks.Frame(area, EditorMarks::Wrong);
    marks.Frame(Area(), EditorMarks::Wrong, IsPressed() ? 0.12f : 0.08f);
    const std::optional<Vector2Int> cell = GetInteractionOnGrid(_editor.Map(), _aim.End);
    const PlacedObject* object = cell ? _editor.Map().Find<PlacedObject>(*cell) : nullptr;
    if (object && IsPermanent(_editor.Map(), *object))
        marks.WriteAbove(GetAreaOf(*object), LocalizationManager::Get("editor_stays"));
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
    _way = {_aim.Start};
}

// A fast pointer skips cells, so this extends the track to every cell on the way.
void RailTool::OnDrag(Vector2Int cell) {
    const Vector2Int from = std::exchange(_aim.End, cell), all = cell - from;
    if (!IsPressed() || _aim.Taken) return;
    const int steps = std::max(std::abs(all.x), std::abs(all.y));
    const auto part = [steps](
                          int way, int step) { return int(std::lround(float(way * step) / float(steps))); };
    for (int step = 1; step <= steps; ++step) {
        const Vector2Int hand = from + Vector2Int{part(all.x, step), part(all.y, step)};
        const EditResult before = std::exchange(_ends, ExtendTrack(_editor.Map(), _way, hand));
        if (_ends != before && _ends != EditResult::Taken) _editor.Tell(_ends);
    }
}

EditResult RailTool::Build(EditedMap& map, Vector2Int start, Vector2Int /*end*/) const {
    return CreateRails(map, IsPressed() ? _way : std::vector{start});
}

void RailTool::OnBuilt() {
    if (_way.size() == 1) _editor.Select({_aim.Start});
}

// Also draws rays in the directions in which the next rail can lead.
void RailTool::ShowHelp(EditorMarks& marks, const EditPreview& ahead) const {
    EditorTool::ShowHelp(marks, ahead);
    if (_aim.Is == Aim::E::Away || _aim.Taken) return;
    const Vector2Int from = IsPressed() ? _way.back() : _aim.Start;
    const Vector2 middle = CellArea{from}.Middle();
    CellArea{{-1, -1}, {3, 3}}.ForEach([&](Vector2Int way) {
        const Vector2 ray{float(way.x), float(way.y)};
        if (IsRailPlacementOnGridAvailable(_editor.Map(), from, from + way + way))
            marks.Way({middle + ray * 0.7f, middle + ray * 1.1f}, EditorMarks::Plain);
    });
}

// Places the decoration with its middle at the pointer.
EditResult DecorationTool::Build(EditedMap& map, Vector2Int /*start*/, Vector2Int end) const {
    const Vector2Int size = GetAreaOf(map, end, PlacedDecoration{_id, 0}).Size;
    return InstantiateDecorationById(map, _id, end - Vector2Int{size.x / 2, size.y / 2});
}

// --------------------------------------------------------------------------------------- selection

bool SelectTool::TakesObjects(Vector2Int there) const {
    return !_group || !_group->Frame.Has(there);
}

void SelectTool::Begin() {
    _movesGroup = _group && _group->Frame.Has(_aim.Start);
    if (!_movesGroup) _group.reset();
}

EditResult SelectTool::Build(EditedMap& map, Vector2Int start, Vector2Int end) const {
    if (!_movesGroup) return EditResult::Done;
    return NowAim().IsCopy ? CopyGroup(map, *_group, end - start) : MoveGroup(map, *_group, end - start);
}

void SelectTool::OnBuilt() {
    _group = _movesGroup ? _group->Moved(_aim.End - _aim.Start) : FindGroup(_editor.Map(), Area());
    _movesGroup = false;
}

void SelectTool::ShowHelp(EditorMarks& marks, const EditPreview& ahead) const {
    if (_group) marks.Frame(_group->Frame, EditorMarks::Selected, 0.18f);
    if (_aim.Taken || _movesGroup) return EditorTool::ShowHelp(marks, ahead);
    if (IsPressed())
        marks.Frame(Area(), EditorMarks::Selected);
    else if (_aim.Is == Aim::E::Hovers)
        marks.Frame(Area(), EditorMarks::Plain, 0.08f);
}

}  // namespace Orvanta
