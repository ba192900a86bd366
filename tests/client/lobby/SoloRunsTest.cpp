/*
 * Runs the client against an in-process backend whose replies are scripted per call, and checks
 * unlocking, rankings and runs that one player starts from the lobby. The stage tests load a
 * scripted list into the shared stage cache and query it directly, while the run tests click
 * through the lobby, move the hero onto the goal and read the texts on the screen. Both fixtures
 * install their default replies first, and a test that needs another reply registers its own for
 * the same call, before the game makes that call. Backend handlers run on other threads, so the
 * state they share with a test is atomic or guarded by a mutex. The run tests also compare the
 * exact sequence of reported calls, which reveals missing, repeated and misplaced ones.
 */
#include <atomic>
#include <mutex>
#include <thread>

#include "account/AddTaskClaims.h"
#include "account/PlayerAccount.h"
#include "account/StageEntriesCache.h"
#include "calls/Challenge.h"
#include "calls/Puzzle.h"
#include "calls/Rankings.h"
#include "calls/Reward.h"
#include "core/Log.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "data/shop/ProductData.h"
#include "level/objects/PlatformObject.h"
#include "lobby/LobbyFixture.h"
#include "lobby/endless/EndlessRunUI.h"
#include "lobby/lives/LifePurchaseUI.h"
#include "lobby/modes/LastPlayedModeUILoader.h"
#include "lobby/records/LeaderboardInfo.h"
#include "lobby/stages/StageSelectUI.h"
#include "lobby/world/MapActions.h"
#include "match/GameManager.h"
#include "objects/Scenes.h"
#include "race/PlayAlone.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {
namespace {

using grpc::Status;

// A best time above 0 makes the map count as finished and brings one coin with it. With 0, a
// negative number or NAN, the comparison is false and the map has no entry of the player at all,
// so a test that needs an invalid score has to set it afterwards.
Commons::MapEntry MapOf(const std::string& docId, float bestTime = 0) {
    Commons::MapEntry map;
    map.set_docid(docId);
    map.set_creatorid("Orvanta");
    map.set_mapname("First Jumps");
    map.set_mapmode("TimeAttack");
    map.set_timelimit(60);
    map.set_maxstars(3);
    if (bestTime > 0) map.mutable_myentry()->set_score(bestTime);
    if (bestTime > 0) map.mutable_myentry()->set_supercoin(1);
    return map;
}

// The backend has seven stages of the prologue, of which Kim has finished the first ones, and three stages of
// other themes.
class Stages : public ClientWithTestBackend {
protected:
    // The handler copies the number of finished stages, because it is called after this method has
    // returned. Calling this again signs in and loads once more with the new number, which is how
    // a test plays progress from elsewhere.
    void Load(int finishedStages) {
        backend.On(Calls::Map::GetStages, [finishedStages](auto&, auto&, auto& response) {
            for (int i = 1; i <= 7; ++i) {
                const std::string id = Format("Prologue-{0:D2}", i);
                (*response.mutable_stages())[id] = MapOf(id, i <= finishedStages ? 10 : 0);
            }
            for (const char* id : {"AstraTech-01", "AstraTech-02", "Underwater-01"})
                (*response.mutable_stages())[id] = MapOf(id);
            return Status::OK;
        });
        SignIn();
        ResultOf(stages.GetStagesAsync());
    }
    StageEntriesCache& stages = StageEntriesCache::Instance();
};

// With four stages finished, the fifth is open because its predecessor is done, and the sixth is
// locked because the fifth isn't. The other theme stays closed until the fifth stage is finished,
// which the second half of the test does.
TEST_F(Stages, AreUnlockedOneAfterTheOther) {
    Load(4);
    const struct {
        const char* stage;
        int order;
        bool isOpen;
    } cases[] = {
        {"Prologue-01", 1, true},
        {"Prologue-05", 5, true},
        {"Prologue-06", 6, false},
        {"AstraTech-01", 1, false},
        {"Prologue-99", 0, true},  // an unknown stage is open if its theme is
        {"Underwater-01", 0, false},
        {"", 0, false},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(stages.GetStageOrderOfCategory(c.stage), c.order) << c.stage;
        EXPECT_EQ(stages.IsStageUnlocked(c.stage), c.isOpen) << c.stage;
    }
    EXPECT_EQ(stages.GetNextStageMapEntry("Prologue-01")->docid(), "Prologue-02");
    // The last stage of a theme has no successor, so the result is empty rather than the first
    // stage of another theme.
    EXPECT_FALSE(stages.GetNextStageMapEntry("Prologue-07"));

    EXPECT_EQ(stages.UnlockContentStageDocId(), "Prologue-05");
    // A finished stage that unlocks nothing returns false and leaves no announcement waiting. This
    // is checked before the stage that does unlock a theme, since afterwards an announcement is
    // due anyway.
    EXPECT_FALSE(stages.UpdateStageMapEntry(MapOf("Underwater-01", 10)));
    EXPECT_FALSE(stages.PopUnlockAnnouncement());
    EXPECT_TRUE(stages.UpdateStageMapEntry(MapOf("Prologue-05", 10)));
    EXPECT_FALSE(stages.PopUnlockAnimation()) << "the announcement should come before the animation";
    EXPECT_TRUE(stages.PopUnlockAnnouncement());
    EXPECT_TRUE(stages.PopUnlockAnimation());
    // Both calls are made here: the first must return false, so the || goes on to the second.
    EXPECT_FALSE(stages.PopUnlockAnnouncement() || stages.PopUnlockAnimation())
        << "both should be shown only once";
    EXPECT_TRUE(stages.IsStageUnlocked("AstraTech-01"));
    EXPECT_FALSE(stages.IsStageUnlocked("AstraTech-02"));

    AuthManager::Instance().SignOut();
    EXPECT_FALSE(stages.GetStageMapEntry("Prologue-01")) << "signing out should clear the stages";
}

// The backend may send ids in either case, and each must be found as it was sent. For the order,
// case must not matter: in a plain comparison of characters, "firstrun-01" would come before
// "prologue-01" and be second, but it has to be third, after both stages of the prologue.
TEST_F(Stages, CanHaveIdsInLowerCase) {
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto& response) {
        for (const char* id : {"firstrun-01", "prologue-01", "Prologue-02", "astratech-01"})
            (*response.mutable_stages())[id] = MapOf(id);
        return Status::OK;
    });
    SignIn();
    ResultOf(stages.GetStagesAsync());
    for (const char* id : {"Prologue-02", "prologue-01", "firstrun-01", "astratech-01"})
        EXPECT_TRUE(stages.GetStageMapEntry(id)) << id;
    EXPECT_EQ(stages.GetStageOrderOfCategory("firstrun-01"), 3) << "these stages end the prologue";
}

