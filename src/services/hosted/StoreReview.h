#pragma once

#include "hosted/HostedService.h"
#include "ports/Port.h"
#include "tasks/Task.h"

namespace Orvanta {

// Where players rate the game: the page of the store that their region names. Without one nobody is asked.
class StoreReview : public HostedService {
public:
    virtual Task<> Request() {
        throw NotAvailable("Reviews");
        co_return;
    }
};

inline const Port<StoreReview> Store;

}  // namespace Orvanta
