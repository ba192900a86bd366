#pragma once

#include <enet/enet.h>

namespace Orvanta {

// Anybody can send a datagram in another's name. So a listener answers a request to connect with a number that
// reaches only who really is at the sender's address, and takes in nobody who doesn't repeat it. Until then it
// keeps nothing of the sender.
void RequireAddressProof(ENetHost& listener);

// Begins to connect to a listener, and gives it the proof that it demands.
ENetPeer* Dial(ENetHost& client, const ENetAddress& listener);

}  // namespace Orvanta
