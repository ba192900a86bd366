#pragma once

#include <sys/types.h>

#include <chrono>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameInstance.h"
#include "rules/RecentEvents.h"

namespace Orvanta::Backend {

// Returns "192.168.0.7" for "192.168.0.7:41234".
inline std::string HostOf(const std::string& serverAddress) {
    return serverAddress.substr(0, serverAddress.rfind(':'));
}

// The game servers. Each is a process that runs one match. The backend starts game servers on its own
// machine. Game servers on other machines register with the backend and wait for a match.
//
// When the backend ends, the game servers continue their matches and report the results to the next backend
// process. A server's address, "192.168.0.7:41234", is also its id.
class GameServers {
public:
    static inline PerGameInstance<GameServers> OfBackend;

    struct Settings {
        std::string Program;                             // empty if this backend can't start any
        std::string BackendAddress, BackendCertificate;  // its URL, and the path of its certificate
        std::string OpenAt;    // the IP address for players on other machines; empty if there are none
        std::string Folder;    // the data folder of the servers that this backend starts
        std::string PassHash;  // of the pass that authenticates game servers on other machines
    };
    void Configure(Settings settings) { _settings = std::move(settings); }
    bool AreAvailable() const { return !_settings.Program.empty() || !_waitingServers.empty(); }
    int Port() const;  // of the backend
    // Returns the IP address at which players reach this machine.
    std::string Host() const { return _settings.OpenAt.empty() ? "127.0.0.1" : _settings.OpenAt; }

    // Returns the address for a new server on this machine, with a free port.
    std::string NewServerAddress() const;

    // Starts a server for this match. The server authenticates with the key. Throws if the process can't be
    // started.
    void Start(int64_t matchNumber, const std::string& address, const std::string& key);
    bool HasEnded(int64_t matchNumber);  // also true if this process hasn't started the match's server
    void End(int64_t matchNumber);

    // --- on other machines, without a match

    struct WaitingServer {
        std::string Address, KeyHash;
        std::chrono::steady_clock::time_point LastSeen;
    };
    bool IsValidPass(std::string_view text) const;
    // Registers a server that waits for a match. Called each second for each waiting server. `key` is the
    // server's own secret, with which it later reports the match. The pass (see ServerPass.h) isn't enough
    // for that: all these servers have the same one, and they must not report each other's matches.
    void StandBy(std::string_view key, const std::string& address);
    // Returns a waiting server, which is then reserved for the caller's match. Empty if no server is waiting.
    std::optional<WaitingServer> ReserveWaitingServer(Moment now);
    // Called if a match on another machine has failed, perhaps because players can't reach that machine. The
    // machine gets no matches for 10 minutes. `host` is its IP address.
    void Avoid(const std::string& host, Moment now) { _failuresByHost.Add(host, now); }

private:
    struct Server {
        pid_t Process;
        std::chrono::steady_clock::time_point Started;
    };
    void EndHangingServers();
    void RemoveUnresponsiveWaitingServers();

    Settings _settings;
    std::map<int64_t, Server> _servers;  // started here, by match number; HasEnded and End remove them
    std::vector<WaitingServer> _waitingServers;
    RecentEvents _failuresByHost;  // the keys are IP addresses
};

}  // namespace Orvanta::Backend