// With two finished stages, the slots at index 0 and 1 are cleared, index 2 is the next one to
// play, and index 3 is locked. Index 4 is Prologue-05, the stage that unlocks the next theme.
TEST_F(Stages, ShowThePlayersProgress) {
    Load(2);
    const std::vector<StageSlotData> slots = StageSlotData::Of(StageTheme::Prologue);
    ASSERT_EQ(slots.size(), 7);
    EXPECT_TRUE(slots[1].IsCleared && !slots[1].IsNext);
    EXPECT_TRUE(slots[2].IsNext && !slots[2].IsLocked);
    EXPECT_TRUE(slots[3].IsLocked && !slots[3].IsNext);
    EXPECT_TRUE(slots[4].IsUnlockStage);
    const StageCoins coins = StageCoins::Of(stages.GetStageMapEntriesOfTheme(StageTheme::Prologue));
    // Two finished stages give one coin each, and seven stages with up to three coins make 21.
    EXPECT_EQ(Format("{0}/{1}", coins.Collected, coins.All), "2/21");
    // The backend sent no stage of this theme, which must give an empty list and not a failure.
    EXPECT_TRUE(StageSlotData::Of(StageTheme::FrenZ).empty());
}

TEST(EndlessRunProgress, ShowsTheLastMaps) {
    // Writes a run as text, with one character for each record: 's' for a skipped map and another
    // letter for one that wasn't skipped. The result has one character per slot, picked by using
    // the slot's numeric value as an index into " PCSI", so the order of these characters must
    // match that of the enumeration.
    const auto shown = [](std::string_view run) {
        std::vector<ChallengeRecord> records;
        for (const char map : run) records.push_back({.Skipped = map == 's'});
        std::string places;
        for (const EndlessRunMapSlot slot : EndlessRunProgressBar::SlotsFor(records, 5))
            places += " PCSI"[int(slot)];
        return places;
    };
    const struct {
        const char *run, *places;
    } cases[] = {{"", "    P"}, {"c", "   PI"}, {"csc", " PCSI"}, {"cscc", "PCSCI"}, {"cscccc", "SCCCI"}};
    // The newest record becomes I, and earlier ones become S if they were skipped, otherwise C. P
    // stands before the first record as long as there is room. For "cscccc", the last five of six
    // records are s, c, c, c, c, and the newest turns into I, which gives SCCCI without a P.
    for (const auto& c : cases) EXPECT_EQ(shown(c.run), c.places) << c.run;
}

