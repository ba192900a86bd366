#include "support/ResponseDroppingProxy.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>

namespace Orvanta {

namespace {

sockaddr_in Here(int port) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(uint16_t(port));
    return address;
}

bool Copy(int from, int to) {
    char bytes[65536];
    const ssize_t count = read(from, bytes, sizeof bytes);
    return count > 0 && send(to, bytes, size_t(count), MSG_NOSIGNAL) == count;
}

}  // namespace

ResponseDroppingProxy::ResponseDroppingProxy(const std::string& server)
    : _server(std::stoi(server.substr(server.rfind(':') + 1))),
      _entrance(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    const sockaddr_in any = Here(0);
    if (bind(_entrance, reinterpret_cast<const sockaddr*>(&any), sizeof any) || listen(_entrance, 4))
        std::abort();
    _thread = std::thread([this] { Run(); });
}

ResponseDroppingProxy::~ResponseDroppingProxy() {
    _ends = true;
    _thread.join();
    close(_entrance);
}

std::string ResponseDroppingProxy::Address() const {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(_entrance, reinterpret_cast<sockaddr*>(&address), &size);
    return "https://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
}

void ResponseDroppingProxy::Run() {
    while (!_ends) {
        pollfd somebody{_entrance, POLLIN, 0};
        if (poll(&somebody, 1, 10) <= 0) continue;
        const int client = accept4(_entrance, nullptr, nullptr, SOCK_CLOEXEC);
        const int server = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        const sockaddr_in address = Here(_server);
        if (connect(server, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0)
            while (!_ends && Pass(client, server)) {
            }
        close(client);
        close(server);
    }
}

bool ResponseDroppingProxy::Pass(int client, int server) {
    pollfd ends[] = {{client, POLLIN, 0}, {server, POLLIN, 0}};
    poll(ends, 2, 10);
    if (ends[0].revents) {
        _hasAsked = _losesAnswer;
        if (!Copy(client, server)) return false;
    }
    if (!ends[1].revents) return true;
    if (!_losesAnswer || !_hasAsked) return Copy(server, client);
    std::this_thread::sleep_for(
        std::chrono::milliseconds(200));  // the server may have sent only a part of the response
    _losesAnswer = false;
    return false;
}

}  // namespace Orvanta
