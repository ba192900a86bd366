#pragma once

#include <enet/enet.h>

namespace Orvanta {

// Protects a listener from connect requests with a forged source address. The listener responds to a request
// with a number, the proof, which only the real owner of the address receives. It accepts only requests that
// contain this number, and stores nothing about the senders of other requests.
void RequireAddressProof(ENetHost& listener);

// Starts to connect to a listener that requires an address proof.
ENetPeer* ConnectWithAddressProof(ENetHost& client, const ENetAddress& listener);

}  // namespace Orvanta
