#pragma once

#include "store/Account.h"

namespace Orvanta::Backend {

// Each player has a referral code for new players. Sets it if the account has none yet.
void EnsureReferralCode(Account& account);
// Mails a reward for each player who has entered this player's referral code since the last call, up to a
// maximum number of players.
void RewardReferrals(Account& account);

}  // namespace Orvanta::Backend
