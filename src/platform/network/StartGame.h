#pragma once

#include <memory>
#include <string>

#include "network/NetworkInput.h"
#include "network/transport/Transport.h"

namespace Orvanta {

class ObjectPool;

// A single-player session is a host without a transport, so no client can join.
enum class SessionMode { None, Single, Host, Client, Server };

struct StartGameArgs {
    SessionMode Mode = SessionMode::None;
    std::string SessionName;
    int PlayerCount = 4;
    ObjectPool* Pool = nullptr;  // must outlive the session; if null, TemplateObjects is used
    InputFormat Input;
    // On a host or server, a transport that listens for clients. On a client, one that connects to the host
    // or server. Null in single player.
    std::unique_ptr<Orvanta::Transport> Transport;
};

struct StartGameResult {
    bool Ok = false;
    std::string Error;  // empty if Ok
};

}  // namespace Orvanta
