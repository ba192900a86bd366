#pragma once

#include <string_view>

namespace Orvanta {

class GameObject;

// Where the objects of a session come from and where they go when they are despawned.
class ObjectPool {
public:
    virtual ~ObjectPool() = default;

    // A copy of the template of this name, new or used before; none if there is no such template. Strangers may
    // name any: only networked ones are for them.
    virtual GameObject* Acquire(std::string_view templateName) = 0;
    // Takes back what Acquire gave, and what was placed in a scene.
    virtual void Release(GameObject& object) = 0;
};

}  // namespace Orvanta
