#include "web/WebRequest.h"

#include <map>

#include "core/GameInstance.h"
#include "core/Text.h"
#include "tasks/TaskLoop.h"
#include "tasks/TaskSource.h"
#include "web/WebThread.h"

namespace Orvanta {

namespace {

// Connects the tasks of the main thread with the transfers of the web thread, which must not use a
// TaskSource.
class WebClient {
public:
    WebClient() { Tasks(); }  // constructs the task loop, which must outlive the web thread

    TaskSource<WebAnswer> Start(const std::shared_ptr<WebTransfer>& transfer, const CancelToken& cancel) {
        const TaskSource<WebAnswer> answer(cancel);
        const int id = ++_last;
        _awaited.emplace(id, answer);
        transfer->Done = [this, id, &loop = Tasks()](std::shared_ptr<WebTransfer> done) {
            loop.PostFromAnyThread([this, id, done] { Finish(id, *done); });
        };
        _thread.Start(transfer);
        return answer;
    }

private:
    void Finish(int id, WebTransfer& transfer) {
        const TaskSource<WebAnswer> awaited = _awaited.extract(id).mapped();
        if (transfer.Error.empty())
            awaited.Set(std::move(transfer.Answer));
        else
            awaited.Fail(WebError(transfer.Error));
    }

    int _last = 0;
    std::map<int, TaskSource<WebAnswer>> _awaited;
    WebThread _thread;
};

const PerGame<WebClient> client;

std::shared_ptr<WebTransfer> TransferTo(std::string address) {
    const auto transfer = std::make_shared<WebTransfer>();
    transfer->Address = std::move(address);
    return transfer;
}

Task<WebAnswer> Request(std::shared_ptr<WebTransfer> transfer, CancelToken cancel) {
    const TaskSource<WebAnswer> answer = client->Start(transfer, cancel);
    try {
        co_return co_await answer;
    } catch (const Cancelled&) {
        transfer->Abandoned = true;
        throw;
    }
}

}  // namespace

std::string_view WebAnswer::Header(std::string_view name) const {
    for (const auto& [each, value] : Headers)
        if (Lower(each) == Lower(name)) return value;
    return {};
}

Task<WebAnswer> WebGet(std::string address, CancelToken cancel) {
    return Request(TransferTo(std::move(address)), std::move(cancel));
}

Task<WebAnswer> WebGetPart(std::string address, size_t begin, size_t count, CancelToken cancel) {
    const std::shared_ptr<WebTransfer> transfer = TransferTo(std::move(address));
    transfer->Range = Format("{0}-{1}", begin, begin + count - 1);
    return Request(transfer, std::move(cancel));
}

Task<WebAnswer> WebHead(std::string address, CancelToken cancel) {
    const std::shared_ptr<WebTransfer> transfer = TransferTo(std::move(address));
    transfer->OnlyHeaders = true;
    return Request(transfer, std::move(cancel));
}

Task<WebAnswer> WebPost(std::string address, std::string json, CancelToken cancel) {
    const std::shared_ptr<WebTransfer> transfer = TransferTo(std::move(address));
    transfer->Posted = std::move(json);
    transfer->IsJson = true;
    return Request(transfer, std::move(cancel));
}

Task<WebAnswer> WebPost(std::string address, const WebForm& form, CancelToken cancel) {
    const std::shared_ptr<WebTransfer> transfer = TransferTo(std::move(address));
    transfer->Posted = ToText(form);
    return Request(transfer, std::move(cancel));
}

}  // namespace Orvanta
