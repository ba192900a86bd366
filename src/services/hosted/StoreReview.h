#pragma once

#include "hosted/HostedService.h"
#include "interfaces/Pluggable.h"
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

inline const Pluggable<StoreReview> Store;

}  // namespace Orvanta
