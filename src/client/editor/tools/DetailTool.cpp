#include "editor/tools/DetailTool.h"

#include "editor/UserLevelEditorController.h"

namespace Orvanta {

DetailTool::DetailTool(UserLevelEditorController& editor, Vector2Int objectCell)
    : EditorTool(editor),
      _target(objectCell),
      _type(Object().Type()) {}

const PlacedObject& DetailTool::Object() const {
    return *_editor.Map().Find<PlacedObject>(_target);
}

bool DetailTool::IsLost() const {
    const PlacedObject* object = _editor.Map().Find<PlacedObject>(_target);
    return !object || object->Type() != _type;
}

}  // namespace Orvanta
