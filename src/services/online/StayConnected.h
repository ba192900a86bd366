#pragma once

#include <functional>

#include "tasks/Task.h"

namespace Orvanta {

// Keeps a stream to the backend open: calls `connect` again whenever it fails, with increasing delays of up
// to 3 seconds. Done when the backend has ended the stream, or when the token is cancelled.
Task<> StayConnected(std::function<Task<>(CancelToken)> connect, CancelToken open);

}  // namespace Orvanta
