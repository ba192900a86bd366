#pragma once

#include <grpcpp/generic/async_generic_service.h>

#include <condition_variable>
#include <memory>
#include <mutex>
#include <set>
#include <thread>

#include "server/CallDispatcher.h"
#include "server/ClientQuota.h"

namespace Orvanta::Backend {

// The open streams of players and game servers. A stream stays open when the token that opened it expires.
class Streams {
public:
    ~Streams() { EndAll(); }
    grpc::ServerGenericBidiReactor* Open(CallDispatcher& dispatcher,
        const grpc::GenericCallbackServerContext& context, CallReservation reservation);
    void EndAll();  // ends all streams with UNAVAILABLE

private:
    class Stream;
    void StartPolling(Stream& stream);
    void PollUntilShutdown();

    std::mutex _guard;
    std::set<std::shared_ptr<Stream>> _streams;  // until gRPC no longer needs them
    std::thread _poller;                         // started with the first stream that needs it
    std::condition_variable _change;
    bool _isShuttingDown = false;
};

}  // namespace Orvanta::Backend
