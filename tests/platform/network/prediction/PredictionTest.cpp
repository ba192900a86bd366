/*
 * Runs a host and one client in one process over a simulated slow, lossy network, and checks that
 * the runner the client predicts moves as the host's does. The client's input comes from the
 * fixture's stick through OnInput. Step applies it, and AfterTick records the resulting position
 * under its tick, so that MaxDeviation can compare both peers. RepeatedSteps shows whether ticks
 * were run again after a correction. A test must call SpawnRunner first, because the two runner
 * pointers are null until then.
 */
#include "network/prediction/Prediction.h"

#include <gtest/gtest.h>

#include <map>

#include "collision/CapsuleMover.h"
#include "network/NetworkTransform.h"
#include "network/prediction/MovingSolids.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// Jump holds a tick and not a flag, so Step sees a new press as a higher number, even if the input
// of the tick in which it happened got lost.
struct Stick {
    float Direction = 0;
    int32_t Jump = 0;  // the tick of the last key press
};

// A lift that moves to and fro. Each peer computes its position from the tick, and moves the runners on it.
class Lift final : public NetworkBehaviour {
public:
    static constexpr float Left = 10, Right = 14, Top = 0.5f;

private:
    int TickOrder() const override { return 1; }
    void Spawned() override { Solids().Add(Object()); }
    void Tick() override;
};

struct CapsuleFields {
    float Stamina = 1;  // reduced by each jump; not replicated
};

// A predicted runner that runs, jumps and falls.
class Capsule final : public NetworkTransform, public MovementStep<CapsuleFields> {
public:
    // Both peers live in this process, so each game instance needs a reference to its own runner.
    static inline PerGameInstance<Ref<Capsule>> Here;

    Replicated<MilliVector3> Velocity{this, "Velocity", ComputedBy::Movement};
    Replicated<bool> Grounded{this, "Grounded", ComputedBy::Movement};
    Replicated<Stick> Inputs{this, "Inputs", ComputedBy::Movement};  // the input that the last step applied
    Replicated<int> Coins{this, "Coins"};

    std::map<int, Vector3> Positions;  // position at the end of each tick, without repeated ticks
    int RepeatedSteps = 0;

private:
    void Spawned() override {
        NetworkTransform::Spawned();
        *Here = this;
    }
    void Tick() override { Run(); }
    void AfterTick() override { Positions[Runner().Tick()] = Object().Position(); }
    void Step() override {
        constexpr float dt = 1 / 60.f;
        RepeatedSteps += Runner().IsRerunningTicks();
        // Starts from the last applied input: where GetInput leaves the stick as it is, the runner
        // keeps its direction and Jump doesn't rise, so no second jump starts.
        Stick stick = Inputs;
        GetInput(stick);
        Vector3 velocity = Velocity;
        if (Grounded) {
            // Closes a fifth of the gap to the target speed: from rest with Direction 1, the speed
            // is 1.2 after one tick and 2.16 after two.
            velocity.x += (stick.Direction * 6 - velocity.x) * 0.2f;
            // Drops the fall speed of 0.25 that gravity adds below in each step, which would
            // otherwise pile up while the runner stands.
            velocity.y = std::max(0.f, velocity.y);
            // Inputs must still hold the previous step's input here. Stored earlier, it would
            // equal the stick and no jump would start. Steps in the air store it too, so a press
            // made there doesn't cause a jump on landing.
            if (stick.Jump > Inputs->Jump) {
                velocity.y = 6 * Fields.Stamina;
                Fields.Stamina *= 0.95f;
            }
        }
        Inputs = stick;
        velocity.y -= 15 * dt;
        CapsuleMover& mover = *Object().Get<CapsuleMover>();
        mover.Move(velocity * dt);
        Grounded = mover.IsGrounded();
        Velocity = velocity;
    }
};

void Lift::Tick() {
    const float phase = float(Runner().Tick() % 240) / 240;
    // Goes right in the first half of 240 ticks and back in the second: x is 10 at tick 0, 12 at
    // tick 60, 14 at tick 120 and 12 again at tick 180.
    const Vector3 newPosition{Left + (Right - Left) * (phase < 0.5f ? 2 * phase : 2 - 2 * phase), Top / 2};
    const Vector3 step = newPosition - Object().Position();
    if (Capsule* rider = Capsule::Here->Get()) {
        const Vector3 feet = rider->Object().Position();
        // Compares with the lift's position before this tick's move, so SetPosition must come
        // after it. The 2 is half the width of the lift's collider.
        const bool isOnLift = std::abs(feet.x - Object().Position().x) < 2 && std::abs(feet.y - Top) < 0.05f;
        if (isOnLift) rider->Object().Translate(step);
    }
    Object().SetPosition(newPosition);
}

class PredictedRunner : public testing::Test, RunnerCallbacks {
protected:
    TestSession session{1, {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1},
        InputFormat::Of<Stick>(+[](Stick& stick) { return std::abs(stick.Direction) <= 1; })};
    Stick stick;
    Capsule *host = nullptr, *client = nullptr;  // the runner on each peer

    void OnInput(NetworkRunner&, NetworkInput& input) override { input.Set(stick); }

