#pragma once

#include <sys/types.h>

#include <stdexcept>
#include <string>

namespace Orvanta {

// Runs the backend as a process on this device, for a game that is connected to no other. It stores its
// accounts in the game's data folder, and ends with the game, even if that crashes.
//
//     BackendProcess backend;
//     co_await Until([&] { return backend.IsReady(); });
//     GrpcUtils::GetChannel(backend.Address(), backend.Certificate())
class BackendProcess {
public:
    explicit BackendProcess(const std::string& program = ProgramBesideGame(), bool isOpenToOthers = false);
    ~BackendProcess();
    BackendProcess(const BackendProcess&) = delete;
    BackendProcess& operator=(const BackendProcess&) = delete;

    bool IsReady();  // throws if the process has ended
    // Thrown by IsReady if another program uses the port. A backend that is open to other machines always
    // uses the same port, so that players can find it.
    struct PortTaken final : std::runtime_error {
        using std::runtime_error::runtime_error;
    };
    bool HasEnded() const;
    void Kill();  // for a process that hangs; HasEnded returns true a moment later

    // --- empty until IsReady returns true
    const std::string& Address() const { return _address; }
    const std::string& Certificate() const { return _certificate; }

    static std::string ProgramBesideGame();

private:
    std::string _folder, _address, _certificate;
    int _socket = -1;  // the process writes its address to this socket, and ends when it is closed
    pid_t _process = 0;
};

}  // namespace Orvanta
