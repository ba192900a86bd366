#pragma once

#include <memory>
#include <string>

#include "network/NetworkInput.h"
#include "network/transport/Transport.h"

namespace Orvanta {

class ObjectPool;

// A single-player session is a host that nobody can join.
enum class SessionMode { None, Single, Host, Client, Server };

struct StartGameArgs {
    SessionMode Mode = SessionMode::None;
    std::string SessionName;
    int PlayerCount = 4;
    ObjectPool* Pool = nullptr;  // outlives the session; without one, templates are simply copied
    InputFormat Input;
    std::unique_ptr<Transport> Link;  // listens on a host, leads to one on a client; none when single
};

struct StartGameResult {
    bool Ok = false;
    std::string Error;
};

}  // namespace Orvanta
