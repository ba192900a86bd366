/*
 * Remembers the object by its cell and type, and looks it up in the map whenever it is needed.
 */
#include "editor/tools/DetailTool.h"

#include "editor/UserLevelEditorController.h"

namespace Orvanta {

// EditedObject reads _objectCell, so the header must declare that member before _type.
DetailTool::DetailTool(UserLevelEditorController& editor, Vector2Int objectCell)
    : EditorTool(editor),
      _objectCell(objectCell),
      _type(EditedObject().Type()) {}

// The cell must hold an object, because the result of Find is dereferenced unchecked.
const PlacedObject& DetailTool::EditedObject() const {
    return *_editor.Map().Find<PlacedObject>(_objectCell);
}

bool DetailTool::IsLost() const {
    const PlacedObject* object = _editor.Map().Find<PlacedObject>(_objectCell);
    return !object || object->Type() != _type;
}

}  // namespace Orvanta
