#pragma once

#include <string_view>

namespace Orvanta {

class GameObject;

// Creates the objects that a session spawns, and takes them back when they are despawned.
class ObjectPool {
public:
    virtual ~ObjectPool() = default;

    // Returns a new or reused copy of a template. Returns null if there is no such template, or if it has no
    // networked component. Clients rely on this check, because a hostile host could send them any name.
    virtual GameObject* Acquire(std::string_view templateName) = 0;
    // Takes back an object that Acquire has returned.
    virtual void Release(GameObject& object) = 0;
};

}  // namespace Orvanta
