#pragma once

#include <grpcpp/generic/async_generic_service.h>

#include <memory>
#include <mutex>
#include <set>

#include "server/Accounts.h"

namespace Orvanta::Backend {

// The players who are there. Each keeps a stream open, on which they tell what they do; there is nobody yet who would
// want to know it.
class Presence {
public:
    grpc::ServerGenericBidiReactor* Join(
        Accounts& accounts, const grpc::GenericCallbackServerContext& context);
    void End();

private:
    class Stream;

    std::mutex _guard;
    std::set<std::shared_ptr<Stream>> _streams;
};

}  // namespace Orvanta::Backend
