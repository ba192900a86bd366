#include "events/UncaughtError.h"

#include <cxxabi.h>

#include "core/Log.h"
#include "core/TypeName.h"
#include "events/EventBus.h"

namespace Orvanta {

void LogUncaught(std::string_view failed, std::string_view ofObject) {
    std::string message(failed);
    if (!ofObject.empty()) message.append(" of ").append(ofObject);
    LogCurrentException(message + " failed");
    if (!GameInstance::HasCurrent()) return;
    const std::type_info* exceptionType = abi::__cxa_current_exception_type();
    Post(UncaughtError{exceptionType ? TypeName(*exceptionType) : "unknown", std::string(failed)});
}

}  // namespace Orvanta
