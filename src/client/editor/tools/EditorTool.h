#pragma once

#include <optional>

#include "level/editor/EditorRules.h"

namespace Orvanta {

class EditorMarks;
class UserLevelEditorController;

// What the player has in his hand. It hears of the cells under the pointer, and shows what it is about to do.
class EditorTool {
public:
    explicit EditorTool(UserLevelEditorController& editor) : _editor(editor) {}
    virtual ~EditorTool() = default;

    void TouchOn(Vector2Int cell);
    void OnDrag(Vector2Int cell);
    void TouchOff(Vector2Int cell);
    void Cancel();
    virtual void ShowHelp(EditorMarks& marks, std::optional<Vector2Int> pointer);

protected:
    virtual bool TakesObjects() const { return true; }  // a press on one is about that one
    virtual void Begin() {}
    virtual void Use() = 0;  // on the cells from `_start` to `_end`

    CellArea Area() const { return CellArea::Between(_start, _end); }
    void ShowArea(EditorMarks& marks, const CellArea& area, EditResult result) const;

    UserLevelEditorController& _editor;
    Vector2Int _start, _end;
    bool _isDragging = false;

private:
    void Drop();  // what it has taken

    std::optional<Vector2Int> _taken;  // an object's cell
    bool _isDecoration = false;
};

}  // namespace Orvanta
