/*
 * Checks from which command set an unfinished tutorial may resume, as starts are counted and
 * progress is stored in a fresh data folder.
 */
#include "tutorial/UnfinishedTutorials.h"

#include <gtest/gtest.h>

#include "core/GameInstance.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

// A tutorial that crashes the game starts twice, but not a third time.
TEST(UnfinishedTutorials, CanStartAgainOnceUntilTheyMakeProgress) {
    GameInstance game;
    const GameInstance::Scope scope(game);
    SetDataFolder(FreshFolder());
    const auto completedSets = [] {
        return UnfinishedTutorials::CountCompletedCommandSets(TutorialStep::PowerUps);
    };
    EXPECT_EQ(completedSets(), std::nullopt);
    UnfinishedTutorials::CountStart(TutorialStep::PowerUps);
    EXPECT_EQ(completedSets(), 0);
    UnfinishedTutorials::Store(TutorialStep::PowerUps, 3);
    // The first start after Store still finds the 3 sets; the next one, with no progress in
    // between, finds no value at all.
    UnfinishedTutorials::CountStart(TutorialStep::PowerUps);
    EXPECT_EQ(completedSets(), 3);
    UnfinishedTutorials::CountStart(TutorialStep::PowerUps);
    EXPECT_EQ(completedSets(), std::nullopt);
}

}  // namespace
}  // namespace Orvanta
