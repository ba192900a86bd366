/*
 * Post and the destructor change the list and _isStopping under the mutex and then wake Run, which
 * calls the functions in the order of their posting.
 */
#include "assets/WorkerThread.h"

namespace Orvanta {

WorkerThread::~WorkerThread() {
    {
        const std::lock_guard lock(_mutex);
        _functions.clear();
        _isStopping = true;
    }
    _changed.notify_one();
    if (_thread.joinable()) _thread.join();
}

void WorkerThread::Post(std::function<void()> function) {
    {
        const std::lock_guard lock(_mutex);
        _functions.push_back(std::move(function));
    }
    _changed.notify_one();
    // A new thread can't miss the notification above, because the wait in Run checks the list
    // before it sleeps.
    if (!_thread.joinable()) _thread = std::thread([this] { Run(); });
}

void WorkerThread::Run() {
    for (;;) {
        std::unique_lock lock(_mutex);
        _changed.wait(lock, [this] { return _isStopping || !_functions.empty(); });
        if (_isStopping) return;
        const std::function<void()> function = std::move(_functions.front());
        _functions.pop_front();
        lock.unlock();
        function();
    }
}

}  // namespace Orvanta
