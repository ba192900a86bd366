#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace Orvanta {

// Runs functions one after the other on a thread of its own, which starts with the first one.
class ReadingThread {
public:
    ~ReadingThread();  // waits for the running function, and drops the others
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
