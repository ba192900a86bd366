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
    // New and changed content; if the map doesn't allow the edit, what the tool would place on an empty one.
    EditedMap Added;
    std::vector<CellArea> Removed;  // areas of objects that would be removed
};

// Base class of the level editor's tools. A tool receives the cells under the pointer, and edits the map when
// the pointer is released.
class EditorTool {
public:
    explicit EditorTool(UserLevelEditorController& editor) : _editor(editor) {}
    virtual ~EditorTool() = default;

    // Called while nothing is pressed; empty if the pointer isn't over the map.
    void Hover(std::optional<Vector2Int> cell);
    void TouchOn(Vector2Int cell);
    virtual void OnDrag(Vector2Int cell) { _aim.End = cell; }
    void TouchOff(Vector2Int cell);
    void Cancel() { _aim = {}; }

    // What the preview depends on, besides the map.
    struct Aim {
        Vector2Int Start, End;
        enum class E { None, Hovering, Pressed } State = E::None;
        std::optional<Selection> Grabbed;  // the object or decoration that is hovered over or dragged
        bool IsCopy = false;
        friend bool operator==(const Aim&, const Aim&) = default;
    };
    Aim CurrentAim() const;
    EditPreview Preview() const;
    virtual void DrawMarks(EditorMarks& marks, const EditPreview& preview) const;

    virtual const PlacedGroup* Group() const { return nullptr; }  // the selected group; null if there is none

protected:
    // Returns whether the player can select and drag what is on the cell. Otherwise the tool works on the
    // cell itself.
    virtual bool CanGrab(Vector2Int /*cell*/) const { return true; }
    virtual void Begin() {}
    virtual EditResult Build(EditedMap& map, Vector2Int start, Vector2Int end) const = 0;
    virtual void OnBuilt() {}
    virtual bool IsMoving(Vector2Int cell) const { return _aim.Grabbed && _aim.Grabbed->Cell == cell; }

    CellArea Area() const { return CellArea::Between(_aim.Start, _aim.End); }
    bool IsPressed() const { return _aim.State == Aim::E::Pressed; }

    UserLevelEditorController& _editor;
    Aim _aim;

private:
    std::optional<Selection> Find(Vector2Int cell) const;
    EditResult Apply(EditedMap& map) const;
    EditedMap PreviewOnEmptyMap() const;
    std::optional<Selection> MovedSelection() const;
    void Tap();
};

}  // namespace Orvanta
