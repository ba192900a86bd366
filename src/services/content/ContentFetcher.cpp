#include "content/ContentFetcher.h"

#include <stdexcept>

#include "calls/Content.h"
#include "core/Text.h"
#include "foundations/Utils.h"
#include "tasks/Waits.h"
#include "web/WebRequest.h"

namespace Orvanta {

namespace {

constexpr size_t part = 1 << 20;  // bytes per request
constexpr double patience = 20;   // seconds per request

// In seconds, for a whole file, because some web servers send it in one response. A transfer that stalls
// fails earlier.
constexpr double patienceWithWeb = 600;

// Web servers that don't support ranges send the whole file, without the header Content-Range.
Task<ContentPart> FromWeb(std::string address, size_t begin) {
    // Stops the transfer when this coroutine ends, so that it doesn't slow down the next attempt.
    const CancelSource giveUp;
    const Task<WebResponse> asked =
        Within(patienceWithWeb, WebGetPart(std::move(address), begin, part, giveUp.Token()));
    WebResponse answer = co_await asked;
    const std::string range(answer.Header("Content-Range"));  // "bytes 0-99/1234"
    if (range.empty())
        co_return ContentPart{answer.Body.substr(std::min(begin, answer.Body.size())), answer.Body.size()};
    co_return ContentPart{std::move(answer.Body), std::stoul("0" + range.substr(range.rfind('/') + 1))};
}

Task<ContentPart> FromBackend(GrpcChannel channel, std::string place, size_t begin) {
    Frontend::ContentRequest request;
    request.set_file(std::move(place));
    request.set_begin(begin);
    const auto asked = Within(patience, channel.Call(Calls::Content::Fetch, request));
    Frontend::ContentResponse answer = co_await asked;
    co_return ContentPart{std::move(*answer.mutable_content()), answer.size()};
}

}  // namespace

ContentFetcher ContentOnWeb(std::string address) {
    return [address](const std::string& place, size_t begin) {
        return FromWeb(Utils::UrlCombine({address, place}), begin);
    };
}

ContentFetcher ContentOfBackend(GrpcChannel channel) {
    return
        [channel](std::string place, size_t begin) { return FromBackend(channel, std::move(place), begin); };
}

Task<> Fetch(ContentFetcher server, std::shared_ptr<FileUnderWay> file) {
    for (;;) {
        const Task<ContentPart> asked = server(file->Place, file->Bytes.size());
        const ContentPart next = co_await asked;
        if (next.Whole > file->Most || file->Bytes.size() + next.Bytes.size() > next.Whole)
            throw std::runtime_error(Format("{0} is longer than it should be", file->Place));
        file->Bytes += next.Bytes;
        if (file->Bytes.size() == next.Whole) co_return;
        if (next.Bytes.empty()) throw std::runtime_error(Format("{0} ends too early", file->Place));
        if (file->Grown) file->Grown();
    }
}

}  // namespace Orvanta
