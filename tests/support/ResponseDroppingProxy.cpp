#include "support/ResponseDroppingProxy.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>

namespace Orvanta {

namespace {

sockaddr_in LocalAddress(int port) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(uint16_t(port));
    return address;
}

// Returns false if one of the two connections is closed.
bool CopyBytes(int from, int to) {
    char bytes[65536];
    const ssize_t count = read(from, bytes, sizeof bytes);
    return count > 0 && send(to, bytes, size_t(count), MSG_NOSIGNAL) == count;
}

}  // namespace

ResponseDroppingProxy::ResponseDroppingProxy(const std::string& server)
    : _serverPort(std::stoi(server.substr(server.rfind(':') + 1))),
      _listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    const sockaddr_in anyPort = LocalAddress(0);
    if (bind(_listener, reinterpret_cast<const sockaddr*>(&anyPort), sizeof anyPort) || listen(_listener, 4))
        std::abort();
    _thread = std::thread([this] { Run(); });
}

ResponseDroppingProxy::~ResponseDroppingProxy() {
    _isStopping = true;
    _thread.join();
    close(_listener);
}

std::string ResponseDroppingProxy::Address() const {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size);
    return "https://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
}

void ResponseDroppingProxy::Run() {
    while (!_isStopping) {
        pollfd newClient{_listener, POLLIN, 0};
        if (poll(&newClient, 1, 10) <= 0) continue;
        const int client = accept4(_listener, nullptr, nullptr, SOCK_CLOEXEC);
        const int server = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        const sockaddr_in address = LocalAddress(_serverPort);
        if (connect(server, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0)
            while (!_isStopping && Forward(client, server)) {
            }
        close(client);
        close(server);
    }
}

bool ResponseDroppingProxy::Forward(int client, int server) {
    pollfd connections[] = {{client, POLLIN, 0}, {server, POLLIN, 0}};
    poll(connections, 2, 10);
    if (connections[0].revents) {
        _hasSentRequest = _dropsNextResponse;
        if (!CopyBytes(client, server)) return false;
    }
    if (!connections[1].revents) return true;
    if (!_dropsNextResponse || !_hasSentRequest) return CopyBytes(server, client);
    // Waits until the server has sent the rest of the response.
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    _dropsNextResponse = false;
    return false;
}

}  // namespace Orvanta
