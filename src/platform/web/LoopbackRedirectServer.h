#pragma once

#include <string>
#include <vector>

#include "web/WebForm.h"

namespace Orvanta {

// A web server on 127.0.0.1. When the player has signed in on a web page, the page redirects the browser to
// this server. The server accepts one request: from a process of this user, with the `state` that was passed
// to the sign-in page. The response to all other requests is the status 404.
//
//     const auto isDone = [&server] { return server.PollForRedirect(); };
//     co_await Until(isDone);
class LoopbackRedirectServer {
public:
    LoopbackRedirectServer(std::string state, std::string html);  // `html` is shown after the redirect
    ~LoopbackRedirectServer();
    LoopbackRedirectServer(const LoopbackRedirectServer&) = delete;
    LoopbackRedirectServer& operator=(const LoopbackRedirectServer&) = delete;

    std::string Address() const;  // http://127.0.0.1:41234
    // Handles the requests that have arrived, without waiting. Returns whether the redirect has been
    // received.
    bool PollForRedirect();
    const WebForm& RedirectParameters() const { return _redirectParameters; }

private:
    struct Connection {
        int Socket;
        std::string Request;  // as far as it has arrived
    };
    void AcceptConnections();
    bool ReceiveAndRespond(Connection& connection);
    static bool Receive(Connection& connection);
    std::string HandleRequest(std::string_view request);

    std::string _state, _html;
    int _socket;
    std::vector<Connection> _connections;  // the oldest first
    WebForm _redirectParameters;           // empty before the redirect
};

}  // namespace Orvanta
