#pragma once

#include <grpcpp/server_builder.h>
#include <openssl/ssl.h>

#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <thread>

#include "server/Certificate.h"
#include "server/Guest.h"
#include "server/Visitors.h"

namespace Orvanta::Backend {

// Where clients come in. gRPC could open a port by itself, but it trusts whoever comes: one machine can take all connections that a
// program may have, or all its memory. So each client is met here, and only what a game may say reaches gRPC.
class Door {
public:
    // For this machine alone, or for all that reach it. Port 0 takes any free one. Throws if the port is taken.
    Door(int port, bool isOpen, const Certificate& certificate, Visitors& visitors);
    ~Door();  // who is inside still hears the last words of gRPC, which has to have ended
    Door(const Door&) = delete;

    int Port() const;

    using Server = grpc::experimental::ExternalConnectionAcceptor;
    void LeadTo(std::unique_ptr<Server> server);
    void Close();  // nobody comes in any more

private:
    void Keep();
    void LetIn();
    bool BringIn(Guest& guest);

    const int _port, _events;
    const std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> _tls;
    Visitors& _visitors;
    std::mutex _guard;
    std::unique_ptr<Server> _server;  // none: it is closed
    std::atomic<bool> _isClosed = false, _isAbandoned = false;
    std::thread _keeper;

    // --- for the keeper alone
    std::map<Guest*, std::unique_ptr<Guest>> _guests;
    std::set<Guest*> _turns, _laterTurns;
    bool _isKnocked = false;  // there may be somebody outside, and all behind them wait too
    bool _isFull = false;     // nobody more can come in until some have left
};

}  // namespace Orvanta::Backend
