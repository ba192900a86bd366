#pragma once

#include "core/Vector.h"

namespace Orvanta {

// The interface of objects that teleports can move, such as a PushingBlock. Teleports call these functions on
// the authority.
class IDynamicObject {
public:
    virtual ~IDynamicObject() = default;
    virtual void TeleportObject(Vector3 position) = 0;
    virtual bool HasJustArrived() const = 0;  // true in the tick of a teleport and in the next one
};

}  // namespace Orvanta
