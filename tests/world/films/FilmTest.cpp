/*
 * Plays films and single actors frame by frame on a driven clock, and checks how long they last
 * and where their actors are. Each test first enters the scope of its own GameInstance and drives
 * the clock, and only then creates objects and runs frames of a sixtieth of a second. The results
 * therefore don't depend on how fast the test itself runs.
 */
#include "films/Film.h"

#include <gtest/gtest.h>

#include "assets/Assets.h"
#include "core/Clock.h"
#include "core/GameInstance.h"
#include "data/DataManager.h"
#include "data/localization/LocalizationManager.h"
#include "loop/Frame.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"

namespace Orvanta {
namespace {

// The intro lasts 14 bars of its music, of 1.6 seconds each.
TEST(Film, LastsHalfAsLongInFastForward) {
    for (const float speed : {1.f, 2.f}) {
        GameInstance instance;
        const GameInstance::Scope scope(instance);
        Time().Drive({});
        DataManager::Load();
        Film& film = *Assets().Load<Template>("templates/films/intro")->Create().Get<Film>();
        // Added before Play(), so that the caption of the first shot is checked, too.
        film.ShotBegan.Add([&](const FilmShot& shot) {
            EXPECT_TRUE(LocalizationManager::Storage.Find(shot.Caption)) << shot.Caption;
        });
        film.Play();
        film.SetSpeed(speed);
        while (film.IsPlaying() && Time().UnscaledNow() < 60) RunFrame(1. / 60);
        // The 14 bars take 22.4 seconds at normal speed and 11.2 at double speed, measured in
        // unscaled time.
        EXPECT_NEAR(Time().UnscaledNow(), 14 * 1.6 / speed, 0.3);
        EXPECT_EQ(Time().Scale, 1);
    }
}

TEST(Film, LetsItsActorsRunJumpAndSwing) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    const AssetFile file{"", "test", R"({ "name": "Film", "components": [{ "type": "Film" }], "children": [
        { "name": "Shot", "active": false, "components": [{ "type": "FilmShot", "seconds": 9 }], "children": [
          { "name": "Hook", "position": [10, 5] },
          { "name": "Runner", "components": [{ "type": "FilmActor", "steps": [
              { "at": 1, "place": [0, 0] }, { "at": 2, "place": [4, 0], "rise": 2 },
              { "at": 3, "place": [6, 2], "hook": "Shot/Hook" }, { "at": 5, "place": [14, 2] }] }] }] }] })"};
    GameObject& film = Template::FromFile(file).Create();
    film.Get<Film>()->Play();
    const GameObject& runner = *film.FindBelow("Runner");
    // At 2.5 the jump from (4, 0) to (6, 2) is half done: the straight line is at height 1, and
    // the rise adds 2. At 4 the runner hangs below the hook at (10, 5). The rope is 5 long, the
    // distance from (6, 2), so he is at height 0. At 6 he rests at his last place.
    const struct {
        double second;
        Vector3 place;
    } cases[] = {{1.5, {2, 0}}, {2.5, {5, 3}}, {4, {10, 0}}, {6, {14, 2}}};
    for (const auto& c : cases) {
        while (Time().Now() < c.second) RunFrame(1. / 60);
        EXPECT_NEAR(runner.Position().x, c.place.x, 0.15) << c.second;
        EXPECT_NEAR(runner.Position().y, c.place.y, 0.15) << c.second;
    }
}

TEST(Film, DoesNotLetItsActorsLandBelowTheGround) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    // The landing at 1.01 falls between the frames at 1 and about 1.017, so an arc followed past
    // its end would dip below 0.
    const AssetFile file{"", "test", R"({ "name": "Runner", "components": [{ "type": "FilmActor", "steps": [
        { "at": 0, "place": [0, 0], "rise": 2 }, { "at": 1.01, "place": [4, 0] }] }] })"};
    const GameObject& runner = Template::FromFile(file).Create();
    while (Time().Now() < 1.1) {
        RunFrame(1. / 60);
        EXPECT_GE(runner.Position().y, 0) << Time().Now();
    }
    EXPECT_EQ(runner.Position().x, 4);
}

}  // namespace
}  // namespace Orvanta
