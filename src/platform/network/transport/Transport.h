#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Orvanta {

// Reliable packets arrive once and in order. Unreliable ones arrive whole or not at all, maybe overtaken.
enum class Delivery { Unreliable, Reliable };

// One other end, as this end numbers it.
using Connection = uint32_t;

struct TransportEvent {
    enum class E { Connected, Disconnected, Received };
    E Type;
    Connection From;
    std::vector<uint8_t> Bytes;
    bool HasLeft = false;  // whoever disconnects: nobody is at the other end any more, for anybody
};

// Carries packets between the peers of a session. Knows nothing of what is in them.
class Transport {
public:
    // The other ends hear at once that they are disconnected. What was sent shortly before may be lost.
    virtual ~Transport() = default;

    // The next thing that happened; false when there is nothing more for now.
    virtual bool Receive(TransportEvent& event) = 0;
    virtual void Send(Connection to, std::span<const uint8_t> bytes, Delivery delivery) = 0;
    // The other end still gets what was sent reliably before, then hears that it is disconnected. This end
    // hears nothing more.
    virtual void Close(Connection connection) = 0;
};

}  // namespace Orvanta
