/*
 * On the authority, rests or wakes the target in each update, depending on whether a runner can
 * see this component's own object.
 */
#include "match/camera/FOVUpdater.h"

#include "match/camera/HalfViewSize.h"
#include "network/NetworkObject.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

REGISTER_COMPONENT(FOVUpdater)

void FOVUpdater::OnUpdate() {
    NetworkObject* target = Target ? Target->Get<NetworkObject>() : nullptr;
    if (!target || !target->HasStateAuthority()) return;
    const Visual* visual = Object().Get<Visual>();
    // Without a visual, the object counts as one cell wide and high around its position.
    const Bounds bounds = visual ? visual->WorldBounds() : Bounds{Object().Position(), Vector3::One()};
    target->SetResting(!IsSeenByRunners(bounds.Center, bounds.Size.xy()));
}

}  // namespace Orvanta
