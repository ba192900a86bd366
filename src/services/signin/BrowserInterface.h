#pragma once

#include "hosted/HostedService.h"
#include "interfaces/Pluggable.h"
#include "tasks/Task.h"

namespace Orvanta {

// The player's own browser, for what has to be done there before the game goes on.
class BrowserInterface {
public:
    virtual ~BrowserInterface() = default;
    // Shows the page, and in the game that it waits. Done when the player comes back without having done it, or with `end`.
    virtual Task<> Visit(std::string /*address*/, CancelToken /*end*/) {
        throw NotAvailable("Web pages");
        co_return;
    }
};

inline const Pluggable<BrowserInterface> Browser;

}  // namespace Orvanta
