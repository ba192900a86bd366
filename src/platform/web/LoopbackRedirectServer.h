#pragma once

#include <string>
#include <vector>

#include "web/WebForm.h"

namespace Orvanta {

// Where the player's browser comes back to from a page elsewhere, once and with what that page has to say. Only this user
// of this machine reaches it. Whoever doesn't bring the `state`, which only that page was told, is sent away, however many come.
//
//     const auto isBack = [&page] { return page.IsVisited(); };
//     co_await Until(isBack);
class LoopbackRedirectServer {
public:
    LoopbackRedirectServer(std::string state, std::string html);  // what the browser shows then
    ~LoopbackRedirectServer();
    LoopbackRedirectServer(const LoopbackRedirectServer&) = delete;
    LoopbackRedirectServer& operator=(const LoopbackRedirectServer&) = delete;

    std::string Address() const;  // http://127.0.0.1:41234
    bool IsVisited();             // listens to who is there now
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
    std::vector<Line> _lines;  // the latest comes last
    WebForm _brought;
};

}  // namespace Orvanta
