#include <nlohmann/json.hpp>
#include <set>

#include "data/DataManager.h"
#include "data/effects/EffectData.h"
#include "data/items/ItemData.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillLevelData.h"
#include "effects/OVNetworkEffect.h"
#include "effects/SpawnEffect.h"
#include "effects/items/ItemManager.h"
#include "foundations/Parameters.h"
#include "show/Visual.h"
#include "simulation/Duel.h"

namespace Orvanta {
namespace {

// Two runners on flat ground. The first looks at the other and uses the game's own items and skills.
class Fight : public Duel {
public:
    explicit Fight(float away, int clients = 0, LineQuality quality = {})
        : Duel(Buffs::OfTheGame, clients, quality) {
        On(0, [&] { Other().NetworkCC().Teleport({away, 0}); });
    }
    void Use(int skillId) {
        On(0, [&] {
            const SkillData& skill = DataManager::Skills[skillId];
            for (const int id : skill.EffectIds)
                SpawnEffect(DataManager::EffectData[id], {.Owner = Hero().GetPlayerRef(),
                                                             .Root = &Hero().Object(),
                                                             .Skill = &skill,
                                                             .ItemId = skillId});
        });
    }
    // Until nothing is left of it, and what became of both meanwhile.
    void Watch(float seconds) {
        for (int tick = 0; tick < seconds * 60 && (tick == 0 || IsGoingOn()); ++tick) {
            Run();
            On(0, [&] {
                for (const auto& [id, buff] : DataManager::Buffs) {
                    if (Hero().HasStatusEffect(id)) Own.insert(id);
                    if (Other().HasStatusEffect(id)) Others.insert(id);
                }
            });
        }
    }
    bool IsGoingOn() {
        return On(0, [] { return TestSession::Get<OVNetworkEffect>(); });
    }
    std::set<int> Own, Others;  // buffs that they had
};

std::set<int> BuffsOf(int skill, const char* name) {
    std::set<int> buffs;
    for (const Json& entry : Member(DataManager::GetSkillParameters(skill, 1), "buffs"))
        if (const int id = GetInt(entry, name)) buffs.insert(id);
    return buffs;
}

TEST(Effects, HitWhoeverIsInFrontWithWhatTheirSkillSays) {
    const struct {
        const char* what;
        int skill;
        float away;
    } cases[] = {
        {"bola", 20001, 6},
        {"fireball", 20002, 11},
        {"homing missile", 20011, 8},
        {"slime", 20014, 5},
        {"ink ball", 20015, 6},
        {"sure shot", 20003, -40},
        {"slime shield that is touched", 20008, 0.5f},
        {"slime shield whose time is over", 20008, 1.7f},
        {"hush", 20009, 5},
        {"bomb fish", 20016, 8},
        {"rolling ball", 20017, 8},
        {"lightning", 20018, 25},
        {"hammer", 20019, 2},
        {"super armor", 20005, 1},
        {"comet", 10101, 2},
        {"whirl", 10401, 1.5f},
        {"fire", 10301, -0.5f},
    };
    for (const auto& c : cases) {
        Fight fight(c.away);
        const float hp = fight.Other().CurrentHp;
        fight.Use(c.skill);
        fight.Watch(10);
        fight.On(0, [&] {
            EXPECT_EQ(fight.Others, BuffsOf(c.skill, "buff_id")) << c.what;
            EXPECT_EQ(fight.Own, BuffsOf(c.skill, "owner_buff_id")) << c.what;
            EXPECT_LE(fight.Other().CurrentHp,
                hp - GetFloat(DataManager::GetSkillParameters(c.skill, 1), "target_damage") * 0.9f)
                << c.what;
        });
        EXPECT_FALSE(fight.IsGoingOn()) << c.what << " stays for ever";
    }
}

TEST(Effects, HelpTheirOwner) {
    const struct {
        const char* what;
        int skill;
        const char* buffs;
    } cases[] = {
        {"shield", 20004, "owner_buff_id"},
        {"speed shield", 20006, "owner_buff_id"},
        {"slime shield", 20008, "owner_buff_id"},
        {"stealth", 20007, "owner_buff_id"},
        {"glide", 20021, "owner_buff_id"},
        {"boots", 20022, "buff_id"},
        {"second wind", 20025, "buff_id"},
        {"gloves", 20026, "buff_id"},
        {"full steam", 10201, "buff_id"},
        {"embers", 10301, "owner_buff_id"},
    };
    for (const auto& c : cases) {
        Fight fight(-30);
        fight.Use(c.skill);
        fight.Watch(15);
        fight.On(0, [&] { EXPECT_EQ(fight.Own, BuffsOf(c.skill, c.buffs)) << c.what; });
        EXPECT_EQ(fight.Others, std::set<int>()) << c.what;
        EXPECT_FALSE(fight.IsGoingOn()) << c.what << " stays for ever";
    }
}

TEST(Effects, LeaveThoseAloneWhomTheyArentFor) {
    const auto nothing = [](Fight&) {};
    const struct {
        const char* what;
        int skill;
        float away;
        std::function<void(Fight&)> before, after;
    } cases[] = {
        {"a sure shot at one who hides", 20003, 5,
            [](Fight& fight) { fight.Apply({14}, 9, fight.Other(), fight.Other()); }, nothing},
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

TEST(Effects, AreSeenByAllPeersWhereTheyAre) {
    Fight fight(60, 1, {.Delay = 0.05});
    const auto place = [&](int peer) {
        return fight.On(peer, [] {
            const auto* effect = TestSession::Get<OVNetworkEffect>();
            return effect ? effect->Object().Position().x : -1000;
        });
    };
    fight.Use(20001);
    fight.Run(30);
    const float first = place(1);
    fight.Run(30);
    const float speed =
        fight.On(0, [] { return GetFloat(DataManager::GetSkillParameters(20001, 1), "move_speed"); });
    EXPECT_NEAR(place(1) - first, speed / 2, 2) << "a bola flies";
    EXPECT_NEAR(place(1), place(0), speed * 0.2f);
    fight.Run(150);
    EXPECT_EQ(place(1), -1000) << "and is gone";

    fight.Use(20004);
    fight.Run(60);
    fight.Put({20, 0});
    fight.Run(60);
    for (const int peer : {0, 1})
        EXPECT_NEAR(place(peer), fight.Place(peer).x, 0.5f)
            << "a shield stays on its owner, on peer " << peer;
}

TEST(Effects, OfSlimeKeepTheirOwnerFromTheWholeHit) {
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

TEST(Effects, RollAlongTheGroundAndBurstAtAWall) {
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

TEST(Effects, CanBeSeenByTheOthersOnly) {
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

TEST(Effects, GiveTheirOwnerAnotherItem) {
    Fight fight(5);
    fight.On(0, [] { GameObject::Create("ItemManager").Add<ItemManager>(); });
    fight.Use(20024);
    fight.Watch(2);
    ASSERT_FALSE(fight.Hero().ItemSlots.Empty());
    EXPECT_GT(fight.Hero().ItemSlots[0].ItemId, 0);
}

}  // namespace
}  // namespace Orvanta
