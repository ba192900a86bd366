#pragma once

#include <grpcpp/server_builder.h>
#include <netinet/in.h>

#include <atomic>
#include <memory>
#include <thread>
#include <vector>

namespace Orvanta::Backend {

// Where clients come in. gRPC could open a port by itself, but then one machine can take all the connections that a program may
// have, and after that gRPC lets nobody in any more, for good.
class Door {
public:
    // For this machine alone, or for all that reach it. Port 0 takes any free one. Throws if the port is taken.
    Door(int port, bool isOpen);
    ~Door();
    Door(const Door&) = delete;

    int Port() const;

    using Server = grpc::experimental::ExternalConnectionAcceptor;
    void LeadTo(std::unique_ptr<Server> server);  // from now on, as long as the door is there

private:
    struct Guest {
        int Line;
        sockaddr_in From;
    };
    void LetIn();
    bool HasRoomFor(const Guest& guest);

    const int _port;
    std::unique_ptr<Server> _server;
    std::vector<Guest> _guests;  // from other machines
    std::atomic<bool> _isClosed = false;
    std::thread _keeper;
};

}  // namespace Orvanta::Backend
