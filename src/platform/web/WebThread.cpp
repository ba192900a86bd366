#include "web/WebThread.h"

#include <curl/curl.h>

#include "core/Text.h"

namespace Orvanta {

namespace {

size_t TakeHeader(char* text, size_t, size_t length, void* transfer) {
    WebAnswer& answer = static_cast<WebTransfer*>(transfer)->Answer;
    const std::string_view line(text, length);
    const size_t colon = line.find(':');
    if (line.starts_with("HTTP/")) answer.Headers.clear();  // the previous ones were of a redirect
    if (colon != line.npos)
        answer.Headers.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
    return length;
}

size_t TakeBody(char* bytes, size_t, size_t count, void* to) {
    WebTransfer& transfer = *static_cast<WebTransfer*>(to);
    std::string& body = transfer.Answer.Body;
    if (body.size() + count > transfer.Largest) return 0;  // makes the transfer fail
    body.append(bytes, count);
    return count;
}

int AskWhetherToGoOn(void* transfer, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return static_cast<WebTransfer*>(transfer)->Abandoned;
}

CURL* Prepare(WebTransfer& transfer) {
    CURL* request = curl_easy_init();
    curl_easy_setopt(request, CURLOPT_URL, transfer.Address.c_str());
    curl_easy_setopt(request, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(request, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(request, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(request, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(request, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(request, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(request, CURLOPT_CONNECTTIMEOUT, 15L);
    curl_easy_setopt(request, CURLOPT_TIMEOUT, long(transfer.Longest.count()));
    curl_easy_setopt(request, CURLOPT_LOW_SPEED_LIMIT, 100L);  // bytes per second, for LOW_SPEED_TIME
    curl_easy_setopt(request, CURLOPT_LOW_SPEED_TIME, 30L);
    curl_easy_setopt(request, CURLOPT_MAXFILESIZE_LARGE, curl_off_t(transfer.Largest));
    if (transfer.OnlyHeaders) curl_easy_setopt(request, CURLOPT_NOBODY, 1L);
    if (!transfer.Range.empty()) curl_easy_setopt(request, CURLOPT_RANGE, transfer.Range.c_str());
    if (!transfer.Posted.empty()) {
        static curl_slist* const json = curl_slist_append(nullptr, "Content-Type: application/json");
        if (transfer.IsJson) curl_easy_setopt(request, CURLOPT_HTTPHEADER, json);
        curl_easy_setopt(request, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer.Posted.size()));
        curl_easy_setopt(request, CURLOPT_POSTFIELDS, transfer.Posted.c_str());
    }

    curl_easy_setopt(request, CURLOPT_HEADERFUNCTION, TakeHeader);
    curl_easy_setopt(request, CURLOPT_HEADERDATA, &transfer);
    curl_easy_setopt(request, CURLOPT_WRITEFUNCTION, TakeBody);
    curl_easy_setopt(request, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(request, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(request, CURLOPT_XFERINFOFUNCTION, AskWhetherToGoOn);
    curl_easy_setopt(request, CURLOPT_XFERINFODATA, &transfer);
    return request;
}

std::string Explain(CURL* request, CURLcode result) {
    long status = 0;
    curl_easy_getinfo(request, CURLINFO_RESPONSE_CODE, &status);
    if (result == CURLE_OK) return {};
    if (result == CURLE_HTTP_RETURNED_ERROR) return Format("the server answered with status {0}", status);
    return curl_easy_strerror(result);
}

}  // namespace

WebThread::WebThread() {
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (ready != CURLE_OK) throw WebError(curl_easy_strerror(ready));
    _transfers = curl_multi_init();
}

WebThread::~WebThread() {
    _ends = true;
    curl_multi_wakeup(_transfers);
    if (_thread.joinable()) _thread.join();
    for (const auto& [request, transfer] : _running) {
        curl_multi_remove_handle(_transfers, request);
        curl_easy_cleanup(request);
    }
    curl_multi_cleanup(_transfers);
}

void WebThread::Start(std::shared_ptr<WebTransfer> transfer) {
    {
        const std::lock_guard lock(_guard);
        _new.push_back(std::move(transfer));
    }
    if (!_thread.joinable()) _thread = std::thread([this] { Run(); });
    curl_multi_wakeup(_transfers);
}

void WebThread::Run() {
    while (!_ends) {
        TakeNew();
        int running;
        curl_multi_perform(_transfers, &running);
        Finish();
        curl_multi_poll(_transfers, nullptr, 0, 1000, nullptr);
    }
}

void WebThread::TakeNew() {
    const std::lock_guard lock(_guard);
    for (std::shared_ptr<WebTransfer>& transfer : _new) {
        CURL* request = Prepare(*transfer);
        curl_multi_add_handle(_transfers, request);
        _running.emplace_back(request, std::move(transfer));
    }
    _new.clear();
}

void WebThread::Finish() {
    int left;
    while (const CURLMsg* message = curl_multi_info_read(_transfers, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        CURL* request = message->easy_handle;
        const auto is = [request](const auto& each) { return each.first == request; };
        const auto found = std::find_if(_running.begin(), _running.end(), is);
        std::shared_ptr<WebTransfer> transfer = std::move(found->second);
        _running.erase(found);
        transfer->Error = Explain(request, message->data.result);
        curl_multi_remove_handle(_transfers, request);
        curl_easy_cleanup(request);
        const auto done = std::move(transfer->Done);
        done(std::move(transfer));
    }
}

}  // namespace Orvanta
