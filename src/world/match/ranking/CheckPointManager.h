#pragma once

#include "core/Peer.h"
#include "core/Vector.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

// Ranks the runners by how far they have come.
class CheckPointManager : public NetworkBehaviour {
public:
    static inline const PerPeer<Ref<CheckPointManager>> Instance;  // none where nobody is ranked

    virtual int GetClosestCheckPointIndex(Vector3 position) const = 0;
};

}  // namespace Orvanta