// The valid times are 10, 12 and 15, while NAN and -1 must not push a run back. A run of 12
// seconds comes third, behind 10 and the equal 12 that was there before. A time of 0 is no valid
// result, so it must not be ranked as the fastest and ends up in place 4.
TEST(MapLeaderboard, PutsANewRunBehindEquallyFastOnes) {
    Commons::MapEntry map;
    for (const float time : {10.f, NAN, 12.f, -1.f, 15.f}) map.add_leaderboard()->set_score(time);
    const struct {
        float time;
        int place;
    } cases[] = {{9, 1}, {12, 3}, {20, 4}, {0, 4}};
    for (const auto& c : cases) {
        const auto rows = LeaderboardInfo::RankWithRecords(map, {{.Time = c.time, .IsOwn = true}});
        const auto own = std::ranges::find(rows, true, &LeaderboardInfo::IsOwn);
        EXPECT_EQ(own - rows.begin() + 1, c.place) << c.time;
    }
}

// The first load leaves the sixth stage locked. The second replaces the backend's reply with five
// finished stages, and the cache has to take over the new state although no run was played here.
TEST_F(Stages, AreUnlockedAfterARunOnAnotherDevice) {
    Load(2);
    EXPECT_FALSE(stages.IsStageUnlocked("Prologue-06"));
    Load(5);
    RunUntil([this] { return stages.IsStageUnlocked("Prologue-06"); });
}

