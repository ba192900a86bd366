#include <nlohmann/json.hpp>

#include "data/skills/SkillLevelData.h"
#include "effects/Fight.h"
#include "foundations/Parameters.h"
#include "interfaces/ScreenEffects.h"
#include "match/pools/IEffectPoolManager.h"
#include "simulation/OV.h"
#include "simulation/input/OVJoystickEvent.h"

namespace Orvanta {
namespace {

std::set<int> BuffsOf(int skill, const char* name) {
    std::set<int> buffs;
    for (const Json& entry : Member(DataManager::GetSkillParameters(skill, 1), "buffs"))
        if (const int id = GetInt(entry, name)) buffs.insert(id);
    return buffs;
}

TEST(Effects, GiveTheirTargetsTheBuffsAndTheDamageOfTheSkill) {
    const struct {
        const char* what;
        int skill;
        float distance;
    } cases[] = {
        {"bola", 20001, 6},
        {"fireball", 20002, 11},
        {"homing missile", 20011, 8},
        {"rocket", 20012, 8},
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
        {"mark", 10501, 2},
        {"hook", 10601, 6},
    };
    for (const auto& c : cases) {
        Fight fight(c.distance);
        const float hp = fight.Other().CurrentHp;
        fight.Use(c.skill);
        fight.RunUntilOver(10);
        fight.On(0, [&] {
            EXPECT_EQ(fight.OtherBuffs, BuffsOf(c.skill, "buff_id")) << c.what;
            EXPECT_EQ(fight.HeroBuffs, BuffsOf(c.skill, "owner_buff_id")) << c.what;
            EXPECT_LE(fight.Other().CurrentHp,
                hp - GetFloat(DataManager::GetSkillParameters(c.skill, 1), "target_damage") * 0.9f)
                << c.what;
        });
        EXPECT_FALSE(fight.HasEffect()) << c.what << ": expected the effect to end";
    }
}

TEST(Effects, GiveTheirOwnerTheBuffsOfTheSkill) {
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
        fight.RunUntilOver(15);
        fight.On(0, [&] { EXPECT_EQ(fight.HeroBuffs, BuffsOf(c.skill, c.buffs)) << c.what; });
        EXPECT_EQ(fight.OtherBuffs, std::set<int>()) << c.what;
        EXPECT_FALSE(fight.HasEffect()) << c.what << ": expected the effect to end";
    }
}

TEST(Effects, ThatStayWithTheirOwnerGiveBuffsToBothRunners) {
    const struct {
        const char* what;
        int skill;
        float distance;
        std::set<int> own, others;
    } cases[] = {
        {"a dance, for both", 10602, 1.5f, {13}, {13}},
        {"a storm, which makes him faster when it hits", 10701, 2, {19, 25, 29}, {6}},
        {"ghosts around him and after others", 10801, 5, {11}, {7}},
    };
    for (const auto& c : cases) {
        Fight fight(c.distance);
        fight.Use(c.skill);
        fight.RunUntilOver(10);
        EXPECT_EQ(fight.HeroBuffs, c.own) << c.what;
        EXPECT_EQ(fight.OtherBuffs, c.others) << c.what;
        EXPECT_FALSE(fight.HasEffect()) << c.what << ": expected the effect to end";
    }
}

TEST(Effects, OfHooksHitTheRunnerAtWhomTheirOwnerAims) {
    const struct {
        const char* how;
        Vector2 aim;
        bool isCancelled, hitsTheFarOne;
    } cases[] = {
        {"a tap", {}, false, false},
        {"up there", {0.8f, 0.4f}, false, true},
        {"up there, but he changes his mind", {0.8f, 0.4f}, true, false},
    };
    for (const auto& c : cases) {
        Fight fight(4, 1);
        fight.Box({7.6f, 3}, {10, 4});
        const Ref<OVHeroController> far = fight.AddRunner({8, 4});
        fight.Run(10);
        fight.On(1, [&] {
            OVJoystickEvent::Trigger(OVJoystickType::Target, OVJoystickEventType::Release, c.aim,
                OVHeroController::Local->Get()->GetPlayerRef(), c.isCancelled);
        });
        fight.Run(10);
        fight.Use(10601);
        bool isFarHit = false;
        for (int tick = 0; tick < 60; ++tick) {
            fight.RunUntilOver(1 / 60.f);
            isFarHit |= fight.On(0, [&] { return far->HasNetworkBuff(BuffType::Pulling); });
        }
        EXPECT_EQ(isFarHit, c.hitsTheFarOne) << c.how;
        EXPECT_EQ(fight.OtherBuffs.empty(), isFarHit) << c.how;
    }
}

TEST(Effects, OfVezeOnlyHitInsideOfTheVisibleCircle) {
    Fight fight(30);
    fight.Put({0, 20});
    fight.Run(5);
    fight.Use(10701);
    for (int tick = 0; tick < 50; ++tick) {
        fight.On(0, [&] {
            fight.Other().NetworkCC().Teleport(fight.Hero().Object().Position() + Vector3{2.9f, 3.2f});
        });
        fight.RunUntilOver(1 / 60.f);
    }
    EXPECT_TRUE(fight.HasEffect());
    EXPECT_EQ(fight.OtherBuffs, std::set<int>())
        << "expected no hit in the corner of a square around the storm";
}

TEST(Effects, OfVezeShowTheirEndOnlyWhileTheRoundRuns) {
    struct ShownEffects final : Component, IEffectPoolManager {
        std::vector<std::string> paths;
        GameObject* Get(std::string_view path) override {
            paths.emplace_back(path);
            return nullptr;
        }
    };
    for (const GamePhase phase : {GamePhase::Running, GamePhase::RoundResult, GamePhase::POTG}) {
        Fight fight(30);
        ShownEffects* shown = nullptr;
        fight.On(0, [&] {
            fight.Session().Host().Spawn("templates/game_phase_manager");
            *OV::EffectPoolManager = shown = &GameObject::Create("Effects").Add<ShownEffects>();
            OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running);
        });
        fight.Run(5);
        fight.Put({0, 20});  // the storm ends when its owner lands
        fight.Run(5);
        fight.Use(10701);
        fight.Run(5);
        ASSERT_TRUE(fight.HasEffect());
        fight.On(0, [&] { OV::GamePhaseManager->Get()->ChangeState(phase); });
        fight.RunUntilOver(10);
        const std::string end = fight.On(0, [] {
            const int storm = DataManager::Skills[10701].EffectIds.front();
            return DataManager::EffectData[DataManager::EffectData[storm].EndEffectId].EffectPath;
        });
        EXPECT_EQ(std::ranges::count(shown->paths, end), phase == GamePhase::Running) << EnumName(phase);
    }
}

