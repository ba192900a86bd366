/*
 * Simulates short encounters to check what follows when runners meet creatures, each other and a
 * crown. The creature tests tell two contacts apart by their traces: a landing takes health from
 * the creature, while a touch from the side raises its Hurt count. Two crown tests use a
 * stand-alone crown that only records its calls, and the last one drops the real template and
 * measures where it comes to rest.
 */
#include <gtest/gtest.h>

#include "collision/Collider.h"
#include "data/heroes/HeroData.h"
#include "level/objects/OVCrown.h"
#include "match/GameModeManager.h"
#include "simulation/Creature.h"
#include "simulation/Duel.h"

namespace Orvanta {
namespace {

using enum BuffType;

class CreatureEncounter : public Duel {
public:
    explicit CreatureEncounter(std::vector<BuffData> buffs = {}) : Duel(std::move(buffs)) {
        slug = Creature::Spawn(*this, {20, 0.5f}, [](GameObject& object) {
            object.SetTag("Npc");
            object.Get<CapsuleMover>()->SetEnabled(false);
            BoxCollider& box = object.Add<BoxCollider>();
            box.SetSize({1, 1});
            box.SetTrigger(true);
        });
        // Otherwise Tick would make the creature run away from x = 20, where the tests place their
        // runners.
        slug->Moves = false;
    }
    // Returns how often the runner has landed on the creature since the last call.
    int TakeStomps() {
        // The health lost since the last call is divided by the damage of one landing and rounded,
        // so a loss of twice that damage gives 2.
        const float lostHp = _hp - slug->CurrentHp;
        _hp = slug->CurrentHp;
        return int(std::lround(lostHp / OnHost([&] { return DataManager::Heroes[1].JumpAttackDamage; })));
    }
    Ref<Creature> slug;

private:
    // Must equal the MaxHp that Creature sets on spawning, or the first TakeStomps would count a
    // loss that never happened.
    float _hp = 1000;
};

TEST(Contacts, RunnersWhoLandOnACreatureHurtItAndBounce) {
    CreatureEncounter encounter;
    encounter.PutRunner({20, 3});
    // Stops at the tick of the landing, so that the ten ticks below show the bounce. Without a
    // landing it gives up after 60 ticks.
    for (int tick = 0; tick < 60 && encounter.slug->CurrentHp == 1000; ++tick) encounter.RunTicks();
    EXPECT_EQ(encounter.TakeStomps(), 1);
    encounter.RunTicks(10);
    EXPECT_GT(encounter.Mover().Velocity->y, 5);
    EXPECT_GT(encounter.Place().y, 1.5f);
    EXPECT_EQ(encounter.TakeStomps(), 0);
    EXPECT_EQ(encounter.slug->Hurt, 0);
}

TEST(Contacts, RunnersWhoTouchACreatureAreHurtUnlessProtected) {
    const struct {
        const char* hero;
        int buff;
        bool isHurt;
    } cases[] = {
        {"unprotected", 0, true},
        {"slow", 7, true},
        {"invincible", 18, false},
        {"hidden", 14, false},
        {"passing through", 23, false},
    };
    for (const auto& c : cases) {
        CreatureEncounter encounter({{.ID = 7, .Type = Slow}, {.ID = 18, .Type = Invincible},
            {.ID = 14, .Type = Stealth}, {.ID = 23, .Type = IgnoreNpcCollision}});
        if (c.buff) encounter.GiveBuff(c.buff, 10);
        // The creature's box is one wide around x = 20, so the runner starts inside it at ground
        // level and touches it without landing.
        encounter.PutRunner({20.3f, 0});
        encounter.RunTicks(10);
        EXPECT_EQ(encounter.slug->Hurt > 0, c.isHurt) << c.hero;
        EXPECT_EQ(encounter.TakeStomps(), 0) << c.hero;
    }
}

TEST(Contacts, RunnersRunThroughEachOther) {
    Duel duel({});
    const float other = duel.Other().Object().Position().x;
    duel.OnHost([&] { duel.Hero().Object().SetPosition({other - 8, 0}); });
    duel.HoldDirection(1);
    duel.RunSeconds(0.6f);
    const float speed = duel.Mover().Velocity->x;
    while (duel.Place().x < other + 2) {
        duel.RunTicks();
        // The speed reached after 0.6 s is the lower limit while passing. A failed assertion also
        // leaves the test, so a blocked runner cannot keep the loop going forever.
        ASSERT_GE(duel.Mover().Velocity->x, speed) << duel.Place().x - other;
    }
    EXPECT_NEAR(duel.Other().Object().Position().x, other, 0.01f);
}

struct Crown final : OVCrown {
    int dropped = 0;
    Ref<OVHeroController> touching;
    void DropByHit() override { ++dropped; }
    void OnCollisionWithCharacter(OVHeroController& hero) override { touching = &hero; }
};

TEST(Contacts, CrownsReactToTouchesOnlyInACrownChase) {
    for (const ModeType mode : {ModeType::Main, ModeType::CrownChaser}) {
        Duel duel({});
        duel.OnHost([&] {
            GameModeManager::Instance().SetModeType(mode);
            for (const OVHeroController* hero : {&duel.Hero(), &duel.Other()})
                GameModeManager::Instance().ProcessHeroSpawn(hero->GetPlayerRef());
        });
        const Ref<Crown> crown = duel.OnHost([&] { return &GameObject::Create("Crown").Add<Crown>(); });
        duel.Hero().SetCrown(crown.Get());
        duel.RunTicks(10);
        EXPECT_FALSE(crown->touching) << "expected no touch from afar";
        // The carrier is moved onto Other(), who started 3 away. The touch must come from Other(),
        // not from the carrier.
        duel.OnHost([&] { duel.Hero().Object().SetPosition(duel.Other().Object().Position()); });
        duel.RunTicks(2);
        EXPECT_EQ(crown->touching.Get(), mode == ModeType::CrownChaser ? &duel.Other() : nullptr);
    }
}

TEST(Contacts, StunnedRunnersLoseTheCrown) {
    Duel duel({{.ID = 1, .Type = Stun}, {.ID = 7, .Type = Slow}});
    duel.OnHost([&] {
        Crown& crown = GameObject::Create("Crown").Add<Crown>();
        duel.Hero().SetCrown(&crown);
        // The same damage with a slow comes first, to show that neither a hit nor just any buff
        // costs the crown.
        duel.Hit(5, {7});
        EXPECT_EQ(duel.Hero().OvCrown(), &crown);
        duel.Hit(5, {1});
        EXPECT_FALSE(duel.Hero().OvCrown());
        EXPECT_EQ(crown.dropped, 1);
    });
}

TEST(Crown, LandsOnTheGroundFromAnyHeight) {
    for (const float height : {3.f, 26.f, 50.f}) {
        Track track;
        track.AddGround({-50, -0.2f}, {50, 0});
        track.SpawnRunner({-40, 0});
        OVCrown* crown = track.OnHost([&] {
            return track.Session()
                .Host()
                .Spawn("templates/level/crown", {0, height})
                ->Object()
                .Get<OVCrown>();
        });
        // The crown hangs at its height until it is dropped; then it must rest half a unit above
        // the ground's surface at y = 0.
        track.OnHost([&] { crown->DropByHit(); });
        track.RunSeconds(5);
        EXPECT_NEAR(crown->Object().Position().y, 0.5f, 0.01f) << "from " << height;
    }
}

}  // namespace
}  // namespace Orvanta