// Kim starts solo runs from the lobby. The backend records the calls that report them.
class SoloRuns : public Lobby {
protected:
    SoloRuns() {
        // Sends the first recorded time of each stage as its best. Prologue-02 starts with 0.001
        // seconds, a time that a run in a test can't beat, so that finishing it is always slower
        // than the record.
        backend.On(Calls::Map::GetStages, [this](auto&, auto&, auto& response) {
            const std::lock_guard lock(_mutex);
            for (const char* id : {"Prologue-01", "Prologue-02", "Prologue-03"}) {
                const float before = id == std::string_view("Prologue-02") ? 0.001f : 0;
                (*response.mutable_stages())[id] =
                    MapOf(id, _recordedTimes[id].empty() ? before : _recordedTimes[id].front());
            }
            return Status::OK;
        });
        backend.On(Calls::Map::GetDailyPuzzle, [](auto&, auto&, auto& response) {
            *response.mutable_map() = MapOf("Puzzle-01");
            response.mutable_expiration()->set_seconds(1'800'080'000);
            return Status::OK;
        });
        // Plays the backend's part in a run: it logs the report, advances the endless run, and
        // returns the map with the times recorded so far. The new time is stored before the
        // leaderboard is filled, so the reply to a finished run already contains that run.
        backend.On(Calls::Map::PostSingleModeRecord, [this](auto&, auto& run, auto& response) {
            const std::lock_guard lock(_mutex);
            // A run is reported at its start with a negative score, and with 0 if the player left it.
            const bool isFinished = run.score() > 0, isAbandoned = run.score() == 0;
            const char* event = isFinished ? "done" : isAbandoned ? "left" : "begins";
            _recordedCalls += Format("{0} {1} {2}; ", run.matchtype(), run.docid(), event);
            if (isAbandoned) _hasAbandonedRun = true;
            // An endless map counts only if it is the one the account has reached. If _cleared is
            // 1, finishing Endless-0 changes nothing, which is what happens when another window
            // was faster. The comparison has to come before the increment.
            const bool isAtThisMap = run.docid() == Format("Endless-{0}", _cleared);
            if (isFinished && run.matchtype() == "ChallengeEasy" && isAtThisMap) ++_cleared;
            *response.mutable_map() = MapOf(run.docid(), isFinished ? run.score() : 0);
            if (isFinished) _recordedTimes[run.docid()].push_back(run.score());
            for (const float time : _recordedTimes[run.docid()])
                response.mutable_map()->add_leaderboard()->set_score(time);
            return Status::OK;
        });
        // The first spawn of a run costs no life and isn't logged. Later ones appear as "a life;
        // ", also in runs outside the puzzle.
        backend.On(Calls::Puzzle::PuzzleRespawn, [this](auto&, auto& request, auto& response) {
            const std::lock_guard lock(_mutex);
            if (!request.firstspawn()) _recordedCalls += "a life; ";
            *response.mutable_userstate() = Account();
            return Status::OK;
        });
        // From now on, the account contains records of an endless run, which the game needs to
        // know which map to load.
        backend.On(Calls::Challenge::ResetChallenge, [this](auto&, auto&, auto& response) {
            const std::lock_guard lock(_mutex);
            _hasRun = true;
            *response.mutable_userstate() = Account();
            return Status::OK;
        });
        // By default the player has no rank. The endless screen asks for it, so there must be some
        // reply.
        backend.On(Calls::Rankings::GetRankings,
            [](auto&, auto&, auto&) { return Status(grpc::StatusCode::NOT_FOUND, ""); });
        backend.On(Calls::Sync::Sync, [this](auto&, auto&, auto& response) {
            const std::lock_guard lock(_mutex);
            *response.mutable_userstate() = Account();
            return Status::OK;
        });
    }

    // The account object has to exist before the first sync can arrive in it. Two puzzle lives are
    // the sign that it has arrived, so a test that replaces the sync reply must also send two, or
    // this would wait in vain.
    void Enter() {
        Lobby::Enter();
        _account = std::make_unique<PlayerAccount>();
        RunUntil([] { return KnownAccount().DailyPuzzleLifeCount == 2; });
    }
    // Each button is clicked once it accepts clicks, since a click before that would be ignored.
    static void EnterPuzzle() {
        RunUntil([] { return Item("_dailyPuzzleBtn").Interactable(); });
        Click("_dailyPuzzleBtn");
        RunUntil([] { return Item("_btnEnterPuzzle").Interactable(); });
        Click("_btnEnterPuzzle");
    }
    // Waits until the hero exists and the run has started, lets it go on for 30 frames, and then
    // puts the hero on the goal. The method returns before the goal is registered, so callers wait
    // for a button of the result screen next.
    static void RunToTheGoal() {
        RunUntil([] { return OV::CurrentPhase() == GamePhase::Running && *OVHeroController::Local; });
        RunFrames(30);
        for (const PlatformObject* object : LoadedScenes().GetAll<PlatformObject>())
            if (object->ClassName() == "OVGoalArea")
                (*OVHeroController::Local)->Object().SetPosition(object->Object().Position());
    }
    // Advances the run on the backend without a report from this game, which therefore doesn't
    // know of it until the next reply.
    void ClearMapInAnotherWindow() {
        const std::lock_guard lock(_mutex);
        ++_cleared;
    }
    // A few more frames follow after the item appears, so that the screen can fill in its texts
    // before they are read.
    static void WaitFor(const std::string& item) {
        RunUntil([&] { return bool(Item(item)); });
        RunFrames(5);
    }
    // Expects these calls since the last check. Waits for them, because the backend handles calls on other
    // threads.
    void ExpectCalls(const std::string& calls) {
        // Waiting for the length rather than the text lets a wrong call fail in the comparison
        // below, with both texts shown, instead of waiting for a match that never comes. The lock
        // is released between the attempts, as the handlers need it to add their calls.
        RunUntil([&] {
            const std::lock_guard lock(_mutex);
            return _recordedCalls.size() >= calls.size();
        });
        const std::lock_guard lock(_mutex);
        // Taking the text and emptying it under one lock means that no call is lost between two
        // checks. Surplus calls that have arrived by now fail the comparison too.
        EXPECT_EQ(std::exchange(_recordedCalls, ""), calls);
    }

private:
    // Builds the reply from the current state on every call. The caller must hold _mutex already;
    // locking it here as well would block forever, because a std::mutex can't be locked twice by
    // one thread.
    Commons::UserState Account() const {
        Commons::UserState kim = KimWithGold(100);
        kim.set_dailypuzzlelifecount(2);
        // Each cleared map earns a life: 3 at the start, 4 after one map and 5 after two.
        kim.set_challengeeasylifecount(3 + _cleared);
        kim.mutable_challengeeasydata()->set_clearedmapcount(_cleared);
        if (_hasAbandonedRun) (*kim.mutable_claimabletasks())["free_try_challengeeasy"] = -1;
        // The records include the map that is being played, hence the <=. With one cleared map
        // they are Endless-0 and Endless-1. Before the first reset there are none.
        for (int map = 0; _hasRun && map <= _cleared; ++map)
            *kim.mutable_challengeeasydata()->add_records()->mutable_map() =
                MapOf(Format("Endless-{0}", map));
        return kim;
    }

    std::unique_ptr<PlayerAccount> _account;
    std::mutex _mutex;
    std::string _recordedCalls;
    // The times of finished runs by map id, in the order in which they were reported.
    std::map<std::string, std::vector<float>> _recordedTimes;
    // Both the number of cleared maps and the number in the id of the current one, since the ids
    // start at 0.
    int _cleared = 0;
    bool _hasRun = false, _hasAbandonedRun = false;
};

// Covers the whole way by keyboard and mouse: lobby, stage list, first stage, second stage and
// back. The first stage has no earlier time, so its run is the best, while the second starts with
// a record that is out of reach.
TEST_F(SoloRuns, LeadFromStageToStageAndBackToTheLobby) {
    Enter();
    Click("_btnStoryMode");
    // The click opens either the list of themes or the stages themselves, so one sign of each is
    // accepted.
    RunUntil([] { return Item("_button").Interactable() || Item("_txtCoinCount"); });
    Press("<Keyboard>/enter");  // the button of the prologue has the focus
    EXPECT_TRUE(UIManager::Instance().IsOpenedUI<StageSelectUI>());
    RunFrames(5);
    Press("<Keyboard>/enter");  // then the first stage has the focus
    EXPECT_EQ(Reads("_txtStageDesc"), "First Jumps");
    RunFrames(30);
    Click("_btnPlay");
    RunToTheGoal();
    EXPECT_FALSE(Item("_timerText").Plays("Warning")) << "there should be no warning with a minute left";
    WaitFor("_btnNext");
    EXPECT_TRUE(Item("_layerBest").Active()) << "the first run should be marked as the best";
    ExpectCalls("Stage Prologue-01 begins; Stage Prologue-01 done; ");
    Click("_btnNext");
    RunToTheGoal();
    WaitFor("_btnReturnToLobby");
    EXPECT_FALSE(Item("_layerBest").Active()) << "a slower run shouldn't be marked as the best";
    ExpectCalls("Stage Prologue-02 begins; Stage Prologue-02 done; ");
    Click("_btnReturnToLobby");
    RunUntil([] { return GameSceneManager::CurrentSceneType() == SceneType::LOBBY; });
    RunFrames(5);
    EXPECT_TRUE(UIManager::Instance().IsOpenedUI<StageSelectUI>())
        << "the stages should open, because one is left";
    Press("<Keyboard>/escape");
    // The two finished stages have one coin each, out of three stages with three coins.
    EXPECT_EQ(Reads("_txtCoinCount"), "2/9") << "the coins of the prologue should be counted";
}

TEST_F(SoloRuns, UnlockNewThemes) {
    // The stages of the fixture contain no other theme, so this test needs its own: four finished
    // stages, the fifth open, and one stage to unlock.
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto& response) {
        for (int i = 1; i <= 5; ++i) {
            const std::string id = Format("Prologue-{0:D2}", i);
            (*response.mutable_stages())[id] = MapOf(id, i < 5 ? 10 : 0);
        }
        (*response.mutable_stages())["AstraTech-01"] = MapOf("AstraTech-01");
        return Status::OK;
    });
    Enter();
    // The stages must be in the cache before the next line changes one of them. That change
    // finishes the fifth stage without a run and leaves the unlocking to be shown by the screen
    // opened below.
    ResultOf(StageEntriesCache::Instance().GetStagesAsync());
    StageEntriesCache::Instance().UpdateStageMapEntry(MapOf("Prologue-05", 10));
    LastPlayedModeUILoader::Instance().SetLastPlayedMatch(MatchType::Stage, "Prologue-05");
    LastPlayedModeUILoader::Instance().OpenLatestModeUI();
    WaitFor("_btnStages");
    Click("_btnStages");
    EXPECT_TRUE(Item("_themeBtns").Plays("Unlock"));
}

