#pragma once

#include "account/UserData.h"

namespace commons {
class UserState;
}

// Stores the player's account as the backend last sent it, so that the game can use it without a connection.
namespace Orvanta::AccountCache {

void Store(const commons::UserState& state);
void Clear();
UserData Load();  // returns a new player's account if none is stored, or if it can't be read

}  // namespace Orvanta::AccountCache
