#include "connection/BackendProcess.h"

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <cstring>
#include <filesystem>
#include <stdexcept>
#include <vector>

#include "assets/ContentFolders.h"
#include "core/Files.h"
#include "core/ProcessStart.h"
#include "core/Text.h"
#include "storage/DataFolder.h"

namespace Orvanta {

namespace {

std::runtime_error StartError(std::string_view program, int errorNumber) {
    return std::runtime_error(Format("can't start {0}: {1}", program, std::strerror(errorNumber)));
}

// Starts the backend with `socket` as its standard input and output.
pid_t StartProcess(
    const std::string& program, const std::string& dataFolder, bool isOpenToOthers, int socket) {
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, socket, STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&files, socket, STDOUT_FILENO);
    // Ctrl+C ends all processes of a group. The backend gets its own group, so that it can still handle the
    // game's last calls.
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETPGROUP);
    std::vector<std::string> arguments{program, "--with-game", dataFolder};
    if (isOpenToOthers) arguments.emplace_back("--open");
    // The backend must read the same content as the game, so it gets the content folders that the game uses.
    std::vector<std::string> environment =
        EnvironmentWith({"ORVANTA_CONTENT=" + Join(AddedContentFolders(), ":")});
    pid_t process = 0;
    const int error = posix_spawn(&process, program.c_str(), &files, &attributes,
        PointersTo(arguments).data(), PointersTo(environment).data());
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    if (error != 0) throw StartError(program, error);
    return process;
}

}  // namespace

std::string BackendProcess::ProgramBesideGame() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "orvanta-backend";
}

BackendProcess::BackendProcess(const std::string& program, bool isOpenToOthers)
    : _dataFolder(DataFolder() + "/backend") {
    int sockets[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, sockets) != 0) throw StartError(program, errno);
    _socket = sockets[0];
    const int socketOfBackend = sockets[1];
    try {
        _process = StartProcess(program, _dataFolder, isOpenToOthers, socketOfBackend);
    } catch (...) {
        close(_socket);
        close(socketOfBackend);
        throw;
    }
    close(socketOfBackend);
}

BackendProcess::~BackendProcess() {
    close(_socket);  // ends the backend, which normally takes less than a second
    constexpr int maxPolls = 300;
    constexpr useconds_t pollInterval = 10'000;  // microseconds
    for (int i = 0; i < maxPolls; ++i) {
        if (waitpid(_process, nullptr, WNOHANG) != 0) return;
        usleep(pollInterval);
    }
    kill(_process, SIGKILL);
    waitpid(_process, nullptr, 0);
}

bool BackendProcess::HasEnded() const {
    char nextByte;
    const ssize_t count = recv(_socket, &nextByte, 1, MSG_DONTWAIT | MSG_PEEK);
    return count == 0;  // the other end of the socket is closed
}

void BackendProcess::Kill() {
    if (!HasEnded()) kill(_process, SIGKILL);
}

// The backend writes a single line: its address when it is ready, or an error message if its port is taken.
// The line may arrive in parts, so each call of IsReady receives what has arrived since the previous call.
// When the address is complete, IsReady also loads the backend's certificate from its folder.
bool BackendProcess::IsReady() {
    const bool wasReady = !_certificate.empty();
    if (wasReady) return true;
    char output[64];
    const ssize_t count = recv(_socket, output, sizeof output, MSG_DONTWAIT);
    if (count < 0 && errno == EAGAIN) return false;
    if (count <= 0) throw std::runtime_error("the backend process has ended; see its messages above");
    _line.append(output, size_t(count));
    if (!_line.ends_with('\n')) return false;  // the rest hasn't arrived yet
    _line.pop_back();
    const bool isAddress = _line.starts_with("https://");
    if (!isAddress) throw PortTaken(_line);  // the line is the error message
    _address = _line;
    _certificate = ReadFile(_dataFolder + "/certificate.pem");
    return true;
}

}  // namespace Orvanta
