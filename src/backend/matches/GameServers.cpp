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
    return std::stoi(_settings.Address.substr(_settings.Address.rfind(':') + 1));
}

// The operating system chooses a free port. If another program takes the port before the game server opens
// it, that server fails to start.
std::string GameServers::NewName() const {
    sockaddr_in here{};
    here.sin_family = AF_INET;
    inet_pton(AF_INET, Host().c_str(), &here.sin_addr);
    socklen_t size = sizeof here;
    const int trial = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    const bool isFree = bind(trial, reinterpret_cast<sockaddr*>(&here), size) == 0 &&
                        getsockname(trial, reinterpret_cast<sockaddr*>(&here), &size) == 0;
    close(trial);
    if (!isFree) throw std::runtime_error(Format("no port is free: {0}", std::strerror(errno)));
    return Format("{0}:{1}", Host(), ntohs(here.sin_port));
}

void GameServers::Start(int64_t match, const std::string& name, const std::string& key) {
    EndThoseThatHang();
    const std::vector<std::string> arguments{_settings.Program, "-server-id", name, "-orchestrator-address",
        _settings.Address, "-orchestrator-cert", _settings.Certificate, "-enable-bots", "true"};
    std::vector<char*> argv, environment;
    for (const std::string& argument : arguments) argv.push_back(const_cast<char*>(argument.c_str()));
    argv.push_back(nullptr);
    // In the environment, because other users of the machine can read a program's arguments.
    std::string own[] = {"ORVANTA_SERVER_KEY=" + key, "ORVANTA_DATA=" + _settings.Folder};
    const auto isOwn = [&own](std::string_view variable) {
        const auto isIt = [variable](std::string_view one) {
            return variable.starts_with(one.substr(0, one.find('=') + 1));
        };
        return std::ranges::any_of(own, isIt);
    };
    for (char** one = environ; *one; ++one)
        if (!isOwn(*one)) environment.push_back(*one);
    for (std::string& one : own) environment.push_back(one.data());
    environment.push_back(nullptr);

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
    sigset_t none;
    sigemptyset(&none);
    posix_spawnattr_setsigmask(&attributes, &none);
    pid_t process = 0;
    const int error = posix_spawn(
        &process, _settings.Program.c_str(), &files, &attributes, argv.data(), environment.data());
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    if (error)
        throw std::runtime_error(Format("can't start {0}: {1}", _settings.Program, std::strerror(error)));
    _servers[match] = {process, std::chrono::steady_clock::now()};
}

bool GameServers::HasEnded(int64_t match) {
    const auto known = _servers.find(match);
    if (known == _servers.end()) return true;
    if (waitpid(known->second.Process, nullptr, WNOHANG) == 0) return false;
    _servers.erase(known);
    return true;
}

void GameServers::End(int64_t match) {
    if (HasEnded(match)) return;
    kill(_servers[match].Process, SIGKILL);
    waitpid(_servers[match].Process, nullptr, 0);
    _servers.erase(match);
}

bool GameServers::IsPass(std::string_view text) const {
    return !_settings.Pass.empty() && HashOf(text) == _settings.Pass;
}

void GameServers::StandBy(std::string_view key, const std::string& name) {
    constexpr size_t most = 100;
    const std::string hash = HashOf(key);
    auto known = std::ranges::find(_free, hash, &Free::Key);
    if (known == _free.end() && _free.size() < most) known = _free.insert(known, {name, hash, {}});
    if (known != _free.end()) known->Heard = std::chrono::steady_clock::now();
}

std::optional<GameServers::Free> GameServers::TakeFree(Moment now) {
    constexpr std::chrono::seconds silence{4};
    const auto latest = std::chrono::steady_clock::now() - silence;
    // Free servers call StandBy each second; these have ended, or hang.
    std::erase_if(_free, [latest](const Free& one) { return one.Heard < latest; });
    const auto isReached = [&](const Free& one) {
        return _unreached.CountWithin(std::chrono::minutes(10), now, HostOf(one.Name)) == 0;
    };
    const auto found = std::ranges::find_if(_free, isReached);
    if (found == _free.end()) return {};
    Free taken = std::move(*found);
    _free.erase(found);
    return taken;
}

void GameServers::EndThoseThatHang() {
    constexpr std::chrono::minutes longest{30};  // no match takes this long
    std::vector<int64_t> all;
    for (const auto& [match, server] : _servers) all.push_back(match);
    for (const int64_t match : all)
        if (!HasEnded(match) && std::chrono::steady_clock::now() - _servers[match].Started > longest)
            End(match);
}

}  // namespace Orvanta::Backend
