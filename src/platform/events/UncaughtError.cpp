#include "events/UncaughtError.h"

#include <cxxabi.h>

#include "core/Log.h"
#include "core/TypeName.h"
#include "events/EventBus.h"

namespace Orvanta {

void LogUncaught(std::string_view failed, std::string_view ofObject) {
    std::string line(failed);
    if (!ofObject.empty()) line.append(" of ").append(ofObject);
    LogCurrentException(line + " failed");
    if (!GameInstance::HasCurrent()) return;
    const std::type_info* kind = abi::__cxa_current_exception_type();
    Post(UncaughtError{kind ? TypeName(*kind) : "unknown", std::string(failed)});
}

}  // namespace Orvanta
