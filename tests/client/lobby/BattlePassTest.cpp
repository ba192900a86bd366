/*
 * Plays the battle pass screen against the real backend handlers and checks both what is shown and
 * what the backend has stored. Tests prepare the backend's account first, then call Enter, which
 * sets the clock and opens the lobby, and mostly OpenPass. The handlers take their time from a
 * clock that PlayUntil keeps in step with the game. Later changes to the account go through
 * ChangeAccount and reach the game with the next sync.
 */
#include <atomic>
#include <mutex>

#include "backend/TestAccount.h"
#include "calls/Mission.h"
#include "calls/Reward.h"
#include "data/constants/GameConfigData.h"
#include "data/shop/ProductData.h"
#include "lobby/LobbyFixture.h"
#include "lobby/currency/CurrencyAcquireEvent.h"
#include "lobby/pass/BattlePassUI.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {
namespace {

using Backend::Moment;
using Backend::MomentOf;

// The lobby with the handlers of the real backend. The test sets the clock of both.
class BattlePassScreen : public Lobby, Listener<CurrencyAcquireEvent> {
protected:
    BattlePassScreen() {
        UseRealHandler(Calls::Sync::Sync);
        UseRealHandler(Calls::Shop::GetCatalog);
        UseRealHandler(Calls::Shop::GetLayout);
        UseRealHandler(Calls::Shop::Purchase);
        UseRealHandler(Calls::Reward::ClaimRewards);
        UseRealHandler(Calls::Mission::RerollMission);
        kim.UserData().set_nickname("Kim");
        kim.State.set_selectedheroid("1");
        StartListening();
        // Until the end of the constructor, the backend's code runs in its own game instance, as
        // it does in the handlers.
        const GameInstance::Scope there{server};
        // The first sync fills the list of tasks, and the loop below marks its entries as claimed
        // with -1. A test erases an entry to get the reward back as unclaimed with the sync on
        // entering.
        kim.Call(Calls::Sync::Sync);
        // So that no attendance reward opens.
        for (auto& [task, claim] : *kim.State.mutable_claimabletasks()) claim = -1;
    }
    void Enter() {
        // Set before the lobby opens, because the handlers take their time from this clock.
        SetClock(kim.Now);
        Lobby::Enter();
        // Reset last, so that the tests count only claims made after entering.
        claims = 0;
    }
    void OpenPass() {
        Click("_btnOpenPass");
        RunFrames(30);
        ASSERT_TRUE(UIManager::Instance().IsOpenedUI<BattlePassUI>());
    }
    // Runs the game until the condition is true. The backend's clock follows the game's.
    template <class Condition>
    void PlayUntil(const Condition& condition) {
        // Runs one frame for each check and then copies the time, so a call handled meanwhile is
        // at most about a frame behind the game.
        RunUntil([&] {
            RunFrames(1);
            clock = Time().UtcNow().UnixSeconds();
            return condition();
        });
    }
    void CloseRewards() {
        // The popup opens only after the backend has answered. More than one may follow, so the
        // loop below clicks until none is left.
        PlayUntil([] { return UIManager::Instance().IsOpenedUI<CommonRewardPopupUI>(); });
        while (UIManager::Instance().IsOpenedUI<CommonRewardPopupUI>()) Click("_btnCanvas");
        RunFrames(60);
    }
    // Changes the account in the backend while the game runs. The lock keeps a concurrent call from
    // overwriting the change.
    template <class Change>
    void ChangeAccount(const Change& change) {
        const std::lock_guard lock(_callMutex);
        change(kim.State);
    }
    // Clicks the reward of this task, which must be visible.
    static void Touch(const std::string& task, int times = 1) {
        const Widget slot = Find(task);
        // A fatal assertion leaves only the function that it is in, so the calling test goes on
        // after this failure.
        ASSERT_TRUE(slot) << task << " should be visible";
        while (times-- > 0) SimulatedFinger::Mouse().Click(slot);
        RunFrames(2);
    }
    // An inactive slot counts as missing, so an empty result means that the reward isn't on
    // display at the moment.
    static Widget Find(const std::string& task) {
        for (BattlePassRewardSlotUI* slot : Pass().GetAll<BattlePassRewardSlotUI>())
            if (slot->Self().Active() && slot->TaskId() == task) return slot->Self();
        return {};
    }
    // Several items of the pass can share a name, such as the buttons that buy something. The
    // first active one is taken.
    static Widget First(std::string_view name) {
        for (const Element* each : Pass().GetAll<Element>())
            if (each->Object().Name() == name && Widget(each->Object()).Active())
                return Widget(each->Object());
        return {};
    }
    // The screen is used without a check, so the pass must have been opened before.
    static const GameObject& Pass() { return UIManager::Instance().GetUI<BattlePassUI>()->Object(); }
    void SetClock(Moment now) {
        // The count is in seconds only because Moment counts seconds. A finer type would need a
        // conversion here.
        clock = now.time_since_epoch().count();
        Time().Drive(DateTime::FromUnixSeconds(clock));
    }
    // With a second left, the end passes while the game runs, so a test sees the change happen on
    // an open screen.
    void SetClockBefore(Moment end, int secondsLeft) { SetClock(end - std::chrono::seconds(secondsLeft)); }
    // A missing item counts as invisible.
    static bool IsVisible(const std::string& name) { return Item(name) && Item(name).Active(); }

