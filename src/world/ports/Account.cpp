/*
 * PostRecord ignores the record it is given and returns an empty task.
 */
#include "ports/Account.h"

#include <nlohmann/json.hpp>

namespace Orvanta {

Task<> AccountPort::PostRecord(Json) { return {}; }

}  // namespace Orvanta
