/*
 * Plays through the lobby's mission screen against a backend that keeps one account and changes it
 * as rewards are claimed and missions replaced. A test alters that account under the lock, lets
 * the game fetch it with a sync or a call, and then reads the texts on the screen and the account
 * the game knows. Besides the usual way, the tests cover lost replies, a stopped backend, refused
 * changes and the end of a day or week.
 */
#include <mutex>
#include <set>

#include "account/AddTaskClaims.h"
#include "calls/Mission.h"
#include "calls/Reward.h"
#include "lobby/LobbyFixture.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "lobby/tasks/TasksUI.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {
namespace {

// Kim has completed the first mission of the day. The backend grants rewards once for each call id, as the
// real one does.
class TasksScreen : public Lobby {
protected:
    // Fills the account before any handler can send it. The missions have to be added before
    // EndDayIn(), which sets the end of those that exist.
    TasksScreen() {
        account.set_missionrerollcost(70);
        for (const char* mission : {"mission_items_5", "mission_boxes_6", "mission_skill_8", "mission_ouch_2",
                 "mission_distance_2500"})
            account.mutable_dailymissions(missions++)->set_taskid(mission);
        (*account.mutable_claimabletasks())["daily_mission_1"] = 1;
        EndDayIn(3600);

        backend.On(Calls::Sync::Sync, [this](auto&, auto&, auto& response) {
            const std::lock_guard lock(guard);
            ++syncs;
            *response.mutable_userstate() = account;
            return grpc::Status::OK;
        });
        backend.On(Calls::Reward::ClaimRewards, [this](auto& context, auto& request, auto& response) {
            const std::lock_guard lock(guard);
            const auto id = context.client_metadata().find("call-id");
            // Inserting the id tells whether the call is new. A repeated call with the same id
            // finds it present and grants nothing, but its reply still lists the rewards, so the
            // game can show what the first attempt earned.
            const bool isNew = calls.emplace(id->second.data(), id->second.size()).second;
            for (const std::string& task : request.taskids()) {
                if (isNew && account.claimabletasks().at(task) > 0) Grant(task);
                AddTaskClaims(response, task, {"gold_50", "exp_20", "pass_point_10", "weekly_point_10"});
            }
            *response.mutable_userstate() = account;
            // The account has already changed at this point, so the game gets an error for a claim
            // that succeeded. The counter may drop below 0 without effect, as only positive values
            // lose a reply.
            if (responsesToLose-- > 0)
                return grpc::Status(grpc::StatusCode::UNAVAILABLE, "the connection is broken");
            return grpc::Status::OK;
        });
        // Neither the gold nor the number of changes is checked here, so a refusal in a test comes
        // from the game itself. Mission numbers start at 1, the list at 0.
        backend.On(Calls::Mission::RerollMission, [this](auto&, auto& request, auto& response) {
            const std::lock_guard lock(guard);
            account.mutable_userdata()->set_gold(account.userdata().gold() - account.missionrerollcost());
            account.set_currentmissionrerollcount(account.currentmissionrerollcount() + 1);
            account.mutable_dailymissions(request.missionnumber() - 1)->set_taskid("mission_stages_2");
            *response.mutable_userstate() = account;
            return grpc::Status::OK;
        });
    }

    // Marks the task as claimed with -1, so that it doesn't count as claimable again, and adds 50
    // gold and 10 weekly points. The caller holds the lock.
    void Grant(const std::string& task) {
        (*account.mutable_claimabletasks())[task] = -1;
        account.mutable_userdata()->set_gold(account.userdata().gold() + 50);
        account.set_weeklymissionpoint(account.weeklymissionpoint() + 10);
    }
    // Lets the missions, the attendance and the week end together, counted from the game's clock.
    // It takes no lock: once the backend is in use, call it within ChangeBackend().
    void EndDayIn(int seconds) {
        const int64_t end = Time().UtcNow().UnixSeconds() + seconds;
        for (Commons::DailyMission& mission : *account.mutable_dailymissions())
            mission.mutable_expiration()->set_seconds(end);
        account.mutable_welcomeattendanceexpiration()->set_seconds(end);
        account.mutable_weeklymissionexpiration()->set_seconds(end);
    }
    // Runs the change under the lock, so no reply contains half of it. The game learns of it with
    // its next call.
    template <class Work>
    void ChangeBackend(const Work& work) {
        const std::lock_guard lock(guard);
        work();
    }
    void EnterMissions() {
        Enter();
        Click("_btnTasks");
        RunFrames(20);
    }
    template <class Popup>
    static bool IsOpen() {
        return UIManager::Instance().IsOpenedUI<Popup>();
    }
    // The loading screen covers the buttons during a call, so a test waits for its end before it
    // goes on.
    static void WaitForResponse() {
        RunUntil([] { return !IsOpen<CommonLoadingUI>(); });
        RunFrames(2);
    }

