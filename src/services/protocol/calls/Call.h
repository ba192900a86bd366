#pragma once

namespace commons {}
namespace frontend {}
namespace orchestrator {}

namespace Orvanta {

// Aliases for the packages of the protocol, so that their names look like the game's other namespaces. The
// packages themselves can't be renamed, because gRPC puts their names into the path of each call.
namespace Commons = ::commons;
namespace Frontend = ::frontend;
namespace Orchestrator = ::orchestrator;

// A call of the backend, with the types of its request and response and its gRPC path. The generated headers
// list the calls by service:
//     #include "calls/Hero.h"
//     Calls::Hero::SelectHero
template <class Request, class Response>
struct UnaryCall {
    const char* Path;
};

// A call with a stream of messages in each direction.
template <class Request, class Response>
struct StreamCall {
    const char* Path;
};

}  // namespace Orvanta
