#include <gtest/gtest.h>

#include "collision/Collider.h"
#include "data/heroes/HeroData.h"
#include "level/objects/OVCrown.h"
#include "simulation/Creature.h"
#include "simulation/Duel.h"

namespace Orvanta {
namespace {

using enum BuffType;

class Meeting : public Duel {
public:
    explicit Meeting(std::vector<BuffData> buffs = {}) : Duel(std::move(buffs)) {
        slug = Creature::Spawn(*this, {20, 0.5f}, [](GameObject& object) {
            object.SetTag("Npc");
            object.Get<CapsuleMover>()->SetEnabled(false);
            BoxCollider& box = object.Add<BoxCollider>();
            box.SetSize({1, 1});
            box.SetTrigger(true);
        });
        slug->Moves = false;
    }
    void PutHero(Vector3 at) {
        On(0, [&] { Hero().Object().SetPosition(at); });
    }
    // Stomps since the last time.
    int Stomps() {
        const float lost = std::exchange(_hp, slug->CurrentHp) - slug->CurrentHp;
        return int(std::lround(lost / On(0, [&] { return DataManager::Heroes[1].JumpAttackDamage; })));
    }
    Ref<Creature> slug;

private:
    float _hp = 1000;
};

TEST(Contacts, WhoLandsOnACreatureHurtsItAndBounces) {
    Meeting meeting;
    meeting.PutHero({20, 3});
    for (int tick = 0; tick < 60 && meeting.slug->CurrentHp == 1000; ++tick) meeting.Run();
    EXPECT_EQ(meeting.Stomps(), 1);
    meeting.Run(10);
    EXPECT_GT(meeting.Mover().Velocity->y, 5);
    EXPECT_GT(meeting.Place().y, 1.5f);
    EXPECT_EQ(meeting.Stomps(), 0);
    EXPECT_EQ(meeting.slug->Hurt, 0);
}

TEST(Contacts, WhoRunsIntoACreatureIsHurtUnlessProtected) {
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
        Meeting meeting({{.ID = 7, .Type = Slow}, {.ID = 18, .Type = Invincible}, {.ID = 14, .Type = Stealth},
            {.ID = 23, .Type = IgnoreNpcCollision}});
        if (c.buff) meeting.Give(c.buff, 10);
        meeting.PutHero({20.3f, 0});
        meeting.Run(10);
        EXPECT_EQ(meeting.slug->Hurt > 0, c.isHurt) << c.hero;
        EXPECT_EQ(meeting.Stomps(), 0) << c.hero;
    }
}

struct Crown final : OVCrown {
    int dropped = 0;
    void DropByHit() override { ++dropped; }
    void OnCollisionWithCharacter(OVHeroController&) override {}
};

TEST(Contacts, HardHitsCostTheCrown) {
    Duel duel({{.ID = 1, .Type = Stun}, {.ID = 7, .Type = Slow}});
    duel.On(0, [&] {
        Crown& crown = GameObject::Create("Crown").Add<Crown>();
        duel.Hero().SetCrown(&crown);
        duel.Hit(5, {7});
        EXPECT_EQ(duel.Hero().OvCrown(), &crown);
        duel.Hit(5, {1});
        EXPECT_FALSE(duel.Hero().OvCrown());
        EXPECT_EQ(crown.dropped, 1);
    });
}

}  // namespace
}  // namespace Orvanta
