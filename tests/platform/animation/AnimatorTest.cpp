/*
 * Checks how an Animator moves through the states of its definition: which transition it takes and
 * when, which clip events and state behaviours it calls, and how time drives it. The tests write
 * their definitions as JSON; Make puts one on a new object, and Run passes the time, while Play,
 * Restart and the triggers change the state in between. Components and behaviours add words to
 * callLog, so that one comparison checks both what was called and in which order.
 */
#include "animation/Animator.h"

#include <gtest/gtest.h>

#include "animation/ClipCall.h"
#include "core/Clock.h"
#include "core/GameInstance.h"
#include "loop/Frame.h"
#include "objects/GameObject.h"

namespace Orvanta {
namespace {

std::string callLog;  // the clip calls and state callbacks, in their order

class Sprinter final : public Component {
public:
    void Step(std::string_view foot) { callLog += std::string(foot) + " "; }
    void Shout(int times) { callLog += "hey" + std::to_string(times) + " "; }
    // The object goes at once, while its animator is still in the middle of calling the event.
    void Leave() { Object().DestroyNow(); }
};
CLIP_CALL(Sprinter, Step)
CLIP_CALL(Sprinter, Shout)
CLIP_CALL(Sprinter, Leave)

class Absent final : public Component {
public:
    void Sneeze() {}
};
// The name must be known, or the definition would be refused, but no object here has an Absent. So
// an event that calls Sneeze finds nobody to take it.
CLIP_CALL(Absent, Sneeze)

class LoggingBehaviour final : public StateBehaviour {
    std::string _name = "?";
    std::string _nextState;
    TEMPLATE_FIELDS(_name, _nextState)

    void OnStateEnter(const AnimatorState& state) override {
        callLog += "+" + _name + " ";
        EXPECT_EQ(state.NormalizedTime, 0);
    }
    void OnStateUpdate(const AnimatorState&) override {
        callLog += ". ";
        if (!_nextState.empty()) GetAnimator().Play(_nextState);
    }
    void OnStateExit(const AnimatorState&) override { callLog += "-" + _name + " "; }
};
REGISTER_COMPONENT(LoggingBehaviour)

AnimatorDefinition Define(const std::string& text) {
    return AnimatorDefinition::FromFile({"runner", "runner.animator.json", text});
}

class Animators : public testing::Test {
protected:
    Animators() {
        Time().Drive({});
        // callLog is global and would otherwise still hold the words of the test before.
        callLog.clear();
    }

    static Animator& Make(const std::string& definition) {
        Animator& animator = GameObject::Create("Runner").Add<Animator>();
        animator.SetDefinition(std::make_shared<const AnimatorDefinition>(Define(definition)));
        return animator;
    }
    static void Run(double secondsPerFrame, int frames = 1) {
        for (int frame = 0; frame < frames; ++frame) RunFrame(secondsPerFrame);
    }

    GameInstance instance;
    GameInstance::Scope scope{instance};
};

TEST_F(Animators, TakeTheFirstTransitionWhoseConditionIsTrue) {
    // A bare name in "next" is taken when the state ends, as from Jump to Idle. A bare name in
    // "fromAny" waits for a trigger of the same name, which needs no entry among the parameters.
    Animator& runner = Make(R"({
        "parameters": { "Running": false, "Pace": 0, "Jump": "trigger" },
        "states": {
            "Idle": { "length": 1, "loop": true, "next": [
                { "to": "Sprint", "when": "Running and Pace > 2" }, { "to": "Run", "when": "Running" }] },
            "Run":    { "length": 1, "loop": true, "next": [{ "to": "Idle", "when": "not Running" }] },
            "Sprint": { "length": 1, "loop": true, "next": [{ "to": "Run", "when": "Pace < 2" }] },
            "Jump":   { "length": 0.5, "next": ["Idle"] },
            "Hit": 0.2 },
        "fromAny": ["Hit", { "to": "Jump", "when": "Jump" }] })");
    const auto next = [&] {
        Run(0.1);
        return runner.State().Name;
    };
    EXPECT_EQ(next(), "Idle");
    runner.Set("Running", true);
    EXPECT_EQ(next(), "Run");
    runner.Set("Running", false);
    EXPECT_EQ(next(), "Idle");
    runner.Set(Animator::Hash("Running"), true);
    runner.Set("Pace", 3);
    EXPECT_EQ(next(), "Sprint");

