#pragma once

#include "hosted/HostedService.h"
#include "ports/Port.h"
#include "tasks/Task.h"

namespace Orvanta {

// Where players rate the game. Who has it from no store can't.
class StoreReview : public HostedService {
public:
    virtual Task<> Request() {
        throw NotAvailable("Reviews");
        co_return;
    }
};

inline const Port<StoreReview> Store;

}  // namespace Orvanta
