#include "editor/tools/EditorTool.h"

#include "controls/InputSystem.h"
#include "editor/EditorMarks.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/ObjectPlacement.h"
#include "level/editor/Rails.h"

namespace Orvanta {

// Returns the object or decoration that the player would select or drag by pressing the cell.
std::optional<Selection> EditorTool::FindGrabTarget(Vector2Int cell) const {
    if (!CanGrab(cell)) return {};
    if (const auto objectCell = FindObjectAt(_editor.Map(), cell)) return Selection{.Cell = *objectCell};
    if (const auto decorationCell = GetDecorationOnGrid(_editor.Map(), cell))
        return Selection{.Cell = *decorationCell, .IsDecoration = true};
    return {};
}

void EditorTool::Hover(std::optional<Vector2Int> cell) {
    if (!cell) return Cancel();
    _aim = {.Start = *cell,
        .End = *cell,
        .CurrentPhase = Aim::Phase::Hovering,
        .GrabTarget = FindGrabTarget(*cell)};
}

void EditorTool::TouchOn(Vector2Int cell) {
    _aim = {
        .Start = cell, .End = cell, .CurrentPhase = Aim::Phase::Pressed, .GrabTarget = FindGrabTarget(cell)};
    if (_aim.GrabTarget) return OnGrabbed();
    _editor.Unselect();
    Begin();
}

// Called when the player releases the pointer.
void EditorTool::TouchOff(Vector2Int cell) {
    if (!IsPressed()) return;
    OnDrag(cell);
    const bool isOnSameCell = _aim.End == _aim.Start;
    if (!_aim.GrabTarget)
        FinishBuilding();
    else if (isOnSameCell)
        Tap();
    else
        DropGrabbed();
    _aim = {};  // the press is over
}

// Selects the object or decoration that the player has clicked. A click on an object that is already selected
// and rides a rail reverses the direction of the ride.
void EditorTool::Tap() {
    const bool isAlreadySelected = _editor.Selected() == _aim.GrabTarget;
    if (isAlreadySelected && !_aim.GrabTarget->IsDecoration)
        ChangeRailObjectMode(_editor.Map(), _aim.GrabTarget->Cell);
    _editor.Select(*_aim.GrabTarget);
}

// Moves the dragged object or decoration if possible, and selects it.
void EditorTool::DropGrabbed() {
    const Selection moved = MovedSelection();
    const EditResult result = MoveGrabbed(_editor.Map());
    _editor.ShowError(result);
    _editor.Select(result == EditResult::Done ? moved : *_aim.GrabTarget);
}

void EditorTool::FinishBuilding() {
    const EditResult result = Build(_editor.Map(), _aim.Start, _aim.End);
    _editor.ShowError(result);
    if (result == EditResult::Done) OnBuilt();
}

// Returns the dragged object or decoration, with the cell to which it would move.
Selection EditorTool::MovedSelection() const {
    Selection moved = *_aim.GrabTarget;
    moved.Cell = moved.Cell + _aim.End - _aim.Start;
    if (moved.IsDecoration) return moved;
    const PlacedObject* object = _editor.Map().Find<PlacedObject>(_aim.GrabTarget->Cell);
    if (object) moved.Cell = SnapToRail(_editor.Map(), *object, moved.Cell);
    return moved;
}

// ----------------------------------------------------------------------------------------- editing

// Changes `map` as if the player released the pointer now.
EditResult EditorTool::MoveOrBuild(EditedMap& map) const {
    return _aim.GrabTarget ? MoveGrabbed(map) : Build(map, _aim.Start, _aim.End);
}

// Moves the grabbed object or decoration by the offset of the drag. Does nothing if the player has erased it
// with a key during the drag.
EditResult EditorTool::MoveGrabbed(EditedMap& map) const {
    const Vector2Int pointerCell = _aim.End;
    const Vector2Int dragOffset = pointerCell - _aim.Start;
    const Vector2Int from = _aim.GrabTarget->Cell, to = from + dragOffset;
    if (from == to) return EditResult::Done;
    if (_aim.GrabTarget->IsDecoration) {
        const bool stillExists = map.Find<PlacedDecoration>(from);
        return stillExists ? MoveDecoration(map, from, to) : EditResult::Done;
    }
    const bool stillExists = map.Find<PlacedObject>(from);
    if (!stillExists) return EditResult::Done;
    // Moves the object. But if it can be linked with the object under the pointer, such as a trigger area
    // with a fan, links them instead.
    return ReplaceTargetGrid(map, from, to, pointerCell);
}

// Returns what the tool would place on an empty map, where nothing is in the way. This is the preview when
// the edited map doesn't allow the edit.
EditedMap EditorTool::PreviewOnEmptyMap() const {
    EditedMap previewMap;
    PreparePreviewMap(previewMap);
    const EditedMap::TemporaryEdit edit(previewMap);
    MoveOrBuild(previewMap);
    return edit.AddedContent();
}

// Copies to the empty map what the preview needs: settings of the edited map, and the grabbed object or
// decoration, so that MoveOrBuild can move it.
void EditorTool::PreparePreviewMap(EditedMap& previewMap) const {
    const EditedMap& editedMap = _editor.Map();
    const EditedMap::UndoStep undoStep(previewMap);  // needed to change a map
    const MapSetup& setup = editedMap.Setup();
    // The preview shows the number of a checkpoint, which depends on the order of all checkpoints.
    previewMap.SetSetup(
        {.ThemeID = setup.ThemeID, .ModeType = setup.ModeType, .CheckPoints = setup.CheckPoints});
    if (!_aim.GrabTarget) return;
    const auto [cell, isDecoration] = *_aim.GrabTarget;
    if (isDecoration) {
        const PlacedDecoration* decoration = editedMap.Find<PlacedDecoration>(cell);
        if (decoration) previewMap.Set<PlacedDecoration>(cell, *decoration);
    } else {
        const PlacedObject* object = editedMap.Find<PlacedObject>(cell);
        if (object) previewMap.Set<PlacedObject>(cell, *object);
    }
}

EditorTool::Aim EditorTool::CurrentAim() const {
    const InputSystem& input = PlayerInput();
    Aim aim = _aim;
    aim.IsCopy = input.IsPressed("<Keyboard>/leftShift") || input.IsPressed("<Keyboard>/rightShift");
    return aim;
}

EditPreview EditorTool::Preview() const {
    EditPreview preview;
    // While the pointer is at an object without dragging it, there is no edit to preview: a click selects it.
    if (_aim.CurrentPhase == Aim::Phase::None || IsPointingAtObject()) return preview;
    {
        const EditedMap::TemporaryEdit edit(_editor.Map());  // reverts the changes at the end of this block
        preview.Result = MoveOrBuild(_editor.Map());
        preview.Added = edit.AddedContent();
        for (const PlacedObject& object : edit.RemovedObjects()) {
            // An object that this edit only moves stays on the map, so it doesn't count as removed.
            if (!IsMoving(object.Grid())) preview.Removed.push_back(GetAreaOf(object));
        }
    }
    // If the map doesn't allow the edit, the player still sees what the tool would place.
    if (preview.Result != EditResult::Done) preview.Added = PreviewOnEmptyMap();
    return preview;
}

// ----------------------------------------------------------------------------------------- display

// Returns the area that contains everything on the map, or nothing if the map is empty.
static std::optional<CellArea> FindContentArea(const EditedMap& map) {
    std::optional<CellArea> contentArea;
    const auto include = [&contentArea](
                             const CellArea& area) { contentArea = CellArea::Around(contentArea, area); };
    for (const auto& [cell, terrain] : map.All<Terrain>()) include({cell});
    for (const auto& [cell, object] : map.All<PlacedObject>()) include(GetAreaOf(object));
    for (const auto& [cell, decoration] : map.All<PlacedDecoration>())
        include(GetAreaOf(map, cell, decoration));
    return contentArea;
}

// Frames the object or decoration under the pointer, and shows the name of an object.
void EditorTool::FramePointedObject(EditorMarks& marks) const {
    const EditedMap& map = _editor.Map();
    const auto [cell, isDecoration] = *_aim.GrabTarget;
    if (isDecoration) {
        const PlacedDecoration* decoration = map.Find<PlacedDecoration>(cell);
        if (decoration) marks.DrawFrame(GetAreaOf(map, cell, *decoration), EditorMarks::PlainColor);
        return;
    }
    const PlacedObject* object = map.Find<PlacedObject>(cell);
    if (!object) return;
    marks.DrawFrame(GetAreaOf(*object), EditorMarks::PlainColor);
    marks.DrawTextAbove(GetAreaOf(*object), Piece::Of(*object).Name());
}

// Frames what would be added or removed. If the map doesn't allow the edit, also shows the reason.
void EditorTool::DrawMarks(EditorMarks& marks, const EditPreview& preview) const {
    if (_aim.CurrentPhase == Aim::Phase::None) return;
    if (IsPointingAtObject()) return FramePointedObject(marks);
    for (const CellArea& area : preview.Removed) marks.DrawFrame(area, EditorMarks::WrongColor);
    const bool isAllowed = preview.Result == EditResult::Done;
    const CellArea area = FindContentArea(preview.Added).value_or(Area());
    marks.DrawFrame(area, isAllowed ? EditorMarks::AllowedColor : EditorMarks::WrongColor,
        IsPressed() ? EditorMarks::NormalLine : EditorMarks::ThinLine);
    if (!isAllowed) marks.DrawTextAbove(area, UserLevelEditorController::ErrorText(preview.Result));
}

}  // namespace Orvanta
