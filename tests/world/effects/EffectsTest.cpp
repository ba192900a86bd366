/*
 * Uses skills in small simulated matches and checks what their effects do to the runners, where
 * they are and how they end. A SkillDuel puts a hero and another runner at a given distance; a
 * test uses a skill, lets ticks pass and then compares buffs, health or positions. Tables and
 * objects belong to a peer, so they are reached inside OnHost or OnPeer. Expected values mostly
 * come from the skill's own parameters at level 1, which keeps the tests valid when the game is
 * balanced.
 */
#include <nlohmann/json.hpp>

#include "data/skills/SkillLevelData.h"
#include "effects/SkillDuel.h"
#include "foundations/Parameters.h"
#include "interfaces/ScreenEffects.h"
#include "match/pools/IEffectPoolManager.h"
#include "simulation/OV.h"
#include "simulation/input/OVJoystickEvent.h"

namespace Orvanta {
namespace {

// Collects the ids under the given name from the skill's list of buffs; 0 stands for no buff and
// is left out. It reads DataManager, so the tests call it inside OnHost.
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
        // Has to suit the skill's way of hitting. The slime shield comes twice: at 0.5 it is
        // touched, at 1.7 it hits when its time is over.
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
        // Each case gets its own duel, so that buffs and lost health don't carry over.
        SkillDuel duel(c.distance);
        const float hp = duel.Other().CurrentHp;
        duel.UseSkill(c.skill);
        duel.RunUntilEffectsEnd(10);
        duel.OnHost([&] {
            EXPECT_EQ(duel.OtherBuffs, BuffsOf(c.skill, "buff_id")) << c.what;
            EXPECT_EQ(duel.HeroBuffs, BuffsOf(c.skill, "owner_buff_id")) << c.what;
            // At least nine tenths of the damage must arrive: with 500 health and a target_damage
            // of 100, at most 410 may be left. For a skill without damage this only says that the
            // target hasn't gained health.
            EXPECT_LE(duel.Other().CurrentHp,
                hp - GetFloat(DataManager::GetSkillParameters(c.skill, 1), "target_damage") * 0.9f)
                << c.what;
        });
        EXPECT_FALSE(duel.HasEffect()) << c.what << ": expected the effect to end";
    }
}

TEST(Effects, GiveTheirOwnerTheBuffsOfTheSkill) {
    const struct {
        const char* what;
        int skill;
        // The parameter that holds the owner's buffs: some of these skills name them
        // owner_buff_id, others plain buff_id.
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
        // The other runner is far away, so that he must end up without any buff.
        SkillDuel duel(-30);
        duel.UseSkill(c.skill);
        duel.RunUntilEffectsEnd(15);
        duel.OnHost([&] { EXPECT_EQ(duel.HeroBuffs, BuffsOf(c.skill, c.buffs)) << c.what; });
        EXPECT_EQ(duel.OtherBuffs, std::set<int>()) << c.what;
        EXPECT_FALSE(duel.HasEffect()) << c.what << ": expected the effect to end";
    }
}

TEST(Effects, ThatStayWithTheirOwnerGiveBuffsToBothRunners) {
    const struct {
        const char* what;
        int skill;
        float distance;
        // Both sets are written out as ids, as one buff can go to both runners: the dance gives 13
        // to each.
        std::set<int> heroBuffs, otherBuffs;
    } cases[] = {
        {"a dance, for both", 10602, 1.5f, {13}, {13}},
        {"a storm, which makes him faster when it hits", 10701, 2, {19, 25, 29}, {6}},
        {"ghosts around him and after others", 10801, 5, {11}, {7}},
    };
    for (const auto& c : cases) {
        SkillDuel duel(c.distance);
        duel.UseSkill(c.skill);
        duel.RunUntilEffectsEnd(10);
        EXPECT_EQ(duel.HeroBuffs, c.heroBuffs) << c.what;
        EXPECT_EQ(duel.OtherBuffs, c.otherBuffs) << c.what;
        EXPECT_FALSE(duel.HasEffect()) << c.what << ": expected the effect to end";
    }
}

