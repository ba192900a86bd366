#include "editor/tools/EditorTool.h"

#include "controls/InputSystem.h"
#include "editor/EditorMarks.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/ObjectPlacement.h"
#include "level/editor/Rails.h"

namespace Orvanta {

std::optional<Selection> EditorTool::Find(Vector2Int cell) const {
    if (!TakesObjects(cell)) return {};
    if (const auto object = GetInteractionOnGrid(_editor.Map(), cell)) return Selection{*object, false};
    if (const auto decoration = GetDecorationOnGrid(_editor.Map(), cell)) return Selection{*decoration, true};
    return {};
}

void EditorTool::Hover(std::optional<Vector2Int> cell) {
    if (!cell) return Cancel();
    _aim = {*cell, *cell, Aim::E::Hovers, Find(*cell)};
}

void EditorTool::TouchOn(Vector2Int cell) {
    _aim = {cell, cell, Aim::E::Presses};
    _aim.Taken = Find(cell);
    if (_aim.Taken) return;
    _editor.Unselect();
    Begin();
}

void EditorTool::TouchOff(Vector2Int cell) {
    if (!IsPressed()) return;
    OnDrag(cell);
    if (_aim.Taken && _aim.Start == _aim.End) {
        Tap();
    } else {
        const std::optional<Selection> moved = Moved();
        const EditResult result = Do(_editor.Map());
        _editor.Tell(result);
        if (result == EditResult::Done && !_aim.Taken) OnBuilt();
        if (_aim.Taken) _editor.Select(result == EditResult::Done ? *moved : *_aim.Taken);
    }
    Cancel();
}

// Selects the pressed object or decoration. If it is already selected and rides a rail, it turns around.
void EditorTool::Tap() {
    if (!_aim.Taken->IsDecoration && _editor.Selected() == _aim.Taken)
        ChangeRailObjectMode(_editor.Map(), _aim.Taken->Cell);
    _editor.Select(*_aim.Taken);
}

// Returns the dragged object or decoration, with the cell to which it would move.
std::optional<Selection> EditorTool::Moved() const {
    std::optional<Selection> moved = _aim.Taken;
    if (!moved) return {};
    const PlacedObject* object =
        moved->IsDecoration ? nullptr : _editor.Map().Find<PlacedObject>(moved->Cell);
    moved->Cell = moved->Cell + _aim.End - _aim.Start;
    if (object) moved->Cell = SnapToRail(_editor.Map(), *object, moved->Cell);
    return moved;
}

// ----------------------------------------------------------------------------------------- editing

EditResult EditorTool::Do(EditedMap& map) const {
    if (!_aim.Taken) return Build(map, _aim.Start, _aim.End);
    const Vector2Int from = _aim.Taken->Cell, to = from + _aim.End - _aim.Start;
    const bool isThere =  // a key may have erased it meanwhile
        _aim.Taken->IsDecoration ? bool(map.Find<PlacedDecoration>(from))
                                 : bool(map.Find<PlacedObject>(from));
    if (from == to || !isThere) return EditResult::Done;
    return _aim.Taken->IsDecoration ? ReplaceDecoration(map, from, to)
                                    : ReplaceTargetGrid(map, from, to, _aim.End);
}

// Returns what the tool would place on an empty map. This is the preview when the map doesn't allow the edit.
EditedMap EditorTool::Wish() const {
    const EditedMap& here = _editor.Map();
    EditedMap map;
    {
        const EditedMap::Edit all(map);
        map.SetSetup({.ThemeID = here.Setup().ThemeID, .ModeType = here.Setup().ModeType});
        if (_aim.Taken && _aim.Taken->IsDecoration)
            map.Set<PlacedDecoration>(_aim.Taken->Cell, *here.Find<PlacedDecoration>(_aim.Taken->Cell));
        if (_aim.Taken && !_aim.Taken->IsDecoration)
            map.Set<PlacedObject>(_aim.Taken->Cell, *here.Find<PlacedObject>(_aim.Taken->Cell));
    }
    const EditedMap::Trial trial(map);
    Do(map);
    return trial.AddedContent();
}

EditorTool::Aim EditorTool::NowAim() const {
    const InputSystem& input = PlayerInput();
    Aim aim = _aim;
    aim.IsCopy = input.IsPressed("<Keyboard>/leftShift") || input.IsPressed("<Keyboard>/rightShift");
    return aim;
}

EditPreview EditorTool::LookAhead() const {
    EditPreview ahead;
    if (_aim.Is == Aim::E::Away || (_aim.Taken && _aim.Start == _aim.End)) return ahead;
    {
        const EditedMap::Trial trial(_editor.Map());
        ahead.Result = Do(_editor.Map());
        ahead.Added = trial.AddedContent();
        for (const PlacedObject& object : trial.RemovedObjects())
            if (!Moves(object.Grid())) ahead.Removed.push_back(GetAreaOf(object));
    }
    if (ahead.Result != EditResult::Done) ahead.Added = Wish();
    return ahead;
}

// ----------------------------------------------------------------------------------------- display

static std::optional<CellArea> AreaOfAll(const EditedMap& map) {
    std::optional<CellArea> all;
    const auto widen = [&all](const CellArea& area) { all = CellArea::Around(all, area); };
    for (const auto& [cell, terrain] : map.All<Terrain>()) widen({cell});
    for (const auto& [cell, object] : map.All<PlacedObject>()) widen(GetAreaOf(object));
    for (const auto& [cell, decoration] : map.All<PlacedDecoration>())
        widen(GetAreaOf(map, cell, decoration));
    return all;
}

void EditorTool::ShowHelp(EditorMarks& marks, const EditPreview& ahead) const {
    if (_aim.Is == Aim::E::Away) return;
    if (_aim.Taken && _aim.Start == _aim.End) {
        const PlacedObject* object = _editor.Map().Find<PlacedObject>(_aim.Taken->Cell);
        const PlacedDecoration* decoration = _editor.Map().Find<PlacedDecoration>(_aim.Taken->Cell);
        if (_aim.Taken->IsDecoration && decoration)
            marks.Frame(GetAreaOf(_editor.Map(), _aim.Taken->Cell, *decoration), EditorMarks::Plain);
        if (_aim.Taken->IsDecoration || !object) return;
        marks.Frame(GetAreaOf(*object), EditorMarks::Plain);
        return marks.WriteAbove(GetAreaOf(*object), Piece::Of(*object).Name());
    }
    for (const CellArea& area : ahead.Removed) marks.Frame(area, EditorMarks::Wrong);
    const bool fits = ahead.Result == EditResult::Done;
    const CellArea area = AreaOfAll(ahead.Added).value_or(Area());
    marks.Frame(area, fits ? EditorMarks::Fits : EditorMarks::Wrong, IsPressed() ? 0.12f : 0.08f);
    if (!fits) marks.WriteAbove(area, UserLevelEditorController::TextOf(ahead.Result));
}

}  // namespace Orvanta
