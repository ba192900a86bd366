#pragma once

#include <functional>

#include "tasks/Task.h"

namespace Orvanta {

// Keeps a line to the backend open: when it breaks, `connect` opens it again, after pauses that grow to some seconds as long as that
// fails. Done when the backend has ended it, and with the token.
Task<> StayConnected(std::function<Task<>(CancelToken)> connect, CancelToken open);

}  // namespace Orvanta
