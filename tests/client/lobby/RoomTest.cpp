/*
 * Tests the room screen against a scripted backend, and apart from it the geometry by which a path
 * leads around furniture. The screen tests share a fixture whose constructor registers the
 * backend's answers, enters the lobby and opens the room, so their bodies start with the room on
 * screen. Clicks go through a popup to the backend, and the runners in its answer then appear in
 * the scene, where the tests read their positions and animation clips.
 */
#include "animation/Animator.h"
#include "calls/Room.h"
#include "lobby/LobbyFixture.h"
#include "lobby/room/RoomPopUpSelectRunners.h"
#include "lobby/room/RoomRunnerSlotUI.h"
#include "lobby/room/RoomUI.h"
#include "lobby/room/scene/RoomController.h"
#include "lobby/room/scene/RoomRunnerController.h"
#include "lobby/room/scene/WalkSurface.h"
#include "view/CameraRig.h"

namespace Orvanta {
namespace {

TEST(WalkSurface, LeadsAroundFurnitureAndNeverThroughIt) {
    const WalkSurface::Area sofa{{0, 0.5f}, {3, 1}};
    const WalkSurface floor({8, 5}, {sofa});
    EXPECT_EQ(floor.NearestFreePoint({2.5f, -1}), (Vector2{2.5f, -1}));
    EXPECT_LT(floor.NearestFreePoint({100, 0})->x, 4) << "the point should be inside of the room";
    EXPECT_FALSE(sofa.GrownBy(0.3f).Contains(*floor.NearestFreePoint({0, 0.5f})));
    EXPECT_EQ(floor.FindPath({-3, -1.5f}, {3, -1.5f}).size(), 1u)
        << "without an obstacle, the path should be straight";

    // The sofa's centre lies on the straight line from y -1.5 to y 1.9 at x 0, so the path needs
    // at least one corner before its goal.
    Vector2 from{0, -1.5f};
    const std::vector<Vector2> path = floor.FindPath(from, {0, 1.9f});
    ASSERT_GT(path.size(), 1u);
    EXPECT_EQ(path.back(), (Vector2{0, 1.9f}));
    for (const Vector2 corner : path) {
        // Samples about twenty points of each leg, from its start; its end is the start of the
        // next leg. The margin of 0.2 is narrower than the 0.3 above, so a path may pass a little
        // closer.
        for (float ratio = 0; ratio < 1; ratio += 0.05f)
            EXPECT_FALSE(sofa.GrownBy(0.2f).Contains(Lerp(from, corner, ratio)));
        from = corner;
    }
    // An obstacle as large as the floor leaves no free point, so the result is empty.
    EXPECT_FALSE(WalkSurface({2, 2}, {{{}, {2, 2}}}).NearestFreePoint({}));
}

// Kim has the runners Zivor and Dozavi, and a room for two.
class RoomScreen : public Lobby {
protected:
    RoomScreen() {
        backend.On(Calls::Sync::Sync, [this](auto&, auto&, auto& response) {
            *response.mutable_userstate() = WithDozavi();
            // At level 0 the room isn't touched, as mutable_room alone would make the field
            // present in the answer.
            if (level > 0) response.mutable_userstate()->mutable_room()->set_level(level);
            return grpc::Status::OK;
        });
        // Echoes the requested runners at level 1 and stores nothing, so a later sync answers
        // without them.
        backend.On(Calls::Room::PlaceRoomRunners, [](auto&, auto& request, auto& response) {
            *response.mutable_userstate() = WithDozavi();
            Commons::Room& room = *response.mutable_userstate()->mutable_room();
            room.set_level(1);
            *room.mutable_heroids() = request.heroids();
            return grpc::Status::OK;
        });
        Enter();
        Click("_btnMyRoom");
    }
    static Commons::UserState WithDozavi() {
        Commons::UserState state = KimWithGold(2000);
        Commons::HeroEntry& dozavi = *state.add_heroes();
        dozavi.set_heroid("1");
        dozavi.set_level(1);
        dozavi.set_selectedskinid("101");
        return state;
    }
    static std::vector<RoomRunnerController*> RunnersInRoom() {
        return RoomController::Instance()->Object().GetAll<RoomRunnerController>();
    }
    template <class Screen, class Slot>
    static void ClickSlot(size_t number, const char* button) {
        const auto slots = UIManager::Instance().GetUI<Screen>()->Object().template GetAll<Slot>();
        SimulatedFinger::Mouse().Click(Widget(*slots.at(number)->Object().FindBelow(button)));
        RunFrames(2);
    }
    static void Pick(size_t runner, size_t place) {
        ClickSlot<RoomPopUpSelectRunners, RoomRunnerSlotUI>(runner, "_btnRunner");
        ClickSlot<RoomPopUpSelectRunners, RoomActiveRunnerSlotUI>(place, "_btnPlace");
    }

    std::atomic<int> level = 0;  // 0: the backend hasn't stored a room for Kim yet
};

TEST_F(RoomScreen, RunnersMoveInAndUseTheFurniture) {
    ASSERT_TRUE(UIManager::Instance().IsOpenedUI<RoomUI>());
    EXPECT_EQ(Reads("_textTotalPerformance"), "+ 0");
    EXPECT_TRUE(RunnersInRoom().empty());
    ClickSlot<RoomUI, RoomActiveRunnerSlotUI>(0, "_btnPlace");
    RunFrames(20);
    // Runner 0 takes place 0, then leaves it for place 1, and runner 1 fills the gap. Both places
    // are taken in the end, which the wait for two runners relies on.
    Pick(0, 0);
    Pick(0, 1);  // moves the same runner to the other place
    Pick(1, 0);
    Click("_btnConfirm");
    RunUntil([] { return RunnersInRoom().size() == 2; });
    std::set<std::string> done;
    // The test doesn't rely on an order of activities: it collects the clips over 5400 frames and
    // looks at them once at the end.
    for (int frame = 0; frame < 60 * 90; ++frame) {
        RunFrames(1);
        for (const RoomRunnerController* runner : RunnersInRoom()) {
            done.emplace(runner->Object().Get<Animator>()->State().Clip);
            EXPECT_LT(std::abs(runner->Object().LocalPosition().x), 4) << "runners should stay in the room";
        }
    }
    EXPECT_TRUE(
        done.contains("Run") && done.contains("Sit") && done.contains("Nap") && done.contains("Greet"));

    Click("_toggleActivePanel");
    RunFrames(90);
    const GameObject& touched = RunnersInRoom().front()->Object();
    SimulatedFinger finger = SimulatedFinger::Mouse();
    finger.Press(MainCamera().ToScreen(touched.Position() + Vector3{0, 0.6f}).xy());
    RunFrames(2);
    finger.Release();
    const auto laughs = [&touched] { return touched.Get<Animator>()->State().Clip == "Tickle"; };
    RunUntil(laughs);

    Click("_btnBackButton");
    EXPECT_TRUE(RunnersInRoom().empty());
}

TEST_F(RoomScreen, ShowsTheHighestLevelForAccountsAboveIt) {
    Click("_btnBackButton");
    // The level has to be set before the sync that delivers it. The room was left first, so that
    // it opens anew with that level.
    level = 99;
    ResultOf(Client().Sync());
    Click("_btnMyRoom");
    Click("_btnRoomUpgrade");
    EXPECT_EQ(Reads("_textUpgradeCost"), "MAX");
    EXPECT_TRUE(RoomController::Instance()->Room());
}

}  // namespace
}  // namespace Orvanta
