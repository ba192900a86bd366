/*
 * Checks that a theme file takes from its base theme whatever it doesn't define itself, while its
 * own values win.
 */
#include "level/theme/UserThemeData.h"

#include <gtest/gtest.h>

#include "core/GameInstance.h"

namespace Orvanta {
namespace {

TEST(UserThemeData, InheritsWhatItDoesntDefineItself) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    const auto theme = UserThemeData::FromFile({"ice", "ice.theme.json", R"({
        "base": "themes/wonderland", "waygateKeyIndicatorReference": "icicles",
        "decorationData": [{ "id": 1, "size": [7, 7], "prefabReference": "templates/check_point" }] })"});
    EXPECT_TRUE(theme.Find(InteractionType::CheckPoint));
    EXPECT_TRUE(theme.FindDecoration(2));
    // Decoration 1 comes from the file and decoration 2 from the base.
    EXPECT_EQ(theme.FindDecoration(1)->Size, Vector2Int(7, 7));
    EXPECT_EQ(theme.WaygateKeyIndicatorReference, "icicles");
    EXPECT_TRUE(theme.WaygateKeyDropObjectReference);
    // Equal counts show that the file's decoration replaced the one with the same id instead of
    // being added to the list.
    EXPECT_EQ(theme.DecorationData.size(), theme.Base->DecorationData.size());
    EXPECT_EQ(theme.BackgroundObjectReference, theme.Base->BackgroundObjectReference);
    EXPECT_EQ(theme.TileBrush.UserBrushStyles.size(), theme.Base->TileBrush.UserBrushStyles.size());
}

}  // namespace
}  // namespace Orvanta
