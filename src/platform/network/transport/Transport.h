#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Orvanta {

// Reliable packets arrive once and in order. Unreliable packets arrive complete or not at all, perhaps out of
// order.
enum class Delivery { Unreliable, Reliable };

// Identifies a connection within this program. The peer at the other end uses another id.
using ConnectionId = uint32_t;

enum class TransportEventType { Connected, Disconnected, Received };
struct TransportEvent {
    TransportEventType Type;
    ConnectionId From;
    std::vector<uint8_t> Bytes;
    // For Disconnected: true if the peer has shut down. False if the peer has only closed this connection, or
    // doesn't respond.
    bool HasPeerLeft = false;
};

// Transports packets between the peers of a session. The packets can contain anything.
class Transport {
public:
    // Closes all connections immediately. Packets that were sent shortly before may be lost.
    virtual ~Transport() = default;

    // Gets the next event. Returns false if there is none at the moment.
    virtual bool Receive(TransportEvent& event) = 0;
    virtual void Send(ConnectionId to, std::span<const uint8_t> bytes, Delivery delivery) = 0;
    // Closes a connection. The peer still gets the reliable packets that were sent before, unless it has
    // stopped responding. Receive returns no more events of this connection.
    virtual void Close(ConnectionId id) = 0;
};

}  // namespace Orvanta