TEST(Effects, OfHooksHitTheRunnerAtWhomTheirOwnerAims) {
    const struct {
        const char* action;
        Vector2 aim;
        bool isCancelled, hitsTheFarOne;
    } cases[] = {
        {"a tap", {}, false, false},
        {"aims at the far runner", {0.8f, 0.4f}, false, true},
        {"aims at the far runner, but cancels", {0.8f, 0.4f}, true, false},
    };
    for (const auto& c : cases) {
        SkillDuel duel(4, 1);
        // Something to stand on for the far runner at (8, 4).
        duel.AddGround({7.6f, 3}, {10, 4});
        // The aim (0.8, 0.4) in the cases is a tenth of this place, so it points from the origin
        // straight at him. The other runner at distance 4 is the one whom a tap hits.
        const Ref<OVHeroController> far = duel.AddIdleRunner({8, 4});
        duel.RunTicks(10);
        duel.OnPeer(1, [&] {
            OVJoystickEvent::Trigger(OVJoystickType::Target, OVJoystickEventType::Release, c.aim,
                OVHeroController::Local->Get()->GetPlayerRef(), c.isCancelled);
        });
        // The aim is released on peer 1, while the hits are decided on the host; these ticks let
        // it arrive before the skill is used.
        duel.RunTicks(10);
        duel.UseSkill(10601);
        bool isFarHit = false;
        // Looks after every tick, for one second in all, because the pull may be over by the end.
        // The |= keeps a hit that was seen once.
        for (int tick = 0; tick < 60; ++tick) {
            duel.RunUntilEffectsEnd(1 / 60.f);
            isFarHit |= duel.OnHost([&] { return far->HasNetworkBuff(BuffType::Pulling); });
        }
        EXPECT_EQ(isFarHit, c.hitsTheFarOne) << c.action;
        // Exactly one of the two runners must be hit: the near one has no buffs if and only if the
        // far one was pulled.
        EXPECT_EQ(duel.OtherBuffs.empty(), isFarHit) << c.action;
    }
}

TEST(Effects, OfVezeOnlyHitInsideOfTheVisibleCircle) {
    SkillDuel duel(30);
    // The storm ends when its owner lands, so he starts high enough to be still falling after the
    // 50 ticks.
    duel.PutRunner({0, 20});
    duel.RunTicks(5);
    duel.UseSkill(10701);
    for (int tick = 0; tick < 50; ++tick) {
        duel.OnHost([&] {
            // Repeated at each tick, since the owner falls and the corner moves with him. The
            // offset is about 4.3 long, although neither of its parts exceeds 3.2.
            duel.Other().NetworkCC().Teleport(duel.Hero().Object().Position() + Vector3{2.9f, 3.2f});
        });
        duel.RunUntilEffectsEnd(1 / 60.f);
    }
    // If the storm were over, the missing buffs below would prove nothing.
    EXPECT_TRUE(duel.HasEffect());
    EXPECT_EQ(duel.OtherBuffs, std::set<int>())
        << "expected no hit in the corner of a square around the storm";
}

