#pragma once

#include "editor/tools/EditorTool.h"

namespace Orvanta {

// Changes something about one object that takes more than a button. It stays with that object until the player is done.
class DetailTool : public EditorTool {
public:
    DetailTool(UserLevelEditorController& editor, Vector2Int object);

    Vector2Int Target() const { return _target; }
    bool IsLost() const;  // its object is gone

    virtual std::string Help() const = 0;
    virtual bool CanErase() const { return false; }  // a part of it, which is selected
    virtual void Erase() {}
    virtual void Clear() = 0;  // all of it

protected:
    const PlacedObject& Object() const;

private:
    bool TakesObjects(Vector2Int /*there*/) const override { return false; }

    Vector2Int _target;
    InteractionType _type;
};

}  // namespace Orvanta
