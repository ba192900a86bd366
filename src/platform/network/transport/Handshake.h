#pragma once

#include <enet/enet.h>

namespace Orvanta {

// The source address of a datagram can be forged. So a listener answers a connect request with a number that
// only the real owner of that address receives, and accepts only requests that repeat this number. Until then
// the listener stores nothing about the sender.
void RequireAddressProof(ENetHost& listener);

// Starts to connect to a listener, and sends it the number that it requires.
ENetPeer* ConnectWithProof(ENetHost& client, const ENetAddress& listener);

}  // namespace Orvanta
