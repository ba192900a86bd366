/*
 * Builds the text of an RpcError from the status name and the detail, such as "NotFound: no hero".
 */
#include "connection/calls/RpcError.h"

#include <iterator>

namespace Orvanta {

namespace {

const char* NameOf(StatusCode code) {
    static constexpr const char* names[] = {"OK", "Cancelled", "Unknown", "InvalidArgument",
        "DeadlineExceeded", "NotFound", "AlreadyExists", "PermissionDenied", "ResourceExhausted",
        "FailedPrecondition", "Aborted", "OutOfRange", "Unimplemented", "Internal", "Unavailable", "DataLoss",
        "Unauthenticated"};
    // A negative code becomes a huge number, so the comparison below catches it, like 17 and
    // above.
    const size_t number = size_t(code);
    return number < std::size(names) ? names[number] : "an unknown status";
}

}  // namespace

RpcError::RpcError(StatusCode code, const std::string& detail)
    : std::runtime_error(NameOf(code) + (detail.empty() ? "" : ": " + detail)),
      Code(code),
      Detail(detail) {}

}  // namespace Orvanta