TEST(Effects, OfVezeShowTheirEndOnlyWhileTheRoundRuns) {
    // Stands in for the pool on the host: it notes which effects are asked for and returns none,
    // so nothing is shown.
    struct ShownEffects final : Component, IEffectPoolManager {
        std::vector<std::string> paths;
        GameObject* Get(std::string_view path) override {
            paths.emplace_back(path);
            return nullptr;
        }
    };
    for (const GamePhase phase : {GamePhase::Running, GamePhase::RoundResult, GamePhase::POTG}) {
        SkillDuel duel(30);
        ShownEffects* shown = nullptr;
        duel.OnHost([&] {
            // The manager has to exist before its state is changed below, and each round starts in
            // Running so that the storm can begin.
            duel.Session().Host().Spawn("templates/game_phase_manager");
            *OV::EffectPoolManager = shown = &GameObject::Create("Effects").Add<ShownEffects>();
            OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running);
        });
        duel.RunTicks(5);
        duel.PutRunner({0, 20});  // the storm ends when its owner lands
        duel.RunTicks(5);
        duel.UseSkill(10701);
        duel.RunTicks(5);
        ASSERT_TRUE(duel.HasEffect());
        // The phase changes while the storm is still there, so that its end falls into the new
        // phase.
        duel.OnHost([&] { OV::GamePhaseManager->Get()->ChangeState(phase); });
        duel.RunUntilEffectsEnd(10);
        const std::string end = duel.OnHost([] {
            // Follows the tables from the skill to its effect, and from there to the effect shown
            // at the end.
            const int storm = DataManager::Skills[10701].EffectIds.front();
            return DataManager::EffectData[DataManager::EffectData[storm].EndEffectId].EffectPath;
        });
        // The comparison counts as 1 or 0: the end must be shown once in Running and not at all in
        // the other phases.
        EXPECT_EQ(std::ranges::count(shown->paths, end), phase == GamePhase::Running) << EnumName(phase);
    }
}

TEST(Effects, TeleportDudadToTheRunnerThatSheHasMarked) {
    SkillDuel duel(2);
    duel.UseSkill(10501);
    duel.RunTicks(30);
    // The marked runner is moved far away, so the hero can get near 30 in five ticks only by
    // teleporting, not by running.
    duel.OnHost([&] { duel.Other().NetworkCC().Teleport({30, 0}); });
    duel.UseSkill(10502);
    duel.RunTicks(5);
    EXPECT_NEAR(duel.Place(0).x, 30, 1);
    duel.RunUntilEffectsEnd(10);
    EXPECT_FALSE(duel.HasEffect());
}

// Each ghost absorbs one hit.
TEST(Effects, OfRavazoProtectHimUntilAllGhostsAreUsedUp) {
    SkillDuel duel(-30);
    duel.UseSkill(10801);
    duel.RunTicks(10);
    const int ghosts =
        duel.OnHost([] { return GetInt(DataManager::GetSkillParameters(10801, 1), "ghost_count"); });
    // Goes one hit beyond the number of ghosts: with two of them, hits 0 and 1 cost no health and
    // hit 2 does.
    for (int hit = 0; hit <= ghosts; ++hit) {
        const float lostHp = duel.OnHost([&] {
            const float previousHp = duel.Hero().CurrentHp;
            duel.Hero().ApplyEffects({}, duel.Other().GetPlayerRef(), 5);
            return previousHp - duel.Hero().CurrentHp;
        });
        EXPECT_EQ(lostHp > 0, hit == ghosts) << "hit " << hit;
        duel.RunTicks(20);
    }
}

TEST(Effects, AreInTheSamePlaceOnAllPeers) {
    // Peer 1 gets its data with a delay, so the two peers don't see the same moment.
    SkillDuel duel(60, 1, {.Delay = 0.05});
    // Stands for a peer without an effect; it is far from every place used here.
    constexpr float noEffect = -1000;
    const auto effectX = [&](int peer) {
        return duel.OnPeer(peer, [] {
            const auto* effect = TestSession::Get<OVNetworkEffect>();
            return effect ? effect->Object().Position().x : noEffect;
        });
    };
    duel.UseSkill(20001);
    duel.RunTicks(30);
    const float first = effectX(1);
    duel.RunTicks(30);
    const float speed =
        duel.OnHost([] { return GetFloat(DataManager::GetSkillParameters(20001, 1), "move_speed"); });
    // 30 ticks are half a second, so the bola covers half its speed: 10 units at a speed of 20,
    // give or take 2.
    EXPECT_NEAR(effectX(1) - first, speed / 2, 2) << "expected the bola to fly";
    // Because of the delay the peers may differ by the way that the bola flies in 0.2 seconds.
    EXPECT_NEAR(effectX(1), effectX(0), speed * 0.2f);
    duel.RunTicks(150);
    EXPECT_EQ(effectX(1), noEffect) << "expected the bola to be gone";

    duel.UseSkill(20004);
    duel.RunTicks(60);
    duel.PutRunner({20, 0});
    duel.RunTicks(60);
    for (const int peer : {0, 1})
        EXPECT_NEAR(effectX(peer), duel.Place(peer).x, 0.5f)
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
        SkillDuel duel(-40);
        duel.OnHost([&] {
            // Changes a copy of the rows and puts it back before the skill is used, so that the
            // effect starts with the changed row.
            auto rows = *DataManager::EffectData;
            EffectData& row = *rows.Find(DataManager::Skills[c.skill].EffectIds[0]);
            row.Rotation = {0, 0, c.roll};
            row.FollowRootRotation = c.follows;
            DataManager::EffectData.Replace(rows);
        });
        duel.UseSkill(c.skill);
        duel.HoldDirection(-1);
        duel.RunTicks(20);
        duel.OnHost([&] {
            // Where the right side of the effect points. A roll of 30 degrees gives it a y of sin
            // 30 = 0.5 and an x of about 0.87.
            const Vector3 right = TestSession::Get<OVNetworkEffect>()->Object().Rotation() * Vector3{1, 0, 0};
            EXPECT_NEAR(right.y, c.slant, 0.01f) << c.what;
            // The limit of 0.8 lies just below that 0.87. The pad must keep its right side on the
            // right although its row follows the owner; the shield must turn round when it follows
            // him.
            EXPECT_EQ(right.x > 0.8f, c.skill == 20013 || !c.follows) << c.what;
        });
    }
}

