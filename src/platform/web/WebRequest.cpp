/*
 * Turns each web request into a task. The public functions describe the request in a WebTransfer;
 * Send has the WebClient pass it to the web thread and awaits the response. Unfinished responses
 * wait under an id on the main thread. When a transfer is done, the web thread posts its id back,
 * and Finish completes or fails the response there.
 */
#include "web/WebRequest.h"

#include <map>

#include "core/GameInstance.h"
#include "core/Text.h"
#include "tasks/TaskLoop.h"
#include "tasks/TaskSource.h"
#include "web/WebThread.h"

namespace Orvanta {

namespace {

// Starts the transfers of the main thread's tasks on the web thread. When a transfer is done, completes its
// task on the main thread, because a TaskSource isn't thread-safe.
class WebClient {
public:
    WebClient() { Tasks(); }  // constructs the task loop, which must outlive the web thread

    TaskSource<WebResponse> Start(const std::shared_ptr<WebTransfer>& transfer, const CancelToken& cancel) {
        const TaskSource<WebResponse> response(cancel);
        const int id = ++_lastId;
        // Registered before the transfer starts, so that Finish finds the entry.
        _pendingResponses.emplace(id, response);
        // Runs on the web thread, so it captures the id and not the response. The loop is looked
        // up here, on the calling thread. The posted function keeps the transfer alive until
        // Finish has run.
        transfer->OnDone = [this, id, &loop = Tasks()](std::shared_ptr<WebTransfer> done) {
            loop.PostFromAnyThread([this, id, done] { Finish(id, *done); });
        };
        _thread.Start(transfer);
        return response;
    }

private:
    void Finish(int id, WebTransfer& transfer) {
        const TaskSource<WebResponse> response = _pendingResponses.extract(id).mapped();
        if (transfer.Error.empty())
            response.Complete(std::move(transfer.Response));
        else
            response.Fail(WebError(transfer.Error));
    }

    int _lastId = 0;
    std::map<int, TaskSource<WebResponse>> _pendingResponses;
    // Declared last and so destroyed first: the thread has ended before the map goes away.
    WebThread _thread;
};

PerGameInstance<WebClient> webClient;

std::shared_ptr<WebTransfer> MakeTransfer(std::string address) {
    const auto transfer = std::make_shared<WebTransfer>();
    transfer->Address = std::move(address);
    return transfer;
}

// Takes its parameters by value, because a coroutine keeps its own copies across a suspension, but
// not what a reference refers to.
Task<WebResponse> Send(std::shared_ptr<WebTransfer> transfer, CancelToken cancel) {
    const TaskSource<WebResponse> response = webClient->Start(transfer, cancel);
    try {
        co_return co_await response;
    } catch (const Cancelled&) {
        // OnProgress reads this on the web thread and aborts the transfer. The pending entry stays
        // until Finish runs for it.
        transfer->IsCancelled = true;
        throw;
    }
}

}  // namespace

std::string_view WebResponse::Header(std::string_view name) const {
    // If a header occurs more than once, the first one counts. The returned view points into
    // Headers, so it must not outlive the response.
    for (const auto& [headerName, value] : Headers)
        if (Lower(headerName) == Lower(name)) return value;
    return {};
}

Task<WebResponse> WebGet(std::string address, CancelToken cancel) {
    return Send(MakeTransfer(std::move(address)), std::move(cancel));
}

Task<WebResponse> WebGetPart(std::string address, size_t begin, size_t count, CancelToken cancel) {
    const std::shared_ptr<WebTransfer> transfer = MakeTransfer(std::move(address));
    // An HTTP range includes both of its ends: 50 bytes from 100 on are "100-149".
    const size_t last = begin + count - 1;
    transfer->Range = Format("{0}-{1}", begin, last);
    return Send(transfer, std::move(cancel));
}

Task<WebResponse> WebHead(std::string address, CancelToken cancel) {
    const std::shared_ptr<WebTransfer> transfer = MakeTransfer(std::move(address));
    transfer->OnlyHeaders = true;
    return Send(transfer, std::move(cancel));
}

Task<WebResponse> WebPost(std::string address, std::string json, CancelToken cancel) {
    const std::shared_ptr<WebTransfer> transfer = MakeTransfer(std::move(address));
    transfer->PostBody = std::move(json);
    transfer->IsJson = true;
    return Send(transfer, std::move(cancel));
}

Task<WebResponse> WebPost(std::string address, const WebForm& form, CancelToken cancel) {
    const std::shared_ptr<WebTransfer> transfer = MakeTransfer(std::move(address));
    // IsJson isn't set here, so curl sends its default type for posts,
    // application/x-www-form-urlencoded.
    transfer->PostBody = ToText(form);
    return Send(transfer, std::move(cancel));
}

}  // namespace Orvanta
