#pragma once

#include "ports/Port.h"
#include "tasks/Task.h"

namespace Orvanta {

// Where players rate the game. Who has it from no store can't.
class StoreReview {
public:
    virtual ~StoreReview() = default;
    virtual bool IsAvailable() { return false; }
    virtual Task<> Request() { return {}; }
};

inline const Port<StoreReview> Store;

}  // namespace Orvanta
