/*
 * Applies effects to a creature in a duel and checks its health, speed and buffs. Changes to the
 * creature are made on the host, and ticks then let time pass. One test also looks at the creature
 * from a client.
 */
#include "agents/npcs/BaseNpc.h"

#include <gtest/gtest.h>

#include "agents/npcs/NpcManager.h"
#include "simulation/Creature.h"
#include "simulation/Duel.h"

namespace Orvanta {
namespace {

using enum BuffType;

// The creature takes 30 % less damage, so a hit of 10 costs 10 - 3 = 7 of its 1000 health. If it
// is dead or asleep, it loses nothing, and the stun from the same hit doesn't stay either.
TEST(BaseNpc, IsHurtLikeARunnerUnlessItIsDeadOrAsleep) {
    const struct {
        const char* activity;
        NpcStateType state;
        float damage;
    } cases[] = {
        {"runs", NpcStateType::Run, 7},
        {"sleeps", NpcStateType::NotInCameraFov, 0},
        {"is dead", NpcStateType::Die, 0},
    };
    Duel duel({{.ID = 1, .Type = Stun, .IsBlockInput = true}});
    for (const auto& c : cases) {
        Creature& creature = *Creature::Spawn(duel, {10, 0});
        duel.OnHost([&] {
            creature.Stats().SetValue(StatType::DecreaseDamagePercent, 30);
            creature.StateType = c.state;
        });
        duel.RunTicks();
        EXPECT_EQ(creature.IsDead(), c.state == NpcStateType::Die) << c.activity;
        duel.ApplyEffects({1}, 1, duel.Hero(), creature, 10);
        EXPECT_EQ(1000 - creature.CurrentHp, c.damage) << c.activity;
        EXPECT_EQ(creature.HasStatusEffect(1), c.damage > 0) << c.activity;
        // Removes the creature, so that the next case has only its own at this place.
        duel.OnHost([&] { duel.Session().Host().Despawn(creature.NetObject()); });
    }
}

TEST(BaseNpc, IsStunnedAndSlowedForAWhile) {
    // The slow buff refers to row 1 of the stats, which takes 4 from the maximal speed: 6 becomes
    // 2.
    Duel duel({{.ID = 1, .Type = Stun, .IsBlockInput = true}, {.ID = 7, .Type = Slow, .BuffStatIDs = {1}}},
        {{1, StatType::GroundMaxSpeed, -4}}, 1);
    Creature& creature = *Creature::Spawn(duel, {10, 0});
    duel.OnHost([&] {
        EXPECT_EQ(FindAgent(creature.GetPlayerRef()), &creature);
        EXPECT_TRUE(creature.IsNpc());
        creature.Stats().SetValue(StatType::GroundMaxSpeed, 6);
        creature.Mover().Velocity = Vector3{5, 0};
    });
    duel.ApplyEffects({1, 7}, 0.5f, duel.Hero(), creature);
    EXPECT_EQ(creature.Velocity(), Vector3());
    EXPECT_EQ(creature.Mover().GroundMaxSpeed, 2);
    // The buffs last 0.5 s. After 20 ticks the client must still see the stun, and after 40 both
    // effects must be over.
    duel.RunTicks(20);
    duel.OnPeer(1, [&] { EXPECT_TRUE(NpcManager::GetNpc(creature.GetPlayerRef())->HasNetworkBuff(Stun)); });
    duel.RunTicks(20);
    EXPECT_FALSE(creature.HasStatusEffect(1));
    EXPECT_EQ(creature.Mover().GroundMaxSpeed, 6);
}

// At an endurance of 50 %, a stumble costs half of the speed.
TEST(BaseNpc, StumblesFromBuffsThatOnlyWorkOnRunners) {
    Duel duel({{.ID = 201, .Type = StatBuff, .OnlyForRunners = true}, {.ID = 18, .Type = Invincible}});
    Creature& creature = *Creature::Spawn(duel, {10, 0});
    // Buff 18 leaves the speed at 5, and buff 201 halves it to 2.5. The speed is set again for
    // each buff, so the results don't depend on each other.
    for (const auto& [buff, speed] : {std::pair(18, 5.f), std::pair(201, 2.5f)}) {
        duel.OnHost([&] { creature.Mover().Velocity = Vector3{5, 0}; });
        duel.ApplyEffects({buff}, 1, duel.Hero(), creature);
        EXPECT_EQ(creature.Velocity().x, speed) << buff;
    }
}

}  // namespace
}  // namespace Orvanta
