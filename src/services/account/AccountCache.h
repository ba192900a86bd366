#pragma once

#include "account/UserData.h"

namespace commons {
class UserState;
}

// The last account that the backend told of, for when it can't be reached.
namespace Orvanta::AccountCache {

void Store(const commons::UserState& state);
void Clear();
UserData Load();  // that of a new player, if there is none

}  // namespace Orvanta::AccountCache
