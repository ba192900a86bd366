#include "calls/Referral.h"

#include "data/constants/SupplyConsts.h"
#include "foundations/Numbers.h"
#include "rules/Rewards.h"
#include "server/CallHandler.h"
#include "store/Database.h"

namespace Orvanta::Backend {
namespace {

// Rewards the player for entering another player's referral code, which is possible only once.
void SubmitReferralCode(Account& account, const Frontend::SubmitReferralCodeRequest& request,
    Frontend::SubmitReferralCodeResponse&) {
    Commons::ReferralSummary& summary = *account.State.mutable_referralsummary();
    if (summary.usedcode())
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player has already entered a code");
    // The code is the number of the other player's account.
    const int64_t accountNumber = ParseNumber<int64_t>(request.referralcode()).value_or(0);
    const std::string referrerId =
        account.Store.Run("SELECT id FROM account WHERE number = ?", accountNumber).Text(0);
    if (referrerId.empty() || referrerId == account.Id())
        throw Refusal(grpc::StatusCode::NOT_FOUND, "no other player has this code");
    // RewardReferrals later rewards the referrer, who is called the host in this table.
    account.Store.Run("INSERT INTO referral (guest, host) VALUES (?, ?)", account.Id(), referrerId);
    summary.set_usedcode(true);
    Grant(account.State, DataManager::SupplyConsts->ReferralReward);
}
const CallHandler submitReferralCode(Calls::Referral::SubmitReferralCode, SubmitReferralCode);

}  // namespace
}  // namespace Orvanta::Backend
