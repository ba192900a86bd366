#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "tasks/Task.h"
#include "web/WebForm.h"

namespace Orvanta {

struct WebAnswer {
    std::vector<std::pair<std::string, std::string>> Headers;
    std::string Body;

    // Upper and lower case are the same; empty if there is no such header.
    std::string_view Header(std::string_view name) const;
};

// No connection, no answer in time, more than MaxWebAnswer, or a status from 400 on.
struct WebError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

inline constexpr size_t MaxWebAnswer = 100 << 20;

// Plain web requests, http and https, that run beside the game. Cancelling ends the wait at once and drops the
// transfer.
//
//     const WebAnswer page = co_await WebGet("https://example.org/maps/harbour.png", cancel);
Task<WebAnswer> WebGet(std::string address, CancelToken cancel = {});
// Some bytes of a long file. Servers that can't do that send all of it, without a header Content-Range.
Task<WebAnswer> WebGetPart(std::string address, size_t begin, size_t count, CancelToken cancel = {});
Task<WebAnswer> WebHead(std::string address, CancelToken cancel = {});  // only the headers
Task<WebAnswer> WebPost(std::string address, std::string json, CancelToken cancel = {});
Task<WebAnswer> WebPost(std::string address, const WebForm& form, CancelToken cancel = {});

}  // namespace Orvanta
