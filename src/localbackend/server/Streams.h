#pragma once

#include <grpcpp/generic/async_generic_service.h>

#include <condition_variable>
#include <memory>
#include <mutex>
#include <set>
#include <thread>

#include "server/Accounts.h"
#include "server/Visitors.h"

namespace Orvanta::Backend {

// The streams that players and game servers have open. One that was opened with a good token outlives it.
class Streams {
public:
    ~Streams() { End(); }
    grpc::ServerGenericBidiReactor* Open(
        Accounts& accounts, const grpc::GenericCallbackServerContext& context, Visit visit);
    void End();

private:
    class Stream;
    void WaitForNews(Stream& stream);
    void TellNews();

    std::mutex _guard;
    std::set<std::shared_ptr<Stream>> _streams;
    std::thread _teller;  // from the first stream on that waits for news
    std::condition_variable _change;
    bool _isOver = false;
};

}  // namespace Orvanta::Backend
