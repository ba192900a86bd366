/*
 * Tests which colliders are told that they touch, when, and in what order. A contact pass reports
 * how contacts have changed since the pass before, and a recorder component turns the
 * notifications it gets into short texts in one shared list. RunPass runs a pass, returns the list
 * and empties it. The fixture clears the list first because it outlives a single test. Hiding or
 * destroying an object notifies without a pass, so the test of that reads the list directly.
 */
#include "collision/ContactPass.h"

#include <gtest/gtest.h>

#include "TestLevel.h"
#include "collision/CollisionSpace.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {
namespace {

// All notifications in their order. "Box+Runner" means that the box was notified that it began to touch the
// runner; "=" stands for a contact that lasts, "-" for one that ends.
std::vector<std::string> notifications;

struct ContactRecorder : Component {
    // Does nothing by default, so the recorder can call it without a check. Tests replace it to
    // act in the middle of a pass.
    std::function<void(Collider&)> onEnter = [](Collider&) {};
    std::function<void(Collider&)> onExit = [](Collider&) {};

private:
    void Record(char change, Collider& other) {
        notifications.push_back(Object().Name() + change + other.Object().Name());
    }
    void OnTriggerEnter(Collider& other) override {
        // Recorded before the callback, which may destroy this object or cause further
        // notifications.
        Record('+', other);
        onEnter(other);
    }
    void OnTriggerStay(Collider& other) override { Record('=', other); }
    void OnTriggerExit(Collider& other) override {
        Record('-', other);
        onExit(other);
    }
};

class Contacts : public testing::Test {
protected:
    using Notifications = std::vector<std::string>;

    Contacts() { notifications.clear(); }

    ContactRecorder& AddBox(std::string name, Vector3 position, bool isTrigger = true) {
        BoxCollider& box = level.Add<BoxCollider>(position, std::move(name));
        box.SetTrigger(isTrigger);
        return box.Object().Add<ContactRecorder>();
    }
    // Returns the notifications of one contact pass.
    static Notifications RunPass() {
        RunContactPass();
        return std::exchange(notifications, {});
    }

