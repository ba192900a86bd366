#pragma once

#include <chrono>
#include <memory>
#include <string>
#include <vector>

namespace Orvanta {

// The game's backend: accounts, rules and matchmaking. It accepts clients only from this machine unless
// OpenAt is set, and keeps its data in one folder. Unsupported calls fail with Unimplemented.
//
//     BackendServer backend({.Folder = "/home/kim/.local/share/orvanta/backend"});
//     GrpcUtils::GetChannel(backend.Address(), backend.Certificate());
//
// The functions in handlers/ handle the calls. What these grant or cost is defined in rules/ and in the
// game's tables.
class BackendServer {
public:
    struct Settings {
        std::string Folder;
        int Port = 0;  // 0: the backend chooses a free port
        // The IP address at which other machines reach this one, "192.168.0.7". Empty to accept only clients
        // on this machine.
        std::string OpenAt;
        std::chrono::seconds TokenLifetime = std::chrono::hours(1);
        // The minimum time between two keepalive pings of a client. Clients that send them more often are
        // disconnected. The game sends one every 20 s.
        std::chrono::milliseconds PingInterval = std::chrono::seconds(10);
        std::vector<std::string> ContentFolders;  // served to clients; earlier folders take precedence
        std::string ServerProgram;                // the game server, which runs a match; may be empty
    };
    explicit BackendServer(const Settings& settings);
    ~BackendServer();  // open streams end with Unavailable

    const std::string& Address() const { return _address; }
    const std::string& Certificate() const { return _certificate; }

private:
    class Service;

    std::string _address, _certificate;
    std::unique_ptr<Service> _service;
};

}  // namespace Orvanta
