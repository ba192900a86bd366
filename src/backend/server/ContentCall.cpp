/*
 * Answers one request for a part of a content file and then ends the call. The constructor starts
 * the read, OnReadDone builds the response and starts sending it, and OnDone deletes the object.
 * The response and its memory reservation are members because sending continues after OnReadDone
 * returns.
 */
#include "server/ContentCall.h"

#include <algorithm>

#include "calls/Content.h"
#include "server/AccountCall.h"
#include "store/Account.h"

namespace Orvanta::Backend {

ContentCall::ContentCall(const OfferedContent& content, CallReservation reservation)
    : _content(content),
      _reservation(std::move(reservation)) {
    StartRead(&_request);
}

void ContentCall::OnReadDone(bool received) {
    const grpc::Status status = RunCall(Calls::Content::Fetch.Path, [&] {
        if (!received) throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "the client has sent no request");
        const ScopedCpuTimeCharge charge(*_reservation.Quota);
        const std::string response = ReadPart();
        _reservation.ReserveMemoryFor(response);
        _response = MessageOf(response);
    });
    if (status.ok())
        StartWriteAndFinish(&_response, grpc::WriteOptions(), status);
    else
        Finish(status);
}

std::string ContentCall::ReadPart() const {
    // Responses count towards the memory quota of the client's IP address. Parts of this size let several
    // clients at one address download at the same time.
    constexpr size_t maxPartSize = 256 * 1024;  // bytes
    const auto request = Parsed<Frontend::ContentRequest>(TextOf(_request));
    const auto file = _content.Files().find(request.file());
    if (file == _content.Files().end())
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such content file");
    const std::string& content = file->second;
    // Limits the start to the file's end, where substr returns an empty part instead of throwing.
    // For a file of 600 KB, starts at 0, 256 KB and 512 KB return 256, 256 and 88 KB.
    const size_t begin = std::min<uint64_t>(request.begin(), content.size());
    Frontend::ContentResponse response;
    response.set_content(content.substr(begin, maxPartSize));
    response.set_size(content.size());
    return response.SerializeAsString();
}

}  // namespace Orvanta::Backend
