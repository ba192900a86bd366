/*
 * Measures the collision code on a generated level: a whole tick with runners, moving platforms
 * followed by a ray, and building the level. The level object owns the game instance, so each
 * benchmark starts with a world of its own. A tick first steps the runners one by one and then
 * runs the contact pass once for all of them.
 */
#include <benchmark/benchmark.h>

#include "collision/CapsuleMover.h"
#include "collision/ContactPass.h"
#include "collision/Queries.h"
#include "core/GameInstance.h"
#include "objects/GameObject.h"

namespace Orvanta {
namespace {

// A level of 3,000 tiles with hills, steps and floating platforms, 200 collectables, and runners who turn
// round at the ends.
class RunnersOnALevel {
public:
    explicit RunnersOnALevel(int runners = 4) {
        for (int x = 0; x < Length; ++x) {
            // The ground is 3 tiles high for 40 columns, then 4, then 5, then 3 again.
            const int ground = 3 + x / 40 % 3;
            for (int y = 0; y < ground; ++y) Add<BoxCollider>(x, y, "Ground");
            // Ramps stand where the next section is one tile higher, as at columns 39 and 79. At
            // column 119 the ground drops by two tiles, and there is none.
            if (x % 40 == 39 && x / 40 % 3 < 2) Add<RampCollider>(x, ground, "Ground");
            if (x % 12 < 8) Add<BoxCollider>(x, ground + 6, "Ground");
            if (x % 12 < 5) Add<BoxCollider>(x, ground + 10, "Ground");
            if (x % 3 == 0) Add<BoxCollider>(x, ground + 1, "TriggerBlock").SetTrigger(true);
        }
        for (int i = 0; i < runners; ++i) {
            // Runners start 100 tiles apart, so up to six fit into the length of the level.
            CapsuleMover& mover = Add<CapsuleMover>(40 + 100 * i, 8, "Player");
            mover.SetRadius(0.35f);
            mover.SetHeight(1.6f);
            mover.SetOffset({0, 0.8f});
            _runners.push_back({&mover, 12});
        }
    }

    template <class C>
    C& Add(int x, int y, const char* layer) {
        GameObject& object = GameObject::Create(layer);
        object.SetLayer(layer);
        object.SetPosition({float(x) + 0.5f, float(y) + 0.5f});
        return object.Add<C>();
    }

    void Tick() {
        for (Runner& runner : _runners) Step(runner);
        RunContactPass();
    }

private:
    static constexpr int Length = 600;
    struct Runner {
        CapsuleMover* mover;
        float speed;
        float fall = 0;
    };

    // Casts as many rays as the step of a runner can need: three times three rays for the ground, and three
    // for the walls.
    void Step(Runner& runner) {
        const Vector3 feet = runner.mover->Object().Position(), middle = feet + runner.mover->Offset();
        const Vector3 beside{0.35f, 0};
        // The results do not steer the runner. DoNotOptimize keeps the compiler from dropping the
        // rays, which are twelve for each step.
        for (int repetition = 0; repetition < 3; ++repetition)
            for (const Vector3 from : {feet, middle - beside, middle + beside})
                benchmark::DoNotOptimize(Raycast(from, -Vector3::Up(), 1.8f, _ground));
        for (const Vector3 direction : {Vector3::Right(), -Vector3::Right(), Vector3::Right()})
            benchmark::DoNotOptimize(Raycast(middle, direction, 0.85f, _ground));

        // On the ground, the speed downwards is slightly more than the speed forwards: at 12 it is
        // 12.33, so a tick moves 0.2 along and about 0.21 down, which keeps the runner on slopes.
        // In the air, each tick adds a third, an acceleration of 20 per second squared at 60 ticks
        // a second.
        runner.fall =
            runner.mover->IsGrounded() ? 20.f / 60 + std::abs(runner.speed) : runner.fall + 20.f / 60;
        runner.mover->Move(Vector3(runner.speed, -runner.fall) * (1.f / 60));
        const float x = runner.mover->Object().Position().x;
        if (x < 2 || x > Length - 2 || runner.mover->Flags() & CollisionFlags::Sides) runner.speed *= -1;
    }

    GameInstance _instance;
    // Declared after the instance it refers to, so it is destroyed first.
    GameInstance::Scope _scope{_instance};
    LayerMask _ground = "Ground";
    std::vector<Runner> _runners;
};

void TickOfARace(benchmark::State& state) {
    RunnersOnALevel race;
    // One tick outside the measured loop, so that work done just the first time is not counted.
    race.Tick();
    for (auto _ : state) race.Tick();
}
BENCHMARK(TickOfARace)->Unit(benchmark::kMicrosecond);

// Measures the cost of moving the platforms back for each tick that is simulated again after a correction,
// without the runner's own step.
void PosingPlatforms(benchmark::State& state) {
    RunnersOnALevel race(0);
    std::vector<GameObject*> platforms;
    for (int i = 0; i < 30; ++i) platforms.push_back(&race.Add<BoxCollider>(20 * i, 12, "Ground").Object());
    float height = 12;
    for (auto _ : state) {
        // Climbs in steps of 0.1 until it is above 14, then starts again at 12, so the platforms
        // change their position in each iteration.
        height = height > 14 ? 12 : height + 0.1f;
        for (GameObject* platform : platforms) platform->SetPosition({platform->Position().x, height});
        // Includes work that the collision code may put off until the next query.
        benchmark::DoNotOptimize(Raycast({100, 20}, -Vector3::Up()));
    }
}
BENCHMARK(PosingPlatforms)->Unit(benchmark::kMicrosecond);

void LoadingALevel(benchmark::State& state) {
    // The level is also destroyed inside the loop, so the time covers building it, the first tick
    // and tearing it down.
    for (auto _ : state) {
        RunnersOnALevel race;
        race.Tick();
    }
}
BENCHMARK(LoadingALevel)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Orvanta
