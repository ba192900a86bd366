#pragma once

#include <grpcpp/support/status_code_enum.h>

#include <stdexcept>
#include <string>

#include "calls/Call.h"
#include "definition/common.pb.h"
#include "store/Moment.h"

namespace Orvanta::Backend {

class Database;

// The address of clients on this machine. They have no quotas or rate limits, since they could change the
// database anyway.
constexpr const char* LoopbackAddress = "127.0.0.1";

// The account of the player whose call is handled. Changes to the state are saved after the call.
struct Account {
    Commons::UserState& State;
    Moment Now;
    Database& Store;  // for data outside the state
    // Whether the results of runs are stored without a check. That is so if the backend accepts only clients
    // on this machine, and for results that a game server reports.
    bool IsClientTrusted = true;
    std::string StreamId = {};              // set in stream handlers; a player may have several streams open
    std::string Address = LoopbackAddress;  // of the client
    std::string Device = {};                // the client's own id for its device

    const std::string& Id() const { return State.userdata().userid(); }
};

// Thrown to reject a call. The call's changes to the database are rolled back. The code decides whether
// clients retry the call: see `retryableStatusCodes` in GrpcUtils.cpp.
struct Refusal final : std::runtime_error {
    Refusal(grpc::StatusCode code, const std::string& reason) : std::runtime_error(reason), Code(code) {}
    grpc::StatusCode Code;
};

template <class Request>
Request Parsed(const std::string& text) {
    Request request;
    if (!request.ParseFromString(text))
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "the request can't be read");
    return request;
}

}  // namespace Orvanta::Backend
