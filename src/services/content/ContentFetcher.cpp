#include "content/ContentFetcher.h"

#include <stdexcept>

#include "calls/Content.h"
#include "core/Text.h"
#include "foundations/Numbers.h"
#include "foundations/Utils.h"
#include "tasks/Waits.h"
#include "web/WebRequest.h"

namespace Orvanta {

namespace {

constexpr size_t maxPartSize = 1 << 20;  // bytes per request
constexpr double partTimeout = 20;       // seconds per request

// The timeout of a web request, in seconds. It is long enough for a whole file, because some web servers
// can't send a file in parts. If a transfer stalls, the request fails earlier.
constexpr double webTimeout = 600;

Task<ContentPart> FetchFromWeb(std::string address, size_t begin) {
    // Cancels the transfer when this coroutine ends. Otherwise, the transfer would continue after a timeout
    // and slow down the next attempt.
    const CancelSource transferLifetime;
    const Task<WebResponse> request =
        Within(webTimeout, WebGetPart(std::move(address), begin, maxPartSize, transferLifetime.Token()));
    WebResponse response = co_await request;
    const std::string range(response.Header("Content-Range"));  // "bytes 0-99/1234"
    const bool isWholeFile = range.empty();                     // the server can't send parts of files
    if (isWholeFile) {
        const size_t fileSize = response.Body.size();
        co_return ContentPart{response.Body.substr(std::min(begin, fileSize)), fileSize};
    }
    const std::string sizeText = range.substr(range.rfind('/') + 1);  // "1234", or "*" if it is unknown
    const auto fileSize = ParseNumber<int64_t>(sizeText);
    if (!fileSize) throw WebError("the web server doesn't send the size of the file");
    co_return ContentPart{std::move(response.Body), size_t(*fileSize)};
}

Task<ContentPart> FetchFromBackend(GrpcChannel channel, std::string path, size_t begin) {
    Frontend::ContentRequest request;
    request.set_file(std::move(path));
    request.set_begin(begin);
    const auto call = Within(partTimeout, channel.Call(Calls::Content::Fetch, request));
    Frontend::ContentResponse response = co_await call;
    co_return ContentPart{std::move(*response.mutable_content()), response.size()};
}

}  // namespace

ContentFetcher ContentOnWeb(std::string address) {
    return [address](const std::string& path, size_t begin) {
        return FetchFromWeb(Utils::UrlCombine({address, path}), begin);
    };
}

ContentFetcher ContentOfBackend(GrpcChannel channel) {
    return
        [channel](const std::string& path, size_t begin) { return FetchFromBackend(channel, path, begin); };
}

Task<> Fetch(ContentFetcher fetchPart, std::shared_ptr<Download> download) {
    std::string& bytes = download->Bytes;
    for (;;) {
        const Task<ContentPart> request = fetchPart(download->Path, bytes.size());
        const ContentPart part = co_await request;
        const bool isFileTooLarge = part.FileSize > download->MaxSize;
        const bool isPartTooLarge = bytes.size() + part.Bytes.size() > part.FileSize;
        if (isFileTooLarge || isPartTooLarge)
            throw std::runtime_error(Format("{0} is larger than expected", download->Path));
        bytes += part.Bytes;
        if (bytes.size() == part.FileSize) co_return;
        if (part.Bytes.empty()) throw std::runtime_error(Format("{0} is incomplete", download->Path));
        if (download->OnPartReceived) download->OnPartReceived(bytes);
    }
}

}  // namespace Orvanta
