/*
 * Follows damage from a hit to its results: lost health, texts on the peers, totals of both
 * players, and death or resurrection. Each test builds a Duel with just the buffs it needs, hits
 * on the host and reads the outcome there, or runs ticks first when a client must hear of it or a
 * buff must end. The last test covers the speed bonus that shards and fever time share.
 */
#include <gtest/gtest.h>

#include "data/constants/GamePlayConsts.h"
#include "data/constants/MovementConsts.h"
#include "events/EventBus.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/players/PlayerManager.h"
#include "match/records/PlayerPlayData.h"
#include "simulation/Duel.h"
#include "simulation/OV.h"
#include "simulation/actor/OVObject.h"
#include "simulation/skills/SkillManager.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {
namespace {

using enum BuffType;

TEST(Damage, IsReducedByArmourAndBlockedByShields) {
    const struct {
        const char* worn;
        int buff;
        float hit, damage;
    } cases[] = {
        {"nothing", 0, 10, 10},
        {"30 % armour", 1, 10, 7},
        {"150 % armour", 2, 10, 0},
        {"a shield", 3, 10, 0},
        {"a slow", 4, 10, 10},
    };
    // Each armour buff names its stat row by ID. A hit of 10 with 30 % armour costs 10 * 0.7 = 7,
    // and 150 % must give 0 rather than heal by 5.
    Duel duel({{.ID = 1, .Type = DecreaseDamagePercent, .BuffStatIDs = {1}},
                  {.ID = 2, .Type = DecreaseDamagePercent, .BuffStatIDs = {2}},
                  {.ID = 3, .Type = Shield, .IsBlockDamage = true}, {.ID = 4, .Type = Slow}},
        {{1, StatType::DecreaseDamagePercent, 30}, {2, StatType::DecreaseDamagePercent, 150}});
    for (const auto& c : cases) {
        if (c.buff) duel.GiveBuff(c.buff, 0.1f);
        const float previousHp = duel.Hero().CurrentHp;
        duel.Hit(c.hit);
        EXPECT_FLOAT_EQ(previousHp - duel.Hero().CurrentHp, c.damage) << c.worn;
        // The buff lasts 0.1 s, or 6 ticks, so it is gone before the next case and armour does not
        // add up.
        duel.RunTicks(30);
    }
}

struct ShownTexts : Listener<WorldEffectTextUIEvent> {
    std::string texts;
    ShownTexts() { StartListening(); }
    void OnEvent(const WorldEffectTextUIEvent& event) override { texts += event.Text + ";"; }
};

TEST(Damage, IsShownAsNumbersOnAllPeers) {
    Duel duel({}, {}, 1);
    std::optional<ShownTexts> shown[2];
    // Each listener is created, and later reset, while its own peer is active, so that it hears
    // the events of that peer only.
    for (int peer : {0, 1}) duel.OnPeer(peer, [&] { shown[peer].emplace(); });
    duel.OnHost([&] {
        duel.Hero().RecoveryHp(5);  // at full health
        duel.Hit(1);
        duel.Hit(1.5f);
        duel.Hit(20);
        // The hits took 1 + 1.5 + 20 = 22.5 points, so 30 is more than is missing. Health stops at
        // the maximum, but the text still says 30.
        duel.Hero().RecoveryHp(30);
    });
    duel.RunTicks(30);
    const float maxHp = duel.Hero().Stats().GetValue(StatType::MaxHp);
    EXPECT_EQ(duel.Hero().CurrentHp, maxHp) << "expected no more than full health";

    duel.OnHost([&] {
        constexpr bool showText = false;
        for (int i = 0; i < 30; ++i) duel.Hero().ApplyDamage({}, 0.2f, showText);  // as the dead zone does
        duel.Hit(1000);
    });
    duel.RunTicks(30);
    for (int peer : {0, 1})
        duel.OnPeer(peer, [&] {
            // The hits of 1 and 1.5 leave a single text between them, and the recovery at full
            // health and the thirty small hits leave none.
            EXPECT_EQ(shown[peer]->texts, "-1;-20;30;-1000;") << peer;
            shown[peer].reset();
        });
}

TEST(Damage, IsCountedForBothPlayers) {
    Duel duel({{.ID = 3, .Type = Shield, .IsBlockDamage = true}});
    duel.OnHost([&] {
        // The totals are kept in player objects, which a Duel does not spawn by itself.
        for (const OVHeroController* hero : {&duel.Hero(), &duel.Other()})
            duel.Session().Host().Spawn("templates/player", {}, {}, hero->GetPlayerRef());
        duel.Hit(10);
        duel.Hit(2.5f);
        duel.GiveBuff(3);
        duel.Hit(10);
        // Only 10 + 2.5 count; the hit that the shield blocks adds nothing to either total.
        EXPECT_EQ(PlayerManager::Get(duel.Hero().GetPlayerRef())->PlayData.TotalDamageTaken, 12.5f);
        EXPECT_EQ(PlayerManager::Get(duel.Other().GetPlayerRef())->PlayData.TotalDamageDealt, 12.5f);
    });
}

// A phase manager whose phase the test sets.
struct TestPhaseManager final : Component, IGamePhaseManager {
    // Changes only when a test writes it, because the methods that would change the phase do
    // nothing.
    GamePhase phase = GamePhase::Countdown;
    bool IsValid() const override { return true; }
    GamePhase CurrentPhase() const override { return phase; }
    int GetCurrentRound() const override { return 0; }
    void ChangeState(GamePhase, TickTimer) override {}
    void ChangeStateAfter(float, GamePhase) override {}
    void NextRound() override {}
    bool IsFirstRound() const override { return true; }
    void EnterResultPhase() override {}
    bool IsLastRound() const override { return false; }
};

TEST(Damage, CountsOnlyWhileTheRoundRuns) {
    Duel duel({{.ID = 1, .Type = Stun}});
    const float full = duel.Hero().CurrentHp;
    duel.OnHost([&] {
        TestPhaseManager& phases = GameObject::Create("Phases").Add<TestPhaseManager>();
        *OV::GamePhaseManager = &phases;
        // Outside the running phase a hit must bring neither damage nor its buffs. The same hit is
        // repeated below once the round runs.
        duel.Hit(10, {1});
        EXPECT_EQ(duel.Hero().CurrentHp, full);
        EXPECT_FALSE(duel.FindStatusEffect(1));
        phases.phase = GamePhase::Running;
        duel.Hit(10, {1});
        EXPECT_EQ(duel.Hero().CurrentHp, full - 10);
        EXPECT_TRUE(duel.FindStatusEffect(1));
    });
}

TEST(Damage, IsSurvivedEachTimeDuringAResurrectionBuff) {
    Duel duel({{.ID = 28, .Type = SelfResurrection}, {.ID = 18, .Type = Invincible}});
    duel.ReplaceTable("SkillsLevelData",
        "skill_id\tparameter\tlevel_1\n"
        "5\tbuffs.1.buff_id\t28\n"
        "5\tbuffs.1.stats.hp_percent\t30\n"
        "5\tbuffs.1.stats.buff_id\t18\n"
        "5\tbuffs.1.stats.buff_duration\t0.5\n");
    // Must be set before the buff is given, because ApplyEffects copies it into the buff's data.
    // That is how the buff finds the rows of skill 5, at level 1.
    duel.SkillId = 5;
    duel.GiveBuff(28, 3);
    const float maxHp = duel.Hero().Stats().GetValue(StatType::MaxHp);
    for (int time = 0; time < 2; ++time) {
        duel.Hit(1000);
        duel.RunTicks(2);
        EXPECT_FLOAT_EQ(duel.Hero().CurrentHp, maxHp * 0.3f);
        EXPECT_TRUE(duel.FindStatusEffect(18));
        // The invincibility lasts 0.5 s, or 30 ticks. It has to end before the next round of the
        // loop, or the second hit would be blocked instead of survived.
        duel.RunTicks(40);
        EXPECT_FALSE(duel.FindStatusEffect(18));
    }
    // The buff lasts 3 s, or 180 ticks. The loop used 2 * (2 + 40) = 84 of them, and these 120
    // bring the total to 204.
    duel.RunTicks(120);  // the resurrection buff has ended
    StatsStorage& otherStats = duel.Other().Stats();
    otherStats.SetValue(StatType::SkillGauge, otherStats.GetValue(StatType::SkillCost));
    duel.OnHost([&] { SkillManager::StartCooldown(duel.Other().Actor()->PlayerID, 10201); });
    duel.Hit(1000);
    duel.RunTicks();
    EXPECT_FALSE(duel.Hero().IsSpawned());
    EXPECT_GT(otherStats.GetValue(StatType::SkillGauge), 10)
        << "expected the other runner's gauge to gain from the death";
}

TEST(Boosts, OfShardsRestartAndThoseOfFeverTimeAreDelayed) {
    Duel duel({});
    const auto isFaster = [&] { return duel.Mover().Fields.FeverBonus.GroundMaxSpeed > 0; };
    const int ticks = duel.OnHost([] { return int(DataManager::GamePlay->AstraShardBoostDurationTick); });
    duel.OnHost([&] { duel.Hero().OnAcquireAstraShard(); });
    duel.RunTicks(ticks / 2);
    duel.OnHost([&] { duel.Hero().OnAcquireAstraShard(); });
    // With a duration of 120 ticks, this is tick 60 + 118 = 178 after the first shard but only 118
    // after the second, so the bonus is still there only if the second shard restarted it.
    duel.RunTicks(ticks - 2);
    EXPECT_TRUE(isFaster());
    duel.RunTicks(4);
    EXPECT_FALSE(isFaster());

    const float delay = duel.OnHost([] { return DataManager::SystemConsts->FeverTimeDelay; });
    duel.OnHost([] { FeverTimeEvent::Trigger(FeverTimeEvent::E::On); });
    duel.RunSeconds(delay - 0.1f);
    EXPECT_FALSE(isFaster());
    duel.RunSeconds(0.2f);
    EXPECT_TRUE(isFaster());

    // Shards and fever time raise the same bonus, so the end of the shard's boost must not clear
    // what fever time still grants.
    duel.OnHost([&] { duel.Hero().OnAcquireAstraShard(); });
    duel.RunTicks(ticks + 4);
    EXPECT_TRUE(isFaster()) << "expected fever time to outlast a shard's boost";
}

}  // namespace
}  // namespace Orvanta
