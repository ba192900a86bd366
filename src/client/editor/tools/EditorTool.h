#pragma once

#include <optional>
#include <vector>

#include "editor/Selection.h"
#include "level/editor/GroupPlacement.h"

namespace Orvanta {

class EditorMarks;
class UserLevelEditorController;

// What a tool would do, before it does it.
struct EditPreview {
    EditResult Result = EditResult::Done;
    EditedMap Added;  // what would be new; if there is no room for it, what one would have liked
    std::vector<CellArea> Removed;  // where objects would make room
};

// What the player has in hand. It hears of the cells under the pointer, and builds when that is let go.
class EditorTool {
public:
    explicit EditorTool(UserLevelEditorController& editor) : _editor(editor) {}
    virtual ~EditorTool() = default;

    void Hover(std::optional<Vector2Int> cell);  // nothing is pressed; none is elsewhere
    void TouchOn(Vector2Int cell);
    virtual void OnDrag(Vector2Int cell) { _aim.End = cell; }
    void TouchOff(Vector2Int cell);
    void Cancel() { _aim = {}; }

    // As long as this and the map stay the same, so does the outlook.
    struct Aim {
        Vector2Int Start, End;
        enum class E { Away, Hovers, Presses } Is = E::Away;
        std::optional<Selection> Taken;  // a press there is about that one
        bool IsCopy = false;
        friend bool operator==(const Aim&, const Aim&) = default;
    };
    Aim NowAim() const;
    EditPreview LookAhead() const;
    virtual void ShowHelp(EditorMarks& marks, const EditPreview& ahead) const;

    virtual const PlacedGroup* Group() const { return nullptr; }  // that it has selected

protected:
    // Whether a press on one there is about that one.
    virtual bool TakesObjects(Vector2Int /*there*/) const { return true; }
    virtual void Begin() {}
    virtual EditResult Build(EditedMap& map, Vector2Int start, Vector2Int end) const = 0;
    virtual void OnBuilt() {}
    virtual bool Moves(Vector2Int cell) const { return _aim.Taken && _aim.Taken->Cell == cell; }

    CellArea Area() const { return CellArea::Between(_aim.Start, _aim.End); }
    bool IsPressed() const { return _aim.Is == Aim::E::Presses; }

    UserLevelEditorController& _editor;
    Aim _aim;

private:
    std::optional<Selection> Find(Vector2Int cell) const;
    EditResult Do(EditedMap& map) const;
    EditedMap Wish() const;
    std::optional<Selection> Moved() const;
    void Tap();
};

}  // namespace Orvanta
