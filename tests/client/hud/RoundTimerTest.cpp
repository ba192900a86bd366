/*
 * Drives the round timer with its events and reads its text after some frames. The cases share one
 * view and run in order, so each event must replace what the previous one left running.
 */
#include "data/DataManager.h"
#include "match/hud/HudEvents.h"
#include "screens/Screen.h"
#include "support/TestWindow.h"

namespace Orvanta {
namespace {

using RoundTimer = TestWindow;

TEST_F(RoundTimer, ShowsTheTimeOfItsEvents) {
    using enum RoundTimerUIEvent::E;
    DataManager::Load();
    const struct {
        RoundTimerUIEvent::E event;
        float time;
        int frames;
        const char* reads;
    } cases[] = {
        {SetTimer, 90, 0, "90.00"}, {StartDecreaseTimer, 2.5f, 60, "2"},  // shows whole seconds, rounded up
        {StartDecreaseTimer, 0.3f, 6, "1"}, {StartDecreaseTimer, 0.3f, 30, "0"},
        {SetTimer, 0, 60, "0.00"},  // a timer that is only set doesn't run
    };
    View& timer = View::Create("RoundTimerUI");
    const Text text(*timer.Object().Find("_timerText"));
    // In the fourth case the 0.3 seconds run out before the 30 frames do, and the text must stop
    // at 0.
    for (const auto& c : cases) {
        RoundTimerUIEvent::Trigger(c.event, c.time);
        RunFrames(c.frames);
        EXPECT_EQ(text.Get(), c.reads);
    }
    RoundTimerUIEvent::Trigger(Off);
    EXPECT_FALSE(timer.Object().Active());
}

}  // namespace
}  // namespace Orvanta
