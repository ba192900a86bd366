#pragma once

#include <grpcpp/generic/async_generic_service.h>

#include <memory>
#include <mutex>
#include <set>

#include "server/Accounts.h"

namespace Orvanta::Backend {

// The streams that players have open, each for a StreamAnswer. One that was opened with a good token outlives it.
class Streams {
public:
    grpc::ServerGenericBidiReactor* Open(
        Accounts& accounts, const grpc::GenericCallbackServerContext& context);
    void End();

private:
    class Stream;

    std::mutex _guard;
    std::set<std::shared_ptr<Stream>> _streams;
};

}  // namespace Orvanta::Backend
