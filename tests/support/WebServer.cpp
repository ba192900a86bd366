#include "support/WebServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <utility>

namespace Orvanta {

WebServer::WebServer(int port) : _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    const int isOn = 1;
    setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &isOn, sizeof isOn);
    sockaddr_in local{
        .sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    if (bind(_socket, reinterpret_cast<sockaddr*>(&local), sizeof local) != 0 || listen(_socket, 16) != 0)
        std::abort();
    _thread = std::thread([this] { HandleRequests(); });
}

WebServer::~WebServer() {
    shutdown(_socket, SHUT_RDWR);
    _thread.join();
    close(_socket);
}

std::string WebServer::Address() const {
    sockaddr_in local{};
    socklen_t size = sizeof local;
    getsockname(_socket, reinterpret_cast<sockaddr*>(&local), &size);
    return "http://127.0.0.1:" + std::to_string(ntohs(local.sin_port));
}

void WebServer::Put(const std::string& path, Page page) {
    const std::lock_guard lock(_mutex);
    _pages[path] = std::move(page);
}

void WebServer::SetHandler(const std::string& path, Handler handler) {
    const std::lock_guard lock(_mutex);
    _handlers[path] = std::move(handler);
}

std::vector<std::string> WebServer::TakeRequests() {
    const std::lock_guard lock(_mutex);
    return std::exchange(_requests, {});
}

std::string WebServer::LastPostBody() {
    const std::lock_guard lock(_mutex);
    return _lastPostBody;
}

// Returns the request with its body, if it has a Content-Length. Browsers also open connections on which they
// send nothing, so reading has a timeout.
static std::string ReceiveRequest(int client) {
    const timeval timeout{.tv_usec = 200'000};
    setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &timeout, sizeof timeout);
    std::string request;
    size_t expectedSize = 0;  // 0 until all headers have arrived
    while (expectedSize == 0 || request.size() < expectedSize) {
        char part[4096];
        const ssize_t count = recv(client, part, sizeof part, 0);
        if (count <= 0) break;
        request.append(part, size_t(count));
        constexpr std::string_view lengthHeader = "Content-Length: ";
        const size_t headersEnd = request.find("\r\n\r\n"), length = request.find(lengthHeader);
        if (headersEnd == request.npos) continue;
        const bool hasBody = length < headersEnd;
        expectedSize =
            headersEnd + 4 + (hasBody ? std::stoul(request.substr(length + lengthHeader.size())) : 0);
    }
    return request;
}

void WebServer::HandleRequests() {
    for (;;) {
        const int client = accept(_socket, nullptr, nullptr);
        if (client < 0) return;
        const std::string request = ReceiveRequest(client);
        const size_t headersEnd = request.find("\r\n\r\n");
        if (headersEnd != request.npos) {
            const std::string response =
                Respond(request.substr(0, request.find(" HTTP/")), request.substr(headersEnd + 4));
            send(client, response.data(), response.size(), MSG_NOSIGNAL);
        }
        close(client);
    }
}

std::string WebServer::Respond(const std::string& request, const std::string& body) {
    const std::lock_guard lock(_mutex);
    _requests.push_back(request);
    if (request.starts_with("POST")) _lastPostBody = body;
    const std::string address = request.substr(request.find(' ') + 1),
                      path = address.substr(0, address.find('?'));
    Page page{.Status = "404 Not Found"};
    if (const auto found = _pages.find(address); found != _pages.end())
        page = found->second;
    else if (const auto handler = _handlers.find(path); handler != _handlers.end())
        page = handler->second(address.substr(std::min(path.size() + 1, address.size())), body);
    std::this_thread::sleep_for(page.Delay);
    std::string response = std::string("HTTP/1.1 ") + page.Status + "\r\nConnection: close\r\n" +
                           page.Headers + "Content-Length: " + std::to_string(page.Body.size()) + "\r\n\r\n";
    if (!request.starts_with("HEAD"))
        response += page.Body.substr(0, page.Body.size() / (page.IsCutOff ? 2 : 1));
    return response;
}

}  // namespace Orvanta
