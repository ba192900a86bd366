#pragma once

#include <chrono>
#include <memory>
#include <string>
#include <vector>

namespace Orvanta {

// The game's backend for playing without the internet. Speaks the same protocol as any other backend, accepts
// clients only from this machine unless it is opened, and keeps its data in one folder. Unsupported calls
// fail with Unimplemented.
//
//     BackendServer backend({.Folder = "/home/kim/.local/share/orvanta/backend"});
//     GrpcUtils::GetChannel(backend.Address(), backend.Certificate());
//
// A call is a function in answers/, and what it grants or costs is in rules/ and in the game's tables.
class BackendServer {
public:
    struct Settings {
        std::string Folder;
        int Port = 0;  // 0 takes any free one
        // The address at which other machines reach this one, "192.168.0.7". Empty to accept only clients on
        // this machine.
        std::string OpenAt;
        std::chrono::seconds TokenLifetime = std::chrono::hours(1);
        // Clients that send keepalive pings more often are disconnected. The game sends one every 20 s.
        std::chrono::milliseconds PingInterval = std::chrono::seconds(10);
        std::vector<std::string> ContentFolders;  // served to clients; earlier folders take precedence
        std::string ServerProgram;                // runs matches; empty for none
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
