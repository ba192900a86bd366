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
    void DropNextResponse() { _dropsNextResponse = true; }
    bool HasDroppedResponse() const { return !_dropsNextResponse; }

private:
    void Run();
    // Forwards what has arrived. Returns false if the connection must be closed.
    bool Forward(int client, int server);

    const int _serverPort, _listener;
    std::atomic<bool> _dropsNextResponse = false, _isStopping = false;
    bool _hasSentRequest = false;  // since DropNextResponse()
    std::thread _thread;
};

}  // namespace Orvanta
