#pragma once

#include <atomic>
#include <chrono>
#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "web/WebRequest.h"

namespace Orvanta {

// A request and its response. From the call of WebThread::Start until OnDone is called, other threads may
// only access `IsCancelled`.
struct WebTransfer {
    std::string Address;
    bool OnlyHeaders = false;
    std::string Range;                 // of bytes, such as "0-99"; empty for the whole file
    std::string PostBody;              // empty for requests other than POST
    bool IsJson = false;               // otherwise PostBody is a web form
    std::chrono::seconds Timeout{};    // of the whole transfer; 0 for none
    size_t MaxBytes = MaxWebResponse;  // in the body of the response
    std::atomic<bool> IsCancelled = false;
    WebResponse Response;
    std::string Error;                                         // empty after success
    std::function<void(std::shared_ptr<WebTransfer>)> OnDone;  // called on the web thread
};

// Runs any number of transfers at the same time on one thread, which starts with the first transfer.
class WebThread {
public:
    WebThread();
    ~WebThread();  // aborts unfinished transfers without calling OnDone
    void Start(std::shared_ptr<WebTransfer> transfer);

private:
    void Run();
    void StartQueued();
    void ReportFinished();

    void* _multi;  // the CURLM* that runs the requests
    std::mutex _queueMutex;
    std::vector<std::shared_ptr<WebTransfer>> _queued;
    std::map<void*, std::shared_ptr<WebTransfer>> _running;  // by the CURL* of their requests
    std::atomic<bool> _isStopping = false;
    std::thread _thread;
};

}  // namespace Orvanta
