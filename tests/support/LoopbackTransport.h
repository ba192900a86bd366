#pragma once

#include <memory>

#include "network/transport/Transport.h"

namespace Orvanta {

// The quality of a connection: its delay in one direction in seconds, the maximum additional delay, the share
// of lost datagrams, and the share of packets that arrive damaged.
struct LineQuality {
    double Delay = 0, Jitter = 0, Loss = 0, Damaged = 0;
};

// A network inside one process, without sockets and on a driven clock, so that the same seed and calls give
// the same result. Lost reliable packets are resent and arrive in order. Unreliable ones can be lost or
// arrive in another order.
class LoopbackNetwork {
public:
    explicit LoopbackNetwork(LineQuality quality = {}, uint32_t seed = 1);

    std::unique_ptr<Transport> Listen();
    std::unique_ptr<Transport> Connect();  // connects to the transport that listens
    void Advance(double seconds);
    void Become(LineQuality quality);  // applies to packets that are sent from now on

private:
    struct Wire;
    class LoopbackTransport;

    std::shared_ptr<Wire> _wire;
};

}  // namespace Orvanta
