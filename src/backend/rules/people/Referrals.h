#pragma once

#include "store/Account.h"

namespace Orvanta::Backend {

// Counts the players who have entered this player's referral code since the last call, and mails the reward.
void RewardReferrals(Account& account);

}  // namespace Orvanta::Backend
