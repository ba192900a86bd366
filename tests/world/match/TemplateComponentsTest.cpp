/*
 * Places components on small templates and checks their effect in a running simulation. One test
 * counts the ticks of an object near and far from a runner, the other moves objects onto a bell
 * and looks for an effect.
 */
#include <gtest/gtest.h>

#include "match/camera/FOVUpdater.h"
#include "match/pools/EffectPoolManager.h"
#include "objects/templates/Template.h"
#include "simulation/Track.h"

// Tests components that authors can use in templates of their own.

namespace Orvanta {
namespace {

// Counts its own ticks, so that a stopped object shows by a number that stands still.
class Mill final : public NetworkBehaviour {
public:
    int Turns = 0;

private:
    void Tick() override { ++Turns; }
};

TEST(TemplateComponents, FovUpdatersStopObjectsThatNoRunnerSees) {
    Track track;
    track.AddGround({-100, -1}, {100, 0});
    track.SpawnRunner({0, 0});
    track.Session().AddTemplate("Mill", [](GameObject& object) {
        object.Add<Mill>();
        // The updater watches the object it sits on, and has to be able to start it again after
        // stopping it.
        object.Add<FOVUpdater>().Target = &object;
    });
    const Ref<Mill> mill = track.OnHost([&] {
        return track.Session().Host().Spawn("Mill", {80, 0})->Object().Get<Mill>();
    });
    const auto countTurns = [&] {
        // The first three ticks let the updater react to where the runner is now. After that, the
        // mill must turn in all 20 ticks or in none.
        track.RunTicks(3);
        const int previousTurns = mill->Turns;
        track.RunTicks(20);
        return mill->Turns - previousTurns;
    };
    EXPECT_EQ(countTurns(), 0);
    // Shortens the distance to the mill at x 80 from 80 cells to 5.
    track.PutRunner({75, 0});
    EXPECT_EQ(countTurns(), 20);
}

TEST(TemplateComponents, EffectTargetsShowTheirEffectWhenTouched) {
    Track track;
    const Template bell = Template::FromFile({"bell", "bell.template.json", R"(
        { "name": "Tower", "children": [
            { "name": "Bell", "position": [0, 9], "components": [
                { "type": "EffectTarget", "prefabEffect": "vp_vfx_wire_hit", "target": "Hammer" },
                { "type": "BoxCollider", "trigger": true }] },
            { "name": "Hammer", "position": [5, 9], "components": [{ "type": "BoxCollider", "trigger": true }] },
            { "name": "Bird", "position": [5, 9], "components": [{ "type": "BoxCollider", "trigger": true }] }] })"});
    track.OnHost([&] {
        const GameObject& effects = GameObject::Create("Effects").Add<EffectPoolManager>().Object();
        GameObject& tower = bell.Create();
        const auto touchedBy = [&](const char* name) {
            // Puts the object half a cell beside the bell's centre, so that their colliders
            // overlap, and gives the simulation two ticks to notice.
            tower.Find(name)->SetLocalPosition({0.5f, 9});
            track.RunTicks(2);
            return !effects.Children().empty();
        };
        // Bird and hammer differ just by name, which is what the target goes by. The bird comes
        // first, because an effect made for the hammer would still be there afterwards.
        EXPECT_FALSE(touchedBy("Bird"));
        EXPECT_TRUE(touchedBy("Hammer"));
    });
}

}  // namespace
}  // namespace Orvanta
