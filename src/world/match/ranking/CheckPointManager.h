#pragma once

#include <vector>

#include "core/Peer.h"
#include "core/Vector.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

// Ranks the runners by how far they have come.
class CheckPointManager : public NetworkBehaviour {
public:
    static inline const PerPeer<Ref<CheckPointManager>> Instance;  // none where nobody is ranked

    // In the order in which runners pass them.
    virtual void SetCheckPoints(const std::vector<GameObject*>& checkPoints) = 0;
    virtual int GetClosestCheckPointIndex(Vector3 position) const = 0;
};

}  // namespace Orvanta