TEST_F(SoloRuns, OnEndlessMapsGainALifeEach) {
    Enter();
    Click("_btnEndlessRun");
    Click("_btnContinue");
    // The account starts with three lives, so the first cleared map leads to 4 and the second to
    // 5, with "+1" shown each time.
    for (const char* lives : {"4", "5"}) {
        RunToTheGoal();
        WaitFor("_btnNext");
        RunUntil([&] { return Reads("_txtRemainLives") == lives; });
        EXPECT_EQ(Reads("_txtLivesWon"), "+1");
        Click("_btnNext");
    }
    // The third map has to be running before the check, because its start is among the expected
    // calls.
    RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; });
    ExpectCalls(
        "ChallengeEasy Endless-0 begins; ChallengeEasy Endless-0 done; ChallengeEasy Endless-1 begins; "
        "ChallengeEasy Endless-1 done; ChallengeEasy Endless-2 begins; ");
    GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
    RunUntil([] { return UIManager::Instance().IsOpenedUI<EndlessRunUI>(); });
    // Still 3 + 2 lives: leaving the third map neither wins nor costs one.
    EXPECT_EQ(Reads("_txtRemainingLives"), "5");
}

// The account has an unfinished run but no life count for endless runs. Asking for a new game must
// lead to the purchase of lives, and the old run must survive.
TEST_F(SoloRuns, AreNotResetWithoutALifeForANewOne) {
    std::atomic<int> resets = 0;
    backend.On(Calls::Challenge::ResetChallenge, [&](auto&, auto&, auto&) {
        ++resets;
        return Status::OK;
    });
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        // Needed by Enter(), which waits for two puzzle lives.
        response.mutable_userstate()->set_dailypuzzlelifecount(2);
        *response.mutable_userstate()->mutable_challengeeasydata()->add_records()->mutable_map() =
            MapOf("Endless-9");
        response.mutable_userstate()->mutable_welcomeattendanceexpiration()->set_seconds(1'800'007'200);
        return Status::OK;
    });
    Enter();
    Click("_btnEndlessRun");
    EXPECT_TRUE(Reads("_nextLife").starts_with("More lives in ")) << Reads("_nextLife");
    Click("_btnNewGame");
    RunUntil([] { return UIManager::Instance().IsOpenedUI<LifePurchaseUI>(); });
    EXPECT_FALSE(Item("_btnConfirm")) << "without a life, the game shouldn't offer to reset the run";
    EXPECT_EQ(resets, 0);
}

