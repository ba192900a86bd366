/*
 * Checks the level rewards and how progress is shown, from the lobby's counters through the claim
 * screens to the arithmetic of the progress bars. The fixture plays the account's server:
 * experience and claims are its state, one method turns them into a reply, and a granted claim
 * changes that state before the reply is built. Tests therefore alter the state first and then
 * sync or click. The last two tests call the calculations directly with tables of cases.
 */
#include "account/AddTaskClaims.h"
#include "calls/Reward.h"
#include "data/items/ItemData.h"
#include "data/progression/AccountLevelData.h"
#include "lobby/LobbyFixture.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "lobby/deck/DeckCardInformationUI.h"
#include "lobby/levels/AccountLevelRewardUI.h"
#include "lobby/levels/MasteryInfoUI.h"
#include "lobby/levels/MasteryLevelRewardUI.h"
#include "lobby/levels/stadiums/StadiumInfoUI.h"
#include "presentation/popups/AnnouncementUI.h"

namespace Orvanta {
namespace {

// Kim has account level 4, and has claimed the reward of level 1.
class LevelRewards : public Lobby {
protected:
    LevelRewards() {
        backend.On(Calls::Sync::Sync, [this](auto&, auto&, auto& response) {
            *response.mutable_userstate() = KimWithLevels();
            return grpc::Status::OK;
        });
        backend.On(Calls::Reward::ClaimRewards, [this](auto&, auto& request, auto& response) {
            if (rejectsClaims) return grpc::Status(grpc::StatusCode::FAILED_PRECONDITION, "not today");
            for (const std::string& task : request.taskids()) {
                AddTaskClaims(response, task, {"gold_100"});
                claimed += task + " ";
                // A claim of -1 marks a reward as taken, while open ones hold their level. It is
                // recorded before the user state is built, so the reply to the claim already shows
                // the reward as taken.
                claims[task] = -1;
            }
            *response.mutable_userstate() = KimWithLevels();
            return grpc::Status::OK;
        });
        auto levels = *DataManager::AccountLevelData;
        levels.Clear();
        // Level n needs 100 * (n - 1) experience: level 1 needs 0, level 4 needs 300 and level 5,
        // the last one, 400.
        for (const int level : {1, 2, 3, 4, 5})
            levels.Add({.TaskId = Format("level_{0}", level),
                .AccountLevel = level,
                .RequiredExp = 100 * (level - 1),
                .RewardIds = {"gold_100"}});
        DataManager::AccountLevelData.Replace(levels);
        // Comes last, as the lobby syncs on entering and has to find the handlers and these
        // levels.
        Enter();
    }

    Commons::UserState KimWithLevels() const {
        Commons::UserState state = KimWithGold(100);
        // The second runner starts as a copy of the first, so the two differ in nothing but the
        // id.
        Commons::HeroEntry& dozavi = *state.add_heroes() = state.heroes(0);
        dozavi.set_heroid("1");
        state.mutable_userdata()->set_accountexp(exp);
        // Integer division drops the rest: 330 / 100 + 1 is 4, and 420 gives 5.
        state.mutable_userdata()->set_accountlevel(exp / 100 + 1);
        for (const auto& [task, claim] : claims) (*state.mutable_claimabletasks())[task] = claim;
        return state;
    }

