/*
 * Runs tutorial commands inside a live race and checks what they do to the local runner, the dead
 * zone, the camera and the signs. A test waits for the running phase, builds a command from JSON
 * with Make, executes it and then lets frames pass until it completes. Commands are created and
 * executed inside player.On, while completion is polled from outside between frames. State carries
 * over within a test, so the order of its commands and checks matters.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "level/objects/TutorialTrigger.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/zone/DeadZoneController.h"
#include "objects/templates/Template.h"
#include "race/RacingPlayer.h"
#include "show/WorldText.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/stats/StatsStorage.h"
#include "tutorial/TutorialCommand.h"
#include "view/CameraRig.h"

namespace Orvanta {
namespace {

// Dereferences twice without a check, so a local runner must already exist. The tests reach this
// only inside player.On and after the running phase has begun.
OVHeroController& OwnRunner() {
    return **OVHeroController::Local;
}

// The command text is pasted in right after the "type" key, so it has to begin with the quoted
// type name and may go on with further fields; the closing brace is added here. "AgentJumpCommand"
// in quotes thus becomes a component with that type alone. The returned reference belongs to the
// created object and is only good while that object lives.
TutorialCommand& Make(RacingPlayer& player, const std::string& command) {
    const std::string text = R"({ "name": "Set", "components": [{ "type": )" + command + "}] }";
    return *player.On([&] { return Template::FromFile({"", "test", text}).Create().Get<TutorialCommand>(); });
}

bool IsDangerous() {
    return (*DeadZoneController::Instance)->IsDangerous();
}

// Runs the commands that control the player's runner, and expects their effect within a time limit.
TEST(RaceCommands, ControlTheRunner) {
    // The rows run in this order on one runner, and later ones build on earlier ones: an item must
    // be set before it can be used, its cooldown follows the use, and the landing row needs the
    // jump before it.
    const struct {
        const char* command;
        // Turned into whole frames at 60 a second: 1.2f allows 72 and 0.2f allows 12. With 0 no
        // frame runs, so the command must be complete as soon as Execute returns.
        float seconds;  // the time limit until the command is completed
        // Rows that merely wait for something return true here, which leaves completion as their
        // whole check.
        bool (*isDone)();
    } cases[] = {
        {R"("SetHealthCommand", "hpValueToSet": 60, "interpolateTime": 4, "interpolateInterval": 0.25)", 1.2f,
            [] { return std::abs(OwnRunner().CurrentHp - 60) < 0.1f; }},
        {R"("SetHealthCommand", "hpValueToSet": 90)", 0,
            [] { return std::abs(OwnRunner().CurrentHp - 90) < 0.1f; }},
        {R"("SetSkillGaugeCommand", "skillGaugeToSet": 90)", 0,
            [] { return OwnRunner().Stats().GetValue(StatType::SkillGauge) == 90; }},
        {R"("AwaitSkillFullCommand")", 2.5f, [] { return true; }},
        {R"("SetItemCommand", "itemId": 20010)", 0, [] { return OwnRunner().CanUseItem(); }},
        {R"("AgentUseItemCommand")", 0, [] { return !OwnRunner().CanUseItem(); }},
        {R"("AwaitItemCooldownCommand")", 5, [] { return true; }},
        {R"("AgentJumpCommand")", 0, [] { return OwnRunner().IsJumping(); }},
        {R"("FixMaxSpeedWhileJumpingCommand", "awaitJumping": true, "stopAgentOnGround": true)", 3,
            [] { return OwnRunner().IsGrounded() && OwnRunner().Velocity().x == 0; }},
        {R"("ControllableStateCommand", "controllableState": false)", 0,
            [] { return !OwnRunner().Controllable; }},
        {R"("ControllableStateCommand")", 0, [] { return bool(OwnRunner().Controllable); }},
        {R"("SetHeroComponentStateCommand", "state": false)", 0, [] { return !OwnRunner().Enabled(); }},
        {R"("SetHeroComponentStateCommand")", 0, [] { return OwnRunner().Enabled(); }},
        {R"("DeadZoneCommand")", 0, [] { return !IsDangerous(); }},
        {R"("DeadZoneCommand", "event": "On", "awaitFrameCount": 5)", 0.2f, &IsDangerous},
    };
    RacingPlayer player;
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    player.On([] {  // moves the bots out of the way
        for (OVHeroController* runner : std::vector(AgentManager::AllAgents()))
            if (!runner->IsLocal()) runner->Object().SetPosition({-60, 30});
    });
    for (const auto& c : cases) {
        TutorialCommand& command = Make(player, c.command);
        player.On([&] { command.Execute(); });
        // Stops at the first completed frame, so isDone judges the state at that moment and not at
        // the end of the time limit.
        for (int frame = 0; !command.IsCompleted() && frame < int(c.seconds * 60); ++frame)
            player.RunFrames(1);
        // A failed row is reported with its command text and the loop goes on, so later failures
        // may just follow from an earlier one.
        EXPECT_TRUE(command.IsCompleted()) << c.command;
        EXPECT_TRUE(player.On(c.isDone)) << c.command;
    }
}

TEST(RaceCommands, CompleteWhenTheRunnerSlidesOrRetires) {
    // Keeps only the latest text; a second event would overwrite the first.
    struct EffectTextRecorder final : Listener<WorldEffectTextUIEvent> {
        std::string Text;
        void OnEvent(const WorldEffectTextUIEvent& event) override { Text = event.Text; }
    };
    RacingPlayer player({.Map = "Down the Slope"});
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    TutorialCommand& slideCommand =
        Make(player, R"("AnnounceOnSlopeCommand", "localizeKeyOnSuccess": "btn_yes")");
    TutorialCommand& retireCommand = Make(player, R"("HandleRaceRetireCommand")");
    EffectTextRecorder effectText;
    // Listening starts before the commands execute, so a text sent at once would be caught too.
    // Both commands then run side by side, which lets the test show that sliding completes one and
    // not the other.
    player.On([&] {
        effectText.StartListening();
        slideCommand.Execute();
        retireCommand.Execute();
    });
    player.RunFrames(30);
    EXPECT_FALSE(slideCommand.IsCompleted()) << "the command should wait until the runner is on a slope";
    player.Press("<Keyboard>/d", 120);
    EXPECT_TRUE(slideCommand.IsCompleted());
    // The command was given the key btn_yes, so the event has to carry the translated text and not
    // the key.
    EXPECT_EQ(effectText.Text, "Yes");
    EXPECT_FALSE(retireCommand.IsCompleted());
    player.On([] { PlayerManager::Local()->Life = 0; });
    player.RunFrames(2);
    EXPECT_TRUE(retireCommand.IsCompleted());
    EXPECT_TRUE(player.Shows("_btnObserve"));
    // The recorder is declared after player and is therefore destroyed first; it stops listening
    // while the player still exists.
    player.On([&] { effectText.StopListening(); });
}

// The next command may pause the race at once, and the camera and the sign then no longer move.
TEST(RaceCommands, BeginALessonOnceThePictureShowsItsSignAndTheRunner) {
    RacingPlayer player({.Map = "Tutorial"});
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    TutorialCommand& command = Make(player, R"("BeginAtTriggerCommand", "triggerNumber": 2)");
    auto keyboard = player.On([] { return std::make_unique<InputDevice>(); });
    player.On([&] { keyboard->Press("<Keyboard>/d"); });  // the player holds the key all the time
    // Lets a frame pass with the key down, so the runner is already under input when the command
    // starts.
    player.RunFrames(1);
    player.On([&] { command.Execute(); });
    ASSERT_TRUE(player.RunUntil([&] { return command.IsCompleted(); }, 1));
    // The test runs no further frames after completion, so position, camera and sign must all be
    // right at that very moment.
    player.On([] {
        const float lessonX = TutorialTrigger::Get(2).Object().Position().x;
        EXPECT_NEAR(OwnRunner().Object().Position().x, lessonX, 0.5f);
        EXPECT_NEAR(MainCamera().Position.x, lessonX, 0.5f);
        EXPECT_TRUE(OwnRunner().Controllable);
        // A sign counts as unfolded only when its parent's horizontal scale is exactly 1; one that
        // is still growing doesn't match.
        const auto isUnfoldedSign = [](const WorldText* text) {
            return text->Text.starts_with("Too high?") && text->Object().Parent()->LocalScale().x == 1;
        };
        EXPECT_TRUE(std::ranges::any_of(LoadedScenes().GetAll<WorldText>(), isUnfoldedSign));
    });
    player.On([&] { keyboard.reset(); });
}

}  // namespace
}  // namespace Orvanta
