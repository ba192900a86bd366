#pragma once

#include <cstdint>

#include "network/PlayerRef.h"

namespace Orvanta {

class NetworkInput;
class NetworkRunner;

// Why a session ended. The game defines further reasons, from 100 on.
enum class ShutdownReason : int32_t {
    Ok,
    Error,
    IncompatibleConfiguration,
    ServerInRoom,
    DisconnectedByService,
    ServiceTimeout,
    ConnectionLost,
    HostLeft,
};

enum class ConnectFailure : uint8_t { Unreachable, ServerFull, SessionClosed, Incompatible };

const char* ToText(ShutdownReason reason);  // empty for reasons that the game defines
const char* ToText(ConnectFailure failure);

// The callbacks of a session. Register an implementation with NetworkRunner::AddCallbacks; implementations
// are called in the order of their registration.
class RunnerCallbacks {
public:
    virtual void OnPlayerJoined(NetworkRunner&, PlayerRef) {}
    virtual void OnPlayerLeft(NetworkRunner&, PlayerRef) {}
    virtual void OnConnected(NetworkRunner&) {}
    virtual void OnDisconnected(NetworkRunner&) {}
    virtual void OnConnectFailed(NetworkRunner&, ConnectFailure) {}
    // Called before the session's objects are removed.
    virtual void OnShutdown(NetworkRunner&, ShutdownReason) {}
    // Called once a tick on every peer with a local player, to get this player's input. One implementation
    // reads the controls and fills in the input.
    virtual void OnInput(NetworkRunner&, NetworkInput&) {}

protected:
    ~RunnerCallbacks() = default;
};

}  // namespace Orvanta
