#pragma once

#include <functional>
#include <string>

#include "connection/calls/GrpcChannel.h"
#include "tasks/Task.h"

namespace Orvanta {

struct ContentPart {
    std::string Bytes;
    size_t Whole = 0;  // how long the file is there
};

// Where content can be fetched: what the file at a place holds from `begin` on, or as much of it as comes at once. The places are
// those of OfferedContent.
using ContentFetcher = std::function<Task<ContentPart>(std::string place, size_t begin)>;

ContentFetcher ContentOnWeb(std::string address);  // "https://example.org/assets/linux"
ContentFetcher ContentOfBackend(GrpcChannel channel);

// A file as it grows. What has come stays in it when the line breaks, and the next try goes on from there.
struct FileUnderWay {
    std::string Place;
    size_t Most = 0;  // bytes; who sends more sends something else
    std::string Bytes = {};
    std::function<void()> Grown = {};  // after each part but the last
};
Task<> Fetch(ContentFetcher server, std::shared_ptr<FileUnderWay> file);

}  // namespace Orvanta
