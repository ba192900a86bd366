#pragma once

#include "store/Account.h"

namespace Orvanta::Backend {

// Who has entered the player's code since the last call is counted, and a letter thanks for it.
void ThankForReferrals(Account& account);

}  // namespace Orvanta::Backend
