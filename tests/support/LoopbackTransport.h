#pragma once

#include <memory>

#include "network/transport/Transport.h"

namespace Orvanta {

// How good a line is: seconds each way, up to how many more, the share of datagrams that are lost, and that of
// packets which arrive damaged, as if the other end were hostile.
struct LineQuality {
    double Delay = 0, Jitter = 0, Loss = 0, Damaged = 0;
};

// A network inside one process, without sockets and on a driven clock: the same seed and the same calls give
// the same run. Lost reliable packets arrive after a resend, in order; unreliable ones are gone, and may
// overtake each other.
class LoopbackNetwork {
public:
    explicit LoopbackNetwork(LineQuality quality = {}, uint32_t seed = 1);

    std::unique_ptr<Transport> Listen();
    std::unique_ptr<Transport> Connect();  // to the one that listens
    void Advance(double seconds);
    void Become(LineQuality quality);  // for what is sent from now on

private:
    struct Wire;
    class LoopbackTransport;

    std::shared_ptr<Wire> _wire;
};

}  // namespace Orvanta
