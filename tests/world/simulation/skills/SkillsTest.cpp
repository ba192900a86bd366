/*
 * Runs skills on a simulated track with a host and, in some tests, a delayed client, and checks
 * gauge, cooldown, skill chains and spawned effects. SkillTrack prepares the ground, the skill
 * table and the stats, then a test either presses the skill input or calls SkillManager directly
 * and runs ticks. Tables and templates are replaced before the runner spawns, and the stats are
 * set after it, because they belong to the hero. Numbers of ticks are chosen for 60 ticks a
 * second.
 */
#include "data/ReplaceTable.h"
#include "data/effects/EffectData.h"
#include "data/skills/SkillData.h"
#include "effects/OVNetworkEffect.h"
#include "simulation/Track.h"
#include "simulation/hero/OVHero.h"
#include "simulation/skills/SkillManager.h"
#include "simulation/skills/SkillTrigger.h"
#include "simulation/skills/actions/TriggerActions.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {
namespace {

// Adds shortcuts for the skill tests. The ones that reach the hero need a spawned runner, so
// StartOnFlatGround has to come before SetGauge, GaugeLeft, Cooldown and UseSkill.
struct SkillTrack : Track {
    using Track::Track;

    // Spawns the runner on flat ground.
    void StartOnFlatGround(int heroId = 1) {
        // The ground has to exist before the runner does, and the few ticks let the runner settle
        // before a test acts on it.
        AddGround({-100, -1}, {100, 0});
        Track::SpawnRunner({0, 0}, heroId);
        RunTicks(5);
    }
    // Replaces the game's skills.
    void ReplaceSkills(const std::string& rows) {
        // The rows must follow this column order, with tabs between the values and a line break
        // after each row.
        const std::string text =
            "id\tnext_id\tstate_type\tcooldown_done_auto_use\tfullname_key\tdesc_key\tlength\teffect_ids\t"
            "animation_name\ticon_path\ticon_color_path\ticon_frame_path\ticon_glow_path\tvideo_path\t"
            "skill_recovery_on_hit\n";
        // Each peer gets the same table, so that host and clients agree on the skills.
        Session().OnAll([&] { ReplaceTable("Skills", text + rows); });
    }
    void SetGauge(float gauge, float cost, float recovery) {
        Hero().Stats().SetValue(StatType::SkillGauge, gauge);
        Hero().Stats().SetValue(StatType::SkillCost, cost);
        Hero().Stats().SetValue(StatType::SkillRecovery, recovery);
    }
    float GaugeLeft() const { return Hero().Stats().GetValue(StatType::SkillGauge); }
    std::string PlayerKey() const { return Hero().Actor()->PlayerID; }
    // Returns the seconds left as the host sees them, looked up by player key; 0 means that there
    // is no waiting time.
    float Cooldown(int skill) {
        return OnHost(
            [&] { return SkillManager::GetSkillCooldown(PlayerKey(), skill).Cooldown.RemainingSeconds(); });
    }
    // The cast isn't checked at run time, so the actor has to be an OVHero.
    int BoundSkillId() const { return static_cast<OVHero*>(Hero().Actor())->BoundSkill()->ID; }
    // Runs the simulation after the press, so that callers can check the bound skill and the gauge
    // right away.
    void UseSkill() {
        Press(&GameplayInput::UseSkill);
        RunTicks();
    }
};

TEST(Skills, CanBeQueriedAsSoonAsAClientSeesItsRunner) {
    SkillTrack track(1);
    track.AddGround({-100, -1}, {100, 0});
    TestSession& session = track.Session();
    // The explicit return type makes the lambda return a reference. Without it, the lambda would
    // return a copy of the table's entry.
    const SkillData& skill = track.OnHost([&]() -> const SkillData& {
        session.Host().Spawn("templates/runners/dozavi", {}, {}, session.Runner(1).LocalPlayer(),
            [](NetworkObject& object) { object.Object().Get<OVHeroController>()->DataID = 1; });
        return DataManager::Skills[10101];
    });
    session.RunTicks(30, {0});  // only the host runs, so the client receives everything at once
    bool isReady = false;
    // Going one tick at a time makes the query in the first tick in which the trigger exists on
    // the client. Until then the pointer is null, which counts as not ready. Each tick overwrites
    // isReady, so the last one decides.
    for (int tick = 0; tick < 60; ++tick) {
        session.RunTicks(1);
        isReady = track.OnPeer(1, [&] {
            const auto* trigger = TestSession::Get<SkillTrigger>();
            // Ready and usable are different answers: IsSkillReady has to become true although
            // CanUse stays false for lack of gauge.
            EXPECT_FALSE(trigger && trigger->CanUse(skill))
                << "expected the skill to be unavailable with an empty gauge";
            return trigger && trigger->IsSkillReady(skill.ID);
        });
    }
    EXPECT_TRUE(isReady);
}

TEST(Skills, CostGaugeAndCoolDownUntilThereIsEnoughAgain) {
    constexpr int skill = 10101;
    // A use needs the full cost and takes it from the gauge. The cooldown is the time to recover
    // what is then missing for the next use: 40 - 30 leaves 10, so 20 are missing, which takes 2
    // seconds at 10 a second. With 70 left nothing is missing, so it is 0. A refused use changes
    // nothing, and a recovery of 0 gives a cooldown of 0 instead of a division by zero.
    const struct {
        const char* what;
        float gauge, cost, recovery;
        bool isUsed;
        float gaugeLeft, cooldown;
    } cases[] = {
        {"enough for more than one use", 100, 30, 10, true, 70, 0},
        {"enough for one use", 40, 30, 10, true, 10, 2},
        {"exactly enough", 30, 30, 10, true, 0, 3},
        {"too little", 29, 30, 10, false, 29, 0},
        {"a gauge that doesn't recover", 30, 30, 0, true, 0, 0},
    };
    for (const auto& c : cases) {
        SkillTrack track;
        track.StartOnFlatGround();
        track.SetGauge(c.gauge, c.cost, c.recovery);
        EXPECT_EQ(
            track.OnHost([&] { return SkillManager::StartCooldown(track.PlayerKey(), skill); }), c.isUsed)
            << c.what;
        EXPECT_FLOAT_EQ(track.GaugeLeft(), c.gaugeLeft) << c.what;
        EXPECT_FLOAT_EQ(track.Cooldown(skill), c.cooldown) << c.what;
    }
}

TEST(Skills, CoolDownFasterWithOrbsAndAreReadyAtTheStartOfARound) {
    using enum StatType;
    constexpr int skill = 10101;
    SkillTrack track;
    track.StartOnFlatGround();
    const auto recover = [&] { SkillManager::RecoveryGauge(track.Hero().GetPlayerRef(), 1, 5); };
    track.SetGauge(40, 30, 10);
    track.OnHost(recover);
    EXPECT_FLOAT_EQ(track.GaugeLeft(), 40) << "expected no change, because the skill is ready";
    // The use leaves 10 of 40, with 20 missing and 2 seconds to wait. The 5 from the orb raise the
    // gauge to 15, so 15 are missing and the wait shrinks to 1.5 seconds.
    track.OnHost([&] { SkillManager::StartCooldown(track.PlayerKey(), skill); });
    track.OnHost(recover);
    EXPECT_FLOAT_EQ(track.GaugeLeft(), 15);
    EXPECT_FLOAT_EQ(track.Cooldown(skill), 1.5f);
    // The event discards the gauge of 15 and the running cooldown: the gauge goes to its initial
    // value and the skill is ready at once.
    track.OnHost([] { SkillTriggerEvent::Trigger(SkillTriggerEvent::E::StartCoolTime); });
    EXPECT_FLOAT_EQ(track.GaugeLeft(), track.Hero().Stats().GetValue(StatType::SkillInitialGauge));
    EXPECT_FLOAT_EQ(track.Cooldown(skill), 0);
}

TEST(Skills, GetTheGaugeOfOrbsOnClientsToo) {
    SkillTrack track(1, {.Delay = 0.05});
    track.StartOnFlatGround();
    // The gauge is set on host and client separately, so that both start the skill from the same
    // value.
    for (const int peer : {0, 1})
        track.OnPeer(peer, [&] { track.Hero(peer).Stats().SetValue(StatType::SkillGauge, 100); });
    track.UseSkill();
    track.RunTicks(60);
    track.OnHost([&] { SkillManager::RecoveryGauge(track.Hero().GetPlayerRef(), 1, 30); });
    // The orb is granted on the host only, so the client needs these ticks to learn of it over the
    // delayed connection.
    track.RunTicks(30);
    for (const int peer : {0, 1})
        EXPECT_FLOAT_EQ(track.Hero(peer).Stats().GetValue(StatType::SkillGauge), 30) << "peer " << peer;
}

TEST(Skills, InAChainContinueWhileTheFirstOneCoolsDown) {
    using enum StatType;
    SkillTrack track;
    // The next_id of the first skill links it to the second, whose next_id of 0 ends the chain.
    track.ReplaceSkills(
        "10101\t10102\tCombo\tFALSE\t\t\t0.1\t\tSkill1\t\t\t\t\t\n"
        "10102\t0\tNormal\tFALSE\t\t\t0.1\t\tSkill1\t\t\t\t\t\n");
    track.StartOnFlatGround();
    track.SetGauge(100, 60, 20);
    // The first skill of a chain takes its cooldown from this value and not from the gauge.
    track.Hero().Stats().SetValue(StatType::SkillComboCooldown, 0.5f);

    track.UseSkill();
    EXPECT_EQ(track.BoundSkillId(), 10101);
    EXPECT_EQ(track.Hero().MovementState, MovementStates::Skill);
    EXPECT_FLOAT_EQ(track.GaugeLeft(), 100) << "expected the first skill to be free";
    EXPECT_NEAR(track.Cooldown(10101), 0.5f, 0.02f);
    // Ten ticks are about 0.17 seconds: longer than the first skill's length of 0.1, but well
    // within its cooldown of 0.5. The second press therefore shows that the chain doesn't wait for
    // that cooldown.
    track.RunTicks(10);
    track.UseSkill();
    EXPECT_EQ(track.BoundSkillId(), 10102);
    EXPECT_FLOAT_EQ(track.GaugeLeft(), 40);
    EXPECT_NEAR(track.Cooldown(10102), 1, 0.02f) << "expected the time for the missing 20, at 20 a second";
    EXPECT_FLOAT_EQ(track.Cooldown(10101), 0);
    // The second skill cools down for 1 second. After 50 ticks, about 0.83 seconds, it is still
    // bound; 15 more make about 1.08 seconds, and the chain is back at its first skill.
    track.RunTicks(50);
    EXPECT_EQ(track.BoundSkillId(), 10102);
    track.RunTicks(15);
    EXPECT_EQ(track.BoundSkillId(), 10101);
}

TEST(Skills, InAChainCanStartByThemselves) {
    using enum StatType;
    SkillTrack track;
    track.ReplaceSkills(
        "10101\t10102\tCombo\tFALSE\t\t\t0.1\t\tSkill1\t\t\t\t\t\n"
        "10102\t0\tNormal\tTRUE\t\t\t0.1\t\tSkill1\t\t\t\t\t\n");
    track.StartOnFlatGround();
    track.SetGauge(100, 60, 20);
    track.Hero().Stats().SetValue(StatType::SkillComboCooldown, 0.5f);
    track.UseSkill();
    // There is no second press. The 40 ticks, about 0.67 seconds, outlast the first skill's
    // cooldown of 0.5, after which the TRUE in the second row starts that skill. The gauge shows
    // it, as only the second skill costs 60.
    track.RunTicks(40);
    EXPECT_EQ(track.BoundSkillId(), 10102);
    EXPECT_FLOAT_EQ(track.GaugeLeft(), 40);
}

// ------------------------------------------------------------------------------------------ effects

struct Ember final : OVNetworkEffect {
    // Replicated, unlike Level and SpawnTick, which are filled only where SetData runs. The test
    // therefore reads those two on the host.
    Replicated<int> EffectDataId{this, "EffectDataId"};
    int Level = 0, SpawnTick = 0;

