#pragma once

#include <grpcpp/support/status_code_enum.h>

#include <stdexcept>
#include <string>

#include "calls/Call.h"
#include "definition/common.pb.h"
#include "store/Moment.h"

namespace Orvanta::Backend {

class Database;

constexpr const char* ThisMachine =
    "127.0.0.1";  // Those here may do as they like: they could change the accounts' file too.

// Whoever makes a call, and what they have. The state is saved when the call is answered.
struct Account {
    Commons::UserState& State;
    Moment Now;
    Database& Store;                // for what all accounts share
    bool IsAmongStrangers = false;  // others come in over the network
    std::string Line = {};  // the stream that it says this on: it may have several, in several windows
    std::string Machine = ThisMachine;  // that it comes from
    std::string Device = {};            // as the game there names it

    const std::string& Id() const { return State.userdata().userid(); }
};

// A call that can't be done. Nothing has happened, and the client doesn't try again.
struct Refusal final : std::runtime_error {
    Refusal(grpc::StatusCode code, const std::string& why) : std::runtime_error(why), Code(code) {}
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