    // Both triggers are set, but the frame takes one transition. Hit stands first in "fromAny",
    // and Jump waits for the next frame.
    runner.SetTrigger("Jump");
    runner.SetTrigger("Hit");
    EXPECT_EQ(next(), "Hit") << "the first transition in the file must be taken";
    EXPECT_EQ(next(), "Jump") << "a trigger must be kept until a transition uses it";
    EXPECT_EQ(next(), "Jump");
    runner.SetTrigger("Jump");
    EXPECT_EQ(next(), "Jump");
    EXPECT_EQ(runner.State().NormalizedTime, 0) << "a trigger must restart its state";
    // Five frames finish the jump of 0.5 s and lead to Idle. The sixth goes on to Sprint, as
    // Running is still true and Pace still 3.
    Run(0.1, 6);
    EXPECT_EQ(runner.State().Name, "Sprint") << "Idle must follow the jump, and then lead to Sprint";

    runner.SetTrigger("Hit");
    runner.ResetTrigger("Hit");
    runner.SetTrigger("Sneeze");
    runner.SetTrigger(0);
    EXPECT_EQ(next(), "Sprint");
}

TEST_F(Animators, LeaveALoopOnlyAtTheTimeOfTheTransition) {
    Animator& runner = Make(R"({
        "parameters": { "Tired": false },
        "states": { "Run": { "length": 1, "loop": true, "next": [{ "to": "Idle", "when": "Tired", "after": 0.5 }] },
                    "Idle": 1 } })");
    // After 0.75 s, the point at 0.5 has passed in this round. Tired is set too late for it, so
    // Run goes on until 1.5, which is the same point in the next round.
    Run(0.25, 3);
    runner.Set("Tired", true);
    Run(0.25, 2);
    EXPECT_EQ(runner.State().Name, "Run");
    Run(0.25);
    EXPECT_EQ(runner.State().Name, "Idle");
}

TEST_F(Animators, EnterAPlayedStateAtOnceRegardlessOfParameters) {
    Animator& runner = Make(R"({
        "parameters": { "Hooked": true },
        "states": { "Idle": 1, "Swing": 1, "Skill": 1 },
        "fromAny": [{ "to": "Swing", "when": "Hooked" }] })");
    runner.Play("Skill");
    EXPECT_EQ(runner.State().Name, "Skill");
    // Hooked is still true during this update. If it led to Swing, the check below would see it,
    // because Swing has no way back.
    runner.Update(0);
    runner.Set("Hooked", false);
    Run(0.25);
    EXPECT_EQ(runner.State().Name, "Skill");
    EXPECT_DOUBLE_EQ(runner.State().NormalizedTime, 0.25);

    runner.Play("Skill");
    EXPECT_DOUBLE_EQ(runner.State().NormalizedTime, 0.25) << "Play must not restart the current state";
    runner.Restart("Skill");
    EXPECT_DOUBLE_EQ(runner.State().NormalizedTime, 0);
    // The third argument is where the clip starts, as a part of its length.
    runner.Restart("Skill", 0, 0.75f);
    EXPECT_DOUBLE_EQ(runner.State().NormalizedTime, 0.75);
    runner.Play("Nonsense");
    runner.Play("Idle", 7);
    EXPECT_EQ(runner.State().Name, "Skill");
}

TEST_F(Animators, CallTheEventsOfAClipAtTheirTimes) {
    Animator& runner = Make(R"({ "states": { "Run": { "length": 1, "loop": true, "events": [
        { "at": 0.6, "call": "Step", "with": "right" }, { "at": 0, "call": "Step", "with": "left" },
        { "at": 1, "call": "Shout", "with": 2 }, { "at": 0.5, "call": "Sneeze" }] } } })");
    // The Sprinter sits on the parent, so the events must be offered there too and not just to the
    // animator's own object.
    runner.Object().SetParent(&GameObject::Create("Body"));
    runner.Object().Parent()->Add<Sprinter>();
    Run(0.25);
    EXPECT_EQ(callLog, "left ");
    Run(0.25, 2);
    EXPECT_EQ(callLog, "left right ");
    // This frame ends exactly at 1, so the event at the end of the round comes first, and then the
    // one at 0 of the next.
    Run(0.25);
    EXPECT_EQ(callLog, "left right hey2 left ");
    callLog.clear();
    Run(1);
    EXPECT_EQ(callLog, "right hey2 left ");
    callLog.clear();
    Run(20);
    EXPECT_EQ(callLog, "right hey2 left ")
        << "after a long frame, the events of only one loop must be called";
}

