#pragma once

#include "editor/tools/EditorTool.h"

namespace Orvanta {

// Base class of tools that edit a detail of one object, such as the path of a platform. The tool stays active
// until the player presses "Done".
class DetailTool : public EditorTool {
public:
    DetailTool(UserLevelEditorController& editor, Vector2Int objectCell);

    Vector2Int ObjectCell() const { return _objectCell; }
    bool IsLost() const;  // the object is gone, or replaced by one of another type

    virtual std::string Help() const = 0;  // returns a text that explains the tool to the player
    // Returns whether the player has selected a part of the detail, such as a point of the path. Erase
    // removes this part.
    virtual bool CanErase() const { return false; }
    virtual void Erase() {}
    virtual void Clear() = 0;  // removes the whole detail

protected:
    const PlacedObject& EditedObject() const;

private:
    bool CanGrab(Vector2Int /*cell*/) const override { return false; }

    Vector2Int _objectCell;
    InteractionType _type;
};

}  // namespace Orvanta
