#pragma once

#include <functional>

#include "tasks/Task.h"

namespace Orvanta {

// Keeps a stream to the backend open. `connect` opens the stream and returns a task that lasts as long as the
// stream. Whenever this task fails, StayConnected calls `connect` again, with increasing delays of up to 3
// seconds. Ends when the backend has ended the stream, or when the token is cancelled.
Task<> StayConnected(std::function<Task<>(CancelToken)> connect, CancelToken cancel);

}  // namespace Orvanta