TEST(Effects, CanBeSpawnedAgainIfTheyDisappearedAtOnce) {
    // A local struct can't use the test's ordinary variables, hence static. It is set to 0
    // separately because it would keep its count if the test were repeated in one process.
    static int beginCount;
    beginCount = 0;
    struct Flash final : OVNetworkEffect {
        void Begin() override {
            ++beginCount;
            // The effect removes itself while it is still being spawned, so SpawnEffect has
            // nothing to return.
            Runner().Despawn(NetObject());
        }
    };
    SkillDuel duel(-40);
    // The path of the template is "templates/effects/" followed by the row's EffectPath.
    duel.Session().AddTemplate(
        "templates/effects/test/flash", [](GameObject& object) { object.Add<Flash>(); });
    duel.OnHost([] {
        const EffectData flash{.ID = 71, .EffectPath = "test/flash"};
        // The second round shows that an effect that vanished at once leaves nothing behind that
        // would block the next one.
        for (int i = 0; i < 2; ++i) EXPECT_FALSE(SpawnEffect(flash, {.Place = Vector3{}}));
    });
    EXPECT_EQ(beginCount, 2);
}

// Each peer shows the pictures of all players' effects.
TEST(Effects, ShowTheScreenPicturesOfTheirRows) {
    struct PictureRecorder final : ScreenEffectInterface {
        std::vector<std::pair<int, float>> Pictures;
        void Show(const EffectUIData& effect, const Vector3& at, GameObject* /*on*/) override {
            Pictures.emplace_back(effect.ID, at.x);
        }
    } recorded;
    SkillDuel duel(-40, 1);
    // Plugged in on peer 1 only, to see that a client gets the pictures and not just the host.
    duel.OnPeer(1, [&] { ScreenEffects.Plug(recorded); });
    duel.UseSkill(20003);
    duel.RunTicks(30);
    EXPECT_TRUE(recorded.Pictures.empty()) << "expected no picture while the shot takes aim";
    duel.RunTicks(120);
    // ASSERT, not EXPECT, since the lines below read the first picture.
    ASSERT_EQ(recorded.Pictures.size(), 1u);
    EXPECT_EQ(recorded.Pictures[0].first,
        duel.OnHost([] { return DataManager::EffectData[200031].HitUIEffectId; }));
    // The picture belongs where the shot hits, at the runner who stands at -40.
    EXPECT_NEAR(recorded.Pictures[0].second, -40, 1);
    // Has to happen on the same peer that was plugged, while the recorder still exists.
    duel.OnPeer(1, [] { ScreenEffects.Unplug(); });
}

}  // namespace
}  // namespace Orvanta
