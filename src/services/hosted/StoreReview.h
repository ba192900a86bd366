#pragma once

#include "hosted/HostedService.h"
#include "interfaces/Pluggable.h"
#include "tasks/Task.h"

namespace Orvanta {

// Opens the page on which players rate the game. The service is available if the region's server_status.json
// names such a page.
class StoreReview : public HostedService {
public:
    virtual Task<> Request() {
        throw NotAvailable("Reviews");
        co_return;
    }
};

inline const Pluggable<StoreReview> Store;

}  // namespace Orvanta
