#pragma once

namespace commons {}
namespace frontend {}
namespace orchestrator {}

namespace Orvanta {

// The packages of the protocol. Their own names are part of every path on the wire.
namespace Commons = ::commons;
namespace Frontend = ::frontend;
namespace Orchestrator = ::orchestrator;

// One call of the backend: what it takes, what it answers, and its path on the wire. The generated headers
// list them by service:
//     #include "calls/Hero.h"
//     Calls::Hero::SelectHero
template <class Request, class Response>
struct UnaryCall {
    const char* Path;
};

// The same with a stream of messages each way.
template <class Request, class Response>
struct StreamCall {
    const char* Path;
};

}  // namespace Orvanta
