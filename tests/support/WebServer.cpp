#include "support/WebServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <utility>

namespace Orvanta {

WebServer::WebServer(int port) : _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    const int again = 1;
    setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &again, sizeof again);
    sockaddr_in local{
        .sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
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

void WebServer::PutScript(const std::string& path, Script script) {
    const std::lock_guard lock(_guard);
    _scripts[path] = std::move(script);
}

std::vector<std::string> WebServer::TakeRequests() {
    const std::lock_guard lock(_guard);
    return std::exchange(_requests, {});
}

std::string WebServer::LastPost() {
    const std::lock_guard lock(_guard);
    return _post;
}

// Returns the request with its body, if it has a Content-Length. Browsers also open connections on which they
// send nothing, so reading has a timeout.
static std::string Receive(int client) {
    const timeval patience{.tv_usec = 200'000};
    setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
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
        const size_t head = request.find("\r\n\r\n");
        const std::string answer = head == request.npos ? ""
                                                        : Answer(request.substr(0, request.find(" HTTP/")),
                                                              request.substr(head + 4));
        send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
        close(client);
    }
}

std::string WebServer::Answer(const std::string& request, const std::string& posted) {
    const std::lock_guard lock(_guard);
    _requests.push_back(request);
    if (request.starts_with("POST")) _post = posted;
    const std::string address = request.substr(request.find(' ') + 1),
                      path = address.substr(0, address.find('?'));
    Page page{.Status = "404 Not Found"};
    if (const auto found = _pages.find(address); found != _pages.end())
        page = found->second;
    else if (const auto script = _scripts.find(path); script != _scripts.end())
        page = script->second(address.substr(std::min(path.size() + 1, address.size())), posted);
    std::this_thread::sleep_for(page.Time);
    std::string answer = std::string("HTTP/1.1 ") + page.Status + "\r\nConnection: close\r\n" + page.Headers +
                         "Content-Length: " + std::to_string(page.Body.size()) + "\r\n\r\n";
    if (!request.starts_with("HEAD"))
        answer += page.Body.substr(0, page.Body.size() / (page.BreaksOff ? 2 : 1));
    return answer;
}

}  // namespace Orvanta
