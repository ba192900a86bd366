#pragma once

#include "calls/Session.h"
#include "foundations/Singleton.h"
#include "tasks/Task.h"

namespace Orvanta {

// While it is connected, the backend and the player's friends see what they do, and the backend can tell them something.
class OnlineSessionManager final : public Singleton<OnlineSessionManager> {
public:
    // From now on, whatever happens to the line. Harmless while it is.
    void ConnectSessionStream();
    void DisConnectSessionStream() { _open = {}; }

private:
    CancelSource _open;
    Task<> _connection;
};

}  // namespace Orvanta
