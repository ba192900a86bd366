/*
 * Checks that the ghosts spawned by a motion trail have a positive _AfterImage value in each frame
 * in which they exist, from the very first one. Both templates are written to a fresh folder, and
 * one frame is run at a time so that no short-lived state is missed.
 */
#include "assets/Assets.h"
#include "core/Files.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"
#include "objects/templates/Template.h"
#include "show/Visual.h"
#include "support/FreshFolder.h"
#include "support/TestWindow.h"

namespace Orvanta {
namespace {

using MotionTrail = TestWindow;

TEST_F(MotionTrail, NeverDrawsAGhostLikeTheModelItself) {
    const std::string folder = FreshFolder();
    Assets().AddFolder(folder);
    ReplaceFile(
        folder + "/ghost.template.json", R"({ "name": "Ghost", "components": [{ "type": "Visual" }] })");
    ReplaceFile(folder + "/comet.template.json",
        R"({ "name": "Comet", "components": [{ "type": "Visual", "asset": "BoostPad" },
                                             { "type": "MotionTrail", "ghost": "ghost" }] })");
    Assets().Load<Template>("comet")->Create();
    int ghosts = 0;
    for (int frame = 0; frame < 10; ++frame) {
        RunFrames(1);
        for (const Visual* model : LoadedScenes().GetAll<Visual>()) {
            if (model->Object().Name() != "Ghost(Clone)") continue;
            EXPECT_GT(model->Number("_AfterImage"), 0) << "in frame " << frame;
            ++ghosts;
        }
    }
    // Without this, the test would pass even if no ghost was ever created.
    EXPECT_GT(ghosts, 0);
}

}  // namespace
}  // namespace Orvanta
