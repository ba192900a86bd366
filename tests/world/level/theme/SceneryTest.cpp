/*
 * Checks how a map gets its landmark, hour and hills from a theme, and that the built level shows
 * them in its background. Words in the wish text decide first, and the map's name settles whatever
 * they leave open. The first tests use a small handmade theme, the last one the loaded game data.
 */
#include "level/theme/Scenery.h"

#include <gtest/gtest.h>

#include <set>

#include "core/GameInstance.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "level/spawner/LevelSpawner.h"
#include "level/theme/UserThemeData.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {
namespace {

UserThemeData Theme() {
    UserThemeData theme;
    theme.Landmarks = {"Castle", "Mill", "Teapot"};
    theme.Hours = {{"Morning", {}}, {"Night", {{"zenith", {0, 0, 1}}}}};
    theme.Hills = {{"Low", 0.5f}, {"High", 2}};
    return theme;
}

std::string Summary(const Scenery& scenery) {
    return scenery.Landmark + " " + scenery.Hour.Name + " " + scenery.Hills.Name;
}

TEST(Scenery, FollowsTheMapsWishesAndOtherwiseDependsOnItsName) {
    const UserThemeData theme = Theme();
    // The wishes may come in any order and with extra spaces. Summary() puts them back into the
    // order landmark, hour, hills.
    EXPECT_EQ(Summary(Scenery::Choose(theme, "High  Mill Night", "Harbour")), "Mill Night High");
    EXPECT_EQ(Scenery::Choose(theme, "Lighthouse Teapot", "Harbour").Landmark, "Teapot")
        << "expected unknown landmarks to be ignored";

    std::set<std::string> seen;
    for (int map = 0; map < 200; ++map) {
        const std::string name = Format("Map {0}", map);
        seen.insert(Summary(Scenery::Choose(theme, "", name)));
        // Wishing for an hour must not change the landmark, so each part is chosen independently
        // of the others.
        EXPECT_EQ(Scenery::Choose(theme, "Night", name).Landmark, Scenery::Choose(theme, "", name).Landmark);
    }
    EXPECT_EQ(seen.size(), 3u * 2 * 2) << "expected all combinations for maps with similar names";
}

TEST(Scenery, StaysWhenTheThemeGetsANewLandmark) {
    const UserThemeData before = Theme();
    UserThemeData after = before;
    // Inserting at the front moves each old landmark by one place, so a choice by list position
    // would fail here. A map may switch to the new landmark but not to another old one.
    after.Landmarks.insert(after.Landmarks.begin(), "Rainbow");
    for (int map = 0; map < 50; ++map) {
        const std::string name = Format("Map {0}", map);
        const std::string now = Scenery::Choose(after, "", name).Landmark;
        if (now != "Rainbow") {
            EXPECT_EQ(now, Scenery::Choose(before, "", name).Landmark) << name;
        }
    }
}

TEST(Scenery, StandsBehindTheLevel) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    DataManager::Load();
    UserLevelData map;
    map.ThemeID = 1;
    map.Behind = "Lighthouse Low";
    GameObject& level = LevelSpawner::Build(map).Object();
    GameObject* background = level.Find("Background(Clone)");
    // Ends the test if there is no background, because the next lines use the pointer.
    ASSERT_TRUE(background);
    EXPECT_LT(background->Get<Visual>()->Number("hills"), 1);
    EXPECT_TRUE(background->Get<Visual>()->Colors().contains("zenith"));
    EXPECT_EQ(background->Find("Landmark")->Get<Visual>()->Asset(), "Lighthouse");
}

}  // namespace
}  // namespace Orvanta