TEST_F(SoloRuns, LetTheirScreenCloseBeforeTheRankArrives) {
    std::atomic<bool> isAsked = false, mayRespond = false;
    // Holds the reply back until the test allows it. Checking for cancellation also ends the loop
    // if the client gives up the call, so the backend's thread isn't stuck when the test stops
    // early.
    backend.On(Calls::Rankings::GetRankings, [&](auto& context, auto&, auto&) {
        isAsked = true;
        while (!mayRespond && !context.IsCancelled())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return Status(grpc::StatusCode::NOT_FOUND, "no rank");
    });
    Enter();
    std::string log;
    // Capturing starts after the lobby has been entered, so messages from loading can't affect the
    // result.
    const LogRedirection capture([&log](LogLevel, std::string_view text) { log += text; });
    Click("_btnEndlessRun");
    // The screen may be closed only once the call is under way, otherwise there would be no late
    // reply to test.
    RunUntil([&] { return isAsked.load(); });
    Click("_btnClose");
    mayRespond = true;
    // The reply crosses threads in real time, so frames alone could pass before it arrives. The
    // pauses add up to at least 120 milliseconds.
    for (int i = 0; i < 60; ++i) {
        RunFrames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    // The text of the status serves as a marker: finding it in the log would mean that the closed
    // screen's call was still reported as an error.
    EXPECT_EQ(log.find("no rank"), log.npos) << log;
}

TEST_F(SoloRuns, DontShowALifeThatAnotherWindowHasWon) {
    Enter();
    Click("_btnEndlessRun");
    Click("_btnContinue");
    RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; });
    // The other window clears Endless-0 during this run, so the account has four lives before the
    // goal is reached. The report of this run then adds nothing: the total reads 4, but no won
    // life may be shown.
    ClearMapInAnotherWindow();
    RunToTheGoal();
    WaitFor("_btnNext");
    RunUntil([] { return Reads("_txtRemainLives") == "4"; });
    EXPECT_FALSE(Item("_layerLivesWon"));
    Click("_btnNext");
    RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; });
    ExpectCalls(
        "ChallengeEasy Endless-0 begins; ChallengeEasy Endless-0 done; ChallengeEasy Endless-1 begins; ");
}

