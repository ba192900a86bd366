#pragma once

#include <string>
#include <vector>

#include "web/WebForm.h"

namespace Orvanta {

// A web server on 127.0.0.1 to which a sign-in page redirects the player's browser when it is done. It
// accepts one request: from a process of this user, with the `state` that was passed to the sign-in page.
// Others get a 404.
//
//     const auto isBack = [&server] { return server.IsVisited(); };
//     co_await Until(isBack);
class LoopbackRedirectServer {
public:
    LoopbackRedirectServer(std::string state, std::string html);  // `html` is shown after the redirect
    ~LoopbackRedirectServer();
    LoopbackRedirectServer(const LoopbackRedirectServer&) = delete;
    LoopbackRedirectServer& operator=(const LoopbackRedirectServer&) = delete;

    std::string Address() const;  // http://127.0.0.1:41234
    bool IsVisited();             // handles pending requests; true after the redirect
    const WebForm& Brought() const { return _brought; }

private:
    struct Line {
        int Socket;
        std::string Said;
    };
    void TakeNew();
    bool HasEnded(Line& line);
    std::string Answer(std::string_view request);

    std::string _state, _html;
    int _socket;
    std::vector<Line> _lines;  // the oldest first
    WebForm _brought;
};

}  // namespace Orvanta
