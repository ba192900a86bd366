#include "editor/tools/EditorTool.h"

#include "controls/InputSystem.h"
#include "editor/EditorMarks.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/ObjectPlacement.h"
#include "level/editor/Rails.h"

namespace Orvanta {

std::optional<Selection> EditorTool::Find(Vector2Int cell) const {
    if (!CanGrab(cell)) return {};
    if (const auto object = GetInteractionOnGrid(_editor.Map(), cell)) return Selection{*object, false};
    if (const auto decoration = GetDecorationOnGrid(_editor.Map(), cell)) return Selection{*decoration, true};
    return {};
}

void EditorTool::Hover(std::optional<Vector2Int> cell) {
    if (!cell) return Cancel();
    _aim = {*cell, *cell, Aim::E::Hovering, Find(*cell)};
}

void EditorTool::TouchOn(Vector2Int cell) {
    _aim = {cell, cell, Aim::E::Pressed};
    _aim.Grabbed = Find(cell);
    if (_aim.Grabbed) return;
    _editor.Unselect();
    Begin();
}

void EditorTool::TouchOff(Vector2Int cell) {
    if (!IsPressed()) return;
    OnDrag(cell);
    if (_aim.Grabbed && _aim.Start == _aim.End) {
        Tap();
    } else {
        const std::optional<Selection> moved = MovedSelection();
        const EditResult result = Apply(_editor.Map());
        _editor.ShowError(result);
        if (result == EditResult::Done && !_aim.Grabbed) OnBuilt();
        if (_aim.Grabbed) _editor.Select(result == EditResult::Done ? *moved : *_aim.Grabbed);
    }
    Cancel();
}

// Selects the pressed object or decoration. If it is already selected and rides a rail, it turns around.
void EditorTool::Tap() {
    if (!_aim.Grabbed->IsDecoration && _editor.Selected() == _aim.Grabbed)
        ChangeRailObjectMode(_editor.Map(), _aim.Grabbed->Cell);
    _editor.Select(*_aim.Grabbed);
}

// Returns the dragged object or decoration, with the cell to which it would move.
std::optional<Selection> EditorTool::MovedSelection() const {
    std::optional<Selection> moved = _aim.Grabbed;
    if (!moved) return {};
    const PlacedObject* object =
        moved->IsDecoration ? nullptr : _editor.Map().Find<PlacedObject>(moved->Cell);
    moved->Cell = moved->Cell + _aim.End - _aim.Start;
    if (object) moved->Cell = SnapToRail(_editor.Map(), *object, moved->Cell);
    return moved;
}

// ----------------------------------------------------------------------------------------- editing

EditResult EditorTool::Apply(EditedMap& map) const {
    if (!_aim.Grabbed) return Build(map, _aim.Start, _aim.End);
    const Vector2Int from = _aim.Grabbed->Cell, to = from + _aim.End - _aim.Start;
    const bool stillExists =  // a key may have erased it meanwhile
        _aim.Grabbed->IsDecoration ? bool(map.Find<PlacedDecoration>(from))
                                   : bool(map.Find<PlacedObject>(from));
    if (from == to || !stillExists) return EditResult::Done;
    return _aim.Grabbed->IsDecoration ? ReplaceDecoration(map, from, to)
                                      : ReplaceTargetGrid(map, from, to, _aim.End);
}

// Returns what the tool would place on an empty map. This is the preview when the map doesn't allow the edit.
EditedMap EditorTool::PreviewOnEmptyMap() const {
    const EditedMap& editedMap = _editor.Map();
    EditedMap map;
    {
        const EditedMap::Edit all(map);
        map.SetSetup({.ThemeID = editedMap.Setup().ThemeID, .ModeType = editedMap.Setup().ModeType});
        if (_aim.Grabbed && _aim.Grabbed->IsDecoration)
            map.Set<PlacedDecoration>(
                _aim.Grabbed->Cell, *editedMap.Find<PlacedDecoration>(_aim.Grabbed->Cell));
        if (_aim.Grabbed && !_aim.Grabbed->IsDecoration)
            map.Set<PlacedObject>(_aim.Grabbed->Cell, *editedMap.Find<PlacedObject>(_aim.Grabbed->Cell));
    }
    const EditedMap::Trial trial(map);
    Apply(map);
    return trial.AddedContent();
}

EditorTool::Aim EditorTool::CurrentAim() const {
    const InputSystem& input = PlayerInput();
    Aim aim = _aim;
    aim.IsCopy = input.IsPressed("<Keyboard>/leftShift") || input.IsPressed("<Keyboard>/rightShift");
    return aim;
}

EditPreview EditorTool::Preview() const {
    EditPreview preview;
    if (_aim.State == Aim::E::None || (_aim.Grabbed && _aim.Start == _aim.End)) return preview;
    {
        const EditedMap::Trial trial(_editor.Map());
        preview.Result = Apply(_editor.Map());
        preview.Added = trial.AddedContent();
        for (const PlacedObject& object : trial.RemovedObjects())
            if (!IsMoving(object.Grid())) preview.Removed.push_back(GetAreaOf(object));
    }
    if (preview.Result != EditResult::Done) preview.Added = PreviewOnEmptyMap();
    return preview;
}

// ----------------------------------------------------------------------------------------- display

static std::optional<CellArea> AreaOfAll(const EditedMap& map) {
    std::optional<CellArea> all;
    const auto include = [&all](const CellArea& area) { all = CellArea::Around(all, area); };
    for (const auto& [cell, terrain] : map.All<Terrain>()) include({cell});
    for (const auto& [cell, object] : map.All<PlacedObject>()) include(GetAreaOf(object));
    for (const auto& [cell, decoration] : map.All<PlacedDecoration>())
        include(GetAreaOf(map, cell, decoration));
    return all;
}

void EditorTool::DrawMarks(EditorMarks& marks, const EditPreview& preview) const {
    if (_aim.State == Aim::E::None) return;
    if (_aim.Grabbed && _aim.Start == _aim.End) {
        const PlacedObject* object = _editor.Map().Find<PlacedObject>(_aim.Grabbed->Cell);
        const PlacedDecoration* decoration = _editor.Map().Find<PlacedDecoration>(_aim.Grabbed->Cell);
        if (_aim.Grabbed->IsDecoration && decoration)
            marks.DrawFrame(GetAreaOf(_editor.Map(), _aim.Grabbed->Cell, *decoration), EditorMarks::Plain);
        if (_aim.Grabbed->IsDecoration || !object) return;
        marks.DrawFrame(GetAreaOf(*object), EditorMarks::Plain);
        return marks.DrawTextAbove(GetAreaOf(*object), Piece::Of(*object).Name());
    }
    for (const CellArea& area : preview.Removed) marks.DrawFrame(area, EditorMarks::Wrong);
    const bool fits = preview.Result == EditResult::Done;
    const CellArea area = AreaOfAll(preview.Added).value_or(Area());
    marks.DrawFrame(area, fits ? EditorMarks::Fits : EditorMarks::Wrong,
        IsPressed() ? EditorMarks::NormalLine : EditorMarks::ThinLine);
    if (!fits) marks.DrawTextAbove(area, UserLevelEditorController::ErrorText(preview.Result));
}

}  // namespace Orvanta
