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

// A request on its way. The web thread has it until it calls Done.
struct WebTransfer {
    std::string Address;
    bool OnlyHeaders = false;
    std::string Range;   // of bytes, "0-99"; empty: all
    std::string Posted;  // JSON or a form, unless it is empty
    bool IsJson = false;
    std::chrono::seconds Longest{};  // in all; 0: as long as something comes
    size_t Largest = MaxWebAnswer;   // in bytes
    std::atomic<bool> Abandoned = false;
    WebAnswer Answer;
    std::string Error;  // empty if all went well
    std::function<void(std::shared_ptr<WebTransfer>)> Done;
};

// Runs all transfers of a peer at the same time. The thread starts with the first.
class WebThread {
public:
    WebThread();
    ~WebThread();  // drops what is on its way
    void Start(std::shared_ptr<WebTransfer> transfer);

private:
    void Run();
    void TakeNew();
    void Finish();

    void* _transfers;  // of the library
    std::mutex _guard;
    std::vector<std::shared_ptr<WebTransfer>> _new;
    std::vector<std::pair<void*, std::shared_ptr<WebTransfer>>> _running;
    std::atomic<bool> _ends = false;
    std::thread _thread;
};

}  // namespace Orvanta
