#include "matches/GameServers.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstring>
#include <stdexcept>
#include <vector>

#include "core/ProcessStart.h"
#include "core/Text.h"
#include "store/Secrets.h"

namespace Orvanta::Backend {

int GameServers::Port() const {
    return std::stoi(_settings.BackendAddress.substr(_settings.BackendAddress.rfind(':') + 1));
}

// Opens a socket for a moment, so that the operating system chooses a free port. If another program opens
// this port before the game server does, the game server fails to start.
std::string GameServers::NewServerAddress() const {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = 0;  // any free port
    inet_pton(AF_INET, Host().c_str(), &address.sin_addr);
    socklen_t size = sizeof address;
    const int probe = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);  // UDP, like the game server's socket
    const bool isFree = probe >= 0 && bind(probe, reinterpret_cast<sockaddr*>(&address), size) == 0 &&
                        getsockname(probe, reinterpret_cast<sockaddr*>(&address), &size) == 0;
    const int error = errno;  // before `close` changes it
    close(probe);
    if (!isFree) throw std::runtime_error(Format("no port is free: {0}", std::strerror(error)));
    return Format("{0}:{1}", Host(), ntohs(address.sin_port));
}

// Starts a process that keeps running when the backend ends. The first argument is the path of the program.
static pid_t StartProcess(std::vector<std::string> arguments, std::vector<std::string> environment) {
    const std::string& program = arguments.front();
    // If a game client has started the backend, the backend's standard input and output are a socket, which
    // closes when the backend ends. That is how the client notices the end, so no other process may inherit
    // this socket.
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
    // A process group of its own protects the process from Ctrl+C. The empty signal mask is needed because
    // the process would otherwise inherit the signals that the backend blocks.
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETPGROUP | POSIX_SPAWN_SETSIGMASK);
    sigset_t noSignals;
    sigemptyset(&noSignals);
    posix_spawnattr_setsigmask(&attributes, &noSignals);
    pid_t process = 0;
    const int error = posix_spawn(&process, program.c_str(), &files, &attributes,
        PointersTo(arguments).data(), PointersTo(environment).data());
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    if (error) throw std::runtime_error(Format("can't start {0}: {1}", program, std::strerror(error)));
    return process;
}

void GameServers::Start(int64_t matchNumber, const std::string& address, const std::string& key) {
    EndHangingServers();
    const std::vector<std::string> arguments{_settings.Program, "-server-id", address,
        "-orchestrator-address", _settings.BackendAddress, "-orchestrator-cert", _settings.BackendCertificate,
        "-enable-bots", "true"};
    // The key isn't passed as an argument, because other users of the machine can read a process's arguments.
    const std::vector<std::string> environment =
        EnvironmentWith({"ORVANTA_SERVER_KEY=" + key, "ORVANTA_DATA=" + _settings.Folder});
    const pid_t process = StartProcess(arguments, environment);
    _servers[matchNumber] = {.Process = process, .Started = std::chrono::steady_clock::now()};
}

bool GameServers::HasEnded(int64_t matchNumber) {
    const auto server = _servers.find(matchNumber);
    if (server == _servers.end()) return true;
    const bool isRunning = waitpid(server->second.Process, nullptr, WNOHANG) == 0;
    if (isRunning) return false;
    _servers.erase(server);
    return true;
}

void GameServers::End(int64_t matchNumber) {
    if (HasEnded(matchNumber)) return;
    const pid_t process = _servers[matchNumber].Process;
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
    _servers.erase(matchNumber);
}

bool GameServers::IsValidPass(std::string_view text) const {
    return !_settings.PassHash.empty() && HashOf(text) == _settings.PassHash;
}

void GameServers::StandBy(std::string_view key, const std::string& address) {
    constexpr size_t maxServers = 100;
    const auto now = std::chrono::steady_clock::now();
    const std::string keyHash = HashOf(key);
    const auto known = std::ranges::find(_waitingServers, keyHash, &WaitingServer::KeyHash);
    if (known != _waitingServers.end())
        known->LastSeen = now;
    else if (_waitingServers.size() < maxServers)
        _waitingServers.push_back({.Address = address, .KeyHash = keyHash, .LastSeen = now});
}

// Removes waiting servers that have ended or hang. StandBy is called each second for every server that waits
// for a match. A server for which these calls have stopped has ended or hangs.
void GameServers::RemoveUnresponsiveWaitingServers() {
    constexpr std::chrono::seconds timeout{4};
    const auto timeoutBegin = std::chrono::steady_clock::now() - timeout;
    std::erase_if(_waitingServers,
        [timeoutBegin](const WaitingServer& server) { return server.LastSeen < timeoutBegin; });
}

std::optional<GameServers::WaitingServer> GameServers::ReserveWaitingServer(Moment now) {
    RemoveUnresponsiveWaitingServers();
    const auto isReliable = [&](const WaitingServer& server) {
        constexpr std::chrono::minutes pauseAfterFailure{10};  // in which the host gets no matches
        return _failuresByHost.CountWithin(pauseAfterFailure, now, HostOf(server.Address)) == 0;
    };
    const auto found = std::ranges::find_if(_waitingServers, isReliable);
    if (found == _waitingServers.end()) return std::nullopt;
    WaitingServer reserved = std::move(*found);
    _waitingServers.erase(found);
    return reserved;
}

void GameServers::EndHangingServers() {
    constexpr std::chrono::minutes maxDuration{30};  // no match takes this long
    const auto latestStart = std::chrono::steady_clock::now() - maxDuration;
    std::vector<int64_t> matchNumbers;  // copied, because HasEnded and End remove servers from the map
    for (const auto& [matchNumber, server] : _servers) matchNumbers.push_back(matchNumber);
    for (const int64_t matchNumber : matchNumbers)
        if (!HasEnded(matchNumber) && _servers[matchNumber].Started < latestStart) End(matchNumber);
}

}  // namespace Orvanta::Backend