// Invalid data from the backend may only prevent this run, not the use of the game.
TEST_F(SoloRuns, OnInvalidMapsReturnToTheLobby) {
    // Each value is broken in its own way: a name of 100,000 characters, a number of coins beyond
    // the range of a signed 32-bit integer, a negative time limit, and a score that is no number.
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto& response) {
        Commons::MapEntry& stage = (*response.mutable_stages())["Prologue-01"];
        stage = MapOf("Prologue-01", NAN);
        stage.set_mapname(std::string(100'000, 'W'));
        stage.set_maxstars(4'000'000'000);
        stage.set_timelimit(-5);
        // Set by hand, because MapOf() leaves out a score of NAN.
        stage.mutable_myentry()->set_score(NAN);
        stage.mutable_myentry()->set_supercoin(-7);
        return Status::OK;
    });
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(-100);
        response.mutable_userstate()->set_dailypuzzlelifecount(2);
        response.mutable_userstate()->set_challengeeasylifecount(3);
        response.mutable_userstate()->set_challengenormallifecount(-3);
        // A record without a map: the run exists, but there is no id with which it could be
        // continued.
        response.mutable_userstate()->mutable_challengeeasydata()->add_records();
        return Status::OK;
    });
    Enter();
    // Returns the text of the message and closes it. The text has to be read first, since the
    // click removes it.
    const auto readAndClose = [] {
        WaitFor("_messageTxt");
        const std::string message = Reads("_messageTxt");
        RunFrames(70);  // the close button is disabled at first
        Click("_closeBtn");
        return message;
    };
    Click("_btnEndlessRun");
    Click("_btnContinue");
    EXPECT_EQ(readAndClose(), LocalizationManager::Get("endless_failed_to_continue"));
    Click("_btnClose");
    Click("_btnStoryMode");
    RunUntil([] { return Item("_button").Interactable() || Item("_txtCoinCount"); });
    // The -7 collected coins count as 0, and the excessive maximum as 5.
    EXPECT_EQ(Reads("_txtCoinCount"), "0/5");
    Press("<Keyboard>/enter");
    RunFrames(5);
    Press("<Keyboard>/enter");
    EXPECT_EQ(Reads("_txtMapBestTime"), "---.---");
    RunFrames(30);
    Click("_btnPlay");
    // Two messages appear one after the other, so the first must be closed before the second can
    // be read.
    readAndClose();  // the message of the scene that couldn't be loaded
    EXPECT_EQ(readAndClose(), LocalizationManager::Get("stage_not_entered"));
    RunUntil([] { return GameSceneManager::CurrentSceneType() == SceneType::LOBBY; });
}

// Buttons must ignore repeated clicks.
TEST_F(SoloRuns, StartOnceDespiteRepeatedClicks) {
    Enter();
    Click("_btnEndlessRun");
    RunFrames(30);
    // Clicks four times: three times within one frame, and once more after the next frame, when
    // the first click may have taken effect. The widget is looked up once beforehand, because the
    // button may be gone by the later clicks.
    const auto press = [](const char* button) {
        const Widget pressed = Item(button);
        for (int i = 0; i < 4; ++i) {
            SimulatedFinger::Mouse().Click(pressed);
            if (i == 2) RunFrames(1);
        }
    };
    press("_btnContinue");
    RunToTheGoal();
    WaitFor("_btnNext");
    ExpectCalls("ChallengeEasy Endless-0 begins; ChallengeEasy Endless-0 done; ");
    press("_btnNext");
    RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; });
    // A second start would be reported a little later than the first. Without these frames, the
    // check could pass before it arrives.
    RunFrames(30);
    ExpectCalls("ChallengeEasy Endless-1 begins; ");
}

TEST_F(SoloRuns, CostALifeForAnotherTryAtThePuzzle) {
    Enter();
    EnterPuzzle();
    RunUntil([] { return OV::CurrentPhase() == GamePhase::Running && *OVHeroController::Local; });
    RunFrames(30);
    // Cancelling must let the run go on for free, while confirming starts over for one life. The
    // calls below therefore contain a single "a life; ".
    for (const char* button : {"_btnCancel", "_btnConfirm"}) {
        Press("<Gamepad>/start");
        Click(button);  // in the dialog that asks whether to start over
    }
    RunFrames(200);
    RunToTheGoal();
    WaitFor("_btnRetry");
    // Starting over within a run isn't reported as a new start, unlike the retry from the result
    // screen below, where "begins" follows the life.
    ExpectCalls("DailyPuzzle Puzzle-01 begins; a life; DailyPuzzle Puzzle-01 done; ");
    Click("_btnRetry");
    RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; });
    ExpectCalls("a life; DailyPuzzle Puzzle-01 begins; ");
}

TEST_F(SoloRuns, CantBeRestartedWithoutALife) {
    Enter();
    // Replaced after Enter(), which still needs the two lives from the sync. The reply to the
    // first spawn then brings an account with no life count set, so the restart during the run has
    // to be refused.
    backend.On(Calls::Puzzle::PuzzleRespawn, [](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        return Status::OK;
    });
    EnterPuzzle();
    RunUntil([] { return OV::CurrentPhase() == GamePhase::Running && *OVHeroController::Local; });
    RunFrames(30);
    Press("<Gamepad>/start");
    WaitFor("_messageTxt");
    EXPECT_EQ(Reads("_messageTxt"), "No lives left!");
}

