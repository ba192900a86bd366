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

#include "core/Text.h"
#include "store/Secrets.h"

namespace Orvanta::Backend {

int GameServers::Port() const {
    return std::stoi(_settings.BackendAddress.substr(_settings.BackendAddress.rfind(':') + 1));
}

// The operating system chooses a free port. If another program takes the port before the game server opens
// it, that server fails to start.
std::string GameServers::NewServerName() const {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    inet_pton(AF_INET, Host().c_str(), &address.sin_addr);
    socklen_t size = sizeof address;
    const int probe = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    const bool isFree = bind(probe, reinterpret_cast<sockaddr*>(&address), size) == 0 &&
                        getsockname(probe, reinterpret_cast<sockaddr*>(&address), &size) == 0;
    close(probe);
    if (!isFree) throw std::runtime_error(Format("no port is free: {0}", std::strerror(errno)));
    return Format("{0}:{1}", Host(), ntohs(address.sin_port));
}

// Returns this process's environment, in which the given variables, "NAME=value", are set or replaced.
static std::vector<std::string> EnvironmentWith(const std::vector<std::string>& variables) {
    const auto isReplaced = [&variables](std::string_view existing) {
        return std::ranges::any_of(variables, [existing](std::string_view variable) {
            return existing.starts_with(variable.substr(0, variable.find('=') + 1));
        });
    };
    std::vector<std::string> environment = variables;
    for (char** existing = environ; *existing; ++existing)
        if (!isReplaced(*existing)) environment.emplace_back(*existing);
    return environment;
}

// Returns the texts as posix_spawn expects them: pointers, with a null at the end.
static std::vector<char*> PointersTo(std::vector<std::string>& texts) {
    std::vector<char*> pointers;
    for (std::string& text : texts) pointers.push_back(text.data());
    pointers.push_back(nullptr);
    return pointers;
}

void GameServers::Start(int64_t match, const std::string& name, const std::string& key) {
    EndHangingServers();
    std::vector<std::string> arguments{_settings.Program, "-server-id", name, "-orchestrator-address",
        _settings.BackendAddress, "-orchestrator-cert", _settings.BackendCertificate, "-enable-bots", "true"};
    // The key isn't passed as an argument, because other users of the machine can read a process's arguments.
    std::vector<std::string> environment =
        EnvironmentWith({"ORVANTA_SERVER_KEY=" + key, "ORVANTA_DATA=" + _settings.Folder});

    // The server gets its own process group, so that Ctrl+C doesn't end it, and unblocks the signals that the
    // backend has blocked. It must not inherit standard input and output, because the game notices that the
    // backend has ended when these are closed.
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETPGROUP | POSIX_SPAWN_SETSIGMASK);
    sigset_t noSignals;
    sigemptyset(&noSignals);
    posix_spawnattr_setsigmask(&attributes, &noSignals);
    pid_t process = 0;
    const int error = posix_spawn(&process, _settings.Program.c_str(), &files, &attributes,
        PointersTo(arguments).data(), PointersTo(environment).data());
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    if (error)
        throw std::runtime_error(Format("can't start {0}: {1}", _settings.Program, std::strerror(error)));
    _servers[match] = {process, std::chrono::steady_clock::now()};
}

bool GameServers::HasEnded(int64_t match) {
    const auto server = _servers.find(match);
    if (server == _servers.end()) return true;
    if (waitpid(server->second.Process, nullptr, WNOHANG) == 0) return false;
    _servers.erase(server);
    return true;
}

void GameServers::End(int64_t match) {
    if (HasEnded(match)) return;
    kill(_servers[match].Process, SIGKILL);
    waitpid(_servers[match].Process, nullptr, 0);
    _servers.erase(match);
}

bool GameServers::IsValidPass(std::string_view text) const {
    return !_settings.PassHash.empty() && HashOf(text) == _settings.PassHash;
}

void GameServers::StandBy(std::string_view key, const std::string& name) {
    constexpr size_t maxServers = 100;
    const std::string keyHash = HashOf(key);
    auto server = std::ranges::find(_free, keyHash, &FreeServer::KeyHash);
    if (server == _free.end() && _free.size() < maxServers)
        server = _free.insert(server, {name, keyHash, {}});
    if (server != _free.end()) server->LastSeen = std::chrono::steady_clock::now();
}

std::optional<GameServers::FreeServer> GameServers::ReserveFreeServer(Moment now) {
    constexpr std::chrono::seconds timeout{4};
    const auto earliest = std::chrono::steady_clock::now() - timeout;
    // Free servers call StandBy each second. A server that hasn't called it for 4 seconds has ended or hangs.
    std::erase_if(_free, [earliest](const FreeServer& server) { return server.LastSeen < earliest; });
    const auto isReliable = [&](const FreeServer& server) {
        return _failures.CountWithin(std::chrono::minutes(10), now, HostOf(server.Name)) == 0;
    };
    const auto found = std::ranges::find_if(_free, isReliable);
    if (found == _free.end()) return {};
    FreeServer reserved = std::move(*found);
    _free.erase(found);
    return reserved;
}

void GameServers::EndHangingServers() {
    constexpr std::chrono::minutes maxDuration{30};  // no match takes this long
    std::vector<int64_t> matches;
    for (const auto& [match, server] : _servers) matches.push_back(match);
    for (const int64_t match : matches)
        if (!HasEnded(match) && std::chrono::steady_clock::now() - _servers[match].Started > maxDuration)
            End(match);
}

}  // namespace Orvanta::Backend
