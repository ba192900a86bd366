#pragma once

#include "level/objects/groups/GroupObject.h"

namespace Orvanta {

// A way from one place of the level to another, if the map connects it with one; else it is only where such a way ends.
// It takes runners, creatures, and what flies or is pushed.
class Teleport : public GroupObject {
public:
    void Take(const Collider& other);

protected:
    virtual bool IsOpen() const { return true; }
    bool IsEntrance() const { return bool(_exit); }
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void ConnectTo(GameObject& exit) override;

private:
    bool Move(const Collider& other) const;
    void OnTrigger() override;  // somebody went through

    std::string _effect;
    int _teleportSound = -1;
    TEMPLATE_FIELDS(_effect, _teleportSound)

    Ref<GameObject> _exit;
};

}  // namespace Orvanta
