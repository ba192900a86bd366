#pragma once

#include <string>
#include <vector>

#include "core/Ref.h"
#include "network/RunnerCallbacks.h"

namespace Orvanta {

class GameObject;
class NetworkRunner;

// Where to run, as whom, and with whom.
struct QuickMatchChoice {
    std::string Map = "Harbour";
    std::string Hero = "Zivor";
    int HostPort = 0;  // others can join here
    std::string Join;  // "192.168.0.7:7000"

    // Reads and removes its options at the beginning of a program's arguments:
    // --map NAME --hero NAME --host PORT --join ADDRESS:PORT
    static QuickMatchChoice TakeFrom(std::vector<std::string>& arguments);
};

// Puts everybody who comes into one level at once. Nobody counts laps.
class QuickMatch final : RunnerCallbacks {
public:
    enum class As { Player, Server };
    explicit QuickMatch(const QuickMatchChoice& choice, As as = As::Player);
    ~QuickMatch();

    int Port() const { return _port; }  // the one that others join; 0 if none can

private:
    void OnPlayerJoined(NetworkRunner& runner, PlayerRef player) override;
    void OnPlayerLeft(NetworkRunner& runner, PlayerRef player) override;
    void OnConnectFailed(NetworkRunner& runner, ConnectFailure failure) override;
    void OnDisconnected(NetworkRunner& runner) override;
    void Welcome(NetworkRunner& runner, PlayerRef player) const;

    int _firstHero = 0;  // the host's; guests get those after it
    int _port = 0;
    bool _isOpen = false;  // the level is ready for runners
    Ref<GameObject> _launcher;
};

}  // namespace Orvanta
