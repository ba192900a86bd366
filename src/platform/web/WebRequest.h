#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "tasks/Task.h"
#include "web/WebForm.h"

namespace Orvanta {

struct WebResponse {
    std::vector<std::pair<std::string, std::string>> Headers;
    std::string Body;

    // Returns the value of a header. Its name can be in upper or lower case. Empty if there is no such
    // header.
    std::string_view Header(std::string_view name) const;
};

// Thrown by a request that fails: no connection, a timeout, a response larger than MaxWebResponse, or a
// status of 400 or more.
struct WebError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

inline constexpr size_t MaxWebResponse = 100 << 20;

// These functions send an HTTP or HTTPS request on another thread. The returned task is done when the
// response has arrived. Cancelling the token aborts the transfer.
//
//     const WebResponse page = co_await WebGet("https://example.org/maps/harbour.png", cancel);
Task<WebResponse> WebGet(std::string address, CancelToken cancel = {});
// Requests `count` bytes of a file from `begin` on. Servers that don't support this send the whole file,
// without the header Content-Range.
Task<WebResponse> WebGetPart(std::string address, size_t begin, size_t count, CancelToken cancel = {});
Task<WebResponse> WebHead(std::string address, CancelToken cancel = {});  // requests only the headers
Task<WebResponse> WebPost(std::string address, std::string json, CancelToken cancel = {});
Task<WebResponse> WebPost(std::string address, const WebForm& form, CancelToken cancel = {});

}  // namespace Orvanta
