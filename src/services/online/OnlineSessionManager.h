#pragma once

#include "calls/Session.h"
#include "foundations/Singleton.h"
#include "tasks/Task.h"

namespace Orvanta {

// Keeps the session stream to the backend open. It reports the player's presence, and receives notifications.
class OnlineSessionManager final : public Singleton<OnlineSessionManager> {
public:
    // Connects, and reconnects after errors until DisConnectSessionStream. Does nothing if it is connected.
    void ConnectSessionStream();
    void DisConnectSessionStream() { _open = {}; }

private:
    CancelSource _open;
    Task<> _connection;
};

}  // namespace Orvanta
