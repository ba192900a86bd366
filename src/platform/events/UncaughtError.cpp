/*
 * Logs the exception being handled, then posts its class and origin as an event.
 */
#include "events/UncaughtError.h"

#include <cxxabi.h>

#include "core/Log.h"
#include "core/TypeName.h"
#include "events/EventBus.h"

namespace Orvanta {

void LogUncaught(std::string_view failed, std::string_view objectName) {
    std::string message(failed);
    if (!objectName.empty()) message.append(" of ").append(objectName);
    LogCurrentException(message + " failed");
    // Channels belong to a game instance, so without a current one the error is only logged.
    if (!GameInstance::HasCurrent()) return;
    const std::type_info* exceptionType = abi::__cxa_current_exception_type();
    Post(UncaughtError{
        .Kind = exceptionType ? TypeName(*exceptionType) : "unknown", .Failed = std::string(failed)});
}

}  // namespace Orvanta
