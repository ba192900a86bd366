/*
 * Checks how effects are pooled and by which ways they come to be shown: by path through
 * ShowEffect, by table row through GenerateEffect and by the events of a template. The fixture
 * gives each test a game instance with one effect manager. Effects that aren't attached to another
 * object are children of the manager's object, so the tests count these children to see how many
 * effects exist.
 */
#include <gtest/gtest.h>

#include "core/GameInstance.h"
#include "data/DataManager.h"
#include "data/ReplaceTable.h"
#include "data/effects/EffectData.h"
#include "match/pools/EffectPoolManager.h"
#include "match/pools/LoadEffect.h"
#include "match/pools/ShowEffect.h"
#include "objects/Scenes.h"
#include "objects/templates/Template.h"
#include "show/LifeTime.h"

namespace Orvanta {
namespace {

class Pools : public testing::Test {
protected:
    GameInstance instance;
    // Members are set up in the order they are declared, so the scope has to stand between the
    // instance and the manager, which is created as an object of that instance.
    const GameInstance::Scope scope{instance};
    EffectPoolManager& effects = GameObject::Create("Effects").Add<EffectPoolManager>();

    size_t EffectCount() const { return effects.Object().Children().size(); }
};

TEST_F(Pools, MakeEffectsBeforeTheyAreShownAndShowThemAgain) {
    // Three calls leave just two effects, and the shows at x 1 and 2 take both of them.
    effects.MakePool("vp_vfx_wire_hit");
    effects.MakePool("vp_vfx_wire_hit");
    effects.MakePool("nothing");
    EXPECT_EQ(EffectCount(), 2u);
    GameObject* first = ShowEffect("vp_vfx_wire_hit", {1, 0});
    GameObject* second = ShowEffect("vp_vfx_wire_hit", {2, 0});
    EXPECT_NE(first, second);
    // An inactive effect is free again. The show at x 3 therefore gets the first effect back,
    // while at x 4 both are active and a new one has to be made.
    first->SetActive(false);
    EXPECT_EQ(ShowEffect("vp_vfx_wire_hit", {3, 0}), first);
    EXPECT_NE(ShowEffect("vp_vfx_wire_hit", {4, 0}), nullptr)
        << "expected a new effect when the pool is used up";
    EXPECT_EQ(ShowEffect("nothing", {}), nullptr);
}

TEST_F(Pools, CanLoadEffectsThatEndInEachOther) {
    DataManager::Load();
    // The end effect given here makes the chain of end effects lead back to one that was already
    // visited. LoadEffect has to notice this, or the test would not return.
    TuneTable("EffectData", "key\tvalue\neffect_path\tvp_vfx_wire_hit\nend_effect_id\t1\n");
    LoadEffect(2);
    EXPECT_EQ(EffectCount(), 2u);
}

TEST_F(Pools, DetachReusedEffectsFromTheirRunner) {
    GameObject& runner = GameObject::Create("Runner");
    GameObject* sparks = ShowEffect("vp_vfx_wire_hit", runner);
    EXPECT_TRUE(sparks->IsInside(runner));
    sparks->SetActive(false);
    // The same object comes back, but for a place and not for the runner. If it kept its old
    // parent, it would move along with the runner.
    EXPECT_EQ(ShowEffect("vp_vfx_wire_hit", {1, 0}), sparks);
    EXPECT_FALSE(sparks->IsInside(runner));
}

TEST_F(Pools, PlaceEffectsAsTheTableSays) {
    GameObject& runner = GameObject::Create("Runner");
    GameObject& hand = GameObject::Create("Hand", &runner);
    // The runner looks to the left, so the offset {0, 1, 3} means one cell up and three towards
    // lower x: (10 - 3, 5 + 1) = (7, 6).
    runner.SetPose({10, 5}, Quaternion::Look({-1, 0}));
    const EffectData puff{
        .EffectPath = "vp_vfx_wire_hit", .LifeTime = 2, .Position = {0, 1, 3}, .Scale = {2, 2, 2}};
    EffectData spark = puff;
    // Just the parent differs between the two rows, so both effects must appear at the same spot,
    // one free and one attached to the hand.
    spark.ParentName = "Hand";
    const GameObject* free = GenerateEffect(puff, runner);
    const GameObject* held = GenerateEffect(spark, runner);
    for (const GameObject* effect : {free, held}) {
        EXPECT_LT((effect->Position() - Vector3{7, 6}).Length(), 0.001f)
            << "expected the effect three cells in front of the runner";
        EXPECT_EQ(effect->Get<LifeTime>()->Seconds, 2);
        EXPECT_EQ(effect->Scale(), Vector3(2, 2, 2));
    }
    EXPECT_FALSE(free->IsInside(runner));
    EXPECT_EQ(held->Parent(), &hand);
}

TEST_F(Pools, ShowTheEffectsOfATemplatesEvents) {
    const Template bell = Template::FromFile({"bell", "bell.template.json", R"(
        { "name": "Bell",
          "components": [{ "type": "GameObjectEvents",
              "onAwake": [{ "target": "Rope", "hides": true }],
              "onEnable": [{ "target": "Clapper", "effect": "vp_vfx_wire_hit" }],
              "onDisable": [{ "target": "Rope", "shows": true }] }],
          "children": [{ "name": "Rope" }, { "name": "Clapper", "position": [0, 3] }] })"});
    GameObject& copy = bell.Create({5, 0});
    const GameObject& rope = *copy.Find("Rope");
    EXPECT_FALSE(rope.ActiveSelf());
    // Stops the test here if the count is wrong, because the next check reads the first child. The
    // clapper is at (0, 3) in a copy placed at (5, 0), hence (5, 3).
    ASSERT_EQ(EffectCount(), 2u);
    EXPECT_EQ(effects.Object().Children()[0]->Position(), Vector3(5, 3));
    copy.SetActive(false);
    // ActiveSelf is the rope's own flag, which can be true although the copy around it is
    // inactive.
    EXPECT_TRUE(rope.ActiveSelf());
}

}  // namespace
}  // namespace Orvanta