    // The order of these members matters: the account is created in the store and within the
    // server's game instance, so both must exist before it.
    GameInstance server;
    Backend::Database store{FreshFolder() + "/accounts.db"};
    Backend::TestAccount kim = [this] {
        const GameInstance::Scope there{server};
        DataManager::Load();
        return Backend::TestAccount(store);
    }();
    std::atomic<int64_t> clock = 0;  // the time of the game and of the backend, in Unix seconds
    // Counts the claims that reach the backend, including those that it rejects.
    std::atomic<int> claims = 0;
    std::atomic<bool> rejectsClaims = false;
    // Grows with each gain, for example by "100 Gold ", including the blank at the end.
    std::string shownGains;

private:
    template <class Request, class Response>
    void UseRealHandler(UnaryCall<Request, Response> call) {
        backend.On(call, [this, call](auto&, const Request& request, Response& response) {
            // One call at a time, because all handlers work on the same account.
            const std::lock_guard lock(_callMutex);
            const GameInstance::Scope there{server};
            kim.Now = Moment(std::chrono::seconds(clock));
            // The calls have different types for different requests, so their paths are compared
            // instead.
            const bool isClaim = std::string_view(call.Path) == Calls::Reward::ClaimRewards.Path;
            claims += isClaim;
            // Rejected before the account is touched, so the reward stays unclaimed.
            if (isClaim && rejectsClaims)
                return grpc::Status(grpc::StatusCode::FAILED_PRECONDITION, "not today");
            try {
                response = kim.Call(call, request);
                return grpc::Status::OK;
            } catch (const Backend::Refusal& refusal) {
                // The backend refuses by throwing. The game gets the same code and text as a
                // status, like from a real server.
                return grpc::Status(refusal.Code, refusal.what());
            }
        });
    }
    void OnEvent(const CurrencyAcquireEvent& gain) override {
        shownGains += Format("{0} {1} ", gain.Amount, gain.Currency);
    }

