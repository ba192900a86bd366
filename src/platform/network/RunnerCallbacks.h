#pragma once

#include <cstdint>

#include "network/PlayerRef.h"

namespace Orvanta {

class NetworkInput;
class NetworkRunner;

// Why a session ended. Games add reasons of their own from 100 on.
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

const char* ToText(ShutdownReason reason);  // none for a game's own
const char* ToText(ConnectFailure failure);

// What a session tells those who registered with its runner, in the order in which they did.
class RunnerCallbacks {
public:
    virtual void OnPlayerJoined(NetworkRunner&, PlayerRef) {}
    virtual void OnPlayerLeft(NetworkRunner&, PlayerRef) {}
    virtual void OnConnected(NetworkRunner&) {}
    virtual void OnDisconnected(NetworkRunner&) {}
    virtual void OnConnectFailed(NetworkRunner&, ConnectFailure) {}
    // All objects are still there; they go when everybody has been told.
    virtual void OnShutdown(NetworkRunner&, ShutdownReason) {}
    // Once a tick on every peer with a local player: whoever has it fills it in.
    virtual void OnInput(NetworkRunner&, NetworkInput&) {}

protected:
    ~RunnerCallbacks() = default;
};

}  // namespace Orvanta