    std::mutex guard;  // the backend handles calls on other threads
    Commons::UserState account = KimWithGold(100);
    // The ids of the claims received so far; a repeated attempt adds none.
    std::set<std::string> calls;
    int missions = 0, responsesToLose = 0;
    // Atomic, because tests read it without the lock.
    std::atomic<int> syncs = 0;
};

TEST_F(TasksScreen, MarksRewardsUntilTheyAreClaimed) {
    Enter();
    EXPECT_TRUE(Item("_alarmTasks").Active());
    Click("_btnTasks");
    RunFrames(20);
    EXPECT_EQ(Reads("_txtMissionDesc"), "Run 2,500 metres") << "the completed mission should be first";
    EXPECT_EQ(Reads("_txtDoneCount"), "1/5");
    Click("_btnClaim");
    RunUntil([] { return IsOpen<CommonRewardPopupUI>(); });
    EXPECT_EQ(Reads("_txtItemName"), "Gold") << "only the gold should be shown in the popup";
    Click("_btnCanvas");
    EXPECT_FALSE(IsOpen<CommonRewardPopupUI>());
    // The 100 gold from the start and the 50 of the reward.
    EXPECT_EQ(KnownAccount().Gold, 150);
    EXPECT_FALSE(Item("_btnClaim")) << "nothing else should be claimable";
    UIManager::Instance().CloseUI<TasksUI>();
    RunFrames(2);
    EXPECT_FALSE(Item("_alarmTasks").Active());
}

// The pass shows the same missions.
TEST_F(TasksScreen, ShowsTheSameTimeLeftAsThePass) {
    // Less than a minute is left, which both screens have to round up to one minute and not down
    // to zero.
    EndDayIn(50);
    EnterMissions();
    EXPECT_EQ(Reads("_txtResetTime"), "New missions in 1M");
    UIManager::Instance().CloseUI<TasksUI>();
    Click("_btnOpenPass");
    RunFrames(20);
    Click("_toggleMap Mission");
    RunFrames(20);
    EXPECT_EQ(Reads("_txtRemainingRefreshTime"), "1M");
    EXPECT_EQ(Reads("_txtRemainingTime"), "New week in 1M");
}

TEST_F(TasksScreen, ClaimsARewardOnceDespiteALostResponse) {
    EnterMissions();
    // The first claim is carried out, but its reply is lost, and the button is clicked twice on
    // top of that. One id and 150 gold show that the retry and the second click led to no further
    // grant; otherwise there would be 200.
    ChangeBackend([this] { responsesToLose = 1; });
    const Widget claim = Item("_btnClaim");
    SimulatedFinger::Mouse().Click(claim);
    SimulatedFinger::Mouse().Click(claim);
    RunUntil([] { return IsOpen<CommonRewardPopupUI>(); });
    EXPECT_EQ(calls.size(), 1u);
    EXPECT_EQ(KnownAccount().Gold, 150);
}

TEST_F(TasksScreen, KeepsTheRewardIfTheClaimFails) {
    EnterMissions();
    backend.Stop();
    Click("_btnClaim");
    RunUntil([] { return IsOpen<AnnouncementUI>(); });
    EXPECT_EQ(Reads("_messageTxt"), LocalizationManager::Get(LocalizationKey::ERROR_MSG_CLAIM_REWARD));
    // The close button takes a moment to become active.
    RunFrames(70);
    Click("_closeBtn");
    // After a failure, the button has to remain for another attempt, and the gold mustn't have
    // been added in advance.
    EXPECT_TRUE(Item("_btnClaim"));
    EXPECT_EQ(KnownAccount().Gold, 100);
    Click("_btnClaim");  // the test ends while the game waits for the response
}

TEST_F(TasksScreen, ReplacesMissionsAtTheAccountsPrice) {
    EnterMissions();
    Click("_btnReRoll");
    EXPECT_EQ(Reads("_messageTxt"), "Change this mission for 70 gold?\nChanges left: 3/3");
    Click("_btnConfirm");
    RunUntil([] { return KnownAccount().CurrentMissionRerollCount == 1; });
    WaitForResponse();
    EXPECT_EQ(Reads("_txtMissionDesc"), "Finish 2 stages");
    // The change costs 70 of the 100 gold.
    EXPECT_EQ(KnownAccount().Gold, 30);

    // The remaining 30 gold don't cover another 70, so confirming leads to a message instead of a
    // call.
    Click("_btnReRoll");
    Click("_btnConfirm");
    EXPECT_EQ(
        Reads("_messageTxt"), LocalizationManager::Get(LocalizationKey::SHOPUI_NOT_ENOUGH_GOLD_PRODUCT));
    Click("_btnCancel");
    // Uses up the three changes on the backend. The game knows of this after the sync, and then
    // refuses at the first click, without asking for the price.
    ChangeBackend([this] { account.set_currentmissionrerollcount(3); });
    ResultOf(Client().Sync());
    Click("_btnReRoll");
    EXPECT_TRUE(IsOpen<AnnouncementUI>()) << "a fourth change should be rejected";
    EXPECT_EQ(KnownAccount().Gold, 30);
}

// The device's clock can be ahead of the backend's. Then the first sync after midnight still returns the old
// day.
TEST_F(TasksScreen, LoadsNewMissionsAtMidnight) {
    EnterMissions();
    ChangeBackend([this] {
        account.set_weeklymissionpoint(120);
        // Ends the day in five seconds, with the old missions still in the account, so that the
        // sync after midnight returns a day that is already over.
        EndDayIn(5);
    });
    ResultOf(Client().Sync());
    RunFrames(2);
    EXPECT_EQ(Reads("_txtCompletedCount"), "120/300");
    const int before = syncs;
    // At 60 frames per second these are six seconds, enough to pass the end of the day and cause
    // the first sync. The 30 seconds after it must not bring a second one, although the day still
    // looks finished.
    RunFrames(6 * 60);
    RunUntil([&] { return syncs > before; });
    RunFrames(30 * 60);
    EXPECT_EQ(syncs, before + 1) << "the account should be synced at most once a minute";

    ChangeBackend([this] {
        account.clear_claimabletasks();
        account.set_weeklymissionpoint(0);
        account.mutable_dailymissions(4)->set_taskid("mission_stages_1");
        EndDayIn(86400);
    });
    // Together with the 30 seconds before, this is more than a minute since the first sync, so
    // exactly one more may follow, and it brings the new day.
    RunFrames(31 * 60);
    RunUntil([] { return Reads("_txtMissionDesc") == "Finish a stage"; });
    EXPECT_EQ(Reads("_txtCompletedCount"), "0/300");
    EXPECT_FALSE(Item("_btnClaim"));
    EXPECT_EQ(syncs, before + 2);
}

TEST_F(TasksScreen, ShowsNoNegativePointsIfAWeekEndsBeforeNewPointsAreShown) {
    EnterMissions();
    CurrencyChangeBroadcaster::HoldBackGains();
    // With gains held back, 10 new points are still shown as 0. When the week then starts again at
    // 0, subtracting the 10 points held back would give -10, but the text has to stay at 0.
    for (const int points : {10, 0}) {
        ChangeBackend([&] { account.set_weeklymissionpoint(points); });
        ResultOf(Client().Sync());
        RunFrames(2);
        EXPECT_EQ(Reads("_txtCompletedCount"), "0/300") << points;
    }
}

}  // namespace
}  // namespace Orvanta
