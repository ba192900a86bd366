#pragma once

#include <sys/types.h>

#include <chrono>
#include <map>
#include <string>

#include "core/Peer.h"

namespace Orvanta::Backend {

// The game servers that this backend has started, a program for each match. They outlive it: a race goes on when the
// backend ends, and its result waits for the next one.
class GameServers {
public:
    static inline const PerPeer<GameServers> OfBackend;

    struct Settings {
        std::string Program;  // none: there are no races with others
        std::string Address,
            Certificate;     // at which they reach the backend, and the file by which they know it
        std::string OpenAt;  // where players on other machines reach them; empty if there are none
        std::string Folder;  // for what they keep; the game's own is not theirs
    };
    void Use(Settings settings) { _settings = std::move(settings); }
    bool AreThere() const { return !_settings.Program.empty(); }
    int Port() const;  // of the backend

    // A name for a new one, which is where players find it: "127.0.0.1:41234".
    std::string NewName() const;

    // The key shows the backend that it is this server which speaks. Throws if it can't be started.
    void Start(int64_t match, const std::string& name, const std::string& key, bool withBots);
    bool HasEnded(int64_t match);
    void End(int64_t match);

private:
    struct Server {
        pid_t Process;
        std::chrono::steady_clock::time_point Started;
    };
    void EndThoseThatHang();

    Settings _settings;
    std::map<int64_t, Server> _servers;  // of which nobody knows yet that they have ended
};

}  // namespace Orvanta::Backend
