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

// "192.168.0.7:41234" is at 192.168.0.7.
inline std::string HostOf(const std::string& server) {
    return server.substr(0, server.rfind(':'));
}

// The game servers: those on other machines that stand by here, and those that this backend starts, a program for each match.
// They outlive it: a race goes on when the backend ends, and its result waits for the next one.
class GameServers {
public:
    static inline const PerGame<GameServers> OfBackend;

    struct Settings {
        std::string Program;  // none: there are no races with others
        std::string Address,
            Certificate;     // at which they reach the backend, and the file by which they know it
        std::string OpenAt;  // where players on other machines reach them; empty if there are none
        std::string Folder;  // for what they keep; the game's own is not theirs
        std::string Pass;    // hashed: by it one on another machine shows that it belongs here
    };
    void Use(Settings settings) { _settings = std::move(settings); }
    bool AreThere() const { return !_settings.Program.empty() || !_free.empty(); }
    int Port() const;  // of the backend
    // By which players reach this machine.
    std::string Host() const { return _settings.OpenAt.empty() ? "127.0.0.1" : _settings.OpenAt; }

    // A name for a new one, which is where players find it: "127.0.0.1:41234".
    std::string NewName() const;

    // The key shows the backend that it is this server which speaks. Throws if it can't be started.
    void Start(int64_t match, const std::string& name, const std::string& key);
    bool HasEnded(int64_t match);
    void End(int64_t match);

    // --- on other machines, without a match

    struct Free {
        std::string Name, Key;  // hashed
        std::chrono::steady_clock::time_point Heard;
    };
    bool IsPass(std::string_view text) const;
    // It says so each second. Its key is its own, so that of several with one pass each only speaks for itself.
    void StandBy(std::string_view key, const std::string& name);
    std::optional<Free> TakeFree(Moment now);
    // To this machine nobody came, as if players couldn't reach it. For a while it gets no matches.
    void Avoid(const std::string& machine, Moment now) { _unreached.Add(machine, now); }

private:
    struct Server {
        pid_t Process;
        std::chrono::steady_clock::time_point Started;
    };
    void EndThoseThatHang();

    Settings _settings;
    std::map<int64_t, Server> _servers;  // of which nobody knows yet that they have ended
    std::vector<Free> _free;
    RecentEvents _unreached;
};

}  // namespace Orvanta::Backend
