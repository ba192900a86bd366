#pragma once

#include <grpcpp/server_builder.h>
#include <netinet/in.h>

#include <atomic>
#include <chrono>
#include <map>
#include <memory>
#include <mutex>
#include <string>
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

    // "192.168.0.7" loses its lines, and gets no others for a while.
    void SendAway(const std::string& machine);

private:
    struct Guest {
        int Line;
        sockaddr_in From;
    };
    void LetIn();
    static bool HasLeft(const Guest& guest);
    bool HasRoomFor(const Guest& guest);

    const int _port;
    std::unique_ptr<Server> _server;
    std::mutex _guard;                                                     // for the next two
    std::vector<Guest> _guests;                                            // from other machines
    std::map<in_addr_t, std::chrono::steady_clock::time_point> _sentAway;  // until then
    std::atomic<bool> _isClosed = false;
    std::thread _keeper;
};

}  // namespace Orvanta::Backend
