#pragma once

#include <chrono>
#include <memory>
#include <string>
#include <vector>

namespace Orvanta {

// The game's backend for playing without the internet. It speaks the same protocol as any other, to this machine
// only unless it is opened, and keeps its accounts in one folder. What it can't do yet it answers with Unimplemented.
//
//     LocalBackend backend({.Folder = "/home/kim/.local/share/orvanta/backend"});
//     GrpcUtils::GetChannel(backend.Address(), backend.Certificate());
//
// A call is a function in answers/, and what it grants or costs is in rules/ and in the game's tables.
class LocalBackend {
public:
    struct Settings {
        std::string Folder;
        int Port = 0;  // any that is free
        // Where other machines find this one, "192.168.0.7". Empty: they don't.
        std::string OpenAt;
        std::chrono::seconds TokenLifetime = std::chrono::hours(1);
        // Clients that ask more often whether the backend is still there are sent away. The game asks every 20 s.
        std::chrono::milliseconds PingInterval = std::chrono::seconds(10);
        std::vector<std::string> ContentFolders;  // that it hands out, the first counts most
        std::string ServerProgram;                // holds races with others; without it there are none
    };
    explicit LocalBackend(const Settings& settings);
    ~LocalBackend();  // open streams end with Unavailable

    const std::string& Address() const { return _address; }
    const std::string& Certificate() const { return _certificate; }

private:
    class Service;

    std::string _address, _certificate;
    std::unique_ptr<Service> _service;
};

}  // namespace Orvanta
