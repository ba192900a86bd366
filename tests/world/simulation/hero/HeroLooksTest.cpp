/*
 * Checks what players see of a runner: flashes, buff effects, dust, texts, stealth and blinking.
 * Each test starts a VisibleDuel, causes something on the host and then runs ticks until the look
 * should have appeared, and again until it should be gone. Shader values are read from the model
 * of a given peer, while effects are found by name among objects that EmptyEffects creates. Where
 * clients take part, the peers are checked one by one, since each has its own copy of the runner.
 */
#include <gtest/gtest.h>

#include "animation/Animator.h"
#include "data/constants/GamePlayConsts.h"
#include "data/localization/LocalizationManager.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "objects/Scenes.h"
#include "show/Unseen.h"
#include "show/Visual.h"
#include "simulation/Duel.h"
#include "simulation/OV.h"

namespace Orvanta {
namespace {

using enum BuffType;

class VisibleDuel : public Duel {
public:
    explicit VisibleDuel(std::vector<BuffData> buffs = {}, int clients = 0)
        : Duel(std::move(buffs), {}, clients) {}
    // The component is dereferenced out here because OnPeer returns by value, and a reference
    // returned from the lambda would become a copy of the Visual.
    const Visual& Model(int peer = 0) {
        return *OnPeer(peer, [&] { return Hero(peer).GetAnimator()->Object().Get<Visual>(); });
    }
};

TEST(HeroLooks, FlashAfterEachHit) {
    VisibleDuel runner;
    const auto isFlashing = [&] { return runner.Model().Number("_HitBlink") == 1; };
    runner.Hit(5);
    runner.RunTicks(9);
    EXPECT_TRUE(isFlashing());
    runner.Hit(5);
    // The second hit must restart the flash. This check comes 14 ticks (0.23 s) after it, but 23
    // ticks after the first hit. The flash has to be over 18 ticks after the second hit, so one
    // that counted from the first would already have ended here.
    runner.RunTicks(14);
    EXPECT_TRUE(isFlashing()) << "expected the flash 0.23 s after the second hit";
    runner.RunTicks(4);
    EXPECT_FALSE(isFlashing());
}

TEST(HeroLooks, ShowOnlyTheFlashOfTheLastOrb) {
    VisibleDuel runner;
    runner.OnHost([&] {
        runner.Hero().ManaOrbAcquisitionEffect();
        runner.Hero().LifeOrbAcquisitionEffect();
    });
    // Both orbs are taken in the same tick, so the second effect has to reset the value that the
    // first one set.
    EXPECT_EQ(runner.Model().Number("_GetManaOrb"), 0);
    EXPECT_EQ(runner.Model().Number("_GetLifeOrb"), 1);
    runner.RunTicks(20);
    EXPECT_EQ(runner.Model().Number("_GetLifeOrb"), 0);
}

// Creates empty objects in place of effects.
struct EmptyEffects final : Component, IEffectPoolManager {
    // The path becomes the name of the object, and by this name the tests find the effect again.
    GameObject* Get(std::string_view path) override {
        return &GameObject::Create(std::string(path), nullptr, false);
    }
};

TEST(HeroLooks, IncludeBuffsOnEveryPeerWhileTheyLast) {
    VisibleDuel runner({{.ID = 1, .Type = Stun, .BuffEffectPath = "stars"}}, 1);
    // Each peer shows its own effects, so each needs its own pool, and it must be there before the
    // first effect is requested.
    runner.Session().OnAll(
        [] { *OV::EffectPoolManager = &GameObject::Create("Effects").Add<EmptyEffects>(); });
    const auto findStars = [&](int peer) {
        return runner.OnPeer(peer, [&] { return runner.Hero(peer).EffectTransform().Find("stars"); });
    };
    runner.Hit(0, {1}, 1);
    runner.RunTicks(30);
    for (const int peer : {0, 1}) {
        ASSERT_TRUE(findStars(peer)) << peer;
        EXPECT_TRUE(findStars(peer)->Active()) << peer;
        EXPECT_GT(findStars(peer)->Position().y, 1) << peer;
    }
    // The buff lasts one second, so it is checked after 30 and after 90 ticks. The stars must
    // still exist at the end and merely be inactive, as the result of findStars is dereferenced
    // without another check.
    runner.RunTicks(60);
    for (const int peer : {0, 1}) EXPECT_FALSE(findStars(peer)->Active()) << peer;
}

TEST(HeroLooks, GlowOnAllPeersAfterAShard) {
    VisibleDuel runner({}, 2);
    runner.Session().OnAll(
        [] { *OV::EffectPoolManager = &GameObject::Create("Effects").Add<EmptyEffects>(); });
    const auto isGlowing = [&](int peer) {
        return runner.OnPeer(peer, [&] {
            const std::vector<GameObject*> shown = runner.Hero(peer).EffectTransform().Children();
            // This looks at names and not at activity, so after the boost the glow must be gone
            // from the children. It isn't enough to deactivate it.
            return std::ranges::any_of(
                shown, [](const GameObject* one) { return one->Name() == "buffs/glide"; });
        });
    };
    runner.OnHost([&] { runner.Hero().OnAcquireAstraShard(); });
    runner.RunTicks(30);
    for (const int peer : {0, 1, 2}) EXPECT_TRUE(isGlowing(peer)) << peer;
    // With the 30 ticks from above, this ends 30 ticks after the boost does on the host, which
    // leaves the clients time to hear of it.
    runner.RunTicks(runner.OnHost([] { return int(DataManager::GamePlay->AstraShardBoostDurationTick); }));
    for (const int peer : {0, 1, 2}) EXPECT_FALSE(isGlowing(peer)) << peer;
}

TEST(HeroLooks, IncludeDustAtJumpsAndLandingsOnEveryPeer) {
    VisibleDuel runner({}, 1);
    runner.Session().OnAll(
        [] { *OV::EffectPoolManager = &GameObject::Create("Effects").Add<EmptyEffects>(); });
    const auto hasEffect = [&](int peer, const char* name) {
        return runner.OnPeer(peer, [&] { return LoadedScenes().Active().Find(name) != nullptr; });
    };
    runner.Jump();
    // A quarter of a second after the press the runner is still in the air, so there may be dust
    // from the jump but none from a landing. After 90 more ticks he must be down again.
    runner.RunTicks(15);
    for (const int peer : {0, 1}) {
        EXPECT_TRUE(hasEffect(peer, "jump_dust")) << peer;
        EXPECT_FALSE(hasEffect(peer, "landing_dust")) << peer;
    }
    runner.RunTicks(90);
    for (const int peer : {0, 1}) EXPECT_TRUE(hasEffect(peer, "landing_dust")) << peer;
}

struct ShownText : Listener<WorldEffectTextUIEvent> {
    // Holds the text of the latest event and stays empty until one arrives, which is how the test
    // notices that nothing was shown.
    std::string text;
    Color color;
    ShownText() { StartListening(); }
    void OnEvent(const WorldEffectTextUIEvent& event) override {
        text = event.Text;
        color = event.Color;
    }
};

TEST(HeroLooks, IncludeTheAttackersTextInItsColour) {
    VisibleDuel runner;
    runner.OnHost([&] {
        ShownText shown;
        HitActionEvent::Trigger(HitActionEvent::E::On, runner.Other().GetPlayerRef());
        EXPECT_EQ(shown.text, "") << "expected no text for the other player's hit";
        runner.RunTicks(31);
        HitActionEvent::Trigger(HitActionEvent::E::On, runner.Hero().GetPlayerRef());
        EXPECT_EQ(shown.text, LocalizationManager::Get("hit_action_dozavi"));
        EXPECT_EQ(shown.color, ColorFromText("#ffb13b"));
    });
}

// In stealth, the client's own runner is transparent on its screen and invisible for others.
TEST(HeroLooks, AreHiddenFromOthersInStealth) {
    VisibleDuel runner({{.ID = 14, .Type = Stealth}}, 1);
    runner.GiveBuff(14, 1);
    runner.RunTicks(30);
    EXPECT_FALSE(runner.Model(0).Enabled());
    EXPECT_TRUE(runner.Model(1).Enabled());
    const auto hidesHisShield = [&](int peer) {
        return runner.OnPeer(
            peer, [&] { return runner.Hero(peer).EffectTransform().Get<Unseen>()->Enabled(); });
    };
    EXPECT_TRUE(hidesHisShield(0));
    EXPECT_EQ(runner.Model(1).Number("_Stealth"), 1);
    EXPECT_EQ(runner.Model(0).Number("_UseMyCharacterOutlineColor"), 0);
    // The outline marks a player's own runner, so it is expected on peer 1, who controls him, and
    // not on the host.
    EXPECT_EQ(runner.Model(1).Number("_UseMyCharacterOutlineColor"), 1);
    runner.RunTicks(60);
    EXPECT_TRUE(runner.Model(0).Enabled());
    EXPECT_FALSE(hidesHisShield(0));
    EXPECT_EQ(runner.Model(1).Number("_Stealth"), 0);
}

TEST(HeroLooks, BlinkWhileProtected) {
    VisibleDuel runner({{.ID = 17, .Type = Parry}, {.ID = 18, .Type = Invincible}});
    for (const int buff : {17, 18}) {
        runner.GiveBuff(buff, 0.5f);
        int blinks = 0;
        float previousAlpha = 1;
        for (int tick = 0; tick < 60; ++tick) {
            runner.RunTicks();
            const float alpha = runner.Model().Colors().at("_Color").a;
            // Counts the ticks at which alpha falls, so a blink must drop it in one step, as a
            // slow fade would count at each tick. The buff lasts 30 of the 60 ticks. The rest
            // shows that the runner ends fully opaque, and the next buff starts from there.
            if (alpha < previousAlpha) ++blinks;
            previousAlpha = alpha;
        }
        EXPECT_GE(blinks, 2) << buff;
        EXPECT_LE(blinks, 4) << buff;
        EXPECT_EQ(previousAlpha, 1) << buff;
    }
}

}  // namespace
}  // namespace Orvanta
