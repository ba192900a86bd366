#include "support/WebServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <utility>

namespace Orvanta {

WebServer::WebServer() : _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    sockaddr_in local{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    if (bind(_socket, reinterpret_cast<sockaddr*>(&local), sizeof local) != 0 || listen(_socket, 16) != 0)
        std::abort();
    _thread = std::thread([this] { Serve(); });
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
    const std::lock_guard lock(_guard);
    _pages[path] = std::move(page);
}

std::vector<std::string> WebServer::TakeRequests() {
    const std::lock_guard lock(_guard);
    return std::exchange(_requests, {});
}

std::string WebServer::LastPost() {
    const std::lock_guard lock(_guard);
    return _post;
}

// With its body, if it says that it has one.
static std::string Receive(int client) {
    std::string request;
    size_t size = 0;
    while (size == 0 || request.size() < size) {
        char part[4096];
        const ssize_t count = recv(client, part, sizeof part, 0);
        if (count <= 0) break;
        request.append(part, size_t(count));
        const size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
        if (head == request.npos) continue;
        size = head + 4 + (length < head ? std::stoul(request.substr(length + 16)) : 0);
    }
    return request;
}

void WebServer::Serve() {
    for (;;) {
        const int client = accept(_socket, nullptr, nullptr);
        if (client < 0) return;
        const std::string request = Receive(client);
        if (request.starts_with("POST")) {
            const std::lock_guard lock(_guard);
            _post = request.substr(request.find("\r\n\r\n") + 4);
        }
        const std::string answer = Answer(request.substr(0, request.find(" HTTP/")));
        send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
        close(client);
    }
}

std::string WebServer::Answer(const std::string& request) {
    const std::lock_guard lock(_guard);
    _requests.push_back(request);
    const auto found = _pages.find(request.substr(request.find(' ') + 1));
    if (found == _pages.end())
        return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
    const Page& page = found->second;
    std::this_thread::sleep_for(page.Time);
    std::string answer = "HTTP/1.1 200 OK\r\nConnection: close\r\n" + page.Headers +
                         "Content-Length: " + std::to_string(page.Body.size()) + "\r\n\r\n";
    if (request.starts_with("GET"))
        answer += page.Body.substr(0, page.Body.size() / (page.BreaksOff ? 2 : 1));
    return answer;
}

}  // namespace Orvanta
