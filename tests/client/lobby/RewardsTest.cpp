/*
 * Plays the claiming of rewards in a lobby that is connected to a test backend, and checks what
 * the player sees and when. The fixture signs Kim in, loads the screens and syncs the account. A
 * claim then goes to the backend handler, which answers with a new account state and with the
 * entries in the rewards map, and the popups show these. Tests tap through the popups and compare
 * texts, callbacks and the gains that were announced as events. Some tests change the account or
 * open a popup directly, without a claim.
 */
#include <QtCore/QCoreApplication>

#include "account/AddTaskClaims.h"
#include "account/ClientWithTestBackend.h"
#include "calls/Reward.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "lobby/deck/ItemUpgrade.h"
#include "lobby/rewards/ClaimRewardRequest.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "lobby/rewards/LootBoxClaimableChecker.h"
#include "lobby/rewards/LootBoxRewardUI_Old.h"
#include "lobby/rewards/Winnings.h"
#include "lobby/tasks/TasksUI.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "scenes/GameSceneManager.h"
#include "screens/SimulatedInput.h"
#include "storage/Preferences.h"
#include "support/TestWindow.h"

namespace Orvanta {
namespace {

// Kim can claim the attendance reward of the second day, and has already claimed the first one.
class RewardScreens : public ClientWithTestBackend, Listener<CurrencyAcquireEvent> {
protected:
    // The order matters: the handlers must be in place before the first call to the backend, and
    // the screens are loaded before the sync. Listening starts last, so shownGains holds nothing
    // from the setup.
    RewardScreens() {
        backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
            *response.mutable_userstate() = KimWithDays(100, 1);
            return grpc::Status::OK;
        });
        // The handler reads rejectsClaims and rewards at the time of the claim, so a test can
        // change them after the setup. An accepted claim raises the gold from 100 to 350 and marks
        // the second day as claimed.
        backend.On(Calls::Reward::ClaimRewards, [this](auto&, auto& request, auto& response) {
            if (rejectsClaims) return grpc::Status(grpc::StatusCode::FAILED_PRECONDITION, "not today");
            *response.mutable_userstate() = KimWithDays(350, -1);
            for (const std::string& task : request.taskids()) AddTaskClaims(response, task, rewards.at(task));
            return grpc::Status::OK;
        });
        SignIn();
        GameSceneManager::SetCurrentSceneType(SceneType::LOBBY);
        View::Create<UIManager>();
        Screens->Load("Lobby");
        RunFrames(3);
        ResultOf(Client().Sync());
        StartListening();
    }
    // This body runs before the window and the base class with its client are destroyed, so the
    // screens go while both still exist.
    ~RewardScreens() override { UIManager::Instance().Object().DestroyNow(); }

