#pragma once

#include "hosted/HostedService.h"
#include "interfaces/Pluggable.h"
#include "tasks/Task.h"

namespace Orvanta {

// The player's web browser, for pages on which the player does something while the game waits.
class BrowserInterface {
public:
    virtual ~BrowserInterface() = default;
    // Opens the page. Meanwhile, a message in the game says that the game waits for the player. The task is
    // done when the player closes this message. Cancelling the token closes the message.
    virtual Task<> Visit(std::string /*address*/, CancelToken /*cancel*/) {
        throw NotAvailable("Web pages");
        co_return;
    }
};

inline const Pluggable<BrowserInterface> Browser;

}  // namespace Orvanta
