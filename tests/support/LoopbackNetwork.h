#pragma once

#include <memory>

#include "network/transport/Transport.h"

namespace Orvanta {

struct ConnectionQuality {
    double Delay = 0;    // in one direction, in seconds
    double Jitter = 0;   // the maximum additional delay, in seconds
    double Loss = 0;     // the share of datagrams that are lost
    double Damaged = 0;  // the share of packets that arrive damaged
};

// A network inside one process, without sockets and on a driven clock, so that the same seed and calls give
// the same result. Lost reliable packets are resent and arrive in order. Unreliable ones can be lost or
// arrive in another order.
class LoopbackNetwork {
public:
    explicit LoopbackNetwork(ConnectionQuality quality = {}, uint32_t seed = 1);

    std::unique_ptr<Transport> Listen();
    std::unique_ptr<Transport> Connect();  // connects to the transport that listens
    void Advance(double seconds);
    void SetQuality(ConnectionQuality quality);  // applies to packets that are sent from now on

private:
    struct SharedState;
    class LoopbackTransport;

    std::shared_ptr<SharedState> _state;
};

}  // namespace Orvanta
