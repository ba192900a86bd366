#include "effects/Fight.h"
#include "effects/items/ItemManager.h"
#include "show/Visual.h"

namespace Orvanta {
namespace {

// Runs until the fireball's explosion appears, and then gives the target the knock-back (4) of another hit.
void ThrowAtTheBurst(Fight& fight) {
    const auto isBurst = [] {
        const auto* effect = TestSession::Get<OVNetworkEffect>();
        return effect && effect->NetworkData->EffectDataId == 200022;
    };
    while (fight.IsGoingOn() && !fight.On(0, isBurst)) fight.Run();
    fight.Apply({4}, 0.1f, fight.Other(), fight.Other());
}

TEST(ItemEffects, LeaveThoseAloneWhomTheyArentFor) {
    const auto nothing = [](Fight&) {};
    const struct {
        const char* what;
        int skill;
        float away;
        std::function<void(Fight&)> before, after;
    } cases[] = {
        {"a sure shot at one who hides", 20003, 5,
            [](Fight& fight) { fight.Apply({14}, 9, fight.Other(), fight.Other()); }, nothing},
        {"a fireball where another one has hit", 20002, 11, nothing, ThrowAtTheBurst},
        {"a bomb fish far away", 20016, 30, nothing, nothing},
        {"a hammer behind", 20019, -3, nothing, nothing},
        {"lightning behind, to where its owner turned later", 20018, -8, nothing,
            [](Fight& fight) { fight.Hold(-1), fight.Run(10), fight.Hold(0); }},
    };
    for (const auto& c : cases) {
        Fight fight(c.away);
        const float hp = fight.Other().CurrentHp;
        c.before(fight);
        fight.Use(c.skill);
        c.after(fight);
        fight.Watch(15);
        EXPECT_EQ(fight.Other().CurrentHp, hp) << c.what;
        EXPECT_FALSE(fight.IsGoingOn()) << c.what << " stays for ever";
    }
}

TEST(ItemEffects, ThatFollowSomebodyFindHimBehindTheirOwner) {
    const struct {
        const char* what;
        int skill;
        float away;
    } cases[] = {
        {"a homing missile", 20011, -6},
        {"a homing missile, far away", 20011, -25},
        {"a bomb fish", 20016, 2},
    };
    for (const auto& c : cases) {
        Fight fight(c.away);
        const float hp = fight.Other().CurrentHp;
        fight.Use(c.skill);
        fight.Watch(10);
        EXPECT_LT(fight.Other().CurrentHp, hp) << c.what;
    }
}

// The fish starts towards its target at once, and doesn't have to turn round first.
TEST(ItemEffects, OfFishFlyToTheSideWhereTheirTargetIs) {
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

TEST(ItemEffects, OfSlimeKeepTheirOwnerFromTheWholeHit) {
    Fight fight(1.7f);
    fight.Use(20008);
    fight.Run(10);
    fight.Hit(10, {1, 7});
    fight.Watch(2);
    fight.On(0, [&] {
        EXPECT_EQ(fight.Hero().CurrentHp, 100);
        EXPECT_EQ(fight.Own, std::set{15});
        EXPECT_EQ(fight.Others, std::set{7}) << "and the hitter is covered in slime";
    });
}

// Most of these items hit from above, but must still throw their target to the side.
TEST(ItemEffects, ThrowBackWhoeverStands) {
    const struct {
        const char* what;
        int skill;
        float away;
    } cases[] = {
        {"fireball", 20002, 11}, {"homing missile", 20011, 8}, {"bomb fish", 20016, 8}, {"hammer", 20019, 2}};
    for (const auto& c : cases) {
        Fight fight(c.away);
        fight.Use(c.skill);
        fight.Watch(10);
        fight.Run(30);
        EXPECT_GT(fight.Other().Object().Position().x, c.away + 0.8f) << c.what;
    }
}

TEST(ItemEffects, RollAlongTheGroundAndBurstAtAWall) {
    Fight fight(11);
    fight.Box({5, 0}, {7, 0.3f});
    fight.Box({12, 0}, {13, 9});
    fight.Use(20017);
    fight.Put({10.5f, 0});
    const float hp = fight.Hero().CurrentHp;
    float farthest = 0;
    while (fight.IsGoingOn()) {
        fight.On(0, [&] { farthest = TestSession::Get<OVNetworkEffect>()->Object().Position().x; });
        fight.Run();
    }
    EXPECT_NEAR(farthest, 11.2f, 0.3f);
    EXPECT_LT(fight.Hero().CurrentHp, hp) << "its owner should have stayed away from there";
}

TEST(ItemEffects, ThatAreShotBreakWhatIsWeakerAroundTheirTarget) {
    Fight fight(40);
    fight.Use(20014);
    fight.Run(60);
    const auto slime = [&] { return fight.On(0, [] { return TestSession::Get<OVNetworkEffect>(); }); };
    ASSERT_TRUE(slime()) << "it lies in wait";
    const float x = fight.On(0, [&] { return slime()->Object().Position().x; });
    fight.On(0, [&] { fight.Other().NetworkCC().Teleport({x + 1.4f, 0}); });
    fight.Use(20003);
    fight.Watch(3);
    EXPECT_FALSE(fight.IsGoingOn());
}

TEST(ItemEffects, OfRocketsCarryWhoeverJumpsOnThem) {
    Fight fight(10);
    const float hp = fight.Other().CurrentHp;
    fight.Use(20012);
    while (fight.IsGoingOn()) {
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

TEST(ItemEffects, AreDrawnOnWhomTheyFollowOnAllPeers) {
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
    fight.Watch(3);
    fight.Use(20018);
    fight.Run(10);
    fight.Put({5, 0});
    fight.Run(60);
    expectAt(5, "lightning");
}

TEST(ItemEffects, CanBeSeenByTheOthersOnly) {
    Fight fight(5, 1);
    fight.Use(20020);
    fight.Run(30);
    for (const int peer : {0, 1})
        fight.On(peer, [&] {
            const bool isOwner = fight.Hero(peer).HasInputAuthority();
            EXPECT_EQ(TestSession::Get<OVNetworkEffect>()->Object().Get<Visual>()->Enabled(), !isOwner);
        });
    fight.Watch(5);
    EXPECT_FALSE(fight.IsGoingOn());
}

TEST(ItemEffects, GiveTheirOwnerAnotherItem) {
    Fight fight(5);
    fight.On(0, [] { GameObject::Create("ItemManager").Add<ItemManager>(); });
    fight.Use(20024);
    fight.Watch(2);
    ASSERT_FALSE(fight.Hero().ItemSlots.Empty());
    EXPECT_GT(fight.Hero().ItemSlots[0].ItemId, 0);
}

}  // namespace
}  // namespace Orvanta
