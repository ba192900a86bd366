#pragma once

#include "calls/Session.h"
#include "foundations/Singleton.h"
#include "tasks/Task.h"

namespace Orvanta {

// Keeps the session stream to the backend open. The stream reports the player's presence to the backend, and
// receives notifications.
class OnlineSessionManager final : public Singleton<OnlineSessionManager> {
public:
    // Connects, and reconnects after errors until DisConnectSessionStream is called. Does nothing if the
    // stream is connected or reconnecting.
    void ConnectSessionStream();
    void DisConnectSessionStream() { _connectionLifetime = {}; }

private:
    CancelSource _connectionLifetime;
    Task<> _connection;
};

}  // namespace Orvanta
