/*
 * Do queues a function under the mutex, Run takes the oldest one out and calls it, and the
 * destructor sets _ends, which makes Run return before the next one.
 */
#include "assets/ReadingThread.h"

namespace Orvanta {

ReadingThread::~ReadingThread() {
    {
        const std::lock_guard lock(_mutex);
        _work.clear();
        _ends = true;
    }
    _changed.notify_one();
    if (_thread.joinable()) _thread.join();
}

void ReadingThread::Do(std::function<void()> work) {
    {
        const std::lock_guard lock(_mutex);
        _work.push_back(std::move(work));
    }
    _changed.notify_one();
    if (!_thread.joinable()) _thread = std::thread([this] { Run(); });
}

void ReadingThread::Run() {
    for (;;) {
        std::unique_lock lock(_mutex);
        _changed.wait(lock, [this] { return _ends || !_work.empty(); });
        if (_ends) return;
        const std::function<void()> work = std::move(_work.front());
        _work.pop_front();
        // Without this, Do would block its caller until the function has finished.
        lock.unlock();
        work();
    }
}

}  // namespace Orvanta
