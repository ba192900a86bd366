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

// A function that downloads a part of a content file from a server. The part begins at the byte `begin`, and
// can end before the end of the file. `path` is the file's path on the server, see OfferedContent.
using ContentFetcher = std::function<Task<ContentPart>(std::string path, size_t begin)>;

ContentFetcher ContentOnWeb(std::string address);  // "https://example.org/assets/linux"
ContentFetcher ContentOfBackend(GrpcChannel channel);

// A file that is being downloaded.
struct Download {
    std::string Path;        // on the server
    size_t MaxSize = 0;      // bytes; a larger file is an error
    std::string Bytes = {};  // what has been received so far
    // Called whenever a part of the file has arrived, with all bytes that have been received so far. Not
    // called after the last part, because Fetch is done then.
    std::function<void(const std::string& bytes)> OnPartReceived = {};
};
// Downloads the rest of the file. If the connection breaks, throws its error. To continue the download, call
// Fetch again.
Task<> Fetch(ContentFetcher fetchPart, std::shared_ptr<Download> download);

}  // namespace Orvanta
