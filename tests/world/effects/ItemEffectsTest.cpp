#include "effects/Fight.h"
#include "effects/items/ItemManager.h"
#include "show/Visual.h"

namespace Orvanta {
namespace {

// Runs until the fireball's explosion appears, and then gives the target the knock-back (4) of another hit.
void KnockBackAtTheExplosion(Fight& fight) {
    const auto hasExploded = [] {
        const auto* effect = TestSession::Get<OVNetworkEffect>();
        return effect && effect->NetworkData->EffectDataId == 200022;
    };
    while (fight.HasEffect() && !fight.On(0, hasExploded)) fight.Run();
    fight.Apply({4}, 0.1f, fight.Other(), fight.Other());
}

TEST(ItemEffects, DontHurtRunnersWhoAreHiddenProtectedOrOutOfReach) {
    const auto nothing = [](Fight&) {};
    const struct {
        const char* what;
        int skill;
        float distance;
        std::function<void(Fight&)> beforeUse, afterUse;
    } cases[] = {
        {"a sure shot at one who hides", 20003, 5,
            [](Fight& fight) { fight.Apply({14}, 9, fight.Other(), fight.Other()); }, nothing},
        {"a fireball where another one has hit", 20002, 11, nothing, KnockBackAtTheExplosion},
        {"a bomb fish far away", 20016, 30, nothing, nothing},
        {"a hammer behind", 20019, -3, nothing, nothing},
        {"lightning behind, to where its owner turned later", 20018, -8, nothing,
            [](Fight& fight) { fight.Hold(-1), fight.Run(10), fight.Hold(0); }},
    };
    for (const auto& c : cases) {
        Fight fight(c.distance);
        const float hp = fight.Other().CurrentHp;
        c.beforeUse(fight);
        fight.Use(c.skill);
        c.afterUse(fight);
        fight.RunUntilOver(15);
        EXPECT_EQ(fight.Other().CurrentHp, hp) << c.what;
        EXPECT_FALSE(fight.HasEffect()) << c.what << ": expected the effect to end";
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
        Fight fight(c.distance);
        const float hp = fight.Other().CurrentHp;
        fight.Use(c.skill);
        fight.RunUntilOver(10);
        EXPECT_LT(fight.Other().CurrentHp, hp) << c.what;
    }
}

// The fish starts towards its target at once, and doesn't have to turn round first.
TEST(ItemEffects, OfBombFishFlyTowardsTheirTarget) {
    for (const float side : {-1.f, 1.f}) {
        Fight fight(30);
        const auto fish = [&](const char* name) {
            return fight.On(0, [&]() -> GameObject* {
                const auto* effect = TestSession::Get<OVNetworkEffect>();
                return effect && effect->Object().Name() == std::string("templates/effects/") + name
                           ? &effect->Object()
                           : nullptr;
            });
        };
        fight.Use(20016);
        for (int tick = 0; tick < 300 && !fish("bomb_fish"); ++tick) fight.Run();
        ASSERT_TRUE(fish("bomb_fish"));
        fight.Run(5);
        const float x = fish("bomb_fish")->Position().x;
        fight.On(0, [&] { fight.Other().NetworkCC().Teleport({x + 4 * side, 0}); });
        for (int tick = 0; tick < 300 && !fish("bomb_fish_flying"); ++tick) fight.Run();
        ASSERT_TRUE(fish("bomb_fish_flying"));
        fight.Run(4);
        EXPECT_GT((fish("bomb_fish_flying")->Position().x - x) * side, 0.1f) << side;
    }
}

TEST(ItemEffects, OfSlimeShieldsBlockTheWholeHit) {
    Fight fight(1.7f);
    fight.Use(20008);
    fight.Run(10);
    fight.Hit(10, {1, 7});
    fight.RunUntilOver(2);
    fight.On(0, [&] {
        EXPECT_EQ(fight.Hero().CurrentHp, 100);
        EXPECT_EQ(fight.HeroBuffs, std::set{15});
        EXPECT_EQ(fight.OtherBuffs, std::set{7}) << "expected the attacker to be covered in slime";
    });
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
        Fight fight(c.distance);
        fight.Use(c.skill);
        fight.RunUntilOver(10);
        fight.Run(30);
        EXPECT_GT(fight.Other().Object().Position().x, c.distance + 0.8f) << c.what;
    }
}

TEST(ItemEffects, OfRollingBallsFollowTheGroundAndExplodeAtAWall) {
    Fight fight(11);
    fight.Box({5, 0}, {7, 0.3f});
    fight.Box({12, 0}, {13, 9});
    fight.Use(20017);
    fight.Put({10.5f, 0});
    const float hp = fight.Hero().CurrentHp;
    float farthest = 0;
    while (fight.HasEffect()) {
        fight.On(0, [&] { farthest = TestSession::Get<OVNetworkEffect>()->Object().Position().x; });
        fight.Run();
    }
    EXPECT_NEAR(farthest, 11.2f, 0.3f);
    EXPECT_LT(fight.Hero().CurrentHp, hp) << "expected the explosion to hurt the owner, too";
}

TEST(ItemEffects, ThatAreShotDestroyWeakerEffectsAroundTheirTarget) {
    Fight fight(40);
    fight.Use(20014);
    fight.Run(60);
    const auto slime = [&] { return fight.On(0, [] { return TestSession::Get<OVNetworkEffect>(); }); };
    ASSERT_TRUE(slime()) << "expected the slime to lie in wait";
    const float x = fight.On(0, [&] { return slime()->Object().Position().x; });
    fight.On(0, [&] { fight.Other().NetworkCC().Teleport({x + 1.4f, 0}); });
    fight.Use(20003);
    fight.RunUntilOver(3);
    EXPECT_FALSE(fight.HasEffect());
}

TEST(ItemEffects, OfRocketsCarryRunnersWhoJumpOnThem) {
    Fight fight(10);
    const float hp = fight.Other().CurrentHp;
    fight.Use(20012);
    while (fight.HasEffect()) {
        fight.On(0, [&] {
            const Vector3 rocket = TestSession::Get<OVNetworkEffect>()->Object().Position();
            if (rocket.x > 8) fight.Other().NetworkCC().Teleport({10, rocket.y + 1});
        });
        fight.Run();
    }
    fight.Run(20);
    EXPECT_EQ(fight.Other().CurrentHp, hp);
    EXPECT_GT(fight.Other().Object().Position().y, 3);
}

TEST(ItemEffects, AreDrawnOnTheRunnerWhomTheyFollowOnAllPeers) {
    Fight fight(20, 1, {.Delay = 0.05});
    const auto expectAt = [&](float x, const char* what) {
        for (const int peer : {0, 1})
            fight.On(peer, [&] {
                const auto* effect = TestSession::Get<OVNetworkEffect>();
                ASSERT_TRUE(effect) << what;
                EXPECT_NEAR(effect->Object().GetInChildren<Visual>()->Object().Position().x, x, 0.5f)
                    << what << ", on peer " << peer;
            });
    };
    fight.Use(20003);
    fight.Run(60);
    expectAt(20, "the sight of a sure shot");
    fight.RunUntilOver(3);
    fight.Use(20018);
    fight.Run(10);
    fight.Put({5, 0});
    fight.Run(60);
    expectAt(5, "lightning");
}

TEST(ItemEffects, CanBeInvisibleForTheirOwner) {
    Fight fight(5, 1);
    fight.Use(20020);
    fight.Run(30);
    for (const int peer : {0, 1})
        fight.On(peer, [&] {
            const bool isOwner = fight.Hero(peer).HasInputAuthority();
            EXPECT_EQ(TestSession::Get<OVNetworkEffect>()->Object().Get<Visual>()->Enabled(), !isOwner);
        });
    fight.RunUntilOver(5);
    EXPECT_FALSE(fight.HasEffect());
}

TEST(ItemEffects, GiveTheirOwnerAnotherItem) {
    Fight fight(5);
    fight.On(0, [] { GameObject::Create("ItemManager").Add<ItemManager>(); });
    fight.Use(20024);
    fight.RunUntilOver(2);
    ASSERT_FALSE(fight.Hero().ItemSlots.Empty());
    EXPECT_GT(fight.Hero().ItemSlots[0].ItemId, 0);
}

}  // namespace
}  // namespace Orvanta
