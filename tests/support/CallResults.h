#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "connection/calls/RpcError.h"
#include "loop/Frame.h"
#include "tasks/Task.h"

// These functions run frames until a call to the backend is done, as the game does.

namespace Orvanta {

// Fails the test if the condition isn't true within a minute, which is enough for a busy machine.
template <class Condition>
void RunUntil(Condition condition) {
    const auto limit = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!condition() && std::chrono::steady_clock::now() < limit) {
        RunFrame(1.0 / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(condition()) << "the condition should become true within a minute";
}

// Returns the result of the task, or throws the exception with which it failed.
template <class T>
T ResultOf(const Task<T>& task) {
    RunUntil([&] { return task.Done(); });
    return task.Result();
}

// Returns the error with which the call failed. Its code is OK if the call succeeded.
template <class T>
RpcError ErrorOf(const Task<T>& task) {
    try {
        ResultOf(task);
    } catch (const RpcError& error) {
        return error;
    }
    return {StatusCode::OK, ""};
}
template <class T>
StatusCode CodeOf(const Task<T>& task) {
    return ErrorOf(task).Code;
}

}  // namespace Orvanta