    std::atomic<bool> rejectsClaims = false;
    std::atomic<int> exp = 330;
    // Level 5 has no entry, as 330 experience doesn't reach its 400, so claiming everything leaves
    // it out.
    std::map<std::string, int> claims = {{"level_1", -1}, {"level_2", 2}, {"level_3", 3}, {"level_4", 4}};
    std::string claimed;
};

TEST_F(LevelRewards, CountExperienceWhenItsAnimationPlays) {
    EXPECT_EQ(Reads("_txtLevel") + ": " + Reads("_txtExp"), "4: 30/100");
    exp = 420;
    // Has to come before the sync, so that the gain it brings is held back instead of shown on
    // arrival.
    CurrencyChangeBroadcaster::HoldBackGains();
    ResultOf(Client().Sync());
    RunFrames(60);
    EXPECT_EQ(Reads("_txtExp"), "30/100") << "the experience shouldn't count before its animation";
    CurrencyChangeBroadcaster::PlayAcquireEffect();
    RunFrames(5);
    EXPECT_EQ(Reads("_txtLevel"), "4") << "the level should be counted up";
    RunFrames(120);
    EXPECT_EQ(Reads("_txtLevel") + ": " + Reads("_txtExp"), "5: MAX");
}

TEST_F(LevelRewards, AreMarkedUntilTheyAreClaimed) {
    EXPECT_TRUE(Item("_alarmLayer").Active());
    Click("_btnOpenAccountLevelReward");
    EXPECT_EQ(Reads("_textRewardName"), "Level 2: Gold");
    Press("<Keyboard>/enter");  // the first reward that can be claimed has the focus
    RunUntil([] { return bool(Item("_btnCanvas")); });
    EXPECT_EQ(claimed, "level_2 ");
    Click("_btnCanvas");
    EXPECT_EQ(Item("_getRewardEffect").Setting("shown"), "true");
    Click("_btnGetRewardAll");
    RunUntil([] { return bool(Item("_btnCanvas")); });
    EXPECT_EQ(claimed, "level_2 level_3 level_4 ");
    UIManager::Instance().CloseLastUI();
    EXPECT_FALSE(Item("_btnGetRewardAll").Interactable());
    EXPECT_EQ(Item("_getRewardEffect").Setting("shown"), "false");
    // Level 5 needs 400 and Kim has 330, which leaves 70.
    EXPECT_EQ(Reads("_textRewardInfo"), "70 more experience");
    Press("<Keyboard>/escape");
    EXPECT_FALSE(Item("_alarmLayer"));
}

TEST_F(LevelRewards, StayClaimableAfterAFailedClaim) {
    rejectsClaims = true;
    Click("_btnOpenAccountLevelReward");
    Click("_btnGetRewardAll");
    RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); });
    RunUntil([] { return Item("_btnGetRewardAll").Interactable(); });
    RunFrames(70);
    Click("_closeBtn");
    Press("<Keyboard>/escape");
    EXPECT_TRUE(Item("_alarmLayer").Active()) << "the reward should still be marked";
}

TEST_F(LevelRewards, OfRunnersHaveTheirOwnScreen) {
    MasteryInfoUI& info = View::Create<MasteryInfoUI>(&UIManager::Instance().GetUI<LobbyUI>()->Object());
    info.ShowMasteryInfo(8);
    EXPECT_FALSE(info.Object().Active()) << "runners that Kim doesn't have should have no mastery level";
    info.ShowMasteryInfo(2);
    Click("_btnOpenMasteryLevelReward");
    EXPECT_TRUE(UIManager::Instance().IsOpenedUI<MasteryLevelRewardUI>());
    EXPECT_EQ(Reads("_textHeroName"), "Zivor");

    const auto pullOnce = [] {
        SimulatedFinger().Press(Item("_scroll")).MoveBy({-100, 0}).MoveBy({-400, 0}).Release();
        RunFrames(2);
    };
    // Starts at the far end of the track. The first pull from there still keeps Zivor, and the
    // second one changes the runner.
    ScrollView(Item("_scroll").Object()).SetRelativePosition({1, 0});
    pullOnce();
    EXPECT_EQ(Reads("_textHeroName"), "Zivor");
    pullOnce();
    EXPECT_EQ(Reads("_textHeroName"), "Dozavi") << "dragging past the end should lead to Kim's next runner";
}

