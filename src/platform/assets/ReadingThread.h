#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace Orvanta {

// Does one thing after the other beside the main loop. The thread starts with the first.
class ReadingThread {
public:
    ~ReadingThread();  // waits for what is being done, and drops the rest
    void Do(std::function<void()> work);

private:
    void Run();

    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<std::function<void()>> _work;
    bool _ends = false;
    std::thread _thread;
};

}  // namespace Orvanta
