#pragma once

#include "core/Peer.h"
#include "core/Ref.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class GameObject;

namespace SavePointManager {
// Where the player comes back to; none yet in any level.
inline GameObject* GetActivatedSavePoint(PlayerRef) {
    return nullptr;
}
}  // namespace SavePointManager

}  // namespace Orvanta