    void SetData(const GameObject* root, int effectDataId, int itemId, int skillLevel, const SkillData* skill,
        std::optional<Vector3> place) override {
        OVNetworkEffect::SetData(root, effectDataId, itemId, skillLevel, skill, place);
        EffectDataId = effectDataId;
        Level = skillLevel;
        // Keeps the tick of the spawn, from which the test works out the delays between effects.
        SpawnTick = Runner().Tick();
    }
};

// Collects from the current runner, so it has to be called inside OnHost or OnPeer, which choose
// the peer. The order is that of the runner's objects, and the test relies on it being the order
// of spawning.
std::vector<Ember*> Embers() {
    std::vector<Ember*> all;
    for (const NetworkObject* object : NetworkRunner::Current()->Objects())
        if (auto* ember = object->Object().Get<Ember>()) all.push_back(ember);
    return all;
}

TEST(Skills, SpawnTheirEffectsAfterTheirDelays) {
    using enum StatType;
    SkillTrack track(1, {.Delay = 0.05});
    track.Session().AddTemplate("templates/effects/zuziru_fire", [](GameObject& fire) { fire.Add<Ember>(); });
    // The run of 1.5 seconds below outlasts this length of 1.2, so both peers must be idle again
    // by then.
    track.Session().OnAll([] { TuneTable("Skills", "key\tvalue\nlength\t1.2\n"); });
    track.StartOnFlatGround(3);
    // The client needs a gauge of its own, because it starts the skill without waiting for the
    // host's answer.
    track.OnPeer(1, [&] { track.Hero(1).Stats().SetValue(StatType::SkillGauge, 100); });
    track.SetGauge(100, 100, 10);
    track.UseSkill();
    EXPECT_EQ(track.Hero(1).MovementState, MovementStates::Skill)
        << "expected the player to see the skill at once";
    track.RunSeconds(1.5f);
    EXPECT_EQ(track.Hero().MovementState, MovementStates::Idle);
    EXPECT_EQ(track.Hero(1).MovementState, MovementStates::Idle);

    track.OnHost([] {
        const std::vector<Ember*> embers = Embers();
        ASSERT_EQ(embers.size(), 3u);
        EXPECT_EQ(embers[0]->EffectDataId, 103012);
        // Converts a delay from seconds to ticks. The effects have consecutive ids from 103012.
        // Only differences between neighbours are compared, so the tick in which the skill began
        // doesn't matter, and one tick of rounding is allowed.
        const auto due = [&](size_t i) { return DataManager::EffectData[103012 + int(i)].DelayTime * 60; };
        for (const size_t i : {1, 2})
            EXPECT_NEAR(embers[i]->SpawnTick - embers[i - 1]->SpawnTick, due(i) - due(i - 1), 1);
        EXPECT_EQ(embers[2]->Level, 1);
    });
    track.OnPeer(1, [] { EXPECT_EQ(Embers().size(), 3u); });
}

// No skill uses the trigger actions yet.
TEST(Skills, HaveABuilderForEachTriggerAction) {
    SkillTrack track;
    track.StartOnFlatGround();
    track.OnHost([&] {
        // These calls come first, because the map read below must hold a builder for each of the
        // six action types.
        TriggerMakeEffect::Builder::Build();
        TriggerUpdateTargetStat::Builder::Build();
        TriggerAttackTarget::Builder::Build();
        TriggerOnDeath::Builder::Build();
        TriggerTaunt::Builder::Build();
        TriggerDash::Builder::Build();
        SkillTrigger::Builders& builders = *SkillTrigger::ActionBuilders;
        EXPECT_EQ(builders.size(), 6u);
        OVObject& runner = *track.Hero().Actor();
        SkillTriggerData data{.owner = &runner};
        for (const auto& [type, builder] : builders) EXPECT_TRUE(builder->Build(data)->Action(runner));
        const auto dash = builders[SkillTriggerActionType::Dash]->Build(data);
        // A reference to the action's own field, so that the check below sees what Update does to
        // it. The cast relies on the Dash builder making a TriggerDash.
        auto& target = static_cast<TriggerDash&>(*dash)._scanTarget;
        target = &runner;
        dash->Update();
        EXPECT_FALSE(target) << "expected no target, because the runner is already there";
    });
}

}  // namespace
}  // namespace Orvanta
