/*
 * Checks how battle pass seasons count points, hand out steps and bonuses, sell higher tiers and
 * end. Most tests run on two small seasons that replace the game's table: they write points or the
 * season's end straight into the account and let the next call, often Sync, bring the pass up to
 * date. Another test sends repeated calls to a CallDispatcher to see that they pay only once. The
 * last one checks the gem rewards in the game's own tables against the prices of the tiers.
 */
#include <optional>

#include "TestAccount.h"
#include "calls/Identity.h"
#include "calls/Reward.h"
#include "calls/Shop.h"
#include "calls/Sync.h"
#include "data/constants/SupplyConsts.h"
#include "data/progression/BattlePassData.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "data/shop/ProductData.h"
#include "server/CallDispatcher.h"

namespace Orvanta::Backend {
namespace {

// Only declared, so that decltype can name the response type of a call.
template <class Request, class Response>
Response ResponseOf(UnaryCall<Request, Response>);

// Replaces the game's seasons. Each season here has three steps, of which the last is the bonus. All rewards
// are gold, so that the tests can add them up.
class BattlePassSeasons : public AccountTest {
protected:
    BattlePassSeasons() {
        SetSeasons({"spring", "summer"});
        // The account was made before the seasons were replaced. Clearing its pass lets Sync build
        // a new one from the table above, which starts with "spring".
        kim.State.clear_battlepass();
        kim.Call(Calls::Sync::Sync);
        kim.UserData().set_gold(0);
    }
    // Builds ids such as "spring_1_vip" from the season and a suffix. The steps are reached at 0,
    // 100 and 200 points, and the steps at 0 exist once per tier, with a different amount of gold
    // for each so that sums show which were paid.
    static void SetSeasons(const std::vector<std::string>& seasons) {
        // The table's own type without const and reference, so that an empty one can be filled
        // here.
        std::remove_cvref_t<decltype(*DataManager::BattlePassData)> rows;
        for (const std::string& season : seasons) {
            const auto add = [&](const char* id, BattlePassType type, const char* reward, int total,
                                 int level) {
                rows.Add({season + id, season, type, {reward}, 100, total, level});
            };
            add("_1", BattlePassType::Normal, "gold_100", 0, 1);
            add("_1_vip", BattlePassType::VIP, "gold_200", 0, 1);
            add("_1_vvip", BattlePassType::VVIP, "gold_400", 0, 1);
            add("_2", BattlePassType::Normal, "gold_100", 100, 2);
            add("_bonus", BattlePassType::Normal, "gold_50", 200, 3);
        }
        DataManager::BattlePassData.Replace(rows);
    }
    // Gives write access, so tests can set the points. Levels and bonuses follow only with the
    // next call to the backend.
    Commons::BattlePass& Pass() { return *kim.State.mutable_battlepass(); }
    // Returns the claimed gold.
    int Claim(const std::string& taskId) {
        const int previousGold = kim.UserData().gold();
        Frontend::ClaimRewardsRequest request;
        request.set_userid("kim");
        request.add_taskids(taskId);
        kim.Call(Calls::Reward::ClaimRewards, request);
        return kim.UserData().gold() - previousGold;
    }
    // Returns false if the backend rejects the purchase.
    bool TryBuy(const char* product) {
        Frontend::PurchaseRequest request;
        request.set_productid(product);
        return kim.TryCall(Calls::Shop::Purchase, request);
    }
    // Moves the clock to the very moment of the end, which already counts as over. The pass itself
    // changes with the next call.
    void EndSeason() { kim.Now = MomentOf(Pass().season_end_date()); }
};

TEST_F(BattlePassSeasons, GiveTheBonusForEachFurtherHundredPoints) {
    // One point short of the 200 at which the first bonus is due.
    Pass().set_pass_points(199);
    kim.Call(Calls::Sync::Sync);
    EXPECT_EQ(Claim("spring_bonus"), 0);
    Pass().set_pass_points(430);  // enough for three bonuses: at 200, 300 and 400
    kim.Call(Calls::Sync::Sync);
    EXPECT_EQ(Pass().level(), 3);
    // Each bonus takes 100 points away while at least 200 are left: 430, 330, 230, 130. The level
    // stays at the last step.
    EXPECT_EQ(Pass().pass_points(), 130);
    EXPECT_EQ(Pass().overflow_reward_count(), 3);
    EXPECT_EQ(Claim("spring_bonus"), 150) << "all three bonuses must be claimed at once";
    EXPECT_EQ(Claim("spring_bonus"), 0);
    // Exactly 200 gives one more bonus, so the border belongs to the bonus.
    Pass().set_pass_points(200);
    kim.Call(Calls::Sync::Sync);
    EXPECT_EQ(Claim("spring_bonus"), 50);
    EXPECT_EQ(Claim("spring_1"), 100);
    EXPECT_EQ(Claim("spring_1"), 0) << "all other steps must be rewarded only once";
}

TEST_F(BattlePassSeasons, HigherTiersAreSoldOnceAndUnlockAllReachedSteps) {
    kim.UserData().set_gem(1000);
    const int vip = int(DataManager::Products["battle_pass_vip"].Price);
    const int rest = int(DataManager::Products["battle_pass_vvip_after_vip"].Price);
    EXPECT_EQ(int(DataManager::Products["battle_pass_vvip"].Price), vip + rest)
        << "buying VVIP directly must cost as much as VIP and the upgrade";
    // The purchases are tried in this order on one account, and the gems and the tier are those
    // after each try. The upgrade needs VIP first, and whoever has VIP can't buy the full VVIP any
    // more. A refused purchase must cost nothing.
    const struct {
        const char* Product;
        bool IsSold;
        int Gems;
        const char* Pass;
    } cases[] = {
        {"battle_pass_vvip_after_vip", false, 1000, "Normal"},
        {"battle_pass_vip", true, 1000 - vip, "VIP"},
        {"battle_pass_vip", false, 1000 - vip, "VIP"},
        {"battle_pass_vvip", false, 1000 - vip, "VIP"},
        {"battle_pass_vvip_after_vip", true, 1000 - vip - rest, "VVIP"},
        {"battle_pass_vip", false, 1000 - vip - rest, "VVIP"},
    };
    // The step is reached from the start but closed to the normal pass. This vain claim must not
    // use it up, since it has to pay 200 after the purchase.
    EXPECT_EQ(Claim("spring_1_vip"), 0);
    for (const auto& c : cases) {
        EXPECT_EQ(TryBuy(c.Product), c.IsSold) << c.Product << " for " << c.Pass;
        EXPECT_EQ(kim.UserData().gem(), c.Gems);
        EXPECT_EQ(Pass().type(), c.Pass);
    }
    EXPECT_EQ(Claim("spring_1_vip"), 200);
    EXPECT_EQ(Claim("spring_1_vvip"), 400);
}

TEST_F(BattlePassSeasons, SendUnclaimedRewardsByLetterWhenTheyEnd) {
    kim.UserData().set_gem(1000);
    ASSERT_TRUE(TryBuy("battle_pass_vip"));
    // At 200 and at 300, which leaves 130 points.
    Pass().set_pass_points(330);  // enough for two bonuses
    kim.Call(Calls::Sync::Sync);
    EXPECT_EQ(Claim("spring_1"), 100);

    EndSeason();
    // This call is the first after the end, so it closes the old season before it looks at the
    // claim. The reward goes into the letter instead.
    EXPECT_EQ(Claim("spring_2"), 0) << "a step must not be claimable after the season's end";
    EXPECT_EQ(Pass().season_id(), "summer");
    EXPECT_EQ(Pass().type(), "Normal");
    EXPECT_EQ(Pass().pass_points(), 0);
    EXPECT_GT(MomentOf(Pass().season_end_date()), kim.Now);
    const auto isAboutThePass = [](const Commons::Mail& mail) {
        return mail.taskid().starts_with("unclaimed_spring");
    };
    // An ASSERT, because the next line takes for granted that there is such a letter.
    ASSERT_EQ(std::ranges::count_if(kim.State.mailbox(), isAboutThePass), 1);
    const std::string letter = std::ranges::find_if(kim.State.mailbox(), isAboutThePass)->taskid();
    // The VIP step, the second step and two bonuses make 400. The first step was claimed before
    // and the VVIP step was never unlocked, so both are missing from the sum.
    EXPECT_EQ(Claim(letter), 200 + 100 + 2 * 50);
    EXPECT_EQ(Claim(letter), 0);
    EXPECT_EQ(Claim("summer_1"), 100);

    // With two seasons in the table, the one after "summer" is "spring" again.
    EndSeason();
    kim.Call(Calls::Sync::Sync);
    EXPECT_EQ(Pass().season_id(), "spring");
    EXPECT_EQ(Claim("spring_1"), 100) << "a repeated season must start without claimed steps";
}

TEST_F(BattlePassSeasons, EndOnlyWhenTheirTimeIsOver) {
    // Enough to notice if the points were reset, but below 200, so that Sync doesn't turn any into
    // a bonus.
    Pass().set_pass_points(150);
    kim.Call(Calls::Sync::Sync);
    const Moment end = MomentOf(Pass().season_end_date());
    // Now is the time of the call and End the date stored in the account. An end that is too far
    // away must be pulled back to at most one season from now, and a missing one must be filled
    // in, both without losing the points.
    const struct {
        const char* Case;
        Moment Now, End;
    } cases[] = {
        {"just before", end - 1s, end},
        {"after the clock ran ahead", end - 1s, end + 4000 * days(1)},
        {"in an account that is older than seasons", end - 1s, Moment()},
    };
    for (const auto& c : cases) {
        kim.Now = c.Now;
        *Pass().mutable_season_end_date() = TimestampOf(c.End);
        kim.Call(Calls::Sync::Sync);
        EXPECT_EQ(Pass().pass_points(), 150) << c.Case;
        EXPECT_GT(MomentOf(Pass().season_end_date()), kim.Now) << c.Case;
        EXPECT_LE(MomentOf(Pass().season_end_date()), kim.Now + days(DataManager::SupplyConsts->SeasonDays));
    }
}

// --- repeated calls

// A client repeats a call if it got no response, also after a restart of the backend. The player must neither
// pay nor be rewarded twice.
TEST(BattlePassCalls, ChargeAndRewardOnceIfTheyAreRepeated) {
    const std::string file = FreshFolder() + "/accounts.db";
    std::optional<CallDispatcher> dispatcher;
    std::string token;
    // Serializes the request as a client would and hands it to the dispatcher. Calls with the same
    // id are repeats. Those with an empty id must be carried out anew each time, which state()
    // relies on to see the current account.
    const auto call = [&](auto method, const auto& request, const std::string& callId) {
        // ResponseOf is only used inside decltype and never called, so it needs no body.
        decltype(ResponseOf(method)) response;
        response.ParseFromString(
            dispatcher->Handle({method.Path, token, request.SerializeAsString(), callId}));
        return response;
    };
    // Opens the same file with a new dispatcher, after the old one has let go of it. The secret
    // stays the same and leads to the same account, but the token is renewed.
    const auto restartAndSignIn = [&] {
        dispatcher.reset();
        dispatcher.emplace(file, std::chrono::hours(1));
        identity::SignInRequest request;
        request.set_secret(std::string(32, 'x'));
        token = call(Calls::Identity::SignIn, request, "").token();
    };
    restartAndSignIn();
    const auto state = [&] { return call(Calls::Sync::Sync, Frontend::SyncRequest(), "").userstate(); };
    Frontend::ClaimRewardsRequest claimGems, claimStep;
    for (Frontend::ClaimRewardsRequest* claim : {&claimGems, &claimStep})
        claim->set_userid(state().userdata().userid());
    claimGems.add_taskids("mail_welcome");
    claimStep.add_taskids("pass_1_normal_1");
    Frontend::PurchaseRequest buyStep;
    buyStep.set_productid("battle_pass_skip");

    call(Calls::Reward::ClaimRewards, claimGems, "gems");
    ASSERT_EQ(state().userdata().gem(), 30);
    // The first attempt does the work, the second is repeated at the same dispatcher, and the
    // third comes after a restart, when the earlier responses can only be known from the file.
    for (int attempt = 0; attempt < 3; ++attempt) {
        call(Calls::Shop::Purchase, buyStep, "purchase");
        const auto claimed = call(Calls::Reward::ClaimRewards, claimStep, "step");
        EXPECT_EQ(claimed.taskclaims_size(), 1) << "a repeated call must return the rewards, too";
        if (attempt == 1) restartAndSignIn();
    }
    // The 30 gems from the letter pay for exactly one skipped step, which raises the level from 1
    // to 2.
    EXPECT_EQ(state().userdata().gem(), 0);
    EXPECT_EQ(state().battlepass().level(), 2);
    EXPECT_EQ(state().userdata().gold(), 100);
}

// --- what content/README.md says about the seasons of the game's tables

class OfficialBattlePass : public AccountTest {};

TEST_F(OfficialBattlePass, ReturnsAsManyGemsAsItsTiersCost) {
    std::map<std::string, std::map<BattlePassType, int>> seasons;
    for (const auto& [id, step] : DataManager::BattlePassData) {
        const RewardData& reward = DataManager::RewardData[step.RewardIds.front()];
        if (DataManager::ContentData[reward.ContentId].ContentType == ContentType::Gem)
            seasons[step.SeasonId][step.BattlePassType] += reward.Amount;
    }
    // Not const, because the lookup by tier adds a 0 if a season has no gems in that tier, and the
    // comparison then fails as it should.
    for (auto& [season, gems] : seasons) {
        EXPECT_EQ(gems[BattlePassType::VIP], DataManager::Products["battle_pass_vip"].Price) << season;
        // Compared with the price of the upgrade and not of the full VVIP, since the gems of the
        // VIP steps already make up for the rest of that price.
        EXPECT_EQ(gems[BattlePassType::VVIP], DataManager::Products["battle_pass_vvip_after_vip"].Price)
            << season;
    }
}

}  // namespace
}  // namespace Orvanta::Backend
