#pragma once

#include <stdexcept>
#include <string>

namespace Orvanta {

// How the backend's calls end; the numbers are gRPC's.
enum class StatusCode {
    OK,
    Cancelled,
    Unknown,
    InvalidArgument,
    DeadlineExceeded,
    NotFound,
    AlreadyExists,
    PermissionDenied,
    ResourceExhausted,
    FailedPrecondition,
    Aborted,
    OutOfRange,
    Unimplemented,
    Internal,
    Unavailable,
    DataLoss,
    Unauthenticated,
};

// The backend refused a call, ended it, or couldn't be reached. (A call that we cancel ourselves throws
// Cancelled, like every wait.)
struct RpcError final : std::runtime_error {
    RpcError(StatusCode code, const std::string& detail);

    StatusCode Code;
    std::string Detail;
};

}  // namespace Orvanta
