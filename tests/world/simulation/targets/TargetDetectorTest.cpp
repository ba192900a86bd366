#include "simulation/targets/TargetDetector.h"

#include "collision/Collider.h"
#include "core/Clock.h"
#include "core/Peer.h"
#include "loop/Frame.h"
#include "simulation/actor/ObjectOrientation.h"
#include "simulation/targets/IUndetectableAbility.h"

namespace Orvanta {
namespace {

struct Cloak final : Component, IUndetectableAbility {
    bool IsUndetectable() const override { return true; }
};

class Targets : public testing::Test {
protected:
    Targets() {
        Time().Drive({});
        GameObject& owner = Put("owner", {});
        _detector = &owner.Add<TargetDetector>();
        _detector->TargetsMask = "Player";
        _detector->ObstacleMask = "Ground";
    }
    GameObject& Put(std::string name, Vector3 at) {
        GameObject& object = GameObject::Create(std::move(name));
        object.SetPosition(at);
        object.Add<OVObject>();
        object.Add<BoxCollider>();
        return object;
    }
    std::string Found() const {
        return _detector->CurrentTarget ? _detector->CurrentTarget->Object().Name() : "";
    }

    Peer _peer;
    Peer::Scope _scope{_peer};
    TargetDetector* _detector = nullptr;
};

TEST_F(Targets, TheNearestThatCanBeSeen) {
    Put("far", {6, 0});
    GameObject& near = Put("near", {-4, 0});
    near.Add<BoxCollider>();  // a second one makes no second target
    EXPECT_TRUE(_detector->ScanForTargets());
    EXPECT_EQ(Found(), "near");
    EXPECT_EQ(_detector->PotentialTargets().size(), 2u);
    EXPECT_TRUE(_detector->ScanForTargets({5, 0}));
    EXPECT_EQ(Found(), "far") << "wanted on that side";

    near.Add<Cloak>();
    _detector->ScanForTargets();
    EXPECT_EQ(Found(), "far");
    GameObject& wall = GameObject::Create("wall");
    wall.SetLayer("Ground");
    wall.SetPosition({3, 0});
    wall.Add<BoxCollider>();
    EXPECT_FALSE(_detector->ScanForTargets());
    EXPECT_EQ(Found(), "");
}

TEST_F(Targets, OnlyWithinTheConeOfHisSight) {
    const struct {
        float degrees;
        bool seen;
    } cases[] = {{0, true}, {9.9f, true}, {10.1f, false}, {180, false}};
    auto& looks = _detector->Object().Add<ObjectOrientation>();
    looks.ModelDirection = {1, 0};
    _detector->OriginObject()->Orientation = &looks;
    GameObject& other = Put("other", {});
    for (const auto& c : cases) {
        const float angle = c.degrees / 57.29578f;
        other.SetPosition({8 * std::cos(angle), 8 * std::sin(angle)});
        EXPECT_EQ(_detector->ScanForTargets(), c.seen) << c.degrees;
    }
}

TEST_F(Targets, KeepsACloseOneAndTakesTurnsWhenAsked) {
    GameObject& first = Put("first", {4, 0});
    Put("second", {-5, 0});
    _detector->SearchAutomatically = true;
    RunFrame(1 / 60.);
    EXPECT_EQ(Found(), "first");
    first.SetPosition({9, 0});
    for (int frame = 0; frame < 90; ++frame) RunFrame(1 / 60.);
    EXPECT_EQ(Found(), "first");
    first.SetPosition({11, 0});
    RunFrame(1 / 60.);
    EXPECT_EQ(Found(), "second");
    EXPECT_EQ(_detector->NextTarget(true)->Object().Name(), "first");
    EXPECT_EQ(_detector->NextTarget(true), nullptr);
}

}  // namespace
}  // namespace Orvanta