    // Connects the peers, and spawns a lift and the runner.
    void SpawnRunner(Vector3 position) {
        session.AddTemplate("Lift", [](GameObject& object) {
            object.Add<Lift>();
            object.Add<BoxCollider>().SetSize({4, Lift::Top});
        });
        session.AddTemplate("Capsule", [](GameObject& object) {
            object.Add<Capsule>();
            CapsuleMover& mover = object.Add<CapsuleMover>();
            mover.SetRadius(0.35f);
            mover.SetHeight(1.6f);
            // Half the height, which puts the object's position at the feet, as Lift::Tick
            // expects.
            mover.SetOffset({0, 0.8f});
            object.Add<NetworkObject>().TicksOn = NetworkObject::Ticks::WhereControlled;
            GameObject::Create("InterpolationRoot", &object);
        });
        session.OnClient(0, [&] { session.Client(0).AddCallbacks(*this); });
        session.OnAll([] {
            GameObject& floor = GameObject::Create("Floor");
            floor.SetPosition({0, -1});
            floor.Add<BoxCollider>().SetSize({200, 2});
        });
        session.Join();
        session.RunTicks(180);  // until the client has adjusted how far ahead of the host it runs
        session.OnHost([&] {
            session.Host().Spawn("Lift", {Lift::Left, Lift::Top / 2});
            session.Host().Spawn("Capsule", position, {}, session.Client(0).LocalPlayer());
            host = Capsule::Here->Get();
        });
        session.RunTicks(60);
        session.OnClient(0, [&] { client = Capsule::Here->Get(); });
    }
    // Presses the key for a jump in the client's next tick.
    void PressJump() {
        stick.Jump = session.OnClient(0, [&] { return session.Client(0).Tick() + 1; });
    }
    // Returns the greatest distance between the host's and the client's positions in the last `ticks` ticks
    // of the host.
    float MaxDeviation(int ticks) const {
        float maxDeviation = 0;
        const int last = host->Positions.rbegin()->first;
        // The host must have recorded the whole range, because at() throws for a missing tick.
        // Ticks that the client skipped are left out.
        for (int tick = last - ticks; tick <= last; ++tick)
            if (client->Positions.contains(tick))
                maxDeviation =
                    std::max(maxDeviation, Distance(host->Positions.at(tick), client->Positions.at(tick)));
        return maxDeviation;
    }
};

TEST_F(PredictedRunner, MovesAsOnTheAuthority) {
    SpawnRunner({0, 0, 0});
    // Without loss no input goes missing, so even a single repeated step is an error.
    session.Network().SetQuality({.Delay = 0.1, .Jitter = 0.02});
    client->RepeatedSteps = 0;
    for (int i = 0; i < 5; ++i) {
        stick.Direction = i % 2 ? -1 : 1;
        PressJump();
        session.RunTicks(40);
    }
    EXPECT_GT(std::abs(host->Object().Position().x), 0.5f);
    EXPECT_LT(MaxDeviation(180), 0.02f);
    EXPECT_EQ(client->RepeatedSteps, 0);
}

TEST_F(PredictedRunner, IsCorrectedAfterAnUnpredictedKnock) {
    SpawnRunner({0, 0, 0});
    stick.Direction = 1;
    session.RunTicks(60);
    session.OnHost([&] { host->Velocity = Vector3{-8, 5}; });
    session.RunTicks(20);
    EXPECT_GT(MaxDeviation(20), 0.5f);
    session.RunTicks(60);
    EXPECT_LT(MaxDeviation(30), 0.02f);
}

TEST_F(PredictedRunner, RidesAPlatformAndJumpsFromItWithoutCorrections) {
    SpawnRunner({12, Lift::Top, 0});
    session.RunTicks(60);
    client->RepeatedSteps = 0;
    session.RunTicks(240);
    EXPECT_NEAR(host->Object().Position().y, Lift::Top, 0.03f);
    PressJump();
    session.RunTicks(120);
    EXPECT_LT(MaxDeviation(300), 0.02f);
    // The network still loses packets here, so a few repeated steps are allowed.
    EXPECT_LT(client->RepeatedSteps, 30);
}

TEST_F(PredictedRunner, IsCorrectedOnAMovingPlatform) {
    SpawnRunner({12, Lift::Top, 0});
    session.OnHost([&] { host->Object().Translate({0.5f, 0, 0}); });
    session.RunTicks(90);
    EXPECT_LT(MaxDeviation(20), 0.02f);
}

TEST_F(PredictedRunner, TakesOtherPropertiesFromTheAuthority) {
    SpawnRunner({0, 0, 0});
    session.OnHost([&] { host->Coins = 5; });
    session.RunTicks(60);
    client->RepeatedSteps = 0;
    EXPECT_EQ(client->Coins, 5);
    // The client predicts a change that the authority doesn't make.
    session.OnClient(0, [&] { client->Coins = 6; });
    // Three ticks take 0.05 s, less than the delay of 0.1 s, so no answer from the host can have
    // arrived.
    session.RunTicks(3);
    EXPECT_EQ(client->Coins, 6);
    session.RunTicks(60);
    EXPECT_EQ(client->Coins, 5);
    EXPECT_EQ(client->RepeatedSteps, 0);
}

TEST_F(PredictedRunner, IsDrawnSmoothlyWhenItIsCorrected) {
    SpawnRunner({0, 0, 0});
    session.OnHost([&] { host->Object().Translate({1, 0, 0}); });
    float longestStep = 0;
    Vector3 previousPosition = client->DrawnObject()->Position();
    for (int tick = 0; tick < 60; ++tick) {
        session.RunTicks(1);
        longestStep = std::max(longestStep, Distance(previousPosition, client->DrawnObject()->Position()));
        previousPosition = client->DrawnObject()->Position();
    }
    EXPECT_NEAR(previousPosition.x, 1, 0.01f);
    // Drawing the correction at once would be a step of about 1.
    EXPECT_LT(longestStep, 0.25f);
}

}  // namespace
}  // namespace Orvanta
