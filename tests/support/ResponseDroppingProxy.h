#pragma once

#include <atomic>
#include <string>
#include <thread>

namespace Orvanta {

// A proxy between one client and a server on this machine. It can drop a response.
class ResponseDroppingProxy {
public:
    explicit ResponseDroppingProxy(const std::string& server);
    ~ResponseDroppingProxy();

    std::string Address() const;

    // The server receives the next request, but the proxy drops its response and closes the connection.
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
