#pragma once

#include <sys/types.h>

#include <stdexcept>
#include <string>

namespace Orvanta {

// The backend for a game that has no other: a program that runs beside it, keeps its accounts in the game's data
// folder, and ends when the game does, however that comes about.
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

    bool IsReady();  // throws if it has ended instead
    // Others shall find it at one port, and somebody else has that.
    struct PortTaken final : std::runtime_error {
        using std::runtime_error::runtime_error;
    };
    bool HasEnded() const;
    void Kill();  // one that hangs; it has ended a moment later

    // --- empty until it is ready
    const std::string& Address() const { return _address; }
    const std::string& Certificate() const { return _certificate; }

    static std::string ProgramBesideGame();

private:
    std::string _folder, _address, _certificate;
    int _line = -1;  // the program says on it where it is to be reached, and ends with it
    pid_t _process = 0;
};

}  // namespace Orvanta
