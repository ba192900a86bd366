#pragma once

#include "level/objects/groups/GroupObject.h"

namespace Orvanta {

class IDynamicObject;

// Moves what enters it to its exit: runners, creatures, effects, and blocks that runners can push. The exit
// is another object of the level, usually a teleport. A teleport that has no exit can only be the exit of
// other teleports.
class Teleport : public GroupObject {
public:
    void TryTeleport(const Collider& other);

protected:
    virtual bool IsOpen() const { return true; }
    bool IsEntrance() const { return bool(_exit); }
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void ConnectTo(GameObject& exit) override;

private:
    bool MoveToExit(const Collider& other) const;
    bool MoveDynamicObjectToExit(IDynamicObject& object) const;
    void OnTrigger() override;  // called after each teleport

    std::string _effect;
    int _teleportSound = -1;
    TEMPLATE_FIELDS(_effect, _teleportSound)

    Ref<GameObject> _exit;
};

}  // namespace Orvanta
