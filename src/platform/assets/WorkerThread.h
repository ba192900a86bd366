#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace Orvanta {

// Runs functions one after the other on another thread. The thread starts when the first function is posted.
class WorkerThread {
public:
    ~WorkerThread();  // waits for the running function, and never calls the ones after it
    void Post(std::function<void()> function);

private:
    void Run();

    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<std::function<void()>> _functions;
    bool _isStopping = false;
    std::thread _thread;
};

}  // namespace Orvanta
