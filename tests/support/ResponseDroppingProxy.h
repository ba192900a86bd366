#pragma once

#include <atomic>
#include <string>
#include <thread>

namespace Orvanta {

// The way of one client to a server on this machine, that can break.
class ResponseDroppingProxy {
public:
    explicit ResponseDroppingProxy(const std::string& server);
    ~ResponseDroppingProxy();

    std::string Address() const;

    // The server still hears the next request. Its answer doesn't arrive, and the client finds itself cut off.
    void LoseNextAnswer() { _losesAnswer = true; }
    bool HasLostIt() const { return !_losesAnswer; }

private:
    void Run();
    bool Pass(int client, int server);

    int _server, _entrance;
    std::atomic<bool> _losesAnswer = false, _ends = false;
    bool _hasAsked = false;
    std::thread _thread;
};

}  // namespace Orvanta