TEST_F(Animators, CallEventsOnceIfTheClipDoesntLoop) {
    Animator& runner = Make(R"({ "states": { "Wait": 1, "Fall": { "length": 0.5, "events": [
        { "at": 0, "call": "Shout", "with": 1 }, { "at": 0.5, "call": "Shout", "with": 2 }] } } })");
    runner.Object().Add<Sprinter>();
    runner.Play("Fall");
    Run(0.25, 4);
    EXPECT_EQ(callLog, "hey1 hey2 ");
    runner.Restart("Fall");
    // The first frame is longer than the whole clip and must still call both events; the second
    // must call none.
    Run(3, 2);
    EXPECT_EQ(callLog, "hey1 hey2 hey1 hey2 ");
}

TEST_F(Animators, SurviveACallThatDestroysThem) {
    Animator& runner =
        Make(R"({ "states": { "Run": { "length": 1, "events": [{ "at": 0.1, "call": "Leave" }] } } })");
    runner.Object().Add<Sprinter>();
    const Ref<Animator> runnerRef(&runner);
    Run(0.25, 2);
    EXPECT_FALSE(runnerRef);
}

TEST_F(Animators, NotifyTheBehavioursOfTheirStates) {
    Animator& runner = Make(R"({ "states": {
        "Turn": { "length": 1, "behaviours": [
                    { "type": "LoggingBehaviour", "name": "turn", "nextState": "Run" }] },
        "Run":  { "length": 1, "behaviours": [{ "type": "LoggingBehaviour", "name": "run" }] } } })");
    // The behaviours of both states are made with the definition, as components of the animator's
    // object, before any frame has run.
    EXPECT_EQ(runner.Object().GetAll<LoggingBehaviour>().size(), 2);
    Run(0.1);
    // Run is entered in the same frame, but its first update waits for the next one.
    EXPECT_EQ(callLog, "+turn . -turn +run ");
    Run(0.1);
    EXPECT_EQ(callLog, "+turn . -turn +run . ");
}

TEST_F(Animators, FollowTheirSpeedTimeScaleAndParameters) {
    const char* definition = R"({ "parameters": { "Pace": 2, "Angle": 0.3 }, "states": {
        "Run": { "length": 2, "speed": 0.5, "speedBy": "Pace" }, "Swing": { "length": 1, "timeBy": "Angle" } } })";
    Animator& runner = Make(definition);
    Animator& unscaledRunner = Make(definition);
    unscaledRunner.UnscaledTime = true;
    Time().Scale = 0.01f;
    Run(0.5);
    // Speed 0.5 times Pace 2 plays at full speed, so 0.5 s is 0.25 of the 2 s. The time scale of
    // 0.01 makes that 0.0025, except for the animator with UnscaledTime.
    EXPECT_NEAR(runner.State().NormalizedTime, 0.0025, 1e-6);
    EXPECT_DOUBLE_EQ(unscaledRunner.State().NormalizedTime, 0.25);

    unscaledRunner.SetEnabled(false);
    unscaledRunner.SetEnabled(true);
    unscaledRunner.Speed = 2;
    unscaledRunner.Set("Pace", 1);
    Run(0.5);
    // Speed 2 times 0.5 times Pace 1 is full speed again and adds another 0.25. Switching the
    // animator off and on has lost nothing.
    EXPECT_DOUBLE_EQ(unscaledRunner.State().NormalizedTime, 0.5);
    unscaledRunner.SetEnabled(false);
    Run(0.5);
    unscaledRunner.Update(0.5f);
    EXPECT_DOUBLE_EQ(unscaledRunner.State().NormalizedTime, 0.5);
    unscaledRunner.SetEnabled(true);
    Run(10);
    // The end is held just below 1, so that the whole part stays 0.
    EXPECT_EQ(std::floor(unscaledRunner.State().NormalizedTime), 0)
        << "a clip that doesn't loop must stay at its end";
    EXPECT_GT(unscaledRunner.State().NormalizedTime, 0.9999);

    unscaledRunner.Play("Swing");
    Run(0.5);
    // With "timeBy", the state stands where Angle says, however much time passes.
    EXPECT_FLOAT_EQ(float(unscaledRunner.State().NormalizedTime), 0.3f);
}

