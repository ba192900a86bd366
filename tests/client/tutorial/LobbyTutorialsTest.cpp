/*
 * Plays the tutorials of the lobby against a test backend, from the highlighted item to the screen
 * that each leads to. The fixture keeps the account in one state object, which the backend's
 * handlers send to the game and change when a task is claimed. A test therefore sets up that state
 * first and then enters the lobby, where a tutorial may start. Other tests check the files,
 * commands and conditions that tutorials consist of, and what happens when a notice, an
 * invitation, a refused claim or the player interrupts one.
 */
#include <QtQuick/QQuickWindow>
#include <algorithm>

#include "account/AddTaskClaims.h"
#include "assets/Assets.h"
#include "calls/Deck.h"
#include "calls/Group.h"
#include "calls/Hero.h"
#include "calls/Map.h"
#include "calls/Reward.h"
#include "core/Files.h"
#include "core/Log.h"
#include "lobby/LobbyFixture.h"
#include "objects/templates/Template.h"
#include "online/GroupRunnerManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "screens/Pointer.h"
#include "storage/DataFolder.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/TutorialInvoker.h"
#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/ui/HighlightMaskUI.h"
#include "tutorial/ui/OutGameDialogUI.h"
#include "view/CameraRig.h"

namespace Orvanta {
namespace {

using enum TutorialStep;

// A tutorial of the lobby, and the item that is visible after this number of presses.
struct Lesson {
    TutorialStep Step;
    // The exact number, not a limit: a tutorial that takes fewer or more presses fails its test.
    size_t Presses;
    std::string_view LeadsTo;
    std::string_view Task = {};  // a task whose reward the tutorial claims
};
// GoogleTest finds this function by its name and uses it to show the parameter of a test, here as
// the name of the step.
void PrintTo(const Lesson& lesson, std::ostream* text) {
    *text << EnumName(lesson.Step);
}
// A new step needs an entry here, or HaveFilesWithoutMistakes fails. Add it at the end, because
// powerUpsLesson refers to an entry by its position.
const Lesson lessons[] = {
    {Attendance, 2, "_btnCanvas", "welcome_1"},
    {Matchmaking, 1, "_closeBtn"},  // the search for a race fails, and a message says so
    {IncreaseAccountLevel, 2, "_btnCanvas", "account_level_4"},
    {PowerUps, 2, "_btnInfo"},
    {RunnerUpgrade, 3, "_levelText"},
    {PowerUpUpgrade, 3, "_itemDescText"},
    {IncreaseMasteryLevel, 3, "_btnCanvas", "mastery_zivor_1"},
    {CreateMap, 3, "_inputNewLevelName"},
};
const Lesson& powerUpsLesson = lessons[3];

// Kim has finished the tutorial of the first race, and has played for a while.
class Tutorials : public Lobby {
protected:
    Tutorials() {
        Commons::UserData& owner = *state.mutable_userdata();
        owner.set_accountlevel(5);
        owner.set_accountexp(500);
        owner.set_supercoin(100'000);
        for (const int item : {20001, 20002, 20004, 20013, 20014, 20022, 20010}) {
            Commons::DeckItemEntry& own = *state.add_owneddeckitems();
            own.set_deckitemid(item);
            own.set_level(1);
            if (item != 20010) state.add_equippeddeckitemids(item);
        }
        // Index 6 is the last of the seven items added above, 20010, which is also the only one
        // that isn't equipped.
        state.mutable_owneddeckitems(6)->set_count(2);
        // Copies the state at the time of the call, not of the registration. A test can therefore
        // change the state at any time, and the game gets the change with its next sync.
        const auto returnState = [this](auto&, auto&, auto& response) {
            *response.mutable_userstate() = state;
            return grpc::Status::OK;
        };
        backend.On(Calls::Sync::Sync, returnState);
        backend.On(Calls::Map::ListMyMaps, [](auto&, auto&, auto&) { return grpc::Status::OK; });
        backend.On(Calls::Map::GetDailyPuzzle, [](auto&, auto&, auto& response) {
            response.mutable_map()->set_docid("Orvanta-Puzzle");
            response.mutable_expiration()->set_seconds(2'000'000'000);
            return grpc::Status::OK;
        });
        // Upgrades are accepted but change nothing: the answer holds the same levels and the same
        // gold as before.
        backend.On(Calls::Deck::UpgradeDeckItem, returnState);
        backend.On(Calls::Hero::UpgradeHero, returnState);
        backend.On(Calls::Reward::ClaimRewards, [this](auto&, auto& request, auto& response) {
            // Counted before the refusal below, so that a test can also see how often the game
            // repeats a claim that fails.
            ++claims;
            if (rejectsClaims) return grpc::Status(grpc::StatusCode::FAILED_PRECONDITION, "not today");
            for (const std::string& task : request.taskids()) {
                (*state.mutable_claimabletasks())[task] = -1;
                std::vector<std::string> rewards;
                // Tasks that start with "tu_" are claimed without a reward. Of the others,
                // "account_level_4" gives an item, and "welcome_1", for example, gives gold.
                if (!task.starts_with("tu_"))
                    rewards = {task == "account_level_4" ? "item_homing_missile_3" : "gold_200"};
                AddTaskClaims(response, task, rewards);
            }
            *response.mutable_userstate() = state;
            return grpc::Status::OK;
        });
        backend.On(Calls::Group::RespondInvite, [](auto&, auto&, auto&) { return grpc::Status::OK; });
        UseBackend(backend.Address(), backend.Certificate());
    }

    // The state of a tutorial's task: 1 means that it can be claimed, and -1 that it has been. The
    // reference leads into the map itself, so tests can assign to it. Asking for a task that isn't
    // there adds it with 0.
    int32_t& TaskOf(TutorialStep step) { return (*state.mutable_claimabletasks())[GetTutorialTaskId(step)]; }

    // Enters the lobby with an account that has seen all tutorials but this one.
    void EnterWithOnly(const Lesson& lesson) {
        // Also removes what an earlier round has claimed, so a test can call this repeatedly, for
        // example once for each input device.
        state.mutable_claimabletasks()->clear();
        for (const Lesson& each : lessons) TaskOf(each.Step) = each.Step == lesson.Step ? 1 : -1;
        if (!lesson.Task.empty()) (*state.mutable_claimabletasks())[std::string(lesson.Task)] = 1;
        EnterLobby();
    }
    void EnterLobby() {
        GameSceneManager::SetGameScene(SceneType::LOBBY);
        // The game may be in the lobby already. Without these frames, the wait below could end at
        // once, with the old scene still there.
        RunFrames(2);
        RunUntil([] { return GameSceneManager::CurrentSceneType() == SceneType::LOBBY; });
        RunSeconds(1);
        // Closes the attendance rewards.
        if (!UIManager::Instance().IsUIListEmpty()) Press("<Keyboard>/escape");
    }
    // Runs the game for this time. Uses long frames, except while the game waits for the backend, which
    // responds in real time.
    static void RunSeconds(double seconds) {
        // A tutorial that plays without a highlight is still waiting for its claim. Such frames
        // last 1/60 s and sleep for 16 ms, so that game time keeps to real time. Others advance
        // the game by 0.05 s but sleep for only 1 ms, so half a second takes about ten frames. At
        // least one frame runs, however short the time is.
        for (double passed = 0; passed < seconds;) {
            const UIManager& screens = UIManager::Instance();
            const bool isBeginning =
                TutorialInvoker::IsPlayingTutorial() && !screens.IsOpenedUI<HighlightMaskUI>();
            const bool isAsking = isBeginning || screens.IsOpenedUI<CommonLoadingUI>();
            const double frame = isAsking ? 1. / 60 : 0.05;
            std::this_thread::sleep_for(std::chrono::milliseconds(isAsking ? 16 : 1));
            Window().RunFrame(frame);
            passed += frame;
        }
    }
    // Whether a tutorial highlights something within this number of seconds.
    static bool WaitForHighlight(double seconds = 5) {
        const double end = Time().UnscaledNow() + seconds;
        while (Time().UnscaledNow() < end) {
            // Shorter than any frame, so exactly one frame runs between two looks at the screen. A
            // highlight that is already open is therefore found after a single frame.
            RunSeconds(0.01);
            if (UIManager::Instance().IsOpenedUI<HighlightMaskUI>()) return true;
        }
        return false;
    }

    // The device is either "finger", which touches the middle of the highlight, or the name of a
    // control such as "<Keyboard>/enter", which is pressed wherever the highlight is.
    static void PressHighlighted(const std::string& device) {
        RunSeconds(0.5);  // a tutorial ignores presses that come too soon
        if (device == "finger") {
            SimulatedFinger().Click(Item("_effectTransform").Middle());
            RunSeconds(0.1);
        } else {
            Press(Control::Find(device));
        }
    }
    // Gives the game half a second to close things before it looks. Both tutorial screens must
    // have been created by then, because they are accessed even if they are closed.
    static void ExpectNothingIsLeft(const std::string& when) {
        RunSeconds(0.5);
        const UIManager& screens = UIManager::Instance();
        EXPECT_FALSE(TutorialInvoker::IsPlayingTutorial()) << when;
        EXPECT_FALSE(screens.IsEscapeLocked) << when;
        EXPECT_FALSE(screens.GetUI<HighlightMaskUI>()->Object().Active()) << when;
        EXPECT_FALSE(screens.GetUI<OutGameDialogUI>()->Object().Active()) << when;
        EXPECT_FALSE(screens.IsOpenedUI<CommonLoadingUI>()) << when;
    }
    // Leaves all screens and expects that a touch reaches the Play button.
    static void ExpectPlayCanBePressed(const std::string& when) {
        // Stops as soon as no screen is open, so the lobby itself gets no back key. The limit of
        // six ends the loop if a screen refuses to close.
        for (int i = 0; i < 6 && !UIManager::Instance().IsUIListEmpty(); ++i) {
            Press("<Keyboard>/escape");
            RunSeconds(0.3);
        }
        const Widget play = Item("_btnPlay");
        ASSERT_TRUE(play) << when;
        // The first item is the one in front. It may be a part of the button, such as its label,
        // so being inside the button is enough.
        const auto touched = ItemsAt(play.Middle());
        EXPECT_TRUE(!touched.empty() && touched.front()->IsInside(play.Object())) << when;
    }

    Commons::UserState state = KimWithGold(100'000);
    std::atomic<bool> rejectsClaims = false;
    std::atomic<int> claims = 0;
};

TEST_F(Tutorials, HaveFilesWithoutMistakes) {
    for (const std::string& key : Assets().Keys<Template>("tutorials"))
        EXPECT_NO_THROW(Assets().Load<Template>(key));
    // Steps before Attendance need no lesson. The number of names serves as the upper bound, which
    // relies on step values that start at 0 and have no gaps.
    for (size_t step = size_t(Attendance); step < EnumNames<TutorialStep>().size(); ++step)
        EXPECT_TRUE(std::ranges::count(lessons, TutorialStep(step), &Lesson::Step))
            << "there should be a lesson for " << EnumName(TutorialStep(step));
}

// A mistake in a tutorial's file is reported with its place.
TEST_F(Tutorials, ReportMistakesWithTheirPlace) {
    // Each command is the beginning of a component, right after "type":, and can bring further
    // properties along. The message is the part that the error has to contain.
    const struct {
        const char *command, *message;
    } cases[] = {
        {R"("AwaitDelayComand")", "there is no component 'AwaitDelayComand'"},
        {R"("AwaitDelayCommand", "delay": 1)", "'delay'"},
        {R"("AwaitDelayCommand", "delayDuration": "long")", "AwaitDelayCommand.delayDuration"},
        {R"("InGameDialogCommand", "dialogData": { "dialogKeys": ["tutorial_rase"] })",
            "LocalizationData has no row 'tutorial_rase'"},
        {R"("SetItemCommand", "itemId": 3)", "Items has no row '3'"},
        {R"("SpawnBotCommand", "botGenerateData": [{ "heroID": 99 }])", "Heroes has no row '99'"},
        {R"("HighlightControlCommand", "controlData": { "control": "Jmp" })", "'Jmp'"},
        {R"("HighlightUIWithTargetCommand", "highlightData": { "target": "Nowhere" })", "'Nowhere'"},
    };
    for (const auto& c : cases) {
        // The line break after the name puts each command on the second line of the file, which is
        // why the errors have to start with "lesson:2".
        const std::string text =
            "{ \"name\": \"Lesson\",\n\"components\": [{ \"type\": " + std::string(c.command) + "}] }";
        try {
            Template::FromFile({"", "lesson", text});
            ADD_FAILURE() << c.command;
        } catch (const std::runtime_error& error) {
            EXPECT_TRUE(std::string_view(error.what()).starts_with("lesson:2")) << error.what();
            EXPECT_NE(std::string_view(error.what()).find(c.message), std::string_view::npos) << error.what();
        }
    }
}

TEST_F(Tutorials, CanShowADialogWithoutACursor) {
    EnterLobby();
    TutorialCommand& command = *Template::FromFile({"", "lesson", R"({ "name": "Lesson", "components": [
        { "type": "OutGameDialogCommand", "remainUIAfterFinished": true,
          "dialogData": { "targetLayer": "Bottom", "uiPath": "LobbyUI/_btnPlay", "direction": "None",
                          "relativePosition": [-400, 300], "dialogKeys": ["tutorial_matchmaking"] } }] })"})
                                    .Create()
                                    .Get<TutorialCommand>();
    command.Execute();
    RunSeconds(0.1);
    // The offset in "relativePosition" goes from the middle of the target to the middle of the
    // dialog box, so the box should be 400 to the left of the Play button. Direction "None" is
    // what leaves out the cursor.
    const Vector2 away = Item("_dialogBox").Middle() - Item("_btnPlay").Middle();
    EXPECT_NEAR(away.x, -400, 2);
    EXPECT_NEAR(away.y, 300, 2);
    EXPECT_FALSE(Item("_cursor"));
    command.Init();
}

// Creates an object with a single component and returns that component as a T. T can be a base
// class, so one call serves all commands or all conditions, whatever type the text names.
template <class T>
T& Make(const std::string& component) {
    const std::string text = R"({ "name": "Lesson", "components": [{ "type": )" + component + "}] }";
    return *Template::FromFile({"", "lesson", text}).Create().Get<T>();
}

// Runs each command, also those that no tutorial uses yet.
TEST_F(Tutorials, RunTheirCommandsInTheLobby) {
    (*state.mutable_claimabletasks())["welcome_1"] = -1;
    EnterLobby();
    // Only the topmost screen counts, so a screen that is covered by another isn't open in this
    // sense.
    const auto isOpen = [](const char* screen) {
        const IBaseUI* top = UIManager::Instance().Top();
        return top && top->ClassName() == screen;
    };
    // The order matters, because the commands share one lobby. The first opens the deck in which
    // the second expands a slot, the third closes that slot again, and the fourth hides the whole
    // list. The lock of the back key is set by one command and removed by the next.
    const struct {
        const char* command;
        std::function<bool()> isDone;
    } cases[] = {
        {R"("OpenUICommand", "targetUIClass": "DeckUI")", [&] { return isOpen("DeckUI"); }},
        {R"("DeckListUIEventCommand", "eventType": "ExpandFocused", "targetSlotPath": "_deckList/_scroll/DeckSlotUI")",
            [] { return bool(Item("_btnEquip")); }},
        {R"("ResetPowerUpsScrollCommand")", [] { return !Item("_btnEquip"); }},
        {R"("UIStateCommand", "uiStateData": [{ "targetLayer": "Center", "targetUIPath": "DeckUI/_deckList" }])",
            [] { return !Item("_deckList"); }},
        {R"("EscapeLockStateCommand")", [] { return UIManager::Instance().IsEscapeLocked; }},
        {R"("EscapeLockStateCommand", "escapeLock": false)",
            [] { return !UIManager::Instance().IsEscapeLocked; }},
        {R"("OpenTasksUICommand", "targetPage": "Mission")",
            [&] { return isOpen("TasksUI") && Item("_mission"); }},
        {R"("ShowRewardPopupCommand", "rewardIdsToShow": ["box_common"])",
            [&] { return isOpen("CommonRewardPopupUI"); }},
        {R"("AwaitClaimCommand", "claimedId": "welcome_1")", [] { return true; }},
        {R"("AwaitClaimCommand", "claimedId": "welcome_2", "timeoutSec": 0.1)", [] { return true; }},
    };
    for (const auto& c : cases) {
        auto& command = Make<TutorialCommand>(c.command);
        command.Execute();
        // Longer than the 0.1 s after which the last command gives up. Nobody claims "welcome_2",
        // so that command can complete only by its timeout, while "welcome_1" is already claimed.
        RunSeconds(0.3);
        EXPECT_TRUE(command.IsCompleted()) << c.command;
        EXPECT_TRUE(c.isDone()) << c.command;
    }
}

TEST_F(Tutorials, StartWhenTheirConditionsAreMet) {
    (*state.mutable_claimabletasks())["welcome_1"] = 1;
    EnterLobby();
    // The conditions come in pairs, one that is met and one that isn't, so a condition that always
    // gave the same answer would fail.
    const struct {
        const char* condition;
        bool isComplete;
    } cases[] = {
        {R"("SceneInitCondition", "targetScene": "LOBBY")", true},
        {R"("SceneInitCondition", "targetScene": "TITLE")", false},
        {R"("TaskClaimableCondition", "targetTaskId": "welcome_1")", true},
        {R"("TaskClaimableCondition", "targetTaskId": "welcome_2")", false},
        {R"("UIDepthCondition", "targetUIClass": "DeckUI")", true},
        {R"("UIDepthCondition", "targetUIClass": "LobbyUI")", false},
    };
    for (const auto& c : cases) {
        auto& condition = Make<TutorialCondition>(c.condition);
        const auto observer = condition.CreateObserver();
        observer->AddListener(condition);
        // Opened before the observer is notified, so that the deck and not the lobby is the top
        // screen when the conditions are evaluated. It is closed again after each case.
        UIManager::Instance().OpenUI("DeckUI");
        observer->Notify();
        EXPECT_EQ(condition.IsComplete(), c.isComplete) << c.condition;
        UIManager::Instance().CloseAllUI();
    }
}

// Runs each of its tests once per lesson, on top of the account and backend of Tutorials. The
// function below names the runs after their steps, so one ends in "/PowerUps", for example.
class EachTutorial : public Tutorials, public testing::WithParamInterface<Lesson> {};
INSTANTIATE_TEST_SUITE_P(Lobby, EachTutorial, testing::ValuesIn(lessons),
    [](const auto& lesson) { return std::string(EnumName(lesson.param.Step)); });

TEST_P(EachTutorial, ReachesItsGoalWithinThreePresses) {
    for (const char* hand : {"finger", "<Keyboard>/enter", "<Gamepad>/buttonSouth"}) {
        EnterWithOnly(GetParam());
        size_t presses = 0;
        // The first highlight gets five seconds, because the tutorial has to start and claim its
        // task before. Later ones get one second. For PowerUps, two presses are made, the third
        // wait finds nothing, and the count stays at 2. The limit of five ends a tutorial that
        // never stops.
        while (presses < 5 && WaitForHighlight(presses ? 1 : 5)) {
            // A text that starts with "tutorial_" would be the key of a message, shown in place of
            // its translation.
            EXPECT_FALSE(Reads("_txtMessage").empty() || Reads("_txtMessage").starts_with("tutorial_"));
            PressHighlighted(hand);
            ++presses;
        }
        EXPECT_EQ(presses, GetParam().Presses) << hand;
        EXPECT_TRUE(Item(std::string(GetParam().LeadsTo))) << hand;
        ExpectNothingIsLeft(hand);
        UIManager::Instance().CloseAllUI();
    }
}

// Whatever interrupts a highlight ends the tutorial, and the player can use the lobby.
TEST_P(EachTutorial, CanBeLeftAtAnyTime) {
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"with the back key", [] { Press("<Keyboard>/escape"); }},
        {"by a touch of another item",
            [] {
                SimulatedFinger().Click({960, 4});
            }},
        {"by a touch of its message, which may cover the highlighted item",
            [] { SimulatedFinger().Click(Item("_dialogBox")); }},
        {"because of a notice", [] { AnnouncementUI::Open("The connection is lost."); }},
        {"without the backend",
            [this] {
                // The tutorial's own task was claimed before its first highlight, so the refusal
                // affects later claims, such as that of "welcome_1" in the Attendance tutorial.
                // The player goes on pressing until nothing is highlighted. Claims must work again
                // afterwards, or the next tutorial couldn't start.
                rejectsClaims = true;
                while (WaitForHighlight(1)) PressHighlighted("finger");
                rejectsClaims = false;
            }},
    };
    // Leaves at each highlight in each of the five ways. PowerUps, with two presses, is left after
    // 0 and after 1 press, which makes ten runs. Each run enters the lobby anew with a fresh set
    // of tasks.
    for (size_t presses = 0; presses < GetParam().Presses; ++presses)
        for (const auto& [way, leave] : ways) {
            const std::string what = Format("left {0} after {1} presses", way, presses);
            EnterWithOnly(GetParam());
            for (size_t i = 0; i < presses; ++i) {
                ASSERT_TRUE(WaitForHighlight()) << what;
                PressHighlighted("finger");
            }
            ASSERT_TRUE(WaitForHighlight()) << what;
            // The same pause as in PressHighlighted, so that the tutorial doesn't ignore the input
            // as too early.
            RunSeconds(0.5);
            leave();
            ExpectNothingIsLeft(what);
            ExpectPlayCanBePressed(what);
        }
}

TEST_F(Tutorials, StartOneByOneWhenNothingElseIsOpen) {
    for (const Lesson& lesson : lessons) TaskOf(lesson.Step) = 1;
    TaskOf(InGameControl) = 1;
    EnterLobby();
    EXPECT_FALSE(WaitForHighlight()) << "no tutorial should start before the one of the first race is done";

    TaskOf(InGameControl) = -1;
    EnterLobby();
    AnnouncementUI::Open("Hello!");
    EXPECT_FALSE(WaitForHighlight()) << "no tutorial should start while a message is open";
    Press("<Keyboard>/escape");
    EXPECT_TRUE(WaitForHighlight());
    // The backend sets a task to -1 when it grants the claim, which shows here which tutorial has
    // begun. Attendance comes earlier in the list, but this test doesn't make the reward claimable
    // that belongs to it.
    EXPECT_EQ(TaskOf(Matchmaking), -1) << "the first available tutorial should have started";
    Press("<Keyboard>/escape");
    EXPECT_FALSE(WaitForHighlight()) << "a second tutorial shouldn't follow at once";
    EnterLobby();
    EXPECT_TRUE(WaitForHighlight());
    EXPECT_EQ(TaskOf(PowerUps), -1) << "the next tutorial should have started";
    // The tasks of further tutorials are still claimable at this point, so only the party can be
    // what keeps them from starting.
    state.set_currentgroupid("12345");
    EnterLobby();
    EXPECT_FALSE(WaitForHighlight()) << "no tutorial should start in a party";
}

// Compares both corners, which lie half the size away from the middle. An item that just touches
// the edge is still on the screen: with its middle at (100, 50) and a size of 200 x 100, its lower
// corner is (0, 0).
bool IsOnScreen(const Widget& item) {
    const Vector2 low = item.Middle() - item.Size() * 0.5f, high = item.Middle() + item.Size() * 0.5f;
    return low.x >= 0 && low.y >= 0 && high.x <= Camera::Screen.x && high.y <= Camera::Screen.y;
}

TEST_F(Tutorials, HighlightTheSameItemInAnyWindowSizeAndLanguage) {
    EnterWithOnly(powerUpsLesson);
    ASSERT_TRUE(WaitForHighlight());
    const std::pair<int, int> sizes[] = {{2400, 1080}, {640, 480}, {500, 1000}, {1280, 720}};
    // The same highlight stays open through all eight combinations. It has to follow its button
    // when the layout changes, and its message has to change with the language.
    for (const auto& [width, height] : sizes)
        for (const LocaleType language : {LocaleType::KO_KR, LocaleType::EN_US}) {
            Window().QuickWindow().resize(width, height);
            LocalizationManager::SelectLocale(language);
            RunSeconds(0.5);
            const std::string when = Format("{0} x {1}, {2}", width, height, language);
            EXPECT_LT(Distance(Item("_effectTransform").Middle(), Item("_btnPowerUps").Middle()), 1) << when;
            EXPECT_TRUE(IsOnScreen(Item("_dialogBox"))) << when;
            EXPECT_EQ(Reads("_txtMessage"), LocalizationManager::Get("tutorial_power_ups")) << when;
        }
    PressHighlighted("finger");
    EXPECT_TRUE(WaitForHighlight(1)) << "the next item should be highlighted";
}

TEST_F(Tutorials, CanBeInterruptedByAnInvitation) {
    EnterWithOnly(powerUpsLesson);
    // A failed ASSERT in here leaves only this function, and the test itself goes on.
    const auto inviteAndPress = [](const char* button) {
        ASSERT_TRUE(WaitForHighlight());
        Post(InviteOrRequestEvent{{GroupRunnerType::Invite, "Lee#0001", false, {}, "ABCD"}});
        RunSeconds(0.5);
        ASSERT_TRUE(Item(button));
        const auto touched = ItemsAt(Item(button).Middle());
        EXPECT_TRUE(touched.front()->IsInside(Item(button).Object()))
            << "the invitation should be above the highlight";
        SimulatedFinger().Click(Item(button));
        RunSeconds(1);
    };
    inviteAndPress("_groupCancel");
    EXPECT_TRUE(WaitForHighlight(1)) << "the tutorial should continue after a declined invitation";
    inviteAndPress("_groupConfirm");
    ExpectNothingIsLeft("in the party");
    // The handler for the answer to an invitation doesn't put a group into the state. On this
    // visit the player is in no party, so the tutorial can start again.
    EnterLobby();
    EXPECT_TRUE(WaitForHighlight()) << "an interrupted tutorial should start again";
}

// A tutorial that a notice has interrupted counts as not seen, however often this happens.
TEST_F(Tutorials, StartAgainIfANoticeInterruptedThem) {
    TaskOf(PowerUps) = 1;
    // The first start already sets the task to -1 in the backend. The second visit can therefore
    // show the tutorial only because the game itself remembers that it was interrupted.
    for (int time = 0; time < 2; ++time) {
        EnterLobby();
        ASSERT_TRUE(WaitForHighlight()) << time;
        AnnouncementUI::Open("The connection is lost.");
        ExpectNothingIsLeft("after a notice");
    }
    EnterLobby();
    EXPECT_TRUE(WaitForHighlight());
    Press("<Keyboard>/escape");
    EnterLobby();
    EXPECT_FALSE(WaitForHighlight()) << "a tutorial that the player left shouldn't start again";
}

TEST_F(Tutorials, DontStartAgainOnceThePlayerHasRacedOnAnotherDevice) {
    TaskOf(PowerUps) = 1;
    EnterLobby();
    ASSERT_TRUE(WaitForHighlight());
    AnnouncementUI::Open("The connection is lost.");
    ExpectNothingIsLeft("after a notice");
    Commons::GamePlayData& life = *state.mutable_lifetimeplaydata();
    // Keys and values are parallel lists, so this key and the value added next belong together:
    // one race in the player's lifetime.
    life.add_keys(Commons::Mission::MatchCount);
    life.add_values()->add_records()->set_measurevalue(1);
    EnterLobby();
    EXPECT_FALSE(WaitForHighlight());
}

// Claiming its task marks a tutorial as seen in the backend. If the game ended then without having stored
// that the tutorial had begun, the player would never see it.
TEST_F(Tutorials, AreStoredAsStartedBeforeTheirTaskIsClaimed) {
    std::atomic<bool> isOnDisk = false;
    // Replaces the handler of the fixture. It looks into the stored preferences at the very moment
    // of the claim, since a look after the highlight couldn't tell which of the two came first.
    backend.On(Calls::Reward::ClaimRewards,
        [&, file = DataFolder() + "/preferences.json"](auto&, auto& request, auto& response) {
            isOnDisk = FileExists(file) && ReadFile(file).find(request.taskids(0)) != std::string::npos;
            *response.mutable_userstate() = state;
            return grpc::Status::OK;
        });
    TaskOf(PowerUps) = 1;
    EnterLobby();
    ASSERT_TRUE(WaitForHighlight());
    EXPECT_TRUE(isOnDisk);
}

TEST_F(Tutorials, DontBlockThePlayButton) {
    for (const char* hand : {"finger", "<Keyboard>/enter"}) {
        EnterWithOnly(powerUpsLesson);
        ASSERT_TRUE(WaitForHighlight()) << hand;
        // Compares the text. Without the std::string, the addresses of two literals would be
        // compared. The key is pressed without the pause of PressHighlighted, so it comes too soon
        // for the tutorial and should reach the Play button instead.
        if (hand == std::string("finger"))
            SimulatedFinger().Click(Item("_btnPlay"));
        else
            Press(Control::Find(hand));
        RunUntil([] { return bool(Item("_closeBtn")); });  // the search for a race fails
        ExpectNothingIsLeft(hand);
        UIManager::Instance().CloseAllUI();
        EnterLobby();
        EXPECT_TRUE(WaitForHighlight()) << "an unfinished tutorial should start again, by " << hand;
        Press("<Keyboard>/escape");
    }
}

TEST_F(Tutorials, ArePostponedIfTheirTaskCantBeClaimed) {
    TaskOf(PowerUps) = 1;
    rejectsClaims = true;
    EnterLobby();
    EXPECT_FALSE(WaitForHighlight());
    // The wait above has left five seconds in which the game could have asked again.
    EXPECT_EQ(claims, 1) << "a failed claim shouldn't be repeated at once";
    ExpectNothingIsLeft("without the backend");
    // The refused claim returned before it changed the state, so the task is still at 1 and the
    // next visit can claim it.
    rejectsClaims = false;
    EnterLobby();
    EXPECT_TRUE(WaitForHighlight());
}

}  // namespace
}  // namespace Orvanta
