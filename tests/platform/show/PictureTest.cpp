#include "show/Picture.h"

#include <gtest/gtest.h>

#include "assets/Assets.h"
#include "assets/ContentFolders.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

// Pictures come from the content of the server at which the player plays, and otherwise from the game's own.
TEST(Picture, ComesFromTheContentInUse) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    const std::string gamePicture = FindPicturePath("tip/jump"), serverContent = FreshFolder();
    ReplaceFile(serverContent + "/pictures/tip/jump.svg", "<svg/>");
    for (const std::string& folder : {serverContent, std::string()}) {
        UseFetchedContent(folder);
        Assets().ReloadFolders();
        EXPECT_EQ(FindPicturePath("tip/jump"),
            folder.empty() ? gamePicture : serverContent + "/pictures/tip/jump.svg");
    }
}

}  // namespace
}  // namespace Orvanta