    TestLevel level;
};

TEST_F(Contacts, NotifyBothCollidersOncePerPass) {
    AddBox("Box", {0, 0});
    GameObject& runner = AddBox("Runner", {0.5f, 0}).Object();
    EXPECT_EQ(RunPass(), (Notifications{"Box+Runner", "Runner+Box"}))
        << "two triggers must notify each other";
    EXPECT_EQ(RunPass(), (Notifications{"Box=Runner", "Runner=Box"}));
    runner.SetPosition({0.6f, 0});
    EXPECT_EQ(RunPass(), (Notifications{"Box=Runner", "Runner=Box"}));
    // The boxes are one unit wide, so at a distance of 1 they share an edge but no area.
    runner.SetPosition({1, 0});
    EXPECT_EQ(RunPass(), (Notifications{"Box-Runner", "Runner-Box"}))
        << "colliders side by side must not count as touching";
    EXPECT_EQ(RunPass(), Notifications{});
}

TEST_F(Contacts, AreOrderedByCreation) {
    GameObject& second = AddBox("Second", {5, 0}).Object();
    GameObject& third = AddBox("Third", {9, 0}).Object();
    AddBox("Box", {0, 0});
    // Third is moved before Second, yet Second is notified first below, because the order of
    // creation counts.
    third.SetPosition({0.5f, 0});
    second.SetPosition({-0.5f, 0});
    EXPECT_EQ(RunPass(), (Notifications{"Second+Box", "Box+Second", "Third+Box", "Box+Third"}));
}

// An item disables its collider when the first of two runners touches it in the same tick.
TEST_F(Contacts, EndAtOnceForDisabledColliders) {
    ContactRecorder& item = AddBox("Item", {0, 0});
    // Runs before First has been told of the contact, so neither First nor Second gets a
    // notification in this pass. In the next one the contact ends for the item alone, which was
    // the only one told of its start.
    item.onEnter = [&](Collider&) { item.Object().Get<Collider>()->SetEnabled(false); };
    AddBox("First", {0.5f, 0});
    AddBox("Second", {-0.6f, 0});
    EXPECT_EQ(RunPass(), (Notifications{"Item+First"}));
    EXPECT_EQ(RunPass(), (Notifications{"Item-First"}));
    item.Object().Get<Collider>()->SetEnabled(true);
    EXPECT_EQ(RunPass(), (Notifications{"Item+First"}));
}

TEST_F(Contacts, ContinueIfAColliderIsDisabledAndEnabledBetweenTwoPasses) {
    AddBox("Box", {0, 0});
    Collider& runner = *AddBox("Runner", {0.5f, 0}).Object().Get<Collider>();
    RunPass();
    // No pass sees the collider disabled, so the contact counts as lasting instead of ending and
    // beginning again.
    runner.SetEnabled(false);
    runner.SetEnabled(true);
    EXPECT_EQ(RunPass(), (Notifications{"Box=Runner", "Runner=Box"}));
}

// A platform that lists its riders must be notified while the leaving rider still exists.
TEST_F(Contacts, EndWhileTheirObjectStillExists) {
    ContactRecorder& platform = AddBox("Platform", {0, 0});
    std::vector<bool> couldAccessRider;
    platform.onExit = [&](Collider& other) {
        // The pointer becomes a bool, which is true if the leaving object still has its component
        // during the callback.
        couldAccessRider.push_back(other.Object().Get<ContactRecorder>());
    };
    GameObject& hidden = AddBox("Hidden", {0.5f, 0}).Object();
    GameObject& destroyed = AddBox("Destroyed", {-0.5f, 0}).Object();
    RunPass();
    hidden.SetActive(false);
    // No pass has run since the object was hidden, so hiding it has itself ended the contact.
    // Disabling just the collider leaves that to the next pass.
    EXPECT_EQ(std::exchange(notifications, {}), (Notifications{"Platform-Hidden", "Hidden-Platform"}));
    destroyed.DestroyNow();
    EXPECT_EQ(std::exchange(notifications, {}), (Notifications{"Platform-Destroyed", "Destroyed-Platform"}));
    EXPECT_EQ(couldAccessRider, (std::vector{true, true}));
    EXPECT_EQ(RunPass(), Notifications{});
}

TEST_F(Contacts, CallbacksMayDestroyAllColliders) {
    ContactRecorder& bomb = AddBox("Bomb", {0, 0});
    GameObject& first = AddBox("First", {0.5f, 0}).Object();
    GameObject& second = AddBox("Second", {-0.5f, 0}).Object();
    bomb.onEnter = [&](Collider&) {
        // Second goes without a notification because its contact was not reported yet. Destroying
        // First ends a contact that the bomb was told of, and the bomb, destroyed last, still
        // hears of it.
        second.DestroyNow();
        first.DestroyNow();
        bomb.Object().DestroyNow();
    };
    EXPECT_EQ(RunPass(), (Notifications{"Bomb+First", "Bomb-First"}));
    EXPECT_EQ(RunPass(), Notifications{});
}

// A runner is notified of the contacts of its child objects, but not of those of a child with its own
// networked behaviour.
TEST_F(Contacts, NotifyTheNetworkedParent) {
    struct Missile : NetworkBehaviour {};
    GameObject& runner = GameObject::Create("Runner");
    runner.Add<ContactRecorder>();
    const auto addChild = [&](std::string name, float x) -> GameObject& {
        GameObject& object = level.Add<BoxCollider>({x, 0}, std::move(name)).Object();
        object.SetParent(&runner);
        return object;
    };
    addChild("Body", 0);
    addChild("Missile", 5).Add<Missile>();
    // The coin overlaps the body, and the shield overlaps the missile five units away. The runner
    // has the only recorder, so a contact passed on from the missile would appear as
    // Runner+Shield.
    level.Add<BoxCollider>({0.5f, 0}, "Coin").SetTrigger(true);
    level.Add<BoxCollider>({5.5f, 0}, "Shield").SetTrigger(true);
    EXPECT_EQ(RunPass(), (Notifications{"Runner+Coin"}));
}

TEST_F(Contacts, NeedLayersThatCollide) {
    constexpr bool isTrigger = false;
    AddBox("Block", {0, 0}, isTrigger);
    AddBox("Crate", {0.5f, 0}, isTrigger);
    // The ghost overlaps the block as well as the mover, but on the layer set below it has a
    // contact with the mover alone.
    GameObject& ghost = AddBox("Ghost", {-0.5f, 0}).Object();
    CapsuleMover& mover = level.AddRunner({0.2f, -0.5f});
    mover.Object().Add<ContactRecorder>();
    ghost.SetLayer("CheckPoint");
    EXPECT_EQ(RunPass(), (Notifications{"Block+Crate", "Crate+Block", "Ghost+Runner", "Runner+Ghost"}))
        << "solids must notify each other, but not a mover, which stops at them";

    // Ignoring also ends a contact that exists already, in the next pass.
    ghost.Get<Collider>()->Ignore(mover);
    EXPECT_EQ(RunPass(), (Notifications{"Block=Crate", "Crate=Block", "Ghost-Runner", "Runner-Ghost"}));
}

}  // namespace
}  // namespace Orvanta