    // A day is claimable at 1 and claimed at -1. The 60 stamps belong to the state after the
    // claim, so secondDay also decides about them.
    static Commons::UserState KimWithDays(int gold, int secondDay) {
        Commons::UserState state = KimWithGold(gold);
        (*state.mutable_claimabletasks())["welcome_1"] = -1;
        (*state.mutable_claimabletasks())["welcome_2"] = secondDay;
        state.mutable_userdata()->set_heromaterial(secondDay < 0 ? 60 : 0);
        state.set_lastbaseclaimablelootboxrollcount(1);
        state.mutable_welcomeattendanceexpiration()->set_seconds(1'900'000'000);
        return state;
    }

    static void RunFrames(int frames) {
        for (int i = 0; i < frames; ++i) Window().RunFrame(1. / 60);
    }
    template <class Popup>
    static bool IsOpen() {
        return UIManager::Instance().IsOpenedUI<Popup>();
    }
    // The popup must be open and must have a child with this name, because both results are
    // dereferenced.
    template <class Popup>
    static std::string Shown(std::string_view text) {
        return Text(*UIManager::Instance().GetUI<Popup>()->Object().FindBelow(text)).Get();
    }
    // Returns the names and amounts in the summary that is shown after the last box.
    static std::string Summary() {
        RunFrames(3);
        // Name and amount are joined without a blank, and a blank ends each slot, so expected
        // texts end with one too. A reward that shows no amount, such as the box ticket, leaves
        // just its name.
        std::string all;
        for (const LootBoxSlotUI* slot :
            UIManager::Instance().GetUI<LootBoxRewardUI>()->Object().GetAll<LootBoxSlotUI>())
            all += Text(*slot->Object().FindBelow("_txtName")).Get() +
                   Text(*slot->Object().FindBelow("_txtAmount")).Get() + " ";
        return all;
    }
    static void Click(GameObject* button) {
        RunFrames(1);
        SimulatedFinger().Click(Button(*button));
    }

    bool rejectsClaims = false;
    // The backend looks tasks up with at(), which throws for a task that has no entry. A test that
    // claims something else has to change the entry before the claim.
    std::map<std::string, std::vector<std::string>> rewards = {
        {"welcome_2", {"stamp_20"}}, {"race_box_rare", {"box_rare"}}};
    std::string shownGains;  // the gains that have flown to their counters

private:
    // Gains are added in the order in which they arrive and aren't cleared in between, so a later
    // check also contains the earlier gains.
    void OnEvent(const CurrencyAcquireEvent& gain) override {
        shownGains += Format("{0} {1} ", gain.Amount, gain.Currency);
    }

    // As a member, the window exists before the constructor's body starts to load screens and run
    // frames.
    GameWindow _window;
};

// Needs an open TasksUI with at least two days. Each call runs a frame and looks the button up
// again, so a test that polls it sees the current state.
GameObject* SecondDay() {
    Window().RunFrame(1. / 60);
    const auto days = UIManager::Instance().GetUI<TasksUI>()->Object().GetAll<AttendanceRewardSlotUI>();
    return days.at(1)->Object().FindBelow("_btnGetReward");
}

TEST_F(RewardScreens, ClaimShowAndCountAttendanceRewards) {
    WelcomeAttendanceUI::CheckAttendance();
    ASSERT_TRUE(IsOpen<TasksUI>());
    EXPECT_EQ(Text(*SecondDay()->Parent()->FindBelow("_txtDay")).Get(), "Day 2");
    Click(SecondDay());
    RunUntil([] { return IsOpen<CommonRewardPopupUI>(); });
    EXPECT_EQ(Shown<CommonRewardPopupUI>("_txtItemName"), "Stamps");
    // The claim raised the gold from 100 to 350, and these 250 are held back until the popup is
    // closed.
    EXPECT_EQ(CurrencyChangeBroadcaster::HeldBackAmount(Currency::Gold), 250)
        << "the gold shouldn't count before the player sees the reward";
    EXPECT_EQ(shownGains, "");
    Click(UIManager::Instance().GetUI<CommonRewardPopupUI>()->Object().FindBelow("_btnCanvas"));
    EXPECT_FALSE(IsOpen<CommonRewardPopupUI>());
    EXPECT_EQ(shownGains, "20 RunnerMaterial 250 Gold ") << "the reward should fly first, then other gains";
    EXPECT_EQ(CurrencyChangeBroadcaster::HeldBackAmount(Currency::Gold), 0);

    RunFrames(1);
    EXPECT_FALSE(Button(*SecondDay()).Interactable()) << "the reward should be claimable only once";
    // The screen has to be closed first, or the last check couldn't tell whether CheckAttendance
    // opened it.
    UIManager::Instance().CloseUI<TasksUI>();
    WelcomeAttendanceUI::CheckAttendance();
    EXPECT_FALSE(IsOpen<TasksUI>()) << "the claimed reward shouldn't open the screen again";
}

TEST_F(RewardScreens, ReportAFailedClaimAndAllowAnother) {
    rejectsClaims = true;
    UIManager::Instance().OpenUI<TasksUI>();
    Click(SecondDay());
    RunUntil([] { return IsOpen<AnnouncementUI>(); });
    EXPECT_FALSE(IsOpen<CommonRewardPopupUI>());
    // This wait is the check itself: the button must become usable again after the failure, though
    // not necessarily in the same frame as the announcement.
    RunUntil([] { return Button(*SecondDay()).Interactable(); });
}

TEST_F(RewardScreens, OpenBoxesBeforeTheyShowOtherRewards) {
    bool seen = false;
    rewards["welcome_2"] = {"gold_200", "box_epic"};
    // The first day stands at -1, so the client has to leave it out of the request. The backend
    // has no entry for it in rewards and would throw.
    ResultOf(ClaimRewardRequest::ClaimRewards(
        {{"welcome_2", rewards["welcome_2"]}, {"welcome_1", {"gold_100"}}}, [&seen] { seen = true; }));
    ASSERT_TRUE(IsOpen<LootBoxRewardUI>());
    std::string names;
    for (int touch = 0; touch < 4; ++touch) {  // a touch skips each animation
        // The name is read before each touch. The box still shows its tier after the first touch,
        // its content after the second and the heading of the summary after the third. The fourth
        // touch sends the rewards off.
        names += Shown<LootBoxRewardUI>("_txtCurrentItemName") + ", ";
        Click(UIManager::Instance().GetUI<LootBoxRewardUI>()->Object().FindBelow("_btnCanvas"));
    }
    EXPECT_EQ(names, "EPIC, EPIC, Stamps, You got, ");
    RunUntil([] {  // the rewards fly away in real time
        QCoreApplication::processEvents();
        return !IsOpen<LootBoxRewardUI>();
    });
    EXPECT_EQ(shownGains, "60 RunnerMaterial ") << "only the rewards of the box should have flown";
    ASSERT_TRUE(IsOpen<CommonRewardPopupUI>());
    EXPECT_EQ(Shown<CommonRewardPopupUI>("_txtAmount"), "\u00d7200")
        << "the reward of the first day, which was claimed before, shouldn't be added";
    // The callback waits for the last popup. The box is gone by now, but the gold is still on
    // display, and closing that popup lets the gold fly and runs the callback.
    EXPECT_FALSE(seen);
    UIManager::Instance().CloseLastUI();
    EXPECT_EQ(shownGains, "60 RunnerMaterial 200 Gold ");
    EXPECT_TRUE(seen);
}

TEST_F(RewardScreens, KeepTheRewardsOfBoxesApartFromOthers) {
    rewards["welcome_2"] = {"box_rare", "gold_200", "box_epic"};
    ResultOf(ClaimRewardRequest::ClaimRewards({{"welcome_2", rewards["welcome_2"]}}));
    // Closing skips straight to the summary, which adds up the stamps of both boxes. The 200 gold
    // stood between the boxes in the list but must appear only in the popup that follows.
    Click(UIManager::Instance().GetUI<LootBoxRewardUI>()->Object().FindBelow("_btnClose"));
    EXPECT_EQ(Summary(), "Stamps\u00d7120 ");
    UIManager::Instance().CloseLastUI();
    EXPECT_EQ(Shown<CommonRewardPopupUI>("_txtAmount"), "\u00d7200");
}

TEST_F(RewardScreens, ShowHowManyCardsOfAnItemThePlayerHas) {
    DeckItem bola = FindDeckItem(20001);
    bola.Level = 3;
    bola.Count = 7;
    UserDataManager::Instance().UserData.OwnedDeckItems = {bola};
    const auto card = [](int content) {
        CommonRewardPopupUI::Open({RewardSlotData(DataManager::ContentData[content], 3)});
        auto* info = UIManager::Instance().GetUI<CommonRewardPopupUI>()->Object().FindBelow("_deckInfoUI");
        return info->ActiveSelf() ? Text(*info->Find("_progressBar/_txtAmount")).Get() : "no card";
    };
    // The popup shows the 7 cards of the account and doesn't add the 3 of the reward to them. The
    // cost is looked up, so new card costs in the data don't break the test.
    EXPECT_EQ(card(20001), Format("7/{0}", NextUpgrade(bola)->CardCost));
    EXPECT_EQ(card(90001), "no card");
}

// Claiming a whole pass must not need a tap for each reward.
TEST_F(RewardScreens, ShowManyRewardsInOneSummary) {
    rewards["welcome_2"] = {"gold_100", "gold_200", "gold_100"};
    ResultOf(ClaimRewardRequest::ClaimRewards({{"welcome_2", rewards["welcome_2"]}}));
    // Three rewards of the same kind become one: 100 + 200 + 100 = 400.
    EXPECT_EQ(Shown<CommonRewardPopupUI>("_txtAmount"), "\u00d7400");
    EXPECT_EQ(Shown<CommonRewardPopupUI>("_txtCount"), "") << "a single reward should have no count";
    UIManager::Instance().CloseLastUI();

    // The answer to the first claim set this task to -1, and the client would skip it in the
    // second claim.
    UserDataManager::Instance().UserData.ClaimableTasks.Set("welcome_2", 1);
    rewards["welcome_2"] = {
        "gold_100", "gem_10", "stamp_20", "box_ticket", "super_coin_5", "gold_200", "item_bola_3"};
    bool seen = false;
    ResultOf(
        ClaimRewardRequest::ClaimRewards({{"welcome_2", rewards["welcome_2"]}}, [&seen] { seen = true; }));
    EXPECT_FALSE(IsOpen<CommonRewardPopupUI>());
    // Six kinds of rewards go to the summary of the box screen, although no box is among them. The
    // two gold rewards are added up to 300, and the order isn't that of the claim.
    EXPECT_EQ(
        Summary(), "Gold\u00d7300 Gems\u00d710 Bola\u00d73 Stamps\u00d720 Box ticket Super coins\u00d75 ");
    Click(UIManager::Instance().GetUI<LootBoxRewardUI>()->Object().FindBelow("_btnCanvas"));
    RunUntil([&seen] {
        QCoreApplication::processEvents();
        return seen;
    });
    EXPECT_FALSE(IsOpen<LootBoxRewardUI>());
}

// Without skipping, each box shows its rewards one by one, and a summary follows.
TEST_F(RewardScreens, ShowTheSummaryWhenBoxesAreSkipped) {
    const auto rewardsOf = [](std::vector<std::pair<int, int>> contents) {
        // This local list hides the fixture's member of the same name, so the backend's rewards
        // stay as they are.
        std::vector<RewardSlotData> rewards;
        for (const auto& [content, amount] : contents)
            rewards.emplace_back(DataManager::ContentData[content], amount);
        return rewards;
    };
    int closed = 0;
    // The empty box in the middle must neither stop the skipping nor leave a trace. The summary
    // adds the gold of the other two: 100 + 50 = 150.
    LootBoxRewardUI::Open({{LootBoxTier::Common, rewardsOf({{90003, 20}, {90001, 100}})},
                              {LootBoxTier::Epic, {}}, {LootBoxTier::Rare, rewardsOf({{90001, 50}})}},
        [&closed] { ++closed; });
    Click(UIManager::Instance().GetUI<LootBoxRewardUI>()->Object().FindBelow("_btnClose"));
    EXPECT_EQ(Summary(), "Gold\u00d7150 Stamps\u00d720 ");
    EXPECT_EQ(closed, 0);
    UIManager::Instance().CloseLastUI();
    EXPECT_EQ(closed, 1);
}

TEST_F(RewardScreens, ShowTheRewardsOfOlderBoxesOneByOne) {
    const auto reward = [](int content, int amount) {
        return RewardSlotData(DataManager::ContentData[content], amount);
    };
    LootBoxRewardUI_Old::Open({{LootBoxTier::Common, {reward(90003, 20), reward(90001, 100)}},
        {LootBoxTier::Epic, {}}, {LootBoxTier::Rare, {reward(90001, 50)}}});
    const GameObject& screen = UIManager::Instance().GetUI<LootBoxRewardUI_Old>()->Object();
    std::string seen;
    // Taps first and then notes the reward on display, so each call adds one name and amount to
    // the text.
    const auto touch = [&](int times) {
        for (int i = 0; i < times; ++i) Click(screen.FindBelow("_btnCanvas"));
        for (const char* text : {"_txtName", "_txtAmount"})
            seen += Text(*screen.FindBelow("_rewardSlot")->FindBelow(text)).Get();
    };
    touch(2);  // opens the box and shows the first reward
    touch(2);  // skips the animation of the second reward
    touch(3);  // opens the next box
    EXPECT_EQ(seen, "Stamps\u00d720Gold\u00d7100Gold\u00d750");
    EXPECT_FALSE(Widget(*screen.FindBelow("_btnClose")).ActiveSelf());
    // These touches lead past the last reward to the summary. They also add to the noted text,
    // which is why it was compared before. The three rewards need two slots, since gold came
    // twice.
    touch(2);
    RunFrames(3);
    EXPECT_EQ(screen.FindBelow("_scroll")->GetAll<LootBoxSlotUI>().size(), 2u)
        << "equal rewards should be added up";
    Click(screen.FindBelow("_btnClose"));
    EXPECT_FALSE(IsOpen<LootBoxRewardUI_Old>());
}

TEST_F(RewardScreens, LetBoxesOfRacesClimbToTheirTier) {
    int seen = 0;
    const auto open = [&seen] { return LootBoxClaimableChecker::TryClaimLootBox([&seen] { ++seen; }); };
    EXPECT_FALSE(ResultOf(open()));
    EXPECT_EQ(seen, 1) << "without a box, the callback should run at once";
    // The backend has a rare box for this task, so claiming it succeeds. The screen still starts
    // at the lowest tier and reaches the real one after a tap.
    UserDataManager::Instance().UserData.ClaimableTasks.Set("race_box_rare", 1);
    EXPECT_TRUE(ResultOf(open()));
    EXPECT_EQ(Shown<LootBoxRewardUI>("_txtCurrentItemName"), "COMMON");
    Click(UIManager::Instance().GetUI<LootBoxRewardUI>()->Object().FindBelow("_btnCanvas"));
    RunUntil([] {
        QCoreApplication::processEvents();
        return Shown<LootBoxRewardUI>("_txtCurrentItemName") == "RARE";
    });
    EXPECT_EQ(Shown<LootBoxRewardUI>("_txtNext"), "Open it!");
    // The first call already counted once. The callback for this box must wait until its screen is
    // closed, even when the box has reached its tier.
    EXPECT_EQ(seen, 1);
    UIManager::Instance().CloseLastUI();
    EXPECT_EQ(seen, 2);
}

// The account already has the rewards of these boxes, so only opening the boxes shows them to the player.
TEST_F(RewardScreens, OpenUnseenBoxesAfterARestart) {
    int seen = 0;
    const auto open = [&seen] { return LootBoxClaimableChecker::TryClaimLootBox([&seen] { ++seen; }); };
    UserDataManager::Instance().UserData.ClaimableTasks.Set("race_box_rare", 1);
    EXPECT_TRUE(ResultOf(open()));
    // The entry has to be copied while the box is still on the screen, because closing the box
    // deletes it.
    const std::string onDisk = Preferences().Get("UnseenBoxes kim", "");
    UIManager::Instance().CloseLastUI();
    EXPECT_EQ(seen, 1);
    EXPECT_FALSE(PreferenceStore().Has("UnseenBoxes kim"))
        << "seen boxes should also be removed from the disk";
    EXPECT_FALSE(ResultOf(open())) << "seen boxes shouldn't open again";

    // Putting the entry back creates the state after a restart in which the box was never closed.
    Preferences().Set("UnseenBoxes kim", onDisk);
    std::string& userId = UserDataManager::Instance().UserData.UserId;
    // The user changes while Kim's entry stays stored. Nothing may open for the other user, and
    // showing and closing a box of their own mustn't delete Kim's entry.
    const std::string owner = std::exchange(userId, "somebody else");
    EXPECT_FALSE(ResultOf(open()));
    Winnings othersBox;
    othersBox.Add({"box_rare"}, RewardClaims());
    othersBox.Show({});
    UIManager::Instance().CloseLastUI();
    userId = owner;
    EXPECT_TRUE(ResultOf(open())) << "the boxes should still be there after somebody else has opened one";
    EXPECT_EQ(Shown<LootBoxRewardUI>("_txtCurrentItemName"), "COMMON")
        << "the box should climb from the lowest tier again";
    UIManager::Instance().CloseLastUI();
    // Two calls that opened a box and two that found none make four. The other user's box was
    // shown without this callback.
    EXPECT_EQ(seen, 4);
    EXPECT_FALSE(ResultOf(open()));

    Preferences().Set("UnseenBoxes", onDisk);  // as older versions stored them
    EXPECT_TRUE(ResultOf(open()));
    UIManager::Instance().CloseLastUI();
    EXPECT_FALSE(ResultOf(open()));
}

TEST_F(RewardScreens, MergeEqualRewards) {
    RewardClaims claims;
    // The last two arguments describe what the player gets instead, with the amount for each
    // single piece.
    const auto add = [&claims](const char* content, int amount, const char* instead = "", int each = 0) {
        Frontend::RewardClaimEntry& claim = *claims.Add();
        claim.set_contentid(content);
        claim.set_amount(amount);
        claim.set_replacementcontentid(instead);
        claim.set_replacementamount(each);
    };
    add("302", 2, "90001", 30);  // Kim already owns this skin, and gets gold instead
    add("5", 1);
    add("90001", 50);
    add("302", 1, "90001", 30);
    // This claim also carries a spare, a copy of claims[3], which is one more 302 worth 30. That
    // makes 2 + 1 + 1 = 4 pieces and 4 * 30 = 120 gold.
    add("5", 4);
    *claims.rbegin()->mutable_spare() = claims[3];  // cards left over from unlocking a runner
    add("2", 3);
    // A claim whose replacement isn't known is dropped, so content 2 stays at 3. The unknown
    // content 4711 is dropped as well.
    add("2", 1, "unknown", 30);
    add("4711", 1);
    std::string shown;
    for (const RewardSlotData& reward : ReadRewards(claims))
        shown += Format("{0}x{1}>{2} ", reward.ContentId, reward.Amount, reward.ReplacementAmount);
    // The replacement gold stays with the skin and isn't added to the 50 gold that were claimed
    // directly. The order differs from that of the claims.
    EXPECT_EQ(shown, "90001x50>0 2x3>0 5x5>0 302x4>120 ");
}

TEST_F(RewardScreens, ShowCardsThatUnlockARunnerAsTheRunner) {
    const RewardSlotData cards(DataManager::ContentData[5], 4);
    EXPECT_EQ(cards.TypeText(), "Runner card");
    // The same object changes its text, so TypeText looks at the account on each call. By the time
    // rewards are shown the account already has them, so a runner at level 1 counts as just
    // unlocked.
    UserDataManager::Instance().UserData.Heroes.push_back({.HeroId = 5, .Level = 1});
    EXPECT_EQ(cards.TypeText(), "New runner!");
}

}  // namespace
}  // namespace Orvanta
