#pragma once

#include <sys/types.h>

#include <stdexcept>
#include <string>

namespace Orvanta {

// Runs a backend process on this device, for a game that isn't connected to another backend. The process
// stores its accounts in the game's data folder. It ends with the game, even if the game crashes.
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

    // Returns whether the backend accepts connections. Throws if the process has ended.
    bool IsReady();
    // Thrown by IsReady if another program uses the port. That can only happen to a backend that is open to
    // other machines. It always uses the same port, so that players can find it. Other backends use any free
    // port.
    struct PortTaken final : std::runtime_error {
        using std::runtime_error::runtime_error;
    };
    bool HasEnded() const;
    void Kill();  // ends a process that hangs; HasEnded returns true a moment later

    // --- empty until IsReady returns true
    const std::string& Address() const { return _address; }
    const std::string& Certificate() const { return _certificate; }

    static std::string ProgramBesideGame();

private:
    std::string _dataFolder, _address, _certificate;
    int _socket = -1;   // the process writes a line to this socket, and ends when the socket is closed
    std::string _line;  // the received part of this line: the backend's address, or an error message
    pid_t _process = 0;
};

}  // namespace Orvanta
