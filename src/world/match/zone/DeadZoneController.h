#pragma once

#include "core/Peer.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

// The edge of what is still safe, which closes in on the field.
class DeadZoneController : public NetworkBehaviour {
public:
    static inline const PerPeer<Ref<DeadZoneController>> Instance;  // none in modes without it

    virtual void OnDeadEffect(GameObject& runner) = 0;  // somebody died; shows it at the zone's edge
};

}  // namespace Orvanta
