#pragma once

#include "calls/Session.h"
#include "foundations/Singleton.h"
#include "tasks/Task.h"

namespace Orvanta {

// While it is connected, the backend and the player's friends see what he does, and the backend can tell him something.
class OnlineSessionManager final : public Singleton<OnlineSessionManager> {
public:
    // Harmless while it is. A line that breaks is mended twice; then the next visit to the lobby tries again.
    void ConnectSessionStream();
    void DisConnectSessionStream() { _open = {}; }

private:
    static Task<> StayConnected(CancelToken open);

    CancelSource _open;
    Task<> _connection;
};

}  // namespace Orvanta
