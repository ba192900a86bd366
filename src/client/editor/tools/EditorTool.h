#pragma once

#include <optional>
#include <vector>

#include "editor/Selection.h"
#include "level/editor/GroupPlacement.h"

namespace Orvanta {

class EditorMarks;
class UserLevelEditorController;

// A preview of what a tool would change.
struct EditPreview {
    EditResult Result = EditResult::Done;
    // The new and changed content. If the map doesn't allow the edit, the player still sees what the tool
    // would place if the map were empty.
    EditedMap Added;
    std::vector<CellArea> Removed;  // areas of objects that would be removed
};

// Base class of the level editor's tools. A tool receives the cells under the pointer, and edits the map when
// the pointer is released.
class EditorTool {
public:
    explicit EditorTool(UserLevelEditorController& editor) : _editor(editor) {}
    virtual ~EditorTool() = default;

    // Called while nothing is pressed. `cell` is empty if the pointer isn't over the map.
    void Hover(std::optional<Vector2Int> cell);
    // TouchOn is called when the player presses a cell, OnDrag in each frame until the release, and TouchOff
    // for the release.
    void TouchOn(Vector2Int cell);
    virtual void OnDrag(Vector2Int cell) { _aim.End = cell; }
    void TouchOff(Vector2Int cell);  // edits the map
    void Cancel() { _aim = {}; }
    // Returns true from TouchOn until TouchOff or Cancel.
    bool IsPressed() const { return _aim.CurrentPhase == Aim::Phase::Pressed; }

    // The input that determines what the tool would change, and so its preview.
    struct Aim {
        Vector2Int Start, End;  // where the press began, and where the pointer is now
        enum class Phase { None, Hovering, Pressed } CurrentPhase = Phase::None;
        // The object or decoration that a press on Start selects or drags; empty if a press uses the tool.
        std::optional<Selection> GrabTarget;
        bool IsCopy = false;  // the player holds Shift; always false in _aim, so call CurrentAim for it
        friend bool operator==(const Aim&, const Aim&) = default;
    };
    Aim CurrentAim() const;
    EditPreview Preview() const;
    virtual void DrawMarks(EditorMarks& marks, const EditPreview& preview) const;

    virtual const PlacedGroup* Group() const { return nullptr; }  // the selected group; null if there is none

protected:
    // Returns whether a press on the cell selects or drags the object or decoration there. If not, the press
    // uses the tool.
    virtual bool CanGrab(Vector2Int /*cell*/) const { return true; }
    virtual void OnGrabbed() {}  // called when the player presses an object or decoration to grab it
    // Begin, Build and OnBuilt are only called if the player hasn't grabbed anything.
    virtual void Begin() {}  // called when the player begins to press
    // Edits the map after a drag from `start` to `end`. Also called for previews.
    virtual EditResult Build(EditedMap& map, Vector2Int start, Vector2Int end) const = 0;
    virtual void OnBuilt() {}  // called when Build has changed the edited map successfully
    // Returns whether the tool moves the object on the cell. Previews then don't show the object as removed.
    virtual bool IsMoving(Vector2Int cell) const { return _aim.GrabTarget && _aim.GrabTarget->Cell == cell; }

    CellArea Area() const { return CellArea::Between(_aim.Start, _aim.End); }

    UserLevelEditorController& _editor;
    Aim _aim;

private:
    std::optional<Selection> FindGrabTarget(Vector2Int cell) const;
    // Returns whether the pointer is on an object or decoration without dragging it to another cell.
    bool IsPointingAtObject() const { return _aim.GrabTarget && _aim.Start == _aim.End; }
    EditResult MoveOrBuild(EditedMap& map) const;
    EditResult MoveGrabbed(EditedMap& map) const;
    EditedMap PreviewOnEmptyMap() const;
    void PreparePreviewMap(EditedMap& previewMap) const;
    Selection MovedSelection() const;
    void Tap();
    void DropGrabbed();
    void FinishBuilding();
    void FramePointedObject(EditorMarks& marks) const;
};

}  // namespace Orvanta
