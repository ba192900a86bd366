/*
 * Runs transfers with curl's multi interface on one thread. Start queues a transfer under a mutex
 * and wakes the thread. Run turns queued transfers into curl requests, lets curl work on them and
 * reports the finished ones through OnDone, which is therefore called on this thread. Once the
 * thread runs, the requests and _running belong to it until the destructor has joined it; other
 * threads only use the queue, the stop flag and curl_multi_wakeup. Curl holds plain pointers into
 * a transfer, so the transfer must outlive its request.
 */
#include "web/WebThread.h"

#include <curl/curl.h>

#include "core/Text.h"

namespace Orvanta {

namespace {

// Curl passes one header line per call, without a terminating zero. A result other than the length
// would abort the transfer.
size_t OnHeader(char* text, size_t /*unitSize*/, size_t length, void* transfer) {
    WebResponse& response = static_cast<WebTransfer*>(transfer)->Response;
    const std::string_view line(text, length);
    const size_t colon = line.find(':');
    const bool isStartOfResponse = line.starts_with("HTTP/");
    if (isStartOfResponse) response.Headers.clear();  // the previous response was a redirect
    // Only the first colon splits the line, so "X-Time: 10:30" keeps the value "10:30". The blank
    // line after the headers has no colon and is skipped.
    if (colon != line.npos)
        response.Headers.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
    return length;
}

size_t OnBody(char* bytes, size_t /*unitSize*/, size_t count, void* userData) {
    WebTransfer& transfer = *static_cast<WebTransfer*>(userData);
    std::string& body = transfer.Response.Body;
    constexpr size_t failTransfer = 0;
    // A result smaller than `count` makes curl fail the transfer. This check also covers responses
    // that don't announce their size.
    if (body.size() + count > transfer.MaxBytes) return failTransfer;
    body.append(bytes, count);
    return count;
}

// Called regularly during a transfer. The transfer is aborted if the result isn't 0.
int OnProgress(void* transfer, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return static_cast<WebTransfer*>(transfer)->IsCancelled;
}

void SetLimits(CURL* request, const WebTransfer& transfer) {
    curl_easy_setopt(request, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(request, CURLOPT_CONNECTTIMEOUT, 15L);
    curl_easy_setopt(request, CURLOPT_TIMEOUT, long(transfer.Timeout.count()));
    // Aborts a transfer that is slower than 100 bytes per second for 30 seconds.
    curl_easy_setopt(request, CURLOPT_LOW_SPEED_LIMIT, 100L);
    curl_easy_setopt(request, CURLOPT_LOW_SPEED_TIME, 30L);
    curl_easy_setopt(request, CURLOPT_MAXFILESIZE_LARGE, curl_off_t(transfer.MaxBytes));
}

void SetPostBody(CURL* request, const WebTransfer& transfer) {
    // Curl doesn't copy the list, so all JSON requests share this one, and it is never freed.
    static curl_slist* const jsonHeader = curl_slist_append(nullptr, "Content-Type: application/json");
    if (transfer.IsJson) curl_easy_setopt(request, CURLOPT_HTTPHEADER, jsonHeader);
    // With an explicit size, the body may contain zero bytes. Curl doesn't copy the body either,
    // so it must stay unchanged during the transfer.
    curl_easy_setopt(request, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer.PostBody.size()));
    curl_easy_setopt(request, CURLOPT_POSTFIELDS, transfer.PostBody.c_str());
}

void SetCallbacks(CURL* request, WebTransfer& transfer) {
    curl_easy_setopt(request, CURLOPT_HEADERFUNCTION, OnHeader);
    curl_easy_setopt(request, CURLOPT_HEADERDATA, &transfer);
    curl_easy_setopt(request, CURLOPT_WRITEFUNCTION, OnBody);
    curl_easy_setopt(request, CURLOPT_WRITEDATA, &transfer);
    // Curl calls OnProgress only if this is 0, so cancelling depends on it.
    curl_easy_setopt(request, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(request, CURLOPT_XFERINFOFUNCTION, OnProgress);
    curl_easy_setopt(request, CURLOPT_XFERINFODATA, &transfer);
}

CURL* MakeRequest(WebTransfer& transfer) {
    CURL* request = curl_easy_init();
    curl_easy_setopt(request, CURLOPT_URL, transfer.Address.c_str());
    curl_easy_setopt(request, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(request, CURLOPT_FOLLOWLOCATION, 1L);
    // Redirects have a setting of their own, so the protocols are limited twice.
    curl_easy_setopt(request, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    // Makes a status of 400 or more end in CURLE_HTTP_RETURNED_ERROR, for which ErrorOf reads the
    // status.
    curl_easy_setopt(request, CURLOPT_FAILONERROR, 1L);
    // Keeps curl from using signals for timeouts, which don't suit a program with several threads.
    curl_easy_setopt(request, CURLOPT_NOSIGNAL, 1L);
    if (transfer.OnlyHeaders) curl_easy_setopt(request, CURLOPT_NOBODY, 1L);
    if (!transfer.Range.empty()) curl_easy_setopt(request, CURLOPT_RANGE, transfer.Range.c_str());
    if (!transfer.PostBody.empty()) SetPostBody(request, transfer);
    SetLimits(request, transfer);
    SetCallbacks(request, transfer);
    return request;
}

std::string ErrorOf(CURL* request, CURLcode result) {
    if (result == CURLE_OK) return {};
    if (result != CURLE_HTTP_RETURNED_ERROR) return curl_easy_strerror(result);
    long status = 0;
    curl_easy_getinfo(request, CURLINFO_RESPONSE_CODE, &status);
    return Format("the server answered with status {0}", status);
}

}  // namespace

WebThread::WebThread() {
    // Static, so curl is initialised once per process. If that fails, later constructors throw
    // too.
    static const CURLcode result = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (result != CURLE_OK)
        throw WebError(Format("can't initialise web requests: {0}", curl_easy_strerror(result)));
    _multi = curl_multi_init();
}

WebThread::~WebThread() {
    // Set before the wake-up, so that Run sees it when its wait ends. The requests may be touched
    // here only after the join. Transfers that are still queued or running are dropped without a
    // call of OnDone.
    _isStopping = true;
    curl_multi_wakeup(_multi);
    if (_thread.joinable()) _thread.join();
    for (const auto& [request, transfer] : _running) {
        curl_multi_remove_handle(_multi, request);
        curl_easy_cleanup(request);
    }
    curl_multi_cleanup(_multi);
}

void WebThread::Start(std::shared_ptr<WebTransfer> transfer) {
    {
        const std::lock_guard lock(_queueMutex);
        _queued.push_back(std::move(transfer));
    }
    // The thread starts with the first transfer. The mutex doesn't guard _thread, so calls of
    // Start must not overlap.
    if (!_thread.joinable()) _thread = std::thread([this] { Run(); });
    // A wake-up that comes while Run isn't waiting ends its next wait at once. Without it, the
    // transfer could stay queued for up to a second.
    curl_multi_wakeup(_multi);
}

void WebThread::Run() {
    while (!_isStopping) {
        StartQueued();
        int runningCount;
        curl_multi_perform(_multi, &runningCount);
        ReportFinished();
        constexpr int timeoutMilliseconds = 1000;  // curl_multi_wakeup ends the wait earlier
        curl_multi_poll(_multi, nullptr, 0, timeoutMilliseconds, nullptr);
    }
}

void WebThread::StartQueued() {
    const std::lock_guard lock(_queueMutex);
    for (std::shared_ptr<WebTransfer>& transfer : _queued) {
        // Moving the shared pointer below doesn't move the transfer itself, so the pointers given
        // to curl stay valid.
        CURL* request = MakeRequest(*transfer);
        curl_multi_add_handle(_multi, request);
        _running.emplace(request, std::move(transfer));
    }
    _queued.clear();
}

void WebThread::ReportFinished() {
    int messagesLeft;
    while (const CURLMsg* message = curl_multi_info_read(_multi, &messagesLeft)) {
        if (message->msg != CURLMSG_DONE) continue;
        CURL* request = message->easy_handle;
        const auto finished = _running.find(request);
        std::shared_ptr<WebTransfer> transfer = std::move(finished->second);
        _running.erase(finished);
        // Comes before the removal of the request, which makes `message` invalid, and before the
        // cleanup, because ErrorOf still asks the request for its status.
        transfer->Error = ErrorOf(request, message->data.result);
        curl_multi_remove_handle(_multi, request);
        curl_easy_cleanup(request);
        // Move the callback out of the transfer first, because the callback may destroy the transfer.
        const auto onDone = std::move(transfer->OnDone);
        onDone(std::move(transfer));
    }
}

}  // namespace Orvanta