    std::mutex _callMutex;
};

TEST_F(BattlePassScreen, MarksRewardsUntilTheyAreClaimed) {
    kim.State.mutable_battlepass()->set_pass_points(50);
    // The constructor has marked this reward as claimed. Without its entry, it can be claimed
    // again.
    kim.State.mutable_claimabletasks()->erase("pass_1_normal_1");
    Enter();
    EXPECT_TRUE(IsVisible("_alarmLayer"));
    EXPECT_EQ(Reads("_txtPassProgress"), "50/100");
    OpenPass();
    EXPECT_TRUE(IsVisible("_alarms Track"));
    EXPECT_FALSE(IsVisible("_alarms Mission"));
    Touch("pass_1_normal_1", 2);  // a double click
    CloseRewards();
    EXPECT_EQ(KnownAccount().Gold, 100);
    EXPECT_EQ(shownGains, "100 Gold ");
    // The gold alone wouldn't reveal a second call that the backend refused, so the calls are
    // counted too.
    EXPECT_EQ(claims, 1);
    EXPECT_FALSE(IsVisible("_alarms Track"));
    EXPECT_FALSE(IsVisible("_btnClaimAll"));
    Click("_btnClose");
    RunFrames(30);
    EXPECT_FALSE(IsVisible("_alarmLayer"));
}

TEST_F(BattlePassScreen, ClaimsAllRewardsWithOneCallAndCountsPointsUp) {
    // A step takes 100 points, so 250 points reach step 3 (250 / 100 + 1, rounded down), and the
    // rewards of the first three steps can be claimed.
    kim.State.mutable_battlepass()->set_pass_points(250);
    for (const char* task : {"pass_1_normal_1", "pass_1_normal_2", "pass_1_normal_3"})
        kim.State.mutable_claimabletasks()->erase(task);
    Enter();
    OpenPass();
    Click("_btnClaimAll");
    CloseRewards();
    // The first reward is 100 gold, as in the test above. The other two add 150 gold and 20
    // material.
    EXPECT_EQ(KnownAccount().Gold, 100 + 150);
    EXPECT_EQ(KnownAccount().HeroMaterial, 20);
    EXPECT_EQ(claims, 1);

    ChangeAccount([](auto& account) { account.mutable_battlepass()->set_pass_points(290); });
    Client().Sync();
    PlayUntil([] { return KnownAccount().BattlePass.PassPoints == 290; });
    // Read as soon as the game knows the new points, while the display is still counting. The end
    // is 290 - 2 * 100 = 90 points within the third step.
    const std::string first = Reads("_txtPassProgress");
    RunFrames(120);
    EXPECT_NE(first, "90/100") << "the points should be counted up";
    EXPECT_EQ(Reads("_txtPassProgress"), "90/100");
}

TEST_F(BattlePassScreen, ShowsTheBestRewardOfAStepAfterThePreviousOneIsClaimed) {
    kim.State.mutable_battlepass()->set_type("VVIP");
    for (const char* task : {"pass_1_vip_1", "pass_1_vvip_1"})
        kim.State.mutable_claimabletasks()->erase(task);
    Enter();
    OpenPass();
    // In step 1 the unclaimed VIP reward comes before the VVIP one and hides it. Step 2 has no
    // such reward to claim, so its best one is shown.
    EXPECT_FALSE(Find("pass_1_vvip_1"));
    EXPECT_TRUE(Find("pass_1_vvip_2")) << "the next reward should be shown";
    Touch("pass_1_vip_1");
    CloseRewards();
    EXPECT_TRUE(Find("pass_1_vvip_1"));
}

TEST_F(BattlePassScreen, CountsPointsOnceWhenOpenedWhileTheyFly) {
    kim.State.mutable_battlepass()->set_pass_points(50);
    Enter();
    // The account already contains the 30 points that fly. Opening and closing the pass meanwhile
    // must not add them again, so the text ends at 50 and not at 80.
    Post(CurrencyAcquireEvent{Currency::TrainingPassPoint, 30, Item("_btnPlay")});
    OpenPass();
    RunFrames(90);
    Click("_btnClose");
    RunFrames(90);
    EXPECT_EQ(Reads("_txtPassProgress"), "50/100");
}

// When a new season has begun, the account has no points, but those of the last race may still be flying.
TEST_F(BattlePassScreen, ShowsNoNegativePointsIfASeasonEndsWhilePointsFly) {
    Enter();
    Post(CurrencyAcquireEvent{Currency::TrainingPassPoint, 30, Item("_btnPlay")});
    // The account has 0 points while 30 are still on their way. Taking those off the total would
    // give -30.
    Post(UserDataSyncEvent{&KnownAccount(), &KnownAccount()});
    EXPECT_EQ(Reads("_txtPassProgress"), "0/100");
}

TEST_F(BattlePassScreen, ExplainsWhyARewardCantBeClaimed) {
    Enter();
    OpenPass();
    // Step 3 begins at 200 points and the account has none, so the hint names all 200.
    const struct {
        const char* Reward;
        const char* Hint;
    } cases[] = {
        {"pass_1_normal_1", "Already claimed."},
        {"pass_1_normal_3", "200 more pass points to go. Earn them in races and missions."},
        {"pass_1_vip_1", "You need VIP. Get it on the left of this row."},
    };
    for (const auto& c : cases) {
        Touch(c.Reward);
        EXPECT_EQ(Reads("_txtHint"), c.Hint) << c.Reward;
        RunFrames(10);
        SimulatedFinger::Mouse().Click(Vector2{60, 40});
        RunFrames(2);
        EXPECT_FALSE(IsVisible("_tip")) << "a click elsewhere should close the hint";
    }
    // A reward that can't be claimed only explains itself and sends no call.
    EXPECT_EQ(claims, 0);
}

TEST_F(BattlePassScreen, SellsTiersAndStepsIfThePlayerHasEnoughGems) {
    // The prices come from the game's data, so one gem too few and just enough stay the limits if
    // a price changes.
    const int vip = int(DataManager::Products["battle_pass_vip"].Price);
    const int step = int(DataManager::Products["battle_pass_skip"].Price);
    const struct {
        const char* What;
        const char* Button;
        int Gems, Left;
    } cases[] = {
        {"a step, too little", "_btnSkip", step - 1, step - 1},
        {"a step, just enough", "_btnSkip", step, 0},
        {"VIP, too little", "_btnBuy", vip - 1, vip - 1},
        {"VIP, just enough", "_btnBuy", vip, 0},
    };
    Enter();
    OpenPass();
    // The cases share one account, so the purchases add up to the level and type expected after
    // the loop.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.What);
        ChangeAccount([&c](auto& account) { account.mutable_userdata()->set_gem(c.Gems); });
        Client().Sync();
        // The game must know the new number of gems before the click, because its dialog depends
        // on it.
        PlayUntil([&c] { return KnownAccount().Gem == c.Gems; });
        RunFrames(10);
        SimulatedFinger::Mouse().Click(First(c.Button));
        RunFrames(30);
        ASSERT_TRUE(UIManager::Instance().IsOpenedUI<CommonDialogUI>());
        if (c.Left > 0) {  // Kim has too few gems, and the dialog offers to open the shop
            Press("<Keyboard>/escape");
            RunFrames(30);
        } else {
            Click("_btnConfirm");
            // A second dialog with the same button may follow the first.
            if (Item("_btnConfirm")) Click("_btnConfirm");
            CloseRewards();
        }
        // Checks the backend's account and the game's copy, which could differ if a purchase
        // wasn't passed on.
        EXPECT_EQ(kim.UserData().gem(), c.Left);
        EXPECT_EQ(KnownAccount().Gem, c.Left);
    }
    EXPECT_EQ(KnownAccount().BattlePass.Level, 2);
    EXPECT_EQ(KnownAccount().BattlePass.Type, BattlePassType::VIP);
}

