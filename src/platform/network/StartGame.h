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
    // Listens on a host or server, connects to one on a client. Null in single player.
    std::unique_ptr<Orvanta::Transport> Transport;
};

struct StartGameResult {
    bool Ok = false;
    std::string Error;  // empty if Ok
};

}  // namespace Orvanta
