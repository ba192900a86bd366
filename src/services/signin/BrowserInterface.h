#pragma once

#include "hosted/HostedService.h"
#include "interfaces/Pluggable.h"
#include "tasks/Task.h"

namespace Orvanta {

// The player's web browser, for pages on which the player does something while the game waits.
class BrowserInterface {
public:
    virtual ~BrowserInterface() = default;
    // Opens the page, and shows in the game that it is waiting. Done when the player closes that message, or
    // when `end` is cancelled.
    virtual Task<> Visit(std::string /*address*/, CancelToken /*end*/) {
        throw NotAvailable("Web pages");
        co_return;
    }
};

inline const Pluggable<BrowserInterface> Browser;

}  // namespace Orvanta
