/*
 * Gives buffs to the runners of a Duel and checks how these change control, stats, health and each
 * other. Each test brings its own buff table, and a stats or skills table where the effect reads
 * its numbers from one. GiveBuff and Hit then apply buffs by ID, RunTicks and RunSeconds let them
 * age at 60 ticks a second, and OnHost wraps direct changes to the host's state. Without a given
 * duration a buff lasts one second, which is why many tests wait 61 ticks. The last tests add a
 * client and compare both peers.
 */
#include <gtest/gtest.h>

#include "core/Random.h"
#include "data/heroes/HeroLevelData.h"
#include "effects/self/Shields.h"
#include "effects/status/control/FascinateEffect.h"
#include "effects/status/shields/CountShieldEffect.h"
#include "simulation/Creature.h"
#include "simulation/Duel.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {
namespace {

using enum BuffType;

TEST(Buffs, ShieldsStopHarmThatIsNoStronger) {
    const struct {
        const char* name;
        int buff;
        bool isAccepted;
    } cases[] = {
        {"a weaker stun", 4, false},
        {"a stun as strong", 5, false},
        {"a stronger stun", 6, true},
        {"another kind of harm", 7, false},
        {"help", 8, true},
        {"help that the shield blocks", 9, false},
    };
    for (const auto& c : cases) {
        constexpr BuffRole harm = BuffRole::Harm;
        Duel duel(
            {{.ID = 1, .Type = SuperArmor, .Role = BuffRole::Shield, .Priority = 5, .BlockTypes = {Glide}},
                {.ID = 4, .Type = Stun, .Role = harm, .Priority = 4},
                {.ID = 5, .Type = Stun, .Role = harm, .Priority = 5},
                {.ID = 6, .Type = Stun, .Role = harm, .Priority = 6},
                {.ID = 7, .Type = StatBuff, .Role = harm}, {.ID = 8, .Type = StatBuff},
                {.ID = 9, .Type = Glide}});
        duel.GiveBuff(1);
        duel.Hit(0, {c.buff});
        EXPECT_EQ(duel.Hero().HasStatusEffect(c.buff), c.isAccepted) << c.name;
        // The networked list has to agree with the effects, since other peers learn about buffs
        // from it.
        EXPECT_EQ(duel.Hero()._networkStatusEffects.Contains(c.buff), c.isAccepted) << c.name;
        // The shield itself stays, even when a stronger stun gets through.
        EXPECT_TRUE(duel.FindStatusEffect(1));
    }
}

TEST(Buffs, EndAfterTheirTimeByDamageOrByOtherBuffs) {
    Duel duel({{.ID = 1, .Type = Stealth, .EraseTypes = {Stun}, .EraseByDamage = true},
        {.ID = 2, .Type = Stun}, {.ID = 3, .Type = Slow}});
    const struct {
        const char* happens;
        float damage;
        std::vector<int> buffs;
        int ticks;
        bool isLeft;
    } cases[] = {
        {"nothing for 0.9 s", 0, {}, 54, true},
        {"nothing for a second", 0, {}, 60, false},
        {"a slow", 0, {3}, 1, true},
        {"a stun", 0, {2}, 1, false},
        {"a slow that hurts", 5, {3}, 1, false},
        {"damage alone", 5, {}, 1, true},
    };
    for (const auto& c : cases) {
        duel.GiveBuff(1);
        duel.Hit(c.damage, c.buffs);
        duel.RunTicks(c.ticks);
        EXPECT_EQ(duel.FindStatusEffect(1) != nullptr, c.isLeft) << c.happens;
        // Two seconds let all buffs run out, because the next case uses the same duel.
        duel.RunTicks(120);
    }
}

TEST(Buffs, RestartWhenRepeatedExceptForStumbles) {
    Duel duel({{.ID = 1, .Type = Stun}, {.ID = 2, .Type = Stumble}});
    duel.Hit(0, {1, 2}, 1);
    duel.RunTicks(30);
    // The second hit comes at tick 30 and the check at tick 75. The restarted stun lasts until
    // tick 90, while the stumble keeps its first end at tick 60.
    duel.Hit(0, {1, 2}, 1);
    duel.RunTicks(45);
    EXPECT_TRUE(duel.FindStatusEffect(1));
    EXPECT_FALSE(duel.FindStatusEffect(2));
}

TEST(Buffs, ChangeStatsWhileTheyLast) {
    Duel duel({{.ID = 1, .Type = Slow, .BuffStatIDs = {1}}}, {{1, StatType::GroundMaxSpeed, -4}});
    const float normalSpeed = duel.Mover().GroundMaxSpeed;
    // The same buff comes twice in one hit but may slow only once, by 4 and not by 8.
    duel.Hit(0, {1, 1});
    EXPECT_FLOAT_EQ(duel.Mover().GroundMaxSpeed, normalSpeed - 4);
    duel.RunTicks(61);
    EXPECT_FLOAT_EQ(duel.Mover().GroundMaxSpeed, normalSpeed);
}

TEST(Buffs, AreIgnoredBeyondTheirMaximum) {
    std::vector<BuffData> buffs;
    for (int id = 1; id <= 18; ++id) buffs.push_back({.ID = id, .Type = StatBuff});
    Duel duel(buffs);
    for (int id = 1; id <= 18; ++id) duel.GiveBuff(id);
    // There is room for 17 different buffs. The eighteenth is dropped and does not push out an
    // older one.
    EXPECT_TRUE(duel.FindStatusEffect(17));
    EXPECT_FALSE(duel.FindStatusEffect(18));
    duel.GiveBuff(3);  // this buff already has a slot
    EXPECT_TRUE(duel.FindStatusEffect(3));
}

// ------------------------------------------------------------------------------------------ loss of control

TEST(Buffs, TakeControlAway) {
    const struct {
        BuffType type;
        Vector3 velocity;  // one tick later, roughly
        bool forced, animated;
    } cases[] = {
        {Stun, {0, 0}, false, true}, {Silence, {0, 0}, false, true}, {Electricity, {0, 0}, true, false},
        {Airborne, {0, 12}, false, true}, {KnockBack, {10, 0}, false, true},  // away from a hit on his left
        {Stumble, {5, 0}, false, true},                                       // at an endurance of 50 %
    };
    for (const auto& c : cases) {
        // A stumbling runner can still steer. The other kinds block input.
        const bool steers = c.type == Stumble;
        Duel duel({{.ID = 1, .Type = c.type, .IsBlockInput = !steers}});
        duel.ReplaceTable("SkillsLevelData",
            "skill_id\tparameter\tlevel_1\n5\ttarget_airborne_speed\t12\n5\ttarget_knockback_speed\t10\n");
        duel.SkillId = 5;
        duel.HoldDirection(1);
        duel.RunTicks(30);
        // Sets known values right before the hit, so the expected velocities can be worked out: a
        // stumble at 50 endurance turns a speed of 10 into 5.
        duel.OnHost([&] {
            duel.Mover().Endurance = 50;
            duel.Mover().Velocity = {10, 0};
        });
        // The hit comes from his left, so a knock back has to push him to the right, which is +10.
        duel.HitPosition = duel.Place() - Vector3::Right();
        duel.Hit(0, {1}, 0.5f);
        const std::string name(EnumName(c.type));
        EXPECT_NEAR((duel.Mover().Velocity.Get() - c.velocity).Length(), 0, 0.01f) << name;
        EXPECT_EQ(duel.Mover().IsForcedMovement, c.forced) << name;
        EXPECT_EQ(duel.Hero().ActiveAnimator, c.animated) << name;
        // The buff lasts 0.5 s, or 30 ticks. It still works after 20 ticks and is over after 50.
        duel.RunTicks(20);
        EXPECT_EQ(duel.Mover().InputDirection->x, steers) << name;
        duel.RunTicks(30);
        EXPECT_FALSE(duel.Mover().IsForcedMovement) << name;
        EXPECT_TRUE(duel.Hero().ActiveAnimator) << name;
        // The direction has been held all along, so it must count again without a new press.
        EXPECT_EQ(duel.Mover().InputDirection->x, 1) << name;
    }
}

TEST(Buffs, GroggyRunnersGetUpWithFullHealth) {
    Duel duel({{.ID = 16, .Type = Groggy, .IsBlockInput = true}});
    const float maxHp = duel.Hero().Stats().GetValue(StatType::MaxHp);
    // Read from the hero data, so the test keeps working when the duration is changed there.
    const float seconds = duel.OnHost([] { return DataManager::GetHeroLevelData(1, 1)->GroggyDuration; });
    duel.SetHp(1);
    // The state alone starts the effect. The test never gives the buff itself.
    duel.OnHost([&] { duel.Hero().State = NetState::Groggy; });
    duel.RunSeconds(seconds / 2);
    // Health grows evenly from 1 to the maximum. With a maximum of 100, for example, it would be
    // about 51 halfway.
    EXPECT_NEAR(duel.Hero().CurrentHp, 1 + maxHp / 2, 2);
    // The extra 0.1 s makes sure that the end has passed.
    duel.RunSeconds(seconds / 2 + 0.1f);
    EXPECT_EQ(duel.Hero().CurrentHp, maxHp);
    EXPECT_EQ(duel.Hero().State, NetState::Active);
}

TEST(Buffs, FascinatedRunnersWalkToTheirCharmer) {
    Duel duel({{.ID = 13, .Type = Fascinate}});
    // He stands 4 to the right of his charmer, so walking there means a negative velocity.
    duel.OnHost([&] { duel.Hero().Object().SetPosition(duel.Other().Object().Position() + Vector3{4, 0}); });
    duel.Hit(0, {13});
    dynamic_cast<FascinateEffect&>(*duel.FindStatusEffect(13)).SetFascinatedSpeed(2);
    // Runs the effect once by hand, so the new speed shows in the velocity right away.
    duel.OnHost([&] { duel.FindStatusEffect(13)->FixedUpdateNetwork(); });
    EXPECT_NEAR(duel.Mover().Velocity->x, -8, 0.01f);
    EXPECT_LT(duel.Hero().Object().Forward().x, 0);
    EXPECT_FALSE(duel.Hero().Controllable);
    duel.RunTicks(61);
    EXPECT_TRUE(duel.Hero().Controllable);
}

TEST(Buffs, PullingEndsWhenTheTwoMeet) {
    Duel duel({{.ID = 3, .Type = Pulling, .IsBlockInput = true}});
    duel.ReplaceTable("SkillsLevelData", "skill_id\tparameter\tlevel_1\n5\ttarget_pulling_speed\t20\n");
    duel.SkillId = 5;
    duel.OnHost([&] { duel.Hero().Object().SetPosition(duel.Other().Object().Position() + Vector3{10, 0}); });
    duel.Hit(0, {3}, 2);
    // A distance of 10 at a speed of 20 takes about 0.5 s, or 30 ticks. The loop stops at 45
    // ticks, long before the buff's own 2 s are over, so only the meeting can end it in time.
    for (int tick = 0; tick < 45 && duel.FindStatusEffect(3); ++tick) duel.RunTicks();
    EXPECT_FALSE(duel.FindStatusEffect(3));
    EXPECT_LT(std::abs(duel.Place().x - duel.Other().Object().Position().x), 2);
    EXPECT_FALSE(duel.Mover().IsForcedMovement);
}

// ---------------------------------------------------------------------------------------------- shields

TEST(Buffs, ShieldsBreakAMomentAfterTheirFirstHit) {
    // Both kinds of shield follow the same rule.
    for (const BuffType type : {Shield, SlimeShield}) {
        Duel duel({{.ID = 2, .Type = type, .Priority = 8, .IsBlockDamage = true, .BlockTypes = {Stun}},
            {.ID = 1, .Type = Stun, .Priority = 5}});
        const float full = duel.Hero().CurrentHp;
        // Ten seconds are far more than the test needs, so the shield cannot simply run out.
        duel.GiveBuff(2, 10);
        duel.RunTicks(60);
        duel.Hit(5, {1});
        duel.RunTicks(6);
        // This hit comes 6 ticks after the first and must not prolong the shield. The checks
        // follow 14 and 16 ticks after the first hit, on either side of a quarter of a second.
        duel.Hit(5, {1});
        duel.RunTicks(8);
        EXPECT_TRUE(duel.FindStatusEffect(2)) << "expected the shield 0.23 s after the first hit";
        duel.RunTicks(2);
        EXPECT_FALSE(duel.FindStatusEffect(2));
        EXPECT_FALSE(duel.FindStatusEffect(1));
        // The shield has to stop both hits completely, the second one included, although it is
        // already about to break.
        EXPECT_EQ(duel.Hero().CurrentHp, full);
    }
}

TEST(Buffs, BreakTheShieldOfTheRunnerWhoGetsThem) {
    Duel duel({{.ID = 2, .Type = Shield, .Priority = 8, .BlockTypes = {Stun}}, {.ID = 1, .Type = Stun}});
    // The other runner gets the shield here, not the hero.
    duel.ApplyEffects({2}, 10, duel.Other(), duel.Other());
    duel.OnHost([&] {
        // The hero applies the stun, but the data names the other runner as its target. So the
        // other's shield has to block it and break, whoever made the call.
        const auto data = ObjectActionData::Lasting(1, 1, duel.Other().GetNetworkId());
        duel.Hero().ApplyEffects({{&DataManager::Buffs[1], data}});
    });
    duel.RunTicks(30);
    EXPECT_FALSE(duel.Other().HasStatusEffect(1));
    EXPECT_FALSE(duel.Other().HasStatusEffect(2));
}

TEST(Buffs, CountShieldsCountOneHitInAQuarterOfASecond) {
    Duel duel({{.ID = 11, .Type = CountShield, .IsBlockDamage = true}});
    duel.GiveBuff(11, 10);
    int countedHits = 0;
    // The effect exists only once the buff is given, so its limit of two hits and its callback are
    // set afterwards.
    dynamic_cast<CountShieldEffect&>(*duel.FindStatusEffect(11)).SetData(2, [&countedHits] {
        ++countedHits;
    });
    // The hits land at ticks 0, 5 and 10, all within 15 ticks of the first, so they count as one.
    // The next hit comes at tick 18 and counts again.
    for (int hit = 0; hit < 3; ++hit) {
        duel.Hit(5);
        duel.RunTicks(5);
    }
    EXPECT_EQ(countedHits, 1);
    duel.RunTicks(3);
    duel.Hit(5);
    EXPECT_EQ(countedHits, 2);
    // The second counted hit uses the shield up, and it is gone one tick later.
    duel.RunTicks();
    EXPECT_FALSE(duel.FindStatusEffect(11));
}

TEST(Buffs, ArmourHurtsAttackers) {
    Duel duel({{.ID = 5, .Type = SuperArmor, .IsBlockDamage = true}});
    // Links buff 5 to skill 5 and sets the damage that it returns to 7, whatever the strength of
    // the hit.
    duel.ReplaceTable("SkillsLevelData",
        "skill_id\tparameter\tlevel_1\n5\tbuffs.1.owner_buff_id\t5\n5\tbuffs.1.target_damage\t7\n");
    duel.SkillId = 5;
    duel.GiveBuff(5);
    const float full = duel.Hero().CurrentHp, otherHp = duel.Other().CurrentHp;
    duel.Hit(10);
    EXPECT_EQ(duel.Hero().CurrentHp, full);
    EXPECT_EQ(duel.Other().CurrentHp, otherHp - 7);
    // Unlike the shields above, armour does not break when it blocks.
    EXPECT_TRUE(duel.FindStatusEffect(5));

    Creature& creature = *Creature::Spawn(duel, {10, 0});
    duel.ApplyEffects({}, 0, creature, duel.Hero(), 10);
    EXPECT_EQ(duel.Hero().CurrentHp, full);
    // Creatures are hurt like runners: 1000 health minus the same 7.
    EXPECT_EQ(creature.CurrentHp, 993);
}

TEST(Buffs, ShieldsGiveTheirOwnerABuffWhenTheyBlock) {
    Duel duel({{.ID = 10, .Type = SpeedShield, .IsBlockDamage = true}, {.ID = 25, .Type = RunningBoots}});
    duel.ReplaceTable("SkillsLevelData",
        "skill_id\tparameter\tlevel_1\n"
        "5\tbuffs.1.deactivate_owner_buff_id\t25\n"
        "5\tbuffs.1.deactivate_owner_buff_duration\t0.5\n");
    duel.SkillId = 5;
    duel.GiveBuff(10, 1);
    // The first shield runs out without a hit, so its owner gets nothing.
    duel.RunTicks(61);
    EXPECT_FALSE(duel.FindStatusEffect(10));
    EXPECT_FALSE(duel.FindStatusEffect(25)) << "expected no buff, because nothing was blocked";
    duel.GiveBuff(10, 1);
    // The second shield blocks a hit. The boost appears at once, and the shield ends within 4
    // ticks instead of lasting its full second.
    duel.Hit(5);
    EXPECT_TRUE(duel.FindStatusEffect(25));
    duel.RunTicks(4);
    EXPECT_FALSE(duel.FindStatusEffect(10));
}

struct FloatingShield final : SpeedShield {
    // Static, because the object is already removed when the count is checked. Each round has to
    // reset it.
    static inline int boosts = 0;
    void StartBoostOnBadStatusBlock() override { ++boosts; }
};

TEST(Buffs, ShieldsRemoveTheirObjectsWhenTheyEnd) {
    for (const bool isHit : {false, true}) {
        Duel duel({{.ID = 10, .Type = BuffType::SpeedShield, .IsBlockDamage = true}});
        // The template has to be known before Spawn can ask for it by name.
        duel.Session().AddTemplate("SpeedShield", [](GameObject& object) { object.Add<FloatingShield>(); });
        duel.OnHost([&] {
            GameObject& shield = duel.Session().Host().Spawn("SpeedShield")->Object();
            shield.SetParent(&duel.Hero().Object());
            // Puts the object into the spawned state by hand. Its own timer of 9 s is far longer
            // than the test, so only the end of the buff at 1 s can remove it.
            shield.Get<FloatingShield>()->EffectState = OVEffectState::Spawned;
            shield.Get<FloatingShield>()->LifeTimer = TickTimer::FromSeconds(9);
        });
        FloatingShield::boosts = 0;
        duel.GiveBuff(10, 1);
        duel.RunTicks(50);
        EXPECT_TRUE(duel.OnHost([] { return TestSession::Get<FloatingShield>(); }));
        if (isHit) duel.Hit(5);
        // Together with the 50 ticks before, this makes 61, just past the end of the buff.
        duel.RunTicks(11);
        EXPECT_FALSE(duel.OnHost([] { return TestSession::Get<FloatingShield>(); }));
        // Only a blocked hit may start the boost, so the count is 1 with a hit and 0 without.
        EXPECT_EQ(FloatingShield::boosts, isHit);
    }
}

// ------------------------------------------------------------------------------------------------- help

TEST(Buffs, HealingRestoresAPercentageOfTheLostHealth) {
    Duel duel({{.ID = 27, .Type = HealingLostHpPercent}});
    duel.ReplaceTable("SkillsLevelData",
        "skill_id\tparameter\tlevel_1\n5\tbuffs.1.buff_id\t27\n5\tbuffs.1.stats.hp_percent\t50\n");
    duel.SkillId = 5;
    const float maxHp = duel.Hero().Stats().GetValue(StatType::MaxHp);
    // 60 health are missing. Half of that is 30, so he ends 30 below his maximum.
    duel.SetHp(maxHp - 60);
    duel.GiveBuff(27);
    EXPECT_FLOAT_EQ(duel.Hero().CurrentHp, maxHp - 30);
    // The healing happens once. The buff must not add more while it lasts.
    duel.RunTicks(10);
    EXPECT_FLOAT_EQ(duel.Hero().CurrentHp, maxHp - 30);
}

// ----------------------------------------------------------------------------------------- over the network

// The client predicts its own runner, so it must apply the buff, too. Otherwise the host's state would
// correct it all the time.
TEST(Buffs, SlowTheClientsOwnRunnerOnItsScreenToo) {
    Duel duel({{.ID = 7, .Type = Slow, .BuffStatIDs = {1}}}, {{1, StatType::GroundMaxSpeed, -4}}, 1,
        {.Delay = 0.1});
    duel.HoldDirection(1);
    // Two seconds let the runner reach his full speed and the client catch up, before the speed is
    // taken as the reference.
    duel.RunTicks(120);
    const float speed = duel.Mover(1).Velocity->x;
    duel.Hit(0, {7}, 3);
    // 120 of the buff's 180 ticks have passed here, so both peers must still show the slower
    // speed. The later check is well past its end.
    duel.RunTicks(120);
    EXPECT_NEAR(duel.Mover(0).Velocity->x, speed - 4, 0.1f);
    EXPECT_NEAR(duel.Mover(1).Velocity->x, speed - 4, 0.1f);
    duel.RunTicks(180);
    EXPECT_NEAR(duel.Mover(1).Velocity->x, speed, 0.1f);
}

TEST(Buffs, NeverMakeASlowedRunnerGoBackwards) {
    // Taking 100 off the maximum speed would leave it below zero, so it has to stop at 0.
    Duel duel({{.ID = 7, .Type = Slow, .BuffStatIDs = {1}}}, {{1, StatType::GroundMaxSpeed, -100}});
    duel.HoldDirection(1);
    duel.RunTicks(60);
    duel.Hit(0, {7}, 10);
    // The buff lasts 10 s, so he is still slowed when his velocity is checked.
    duel.RunSeconds(3);
    EXPECT_NEAR(duel.Mover().Velocity->x, 0, 1);
}

TEST(Buffs, AreTheSameOnHostAndClientOverABadConnection) {
    Duel duel({{.ID = 1, .Type = Stun, .IsBlockInput = true}, {.ID = 2, .Type = Shield, .BlockTypes = {Stun}},
                  {.ID = 3, .Type = Stealth, .EraseTypes = {Slow}}, {.ID = 4, .Type = Slow},
                  {.ID = 5, .Type = Electricity, .IsBlockInput = true}},
        {}, 1, {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1});
    // Reads the networked list of one peer in its own order, so the comparison below fails on a
    // different order as well.
    const auto buffIds = [&](int peer) {
        return duel.OnPeer(peer, [&] {
            std::vector<int> ids;
            for (const auto& [id, data] : duel.Hero(peer)._networkStatusEffects) ids.push_back(id);
            return ids;
        });
    };
    // The fixed seed gives the same hits in each run, so a failure can be repeated.
    Random random(5);
    size_t activeBuffs = 0;
    for (int round = 0; round < 8; ++round) {
        for (int hit = 0; hit < 4; ++hit) {
            // Short buffs of 0.3 s end during the pause below, while those of 100 s outlast the
            // test. So both removed and remaining buffs are compared.
            duel.Hit(0, {random.Int(1, 6)}, random.Chance(0.5f) ? 0.3f : 100);
            duel.RunTicks(random.Int(1, 12));
        }
        // A second without new hits gives the client time to receive what was delayed or lost.
        duel.RunTicks(60);
        EXPECT_EQ(buffIds(0), buffIds(1));
        activeBuffs += buffIds(0).size();
        EXPECT_EQ(duel.Hero(0).ActiveAnimator, duel.Hero(1).ActiveAnimator);
        EXPECT_EQ(duel.Hero(0).CurrentHp, duel.Hero(1).CurrentHp);
    }
    // Empty lists would be equal, too. More than 8 buffs over the 8 rounds show that there was
    // something to compare.
    EXPECT_GT(activeBuffs, 8u);
}

}  // namespace
}  // namespace Orvanta
