#pragma once

#include "core/Bounds.h"
#include "objects/Component.h"

namespace Orvanta {

// Knows whether the main camera sees its object, and hears when that changes. It goes by the view and the
// object's size, never by what was drawn, so a server without a window wakes the same sleepers.
class CameraWatcher : public Component {
public:
    bool SeenByCamera() const { return _seen; }

protected:
    virtual void OnBecameVisible() {}
    virtual void OnBecameInvisible() {}
    virtual Bounds WatchedBounds() const;  // in the world; a cell around the object unless told otherwise

    void OnDisabled() override { _seen = false; }  // it is watched no more, and hears nothing of it
    void OnLateUpdate() final;

private:
    bool _seen = false;
};

}  // namespace Orvanta
