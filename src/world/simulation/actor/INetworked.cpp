/*
 * Reads the id through NetObject(), with a default NetworkId as the fallback.
 */
#include "simulation/actor/INetworked.h"

#include "network/NetworkObject.h"

namespace Orvanta {

NetworkId INetworked::GetNetworkId() const {
    return NetObject() ? NetObject()->Id() : NetworkId();
}

}  // namespace Orvanta