// Kim's level is in the first stadium. The second stadium unlocks one item, which Kim doesn't have.
TEST_F(LevelRewards, OfStadiumsListTheirItems) {
    auto levels = *DataManager::AccountLevelData;
    levels.Clear();
    for (const int level : {1, 2, 3, 4, 5, 6})
        levels.Add({.TaskId = Format("level_{0}", level),
            .AccountLevel = level,
            .RequiredExp = 100 * (level - 1),
            .RewardIds = {"gold_100"},
            .TargetStadiumId = level < 6 ? "stadium_1" : "stadium_2"});
    DataManager::AccountLevelData.Replace(levels);
    exp = 450;
    // The table is replaced after Enter here, so a sync has to bring the new experience to the
    // lobby that is already open. 450 lies half way between level 5 at 400 and level 6 at 500.
    ResultOf(Client().Sync());
    Click("_btnOpenAccountLevelReward");
    Click("_btnStadium");
    RunFrames(30);
    // Picks a page by its header, as several exist at once. A missing page throws, so the checks
    // below never get a null pointer.
    const auto page = [](const char* stadium) {
        for (StadiumInfoUI* each : UIManager::Instance().Object().GetAll<StadiumInfoUI>())
            if (Text(*each->Object().FindBelow("_txtStadiumHeader")).Get() == stadium) return each;
        throw std::runtime_error("there is no such page");
    };
    const auto itemsOn = [](StadiumInfoUI* shown) {
        return std::ranges::count_if(shown->Object().GetAll<StadiumPowerUpSlotUI>(),
            [](const auto* slot) { return slot->Self().ActiveSelf(); });
    };
    // The expected number comes from the item tables, so the test still holds when items are added
    // below level 6.
    const auto inTables = std::ranges::count_if(
        DataManager::Items, [](const auto& item) { return item.second.UnlockAccountLevel < 6; });
    EXPECT_EQ(itemsOn(page("Stadium 01")), inTables);
    EXPECT_EQ(itemsOn(page("Stadium 02")), 1);
    EXPECT_GT(Slider(*page("Stadium 02")->Object().FindBelow("_progressBar")).Value(), 0)
        << "the progress towards the second stadium should be shown";

    EXPECT_EQ(Item("_dots").Setting("page"), "1") << "the second page should be selected";
    SimulatedFinger::Mouse().Click(Widget(*page("Stadium 02")->Object().FindBelow("_btnShowDetail")));
    RunFrames(2);
    EXPECT_TRUE(UIManager::Instance().IsOpenedUI<DeckCardInformationUI>());
}

TEST_F(LevelRewards, FillTheBarOfTheirStadium) {
    const StadiumLevelBarUI& bar = View::Create<StadiumLevelBarUI>(&UIManager::Instance().Object());
    // The bar has one section more than its 5 rewards, so the fill is (reached + progress) / 6:
    // half way to the first is 0.5 / 6, or 1 / 12. At the last reward the bar is full instead of 5
    // / 6.
    const struct {
        const char* what;
        size_t reached;
        float progress, full;
    } cases[] = {{"on the way to the first", 0, 0.5f, 1 / 12.f}, {"at the second", 2, 0, 2 / 6.f},
        {"half way on", 2, 0.5f, 2.5f / 6}, {"at the last", 5, 0, 1}};
    for (const auto& c : cases)
        EXPECT_FLOAT_EQ(bar.CalculateVisualProgress(5, c.reached, c.progress), c.full) << c.what;
}

TEST(RewardTrack, StartsAtTheFirstUnclaimedOrCurrentLevel) {
    // claimable names the level whose reward can be fetched; 0 fits none, as the levels begin at
    // 1.
    const auto track = [](float exp, float progress, int claimable) {
        RewardTrack result{.UserExp = exp, .ProgressToNextLevel = {progress * 100, 100}};
        for (const int level : {1, 2, 3, 4})
            result.RewardSlotDataList.push_back({.TargetLevel = level,
                .TargetRequiredExp = float(level * 100),
                .IsRewardGettable = level == claimable});
        return result;
    };
    // Each of the 4 slots takes a quarter of the track, with its level in the middle. Half way to
    // the first level is half of an eighth, 0.0625. At 250 two levels are passed, which gives (2 -
    // 0.5 + 0.5) / 4 = 0.5, and the last level fills the track to 1. The slot is that of the
    // highest level reached, or the first one before that, unless an earlier reward is still
    // waiting.
    const struct {
        const char* what;
        RewardTrack track;
        size_t slot;
        float position;
    } cases[] = {
        {"at the start", track(50, 0.5f, 0), 0, 0.0625f},
        {"half way from the second to the third", track(250, 0.5f, 0), 1, 0.5f},
        {"with something left behind", track(350, 0.5f, 1), 0, 0.75f},
        {"at the end", track(400, 0, 0), 3, 1},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(c.track.InitialSlot(), c.slot) << c.what;
        EXPECT_FLOAT_EQ(c.track.PassedFraction(), c.position) << c.what;
    }
}

}  // namespace
}  // namespace Orvanta
