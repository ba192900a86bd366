/*
 * Builds the level of every map in the content folder and probes the ground at all child points of
 * its spawn points. Each map gets a Peer of its own, which must be in scope before the data is
 * loaded and the level is built.
 */
#include <gtest/gtest.h>

#include <chrono>

#include "MapCompiler.h"
#include "collision/Queries.h"
#include "core/Files.h"
#include "data/DataManager.h"
#include "level/spawner/LevelSpawner.h"
#include "level/spawner/OVSpawnPoint.h"
#include "objects/GameObject.h"

namespace Orvanta {
namespace {

// Each runner has room to stand, and ground to stand on.
TEST(OfficialLevels, LetRunnersStartOnFreeGround) {
    const std::string folder = CONTENT_FOLDER "/maps/";
    for (const std::string& name : ListFiles(folder)) {
        Peer peer;
        const Peer::Scope scope(peer);
        DataManager::Load();
        const UserLevelData map = CompileMap(Drawing(name, ReadFile(folder + name)));
        // Reading and compiling the map are not part of the time, which is recorded but not
        // checked.
        const auto begun = std::chrono::steady_clock::now();
        const LevelSpawner& level = LevelSpawner::Build(map);
        const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begun;
        RecordProperty(name, std::to_string(took.count()) + " ms");
        for (const OVSpawnPoint* point : level.Object().GetAll<OVSpawnPoint>())
            for (const Ref<GameObject>& place : point->ChildPoints) {
                const Vector3 feet = place->Position();
                // The box ends above the feet, so the ground under them doesn't count as an
                // obstacle.
                EXPECT_FALSE(CheckBox(feet + Vector3{0, 0.8f}, {0.35f, 0.75f}, "Ground"))
                    << name << ", " << feet.x;
                // Starting 0.1 above the feet, the ray accepts ground down to 0.1 below them.
                EXPECT_TRUE(Raycast(feet + Vector3{0, 0.1f}, {0, -1}, 0.2f, "Ground"))
                    << name << ", " << feet.x;
            }
    }
}

}  // namespace
}  // namespace Orvanta
