/*
 * Checks the parry from the key press to its end: its cost and cooldown, the boost and protection
 * after a hit, and what other peers see of it. Parrier gives the hero a parry with known numbers
 * and starts him with 75 points of gauge. Parry presses the slide key and runs two ticks, so the
 * result can be read on the runner's own peer right away. With a client, input and news need about
 * 0.1 s to cross, and the tests run extra ticks for that.
 */
#include <gtest/gtest.h>

#include "interfaces/Metrics.h"
#include "interfaces/Sounds.h"
#include "simulation/Duel.h"
#include "simulation/OV.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {
namespace {

using enum BuffType;

// A runner whose parry lasts half a second, costs 30 of 100 points of gauge and has a cooldown of a second.
class Parrier : public Duel {
public:
    explicit Parrier(int clients = 0)
        : Duel({{.ID = 17,
                    .Type = BuffType::Parry,
                    .Priority = 15,
                    .IsBlockDamage = true,
                    .BlockTypes = {Stun}},
                   {.ID = 18, .Type = Invincible}, {.ID = 1, .Type = Stun, .Priority = 5},
                   {.ID = 20, .Type = Silence}},
              {}, clients, {.Delay = clients ? 0.1 : 0}) {
        ReplaceTable("HeroesParryData",
            "id\tbuff_id\tduration\teffect_id\tadditional_buff_id\tadditional_buff_duration\tadditional_"
            "effect_id\t"
            "boost_speed\tmax_gauge\tcost\tinitial_gauge\trecovery\tcooldown\n"
            "1\t17\t0.5\t9\t18\t1\t10\t17\t100\t30\t75\t5\t1\n");
        // The hero was spawned before the table was replaced, so he has to read his data again.
        // The gauge is set after that, to start from a known value.
        OnHost([this] { Hero().UpdateData(); });
        SetGauge(75);
    }
    void SetGauge(float gauge) {
        OnHost([&] { Hero().ParryGauge = gauge; });
    }
    void Parry() {
        Press(&GameplayInput::Slide);
        RunTicks(2);
    }
    bool IsParrying() const { return Hero().IsParrying(); }
};

TEST(Parry, CostsGaugeAndCoolsDown) {
    Parrier runner;
    // Takes the uses that the gauge pays for, the progress towards one more and the share of the
    // cooldown that is left. A gauge of 75 at a cost of 30 gives 2 uses, and the remaining 15 are
    // 0.5 of the next.
    const auto expectParryState = [&](int uses, float next, float cooldown) {
        const auto state = runner.OnHost([&] { return runner.Hero().GetParryState(); });
        EXPECT_EQ(state.UsableCount, uses);
        EXPECT_NEAR(state.ProgressToNextParry, next, 0.02f);
        EXPECT_NEAR(state.RemainingCooldownFraction, cooldown, 0.04f);
    };
    expectParryState(2, 0.5f, 0);
    runner.Parry();
    expectParryState(1, 0.5f, 1);
    EXPECT_TRUE(runner.IsParrying());
    runner.RunTicks(30);
    EXPECT_FALSE(runner.IsParrying());
    runner.Parry();  // too early
    // The second press comes 2 + 30 = 32 ticks after the first, so 28 of the 60 ticks of cooldown
    // remain, which is 0.47.
    expectParryState(1, 0.5f, 0.47f);
    runner.RunTicks(30);
    runner.Parry();
    expectParryState(0, 0.5f, 1);
    // The cooldown is over by then, so only the gauge of 15, less than the cost of 30, can prevent
    // the next parry.
    runner.RunTicks(65);
    runner.Parry();  // too expensive
    expectParryState(0, 0.5f, 0);
}

TEST(Parry, TurnsTheFirstHitIntoABoostAndGoesOnBlocking) {
    for (const float wanted : {-1.f, 0.f, 1.f}) {
        Parrier runner;
        const float full = runner.Hero().CurrentHp;
        runner.HoldDirection(wanted);
        runner.Parry();
        runner.Hit(10, {1});
        // Is read before another tick can change the speed. Without a direction the boost goes to
        // the right, as it does when right is held.
        EXPECT_NEAR(runner.Mover().Velocity->x, wanted < 0 ? -17 : 17, 0.01f);
        EXPECT_TRUE(runner.FindStatusEffect(18));
        runner.RunTicks(6);
        runner.Hit(10, {1});
        EXPECT_EQ(runner.Hero().CurrentHp, full);
        EXPECT_FALSE(runner.FindStatusEffect(1));
        // The parry has now run for 2 + 6 + 30 = 38 ticks, longer than its half second.
        runner.RunTicks(30);
        EXPECT_FALSE(runner.FindStatusEffect(17));
    }
}

TEST(Parry, OfAClientIsTheSameOnHostAndClient) {
    Parrier runner(1);
    runner.Press(&GameplayInput::Slide);
    // Long enough for the input to reach the host despite the delay, but shorter than the 30 ticks
    // of the parry.
    runner.RunTicks(20);
    EXPECT_TRUE(runner.Hero(0).IsParrying());
    EXPECT_TRUE(runner.Hero(1).IsParrying());
    EXPECT_EQ(runner.Hero(1).ParryGauge, 45);
    runner.RunTicks(60);
    EXPECT_FALSE(runner.Hero(0).IsParrying());
    EXPECT_FALSE(runner.Hero(1).IsParrying());
}

// Records the effects and sounds of a peer.
struct EffectRecorder final : Component, IEffectPoolManager, SoundInterface {
    std::vector<std::string> effects;
    int soundCount = 0;
    GameObject* Get(std::string_view path) override {
        // Dust is left out because running and landing could add it to the lists that the test
        // compares.
        if (!path.ends_with("dust")) effects.emplace_back(path);
        return &GameObject::Create(std::string(path), nullptr, false);
    }
    int Play(SoundId, GameObject&, SameClipPlayType, float) override { return ++soundCount; }
    // Empties the list, so each check sees only what was shown since the previous one.
    std::vector<std::string> TakeEffects() { return std::exchange(effects, {}); }
    int TakeSoundCount() { return std::exchange(soundCount, 0); }
};

TEST(Parry, IsShownToItsPlayerAtOnceAndToOthersLater) {
    Parrier runner(1);
    EffectRecorder* recorders[2];
    for (const int peer : {0, 1})
        runner.OnPeer(peer, [&] {
            recorders[peer] = &GameObject::Create("Senses").Add<EffectRecorder>();
            *OV::EffectPoolManager = recorders[peer];
            Sounds.Plug(*recorders[peer]);
        });
    // Two ticks are shorter than the delay of 0.1 s, so at this point only the client has acted on
    // the press.
    runner.Parry();
    EXPECT_TRUE(runner.Hero(1).IsParrying());
    EXPECT_EQ(recorders[1]->TakeEffects(), std::vector<std::string>{"parry"});
    EXPECT_EQ(recorders[1]->TakeSoundCount(), 1);
    EXPECT_EQ(recorders[0]->TakeEffects(), std::vector<std::string>{})
        << "expected nothing on the host before the input arrives";
    runner.RunTicks(15);
    EXPECT_EQ(recorders[0]->TakeEffects(), std::vector<std::string>{"parry"});
    EXPECT_EQ(recorders[0]->TakeSoundCount(), 1);
    runner.Hit(10, {1});
    runner.RunTicks(20);
    for (EffectRecorder* peer : recorders) {
        EXPECT_EQ(peer->TakeEffects(), std::vector<std::string>{"counter"}) << (peer == recorders[0]);
        EXPECT_EQ(peer->TakeSoundCount(), 1) << (peer == recorders[0]);
    }
    runner.RunTicks(80);
    for (EffectRecorder* peer : recorders)
        EXPECT_EQ(peer->TakeEffects(), std::vector<std::string>{}) << "expected each effect only once";
}

TEST(Parry, DoesNothingForAHeroWithoutOne) {
    Parrier runner;  // Other() has no parry
    runner.OnHost([&] {
        // The parry table has a single row, so reading the data again must cope with a hero who
        // has none and still leave him his stats.
        runner.Other().UpdateData();
        runner.Other().UseParry();
    });
    runner.RunTicks();
    EXPECT_FALSE(runner.Other().IsParrying());
    EXPECT_GT(runner.Other().Stats().GetValue(StatType::MaxHp), 0);
}

TEST(Parry, IsPreventedBySilence) {
    Parrier runner;
    runner.Hit(0, {20});
    runner.Parry();
    EXPECT_FALSE(runner.IsParrying());
    EXPECT_EQ(runner.Hero().ParryGauge, 75);
}

TEST(Parry, CountsAsSlideWhileRunning) {
    struct : MetricsInterface {
        int Slides = 0;
        void Count(PlayerRef, std::string_view what) override { Slides += what == "slide_use"; }
    } metrics;
    Parrier runner;
    runner.OnHost([&] { Metrics.Plug(metrics); });
    // The count adds up over both rounds: the parry at rest leaves it at 0, and the one at speed
    // 10 makes it 1.
    for (const float speed : {0.f, 10.f}) {
        runner.OnHost([&] { runner.Hero().NetworkCC().Velocity = Vector3{speed, 0}; });
        runner.Parry();
        EXPECT_TRUE(runner.IsParrying());
        EXPECT_EQ(metrics.Slides, speed > 0) << speed;
        // Outlasts the cooldown of 60 ticks. The gauge of 75 pays for both parries.
        runner.RunTicks(70);
    }
    // The recorder is a local variable, so it is unplugged before it goes out of scope.
    runner.OnHost([] { Metrics.Unplug(); });
}

}  // namespace
}  // namespace Orvanta
