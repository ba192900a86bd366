#pragma once

#include "core/Vector.h"

namespace Orvanta {

// An object of a level that teleports can move, such as a pushing block. Called on the authority.
class IDynamicObject {
public:
    virtual ~IDynamicObject() = default;
    virtual void TeleportObject(Vector3 position) = 0;
    virtual bool HasJustArrived() const = 0;  // true in the tick of a teleport and in the next one
};

}  // namespace Orvanta
