#pragma once

#include "core/Vector.h"

namespace Orvanta {

// A thing of the level that goes from place to place, as blocks do that are pushed. On the authority.
class IDynamicObject {
public:
    virtual ~IDynamicObject() = default;
    virtual void TeleportObject(Vector3 place) = 0;
    virtual bool HasJustArrived() const = 0;  // by that
};

}  // namespace Orvanta
