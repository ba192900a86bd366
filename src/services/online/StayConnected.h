#pragma once

#include <functional>

#include "tasks/Task.h"

namespace Orvanta {

// Keeps a stream to the backend open. `runStream` opens the stream and returns a task that lasts as long as
// the stream. Whenever this task fails, StayConnected calls `runStream` again, with increasing delays of up
// to 3 seconds. Ends when the backend has ended the stream or doesn't support it, or when the token is
// cancelled.
Task<> StayConnected(std::function<Task<>(CancelToken)> runStream, CancelToken cancel);

}  // namespace Orvanta
