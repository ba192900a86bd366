/*
 * Asks the main camera in each late update, and calls a hook only when the answer differs from the
 * stored one.
 */
#include "view/CameraWatcher.h"

#include "objects/GameObject.h"
#include "view/CameraRig.h"

namespace Orvanta {

Bounds CameraWatcher::WatchedBounds() const {
    return {Object().Position(), Vector3::One()};
}

void CameraWatcher::OnLateUpdate() {
    const bool seen = MainCamera().Sees(WatchedBounds());
    if (seen == _seen) return;
    // Stored before the hooks run, so they already read the new state.
    _seen = seen;
    if (seen)
        OnBecameVisible();
    else
        OnBecameInvisible();
}

}  // namespace Orvanta