TEST_F(Animators, StartAgainWhenTheirObjectIsActivatedAgain) {
    Animator& effect = Make(R"({ "states": { "Wait": 1, "Blast": 1 }, "fromAny": ["Blast"] })");
    effect.SetTrigger("Blast");
    Run(0.1);
    effect.SetTrigger("Blast");
    effect.Object().SetActive(false);
    effect.Object().SetActive(true);
    // Hiding the object drops the state and also the trigger that was still waiting; otherwise
    // Blast would come back in these frames.
    Run(0.1, 2);
    EXPECT_EQ(effect.State().Name, "Wait");

    effect.KeepStateWhenHidden = true;
    effect.Play("Blast");
    effect.Object().SetActive(false);
    effect.Object().SetActive(true);
    EXPECT_EQ(effect.State().Name, "Blast");
}

TEST_F(Animators, FadeOutThePreviousState) {
    Animator& runner = Make(R"({ "states": {
        "Idle": { "length": 1, "loop": true, "next": [{ "to": "Run", "after": 0.5, "blend": 0.4 }] },
        "Run": 1 } })");
    Run(0.25, 2);
    EXPECT_EQ(runner.State().Name, "Run");
    EXPECT_EQ(runner.BlendWeight(), 0);
    Run(0.1);
    // The blend takes 0.4 s, of which 0.1 has passed. Idle goes on meanwhile, from 0.5 to 0.6.
    EXPECT_FLOAT_EQ(runner.BlendWeight(), 0.25f);
    EXPECT_EQ(runner.FadingState().Name, "Idle");
    EXPECT_NEAR(runner.FadingState().NormalizedTime, 0.6, 1e-6);
    Run(0.1, 4);
    EXPECT_EQ(runner.BlendWeight(), 1);
    EXPECT_EQ(runner.FadingState().Name, "");
}

TEST(AnimatorDefinitions, KnowTheirClips) {
    const auto overlay = Define(
        R"({ "states": { "Hidden": {}, "ShowMap": 2.5, "Countdown": { "length": 3, "clip": "Count" },
             "Again": { "clip": "Count" } } })");
    EXPECT_EQ(overlay.ClipLength("Count"), 3);
    EXPECT_EQ(overlay.ClipLength("Countdown"), 0);
    float all = 0;
    for (const auto& clip : overlay.Clips) all += clip.Length;
    // This is 2.5 and 3: Hidden adds nothing, and Count is listed once though two states use it.
    EXPECT_EQ(all, 5.5);
    EXPECT_EQ(overlay.Clips.front().Name, "ShowMap");
}

TEST(AnimatorDefinitions, ReportMistakesWithTheirLine) {
    const struct {
        const char *text, *problem;
    } cases[] = {
        {R"({ "states": { "Run": { "lenght": 1 } } })", "lenght"},
        {R"({ "states": { "Run": { "next": ["Idle"] } } })", "there is no state 'Idle'"},
        {R"({ "states": { "Run": { "next": [{ "to": "Run", "when": "Tired" }] } } })",
            "there is no parameter 'Tired'"},
        {R"({ "parameters": { "Pace": 1 }, "states": { "Run": { "next": [{ "to": "Run", "when": "Pace" }] } } })",
            "'Pace' should compare its number"},
        {R"({ "states": { "Run": { "behaviours": [{ "type": "Animator" }] } } })",
            "no state behaviour 'Animator'"},
        {R"({ "states": { "Run": { "length": 1, "events": [{ "at": 2, "call": "Step" }] } } })",
            "too short for its event 'Step'"},
        {R"({ "states": { "Run": { "length": 1, "events": [{ "at": 0, "call": "Stop" }] } } })",
            "no class has a clip call 'Stop'"},
    };
    for (const auto& c : cases) {
        try {
            Define(std::string("\n") + c.text);
            ADD_FAILURE() << "no mistake was found in " << c.text;
        } catch (const std::runtime_error& error) {
            EXPECT_TRUE(std::string(error.what()).starts_with("runner.animator.json:2: ")) << error.what();
            EXPECT_NE(std::string(error.what()).find(c.problem), std::string::npos) << error.what();
        }
    }
}

}  // namespace
}  // namespace Orvanta
