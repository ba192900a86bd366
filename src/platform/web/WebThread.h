#pragma once

#include <atomic>
#include <chrono>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "web/WebRequest.h"

namespace Orvanta {

// A request and its response. From Start until Done is called, other threads may only access `Abandoned`.
struct WebTransfer {
    std::string Address;
    bool OnlyHeaders = false;
    std::string Range;   // of bytes, such as "0-99"; empty for all
    std::string Posted;  // the body of a POST request; empty for other requests
    bool IsJson = false;
    std::chrono::seconds Longest{};  // the timeout of the whole transfer; 0 for none
    size_t Largest = MaxWebAnswer;   // of the response, in bytes
    std::atomic<bool> Abandoned = false;
    WebAnswer Answer;
    std::string Error;                                       // empty after success
    std::function<void(std::shared_ptr<WebTransfer>)> Done;  // called on the web thread
};

// A thread that runs all its transfers concurrently. It starts with the first one.
class WebThread {
public:
    WebThread();
    ~WebThread();  // aborts unfinished transfers without calling Done
    void Start(std::shared_ptr<WebTransfer> transfer);

private:
    void Run();
    void TakeNew();
    void Finish();

    void* _transfers;  // a CURLM*
    std::mutex _guard;
    std::vector<std::shared_ptr<WebTransfer>> _new;
    std::vector<std::pair<void*, std::shared_ptr<WebTransfer>>> _running;
    std::atomic<bool> _ends = false;
    std::thread _thread;
};

}  // namespace Orvanta
