/*
 * Plays out items between two runners and checks what their effects do to health, place, buffs and
 * drawing. A test builds a SkillDuel, whose distance places Other(), spawns effects with UseSkill,
 * lets ticks pass until the effects end or a certain moment comes, and then compares. Effects are
 * looked up through TestSession inside OnHost or OnPeer, so that the lookup meets the state of the
 * wanted peer. Each case of a table gets its own duel, so no effect or damage carries over to the
 * next.
 */
#include "effects/SkillDuel.h"
#include "effects/items/ItemManager.h"
#include "show/Visual.h"

namespace Orvanta {
namespace {

// Runs until the fireball's explosion appears, and then gives the target the knock-back (4) of another hit.
void KnockBackAtTheExplosion(SkillDuel& duel) {
    // The lookup gives null when no effect is there, so the pointer is checked before its data is
    // read.
    const auto hasExploded = [] {
        const auto* effect = TestSession::Get<OVNetworkEffect>();
        return effect && effect->NetworkData->EffectDataId == 200022;
    };
    while (duel.HasEffect() && !duel.OnHost(hasExploded)) duel.RunTicks();
    // The loop above also stops when the fireball is gone without an explosion. The knock-back is
    // still given then.
    duel.ApplyEffects({4}, 0.1f, duel.Other(), duel.Other());
}

TEST(ItemEffects, DontHurtRunnersWhoAreHiddenProtectedOrOutOfReach) {
    // Fills the steps that a case doesn't need, because calling an empty std::function throws.
    const auto nothing = [](SkillDuel&) {};
    const struct {
        const char* what;
        int skill;
        // The place of Other() on the x axis. A negative one is behind Hero(), as for the hammer
        // at -3.
        float distance;
        std::function<void(SkillDuel&)> beforeUse, afterUse;
    } cases[] = {
        {"a sure shot at a hidden runner", 20003, 5,
            [](SkillDuel& duel) { duel.ApplyEffects({14}, 9, duel.Other(), duel.Other()); }, nothing},
        {"a fireball that explodes while another hit knocks its target back", 20002, 11, nothing,
            KnockBackAtTheExplosion},
        {"a bomb fish far away", 20016, 30, nothing, nothing},
        {"a hammer behind", 20019, -3, nothing, nothing},
        {"lightning at a runner to whom its owner only turns later", 20018, -8, nothing,
            [](SkillDuel& duel) {
                // The lightning is already under way here, so a turn of 10 ticks towards the
                // runner at -8 must not make him its target after all.
                duel.HoldDirection(-1);
                duel.RunTicks(10);
                duel.HoldDirection(0);
            }},
    };
    for (const auto& c : cases) {
        SkillDuel duel(c.distance);
        const float hp = duel.Other().CurrentHp;
        // Runs after the health is read, so that harm done by the preparation would fail the case,
        // too.
        c.beforeUse(duel);
        duel.UseSkill(c.skill);
        c.afterUse(duel);
        // Waits for up to 15 seconds, or 900 ticks, but stops once no effect is left. That is why
        // HasEffect() below tells an effect that ended from one that ran out of time.
        duel.RunUntilEffectsEnd(15);
        EXPECT_EQ(duel.Other().CurrentHp, hp) << c.what;
        EXPECT_FALSE(duel.HasEffect()) << c.what << ": expected the effect to end";
    }
}

TEST(ItemEffects, ThatHomeInFindTargetsBehindTheirOwner) {
    const struct {
        const char* what;
        int skill;
        float distance;
    } cases[] = {
        {"a homing missile", 20011, -6},
        {"a homing missile, far away", 20011, -25},
        {"a bomb fish", 20016, 2},
    };
    for (const auto& c : cases) {
        SkillDuel duel(c.distance);
        const float hp = duel.Other().CurrentHp;
        duel.UseSkill(c.skill);
        duel.RunUntilEffectsEnd(10);
        // Asks for a loss of health but not for its amount, so the test still holds when the
        // damage of an item is tuned.
        EXPECT_LT(duel.Other().CurrentHp, hp) << c.what;
    }
}

// The fish starts towards its target at once, and doesn't have to turn round first.
TEST(ItemEffects, OfBombFishFlyTowardsTheirTarget) {
    for (const float side : {-1.f, 1.f}) {
        // At 30 the fish doesn't hurt the runner, as the first test shows, so it is the teleport
        // below that gives the fish its target.
        SkillDuel duel(30);
        // Finds the effect by the name of its template, because the waiting and the flying fish
        // are told apart by it. Gives null if there is no effect or another one.
        const auto findEffect = [&](const char* name) {
            return duel.OnHost([&]() -> GameObject* {
                const auto* effect = TestSession::Get<OVNetworkEffect>();
                return effect && effect->Object().Name() == std::string("templates/effects/") + name
                           ? &effect->Object()
                           : nullptr;
            });
        };
        duel.UseSkill(20016);
        // Waits for at most 300 ticks, or 5 seconds, so a fish that never appears fails the
        // assertion instead of hanging the test.
        for (int tick = 0; tick < 300 && !findEffect("bomb_fish"); ++tick) duel.RunTicks();
        ASSERT_TRUE(findEffect("bomb_fish"));
        duel.RunTicks(5);
        const float x = findEffect("bomb_fish")->Position().x;
        duel.OnHost([&] { duel.Other().NetworkCC().Teleport({x + 4 * side, 0}); });
        for (int tick = 0; tick < 300 && !findEffect("bomb_fish_flying"); ++tick) duel.RunTicks();
        ASSERT_TRUE(findEffect("bomb_fish_flying"));
        duel.RunTicks(4);
        // The factor makes one check of both sides. With side -1, a fish that flew from x to x -
        // 0.5 gives -0.5 * -1 = 0.5 and passes, while one that first flies the wrong way gives a
        // negative number.
        EXPECT_GT((findEffect("bomb_fish_flying")->Position().x - x) * side, 0.1f) << side;
    }
}

TEST(ItemEffects, OfSlimeShieldsBlockTheWholeHit) {
    SkillDuel duel(1.7f);
    duel.UseSkill(20008);
    duel.RunTicks(10);
    duel.Hit(10, {1, 7});
    duel.RunUntilEffectsEnd(2);
    duel.OnHost([&] {
        EXPECT_EQ(duel.Hero().CurrentHp, 100);
        // The sets hold the buffs seen after any tick of RunUntilEffectsEnd, so even a buff that
        // came and went would show up here. Buff 7 of the hit must be on the attacker alone.
        EXPECT_EQ(duel.HeroBuffs, std::set{15});
        EXPECT_EQ(duel.OtherBuffs, std::set{7}) << "expected the attacker to be covered in slime";
    });
}

TEST(ItemEffects, OfSuperArmorStayWhenAnotherProtectionEnds) {
    constexpr int superArmor = 20005, buffAfterParry = 18;
    SkillDuel duel(-30);
    duel.UseSkill(superArmor);
    duel.RunTicks(10);
    // Half a second is 30 ticks, so this buff is over within the next 40 while the armor still has
    // time left.
    duel.GiveBuff(buffAfterParry, 0.5f);
    duel.RunTicks(40);
    EXPECT_FALSE(duel.FindStatusEffect(buffAfterParry));
    EXPECT_TRUE(duel.HasEffect()) << "expected the armor 0.8 s after its start";
    // With the 10 and 40 ticks before, these 70 make 120, or 2 seconds, which is past the armor's
    // 1.7.
    duel.RunTicks(70);
    EXPECT_FALSE(duel.HasEffect()) << "expected the armor to end with its own buff, after 1.7 s";
}

// Most of these items hit from above, but must still throw their target to the side.
TEST(ItemEffects, ThrowStandingTargetsBack) {
    const struct {
        const char* what;
        int skill;
        float distance;
    } cases[] = {
        {"fireball", 20002, 11}, {"homing missile", 20011, 8}, {"bomb fish", 20016, 8}, {"hammer", 20019, 2}};
    for (const auto& c : cases) {
        SkillDuel duel(c.distance);
        duel.UseSkill(c.skill);
        duel.RunUntilEffectsEnd(10);
        // The target may still be moving when the effect ends, so it gets another half second.
        duel.RunTicks(30);
        // The runner must end up farther from Hero() than he stood: the fireball's target starts
        // at 11 and has to pass 11.8.
        EXPECT_GT(duel.Other().Object().Position().x, c.distance + 0.8f) << c.what;
    }
}

TEST(ItemEffects, OfRollingBallsFollowTheGroundAndExplodeAtAWall) {
    SkillDuel duel(11);
    // A step only 0.3 high, which the ball must roll over instead of exploding there.
    duel.AddGround({5, 0}, {7, 0.3f});
    duel.AddGround({12, 0}, {13, 9});
    duel.UseSkill(20017);
    // The owner moves after the ball has been spawned, so that he stands near the wall when it
    // explodes.
    duel.PutRunner({10.5f, 0});
    const float hp = duel.Hero().CurrentHp;
    float farthest = 0;
    while (duel.HasEffect()) {
        // Overwritten before each tick, so after the loop it holds the last place of the ball. The
        // effect can't be null here, because HasEffect() was true and no tick has run since.
        duel.OnHost([&] { farthest = TestSession::Get<OVNetworkEffect>()->Object().Position().x; });
        duel.RunTicks();
    }
    EXPECT_NEAR(farthest, 11.2f, 0.3f);
    EXPECT_LT(duel.Hero().CurrentHp, hp) << "expected the explosion to hurt the owner, too";
}

TEST(ItemEffects, ThatAreShotDestroyWeakerEffectsAroundTheirTarget) {
    SkillDuel duel(40);
    duel.UseSkill(20014);
    duel.RunTicks(60);
    const auto findSlime = [&] { return duel.OnHost([] { return TestSession::Get<OVNetworkEffect>(); }); };
    ASSERT_TRUE(findSlime()) << "expected the slime to lie in wait";
    const float x = duel.OnHost([&] { return findSlime()->Object().Position().x; });
    // The runner stands 1.4 beside the slime, so the slime isn't the target of the shot but only
    // near it.
    duel.OnHost([&] { duel.Other().NetworkCC().Teleport({x + 1.4f, 0}); });
    duel.UseSkill(20003);
    duel.RunUntilEffectsEnd(3);
    EXPECT_FALSE(duel.HasEffect());
}

TEST(ItemEffects, OfRocketsCarryRunnersWhoJumpOnThem) {
    SkillDuel duel(10);
    const float hp = duel.Other().CurrentHp;
    duel.UseSkill(20012);
    while (duel.HasEffect()) {
        duel.OnHost([&] {
            const Vector3 rocket = TestSession::Get<OVNetworkEffect>()->Object().Position();
            // Past x = 8 the runner is put 1 above the rocket before each tick. His x stays 10, so
            // only the rocket's height changes his place.
            if (rocket.x > 8) duel.Other().NetworkCC().Teleport({10, rocket.y + 1});
        });
        duel.RunTicks();
    }
    duel.RunTicks(20);
    EXPECT_EQ(duel.Other().CurrentHp, hp);
    EXPECT_GT(duel.Other().Object().Position().y, 3);
}

TEST(ItemEffects, AreDrawnOnTheRunnerWhomTheyFollowOnAllPeers) {
    SkillDuel duel(20, 1, {.Delay = 0.05});
    const auto expectAt = [&](float x, const char* what) {
        for (const int peer : {0, 1})
            duel.OnPeer(peer, [&] {
                const auto* effect = TestSession::Get<OVNetworkEffect>();
                // A failed ASSERT leaves just this lambda, so the other peer is still checked.
                ASSERT_TRUE(effect) << what;
                EXPECT_NEAR(effect->Object().GetInChildren<Visual>()->Object().Position().x, x, 0.5f)
                    << what << ", on peer " << peer;
            });
    };
    duel.UseSkill(20003);
    duel.RunTicks(60);
    expectAt(20, "the sight of a sure shot");
    // The shot has to be gone before the next item, because expectAt takes whichever effect the
    // session finds.
    duel.RunUntilEffectsEnd(3);
    duel.UseSkill(20018);
    duel.RunTicks(10);
    duel.PutRunner({5, 0});
    duel.RunTicks(60);
    expectAt(5, "lightning");
}

TEST(ItemEffects, CanBeInvisibleForTheirOwner) {
    SkillDuel duel(5, 1);
    duel.UseSkill(20020);
    duel.RunTicks(30);
    for (const int peer : {0, 1})
        duel.OnPeer(peer, [&] {
            const bool isOwner = duel.Hero(peer).HasInputAuthority();
            // The expected value differs between peers: the Visual is off where Hero() has input
            // authority and on elsewhere.
            EXPECT_EQ(TestSession::Get<OVNetworkEffect>()->Object().Get<Visual>()->Enabled(), !isOwner);
        });
    duel.RunUntilEffectsEnd(5);
    EXPECT_FALSE(duel.HasEffect());
}

TEST(ItemEffects, GiveTheirOwnerAnotherItem) {
    SkillDuel duel(5);
    duel.OnHost([] { GameObject::Create("ItemManager").Add<ItemManager>(); });
    duel.UseSkill(20024);
    duel.RunUntilEffectsEnd(2);
    // Stops the test here if no item came, since there would be no slot 0 to read below.
    ASSERT_FALSE(duel.Hero().ItemSlots.Empty());
    EXPECT_GT(duel.Hero().ItemSlots[0].ItemId, 0);
}

}  // namespace
}  // namespace Orvanta
