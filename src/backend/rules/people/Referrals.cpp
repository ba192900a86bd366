#include "rules/people/Referrals.h"

#include <algorithm>

#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "rules/Mailbox.h"
#include "store/Database.h"

namespace Orvanta::Backend {

void EnsureReferralCode(Account& account) {
    Commons::ReferralSummary& summary = *account.State.mutable_referralsummary();
    if (!summary.code().empty()) return;
    const auto row = account.Store.Run("SELECT number FROM account WHERE id = ?", account.Id());
    summary.set_code(Format("{0:D4}", row.Int(0)));  // the number in the player's tag
}

void RewardReferrals(Account& account) {
    // The column `thanked` says whether an earlier call has counted the referral. `host` is the player whose
    // code was entered.
    const auto row =
        account.Store.Run("SELECT COUNT(*) FROM referral WHERE host = ? AND thanked = 0", account.Id());
    const int newReferrals = int(row.Int(0));
    if (newReferrals == 0) return;
    account.Store.Run("UPDATE referral SET thanked = 1 WHERE host = ?", account.Id());
    const SupplyConsts& supply = *DataManager::SupplyConsts;
    Commons::ReferralSummary& summary = *account.State.mutable_referralsummary();
    const int previousReferrals = summary.count();
    const int rewardsLeft = supply.MaxRewardedReferrals - previousReferrals;  // may be negative
    const int rewardedReferrals = std::clamp(rewardsLeft, 0, newReferrals);
    summary.set_count(previousReferrals + newReferrals);
    if (rewardedReferrals == 0) return;
    const std::string letterName = Format("referral_{0}", summary.count());  // must be unique
    const std::vector rewards(size_t(rewardedReferrals), supply.ReferralHostReward);
    MailRewards(account.State, letterName, "mail_referral", rewards, account.Now);
}

}  // namespace Orvanta::Backend
