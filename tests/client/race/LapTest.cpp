/*
 * Measures how many ticks a keyboard player needs for one lap of a map, and expects the same
 * number when the lap is repeated. MeasureLap sets up a new game with a fixed seed, waits for the
 * start and turns off what could disturb the run. TriggerFollower then drives it tick by tick: it
 * turns the map's bot triggers into keys, updates the input, runs one frame and looks whether the
 * next checkpoint is reached.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <map>

#include "controls/InputDevice.h"
#include "controls/InputSystem.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "level/storage/MapUtils.h"
#include "loop/Frame.h"
#include "match/players/AgentManager.h"
#include "match/zone/DeadZoneEvent.h"
#include "objects/GameObject.h"
#include "program/RaceLoop.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {
namespace {

// Plays with the keyboard by the map's triggers for bots: runs, turns and jumps, but uses nothing else.
class TriggerFollower {
public:
    // The run key is held from the beginning, so the runner moves even before it touches a
    // trigger.
    explicit TriggerFollower(const UserLevelData& map) : _map(map) { _hands.Press("<Keyboard>/d"); }

    // Returns the number of ticks for one lap, from the first checkpoint back to it; 0 if the limit is
    // exceeded.
    int RunLap(int limit) {
        // The map needs at least one checkpoint, because the count is used as a divisor. With 5
        // checkpoints, the sixth to reach has index 5 % 5 = 0, the first again, and Reached = 6
        // ends the lap.
        const size_t count = _map.CheckPointSaves.size();
        int firstTick = 0;  // at which the runner reached the first checkpoint
        for (int tick = 1; tick <= limit; ++tick) {
            // Space is let go before the triggers are read, so a jump is held for one tick and the
            // next one is a new press.
            _hands.Release("<Keyboard>/space");
            FollowTriggers(tick);
            // Comes after the triggers and before the frame, so that the frame sees this tick's
            // keys.
            PlayerInput().Update();
            RunFrame(1. / 60);
            const UserCheckPointSave& next = _map.CheckPointSaves[Reached % count];
            const float distance = (Position() - MiddleOf(next.Grid)).Length();
            // A checkpoint of size 4 counts as reached at less than 3 units from its middle.
            if (distance >= 0.75f * float(next.CheckPointSize)) continue;
            if (Reached == 0) firstTick = tick;
            ++Reached;
            if (Reached > count) return tick - firstTick;
        }
        return 0;
    }
    Vector2 Position() const { return OVHeroController::Local->Get()->Object().Position().xy(); }

    size_t Reached = 0;  // the number of checkpoints that the runner has reached

private:
    static Vector2 MiddleOf(Grid cell) { return {float(cell.X) + 0.5f, float(cell.Y) + 0.5f}; }

    void FollowTriggers(int tick) {
        for (const UserBotTriggerSave& trigger : _map.BotTriggerSaves) {
            const Vector2 distance = Position() - MiddleOf(trigger.Grid);
            // The runner must be below the trigger's middle, by less than 2 units. With the middle
            // at (3.5, 2.5), a runner at (4, 1.5) has the distance (0.5, -1) and touches it.
            const bool isTouched = std::abs(distance.x) < 0.85f && distance.y < 0 && distance.y > -2;
            // A trigger that isn't in the map yet gets 0, so its first touch always counts.
            if (!isTouched || tick < _ignoredUntil[&trigger]) continue;
            // The cooldown is turned into ticks: 0.5 seconds from tick 100 means that the trigger
            // is ignored until tick 130.
            _ignoredUntil[&trigger] = tick + int(trigger.Cooldown * 60);
            if (trigger.BotTriggerType == BotTriggerType::Jump) {
                _hands.Press("<Keyboard>/space");
                continue;
            }
            // Whatever is neither Jump nor Left counts as right. Both keys are set each time, so
            // one is always let go when the other is pressed.
            const bool goesLeft = trigger.BotTriggerType == BotTriggerType::Left;
            _hands.Push("<Keyboard>/a", {goesLeft ? 1.f : 0.f, 0});
            _hands.Push("<Keyboard>/d", {goesLeft ? 0.f : 1.f, 0});
        }
    }

    // Only referred to, and the addresses of its triggers are keys below, so the map must outlive
    // the follower and stay unchanged.
    const UserLevelData& _map;
    InputDevice _hands;
    std::map<const UserBotTriggerSave*, int> _ignoredUntil;
};

// Each call has its own game instance, so a second measurement doesn't continue from the first.
int MeasureLap(const std::string& name) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    DataManager::Load();
    const auto map = MapUtils::LoadLocalMapFile(MapUtils::MapLocalPath("Orvanta", name) + ".lm").Result();
    const RaceLoop races({.Map = name, .Seed = 1});
    const auto mayRun = [] { return *OVHeroController::Local && (*OVHeroController::Local)->Controllable; };
    // Waits at most 1200 ticks, which is 20 seconds, until the hero exists and may be moved.
    for (int tick = 0; tick < 1200 && !mayRun(); ++tick) RunFrame(1. / 60);
    DeadZoneEvent::Trigger(DeadZoneEvent::E::Off);             // the dead zone must not end the run
    for (OVHeroController* other : AgentManager::AllAgents())  // the bots stand still
        other->Controllable = other == *OVHeroController::Local;
    TriggerFollower runner(map);
    // The limit is 7200 ticks, or two minutes, including the way to the first checkpoint.
    const int lap = runner.RunLap(60 * 120);
    EXPECT_GT(lap, 0) << name << ": stuck after checkpoint " << runner.Reached << " at "
                      << ToText(runner.Position());
    return lap;
}

// Laps are whole numbers of ticks, so they can be compared exactly, without a tolerance.
TEST(Lap, CanBeRunByBotTriggersAndIsDeterministic) {
    for (const char* name : {"Harbour", "Canyon", "Clock Tower"}) {
        const int lap = MeasureLap(name);
        EXPECT_EQ(MeasureLap(name), lap) << name;
    }
}

}  // namespace
}  // namespace Orvanta