TEST_F(BattlePassScreen, ReportsAFailedClaimAndKeepsTheReward) {
    kim.State.mutable_claimabletasks()->erase("pass_1_normal_1");
    Enter();
    OpenPass();
    rejectsClaims = true;
    Touch("pass_1_normal_1");
    PlayUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); });
    // A failed claim closes the pass as well as showing the announcement.
    EXPECT_FALSE(UIManager::Instance().IsOpenedUI<BattlePassUI>());
    rejectsClaims = false;
    EXPECT_EQ(kim.UserData().gold(), 0);
    // A claimed reward would have -1 here, so a positive value means that it is still waiting.
    EXPECT_GT(kim.ClaimStateOf("pass_1_normal_1"), 0);
}

TEST_F(BattlePassScreen, ShowsTheNextSeasonWhenOneEnds) {
    kim.State.mutable_battlepass()->set_pass_points(250);
    kim.State.mutable_battlepass()->set_type("VIP");
    Enter();
    OpenPass();
    EXPECT_EQ(Reads("_txtPassLevel"), "3");
    // The points and VIP belong to the season that is about to end, so both must be gone in the
    // next one.
    SetClockBefore(MomentOf(kim.State.battlepass().season_end_date()), 1);
    // Points of 0 show that the game has received the new season. The frames after it let the
    // screen catch up.
    PlayUntil([] { return KnownAccount().BattlePass.PassPoints == 0; });
    RunFrames(60);
    EXPECT_EQ(KnownAccount().BattlePass.Type, BattlePassType::Normal);
    // An end in the past would make the new season end at once.
    EXPECT_GT(KnownAccount().BattlePass.SeasonEndDate, Time().UtcNow());
    EXPECT_EQ(Reads("_txtPassLevel"), "1");
    EXPECT_EQ(Reads("_txtPassProgress"), "0/100");
    EXPECT_TRUE(IsVisible("_alarms Track")) << "the first reward of the next season should be claimable";
}

TEST_F(BattlePassScreen, ResetsWeeklyPointsWhenTheWeekEnds) {
    kim.State.set_weeklymissionpoint(60);
    Enter();
    BattlePassUI::Open(BattlePassPage::Mission);
    RunFrames(30);
    EXPECT_EQ(Reads("_txtProgress"), "60/100");
    // The 60 points belong to a week with an end of its own, which is why its expiration is used
    // here instead of the season's end.
    SetClockBefore(MomentOf(kim.State.weeklymissionexpiration()), 1);
    PlayUntil([] { return KnownAccount().WeeklyMissionPoint == 0; });
    RunFrames(60);
    EXPECT_EQ(Reads("_txtProgress"), "0/100");
}

}  // namespace
}  // namespace Orvanta