TEST(Effects, TeleportDudadToTheRunnerThatSheHasMarked) {
    Fight fight(2);
    fight.Use(10501);
    fight.Run(30);
    fight.On(0, [&] { fight.Other().NetworkCC().Teleport({30, 0}); });
    fight.Use(10502);
    fight.Run(5);
    EXPECT_NEAR(fight.Place(0).x, 30, 1);
    fight.RunUntilOver(10);
    EXPECT_FALSE(fight.HasEffect());
}

// Each ghost absorbs one hit.
TEST(Effects, OfRavazoProtectHimUntilAllGhostsAreUsedUp) {
    Fight fight(-30);
    fight.Use(10801);
    fight.Run(10);
    const int ghosts =
        fight.On(0, [] { return GetInt(DataManager::GetSkillParameters(10801, 1), "ghost_count"); });
    for (int hit = 0; hit <= ghosts; ++hit) {
        const float lostHp = fight.On(0, [&] {
            const float previousHp = fight.Hero().CurrentHp;
            fight.Hero().ApplyEffects({}, fight.Other().GetPlayerRef(), 5);
            return previousHp - fight.Hero().CurrentHp;
        });
        EXPECT_EQ(lostHp > 0, hit == ghosts) << "hit " << hit;
        fight.Run(20);
    }
}

TEST(Effects, AreInTheSamePlaceOnAllPeers) {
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
    EXPECT_NEAR(place(1) - first, speed / 2, 2) << "expected the bola to fly";
    EXPECT_NEAR(place(1), place(0), speed * 0.2f);
    fight.Run(150);
    EXPECT_EQ(place(1), -1000) << "expected the bola to be gone";

    fight.Use(20004);
    fight.Run(60);
    fight.Put({20, 0});
    fight.Run(60);
    for (const int peer : {0, 1})
        EXPECT_NEAR(place(peer), fight.Place(peer).x, 0.5f)
            << "expected the shield on its owner, on peer " << peer;
}

TEST(Effects, AreRotatedAsTheirRowsSay) {
    const struct {
        const char* what;
        int skill;
        float roll;
        bool follows;
        float slant;  // y of the effect's right side while its owner looks to the left
    } cases[] = {
        {"a pad that lies askew", 20013, 30, true, 0.5f},
        {"a shield that turns with its owner", 20004, 0, true, 0},
        {"a shield that doesn't", 20004, 0, false, 0},
    };
    for (const auto& c : cases) {
        Fight fight(-40);
        fight.On(0, [&] {
            auto rows = *DataManager::EffectData;
            EffectData& row = *rows.Find(DataManager::Skills[c.skill].EffectIds[0]);
            row.Rotation = {0, 0, c.roll};
            row.FollowRootRotation = c.follows;
            DataManager::EffectData.Replace(rows);
        });
        fight.Use(c.skill);
        fight.Hold(-1);
        fight.Run(20);
        fight.On(0, [&] {
            const Vector3 right = TestSession::Get<OVNetworkEffect>()->Object().Rotation() * Vector3{1, 0, 0};
            EXPECT_NEAR(right.y, c.slant, 0.01f) << c.what;
            EXPECT_EQ(right.x > 0.8f, c.skill == 20013 || !c.follows) << c.what;
        });
    }
}

// Each peer shows the pictures of all players' effects.
TEST(Effects, ShowTheScreenPicturesOfTheirRows) {
    struct Seen final : ScreenEffectInterface {
        std::vector<std::pair<int, float>> Pictures;
        void Show(const EffectUIData& effect, const Vector3& at, GameObject* /*on*/) override {
            Pictures.emplace_back(effect.ID, at.x);
        }
    } seen;
    Fight fight(-40, 1);
    fight.On(1, [&] { ScreenEffects.Plug(seen); });
    fight.Use(20003);
    fight.Run(30);
    EXPECT_TRUE(seen.Pictures.empty()) << "expected no picture while the shot takes aim";
    fight.Run(120);
    ASSERT_EQ(seen.Pictures.size(), 1u);
    EXPECT_EQ(
        seen.Pictures[0].first, fight.On(0, [] { return DataManager::EffectData[200031].HitUIEffectId; }));
    EXPECT_NEAR(seen.Pictures[0].second, -40, 1);
    fight.On(1, [] { ScreenEffects.Unplug(); });
}

}  // namespace
}  // namespace Orvanta
