#pragma once

#include <functional>
#include <string>

#include "connection/calls/GrpcChannel.h"
#include "tasks/Task.h"

namespace Orvanta {

struct ContentPart {
    std::string Bytes;
    size_t FileSize = 0;  // the size of the whole file on the server
};

// A function that downloads a part of a content file from a server: from `begin` on, as much as the server
// sends at a time. `path` is the file's path on the server, see OfferedContent.
using ContentFetcher = std::function<Task<ContentPart>(std::string path, size_t begin)>;

ContentFetcher ContentOnWeb(std::string address);  // "https://example.org/assets/linux"
ContentFetcher ContentOfBackend(GrpcChannel channel);

// A file that is being downloaded. If the connection breaks, it keeps what has been received, and the next
// Fetch continues there.
struct Download {
    std::string Path;
    size_t MaxSize = 0;  // bytes; a larger file is an error
    std::string Bytes = {};
    std::function<void()> OnPartReceived = {};  // called after each part but the last
};
Task<> Fetch(ContentFetcher server, std::shared_ptr<Download> download);

}  // namespace Orvanta
