#pragma once

#include "store/Account.h"

namespace Orvanta::Backend {

// Creates the player's referral code if there is none yet. Other players can enter the code for a reward.
void EnsureReferralCode(Account& account);
// Mails the player a reward for each other player who has entered the referral code since the last call. The
// total number of these rewards is limited.
void RewardReferrals(Account& account);

}  // namespace Orvanta::Backend