// Follows an account through three states: two lives and no gems, then no lives but a claimable
// reward, then five gems after the claim. A life costs exactly these five gems, so the reward pays
// for another try.
TEST_F(SoloRuns, SellAnotherTryForTheRewardOfThePuzzle) {
    enum { Unsolved, Solved, Paid };
    std::atomic<int> puzzle = Unsolved;
    const auto account = [&puzzle] {
        Commons::UserState kim = KimWithGold(0);
        kim.set_dailypuzzlelifecount(puzzle == Unsolved ? 2 : 0);
        kim.mutable_userdata()->set_gem(puzzle == Paid ? 5 : 0);
        if (puzzle == Solved) (*kim.mutable_claimabletasks())["daily_puzzle"] = 1;
        return kim;
    };
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& response) {
        *response.mutable_userstate() = account();
        return Status::OK;
    });
    backend.On(Calls::Reward::ClaimRewards, [&](auto&, auto& request, auto& response) {
        // The state changes before the account is built, so the reply already has the gems and no
        // longer offers the reward.
        puzzle = Paid;
        *response.mutable_userstate() = account();
        AddTaskClaims(response, request.taskids(0), {"gem_5"});
        return Status::OK;
    });
    Enter();
    Offer({.ProductId = DataManager::GameConfig->DailyPuzzleLifeProductId,
        .NameKey = "content_life_name",
        .CurrencyType = CurrencyType::Gem,
        .Price = 5,
        .RewardIds = {"daily_puzzle_life"},
        .BuyLimitCount = -1});
    EnterPuzzle();
    RunToTheGoal();
    WaitFor("_btnRetry");
    // Set after the run, as the two lives were needed to enter it.
    puzzle = Solved;
    Click("_btnPurchaseLife");
    WaitFor("_btnCanvas");
    EXPECT_EQ(Reads("_txtItemName"), "Gems");
    Click("_btnCanvas");
    Click("_purchaseButton");
    EXPECT_TRUE(Item("_btnConfirm")) << "the purchase should be confirmed";
    // The purchase is cancelled, so the player still has no life for the attempts below.
    Click("_btnCancel");
    // Closing the shop must bring back a usable result screen, and not just the first time, so
    // this is done twice.
    for (int time = 0; time < 2; ++time) {
        Press("<Keyboard>/escape");
        RunFrames(30);
        ASSERT_TRUE(Item("_btnRetry").Interactable());
        Click("_btnRetry");
        WaitFor("_purchaseButton");  // another try needs a life, which the player can buy here
    }
}

TEST_F(SoloRuns, AskBeforeContinuingAnAbandonedRun) {
    Enter();
    Click("_btnEndlessRun");
    Click("_btnContinue");
    RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; });
    GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
    RunUntil([] { return UIManager::Instance().IsOpenedUI<EndlessRunUI>(); });
    ExpectCalls("ChallengeEasy Endless-0 begins; ChallengeEasy Endless-0 left; ");
    // Cancelling leaves the run as it was, and the question has to come again at the next click.
    // Confirming then starts the same map, because it was never cleared. The single "begins" at
    // the end shows that the cancelled attempt started nothing.
    for (const char* button : {"_btnCancel", "_btnConfirm"}) {
        RunFrames(60);
        Click("_btnContinue");
        RunUntil([&] { return bool(Item(button)); });
        EXPECT_EQ(Reads("_messageTxt"), LocalizationManager::Get("restart_for_life"));
        RunFrames(30);
        Click(button);
    }
    RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; });
    ExpectCalls("ChallengeEasy Endless-0 begins; ");
}

TEST_F(SoloRuns, LeadFromOneTimeAttackToTheNext) {
    // Each request gets a new map, counted from World-1. A retry must not ask for one, or the
    // second run would be on World-2.
    backend.On(Calls::Map::GetRandomMap, [maps = 0](auto&, auto&, auto& response) mutable {
        *response.mutable_map() = MapOf(Format("World-{0}", ++maps));
        return Status::OK;
    });
    Enter();
    MapActions::PlayRandomMap();
    RunToTheGoal();
    WaitFor("_btnRetry");
    Click("_btnRetry");
    RunToTheGoal();
    WaitFor("_btnNextRandom");
    // The reply to the start of the second run lists one time, while the reply to its end lists
    // two.
    EXPECT_EQ(MapOfLatestRun().leaderboard_size(), 1) << "the leaderboard should contain the first run";
    Click("_btnNextRandom");
    RunToTheGoal();
    WaitFor("_btnNextRandom");
    ExpectCalls(
        "TimeAttack World-1 begins; TimeAttack World-1 done; "
        "a life; TimeAttack World-1 begins; TimeAttack World-1 done; "
        "TimeAttack World-2 begins; TimeAttack World-2 done; ");
}

}  // namespace
}  // namespace Orvanta
