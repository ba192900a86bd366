#pragma once

#include <stdexcept>
#include <string>

namespace Orvanta {

// The status with which a call ends. The numbers are gRPC's.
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

// Thrown if the backend has rejected or aborted a call, or couldn't be reached. A call that the game itself
// cancels throws Cancelled instead.
struct RpcError final : std::runtime_error {
    RpcError(StatusCode code, const std::string& detail);

    StatusCode Code;
    std::string Detail;
};

}  // namespace Orvanta
