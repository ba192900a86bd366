#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "connection/calls/RpcError.h"
#include "loop/Frame.h"
#include "tasks/Task.h"

// These functions run frames until a call to the backend is done, as the game does.

namespace Orvanta {

template <class Condition>
void RunUntil(Condition over) {
    const auto limit =
        std::chrono::steady_clock::now() + std::chrono::minutes(1);  // enough for a busy machine
    while (!over() && std::chrono::steady_clock::now() < limit) {
        RunFrame(1.0 / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(over()) << "still waiting";
}

template <class T>
T ResultOf(const Task<T>& task) {
    RunUntil([&] { return task.Done(); });
    return task.Result();
}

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
