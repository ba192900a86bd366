#include "collision/ContactPass.h"

#include <gtest/gtest.h>

#include "TestLevel.h"
#include "collision/CollisionSpace.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {
namespace {

// All notifications in their order. "Box+Runner" means that the box was notified that it began to touch the
// runner; "=" stands for a contact that lasts, "-" for one that ends.
std::vector<std::string> diary;

struct Witness : Component {
    std::function<void(Collider&)> onEnter = [](Collider&) {};
    std::function<void(Collider&)> onExit = [](Collider&) {};

private:
    void Note(char what, Collider& other) { diary.push_back(Object().Name() + what + other.Object().Name()); }
    void OnTriggerEnter(Collider& other) override {
        Note('+', other);
        onEnter(other);
    }
    void OnTriggerStay(Collider& other) override { Note('=', other); }
    void OnTriggerExit(Collider& other) override {
        Note('-', other);
        onExit(other);
    }
};

class Contacts : public testing::Test {
protected:
    using Diary = std::vector<std::string>;

    Contacts() { diary.clear(); }

    Witness& Put(std::string name, Vector3 position, bool trigger = true) {
        BoxCollider& box = level.Add<BoxCollider>(position, std::move(name));
        box.SetTrigger(trigger);
        return box.Object().Add<Witness>();
    }
    static Diary Pass() {
        RunContactPass();
        return std::exchange(diary, {});
    }

    TestLevel level;
};

TEST_F(Contacts, NotifyBothCollidersOncePerPass) {
    Put("Box", {0, 0});
    GameObject& runner = Put("Runner", {0.5f, 0}).Object();
    EXPECT_EQ(Pass(), (Diary{"Box+Runner", "Runner+Box"})) << "a trigger meets a trigger";
    EXPECT_EQ(Pass(), (Diary{"Box=Runner", "Runner=Box"}));
    runner.SetPosition({0.6f, 0});
    EXPECT_EQ(Pass(), (Diary{"Box=Runner", "Runner=Box"}));
    runner.SetPosition({1, 0});
    EXPECT_EQ(Pass(), (Diary{"Box-Runner", "Runner-Box"})) << "side by side they don't touch";
    EXPECT_EQ(Pass(), Diary{});
}

TEST_F(Contacts, AreOrderedByCreation) {
    GameObject& second = Put("Second", {5, 0}).Object();
    GameObject& third = Put("Third", {9, 0}).Object();
    Put("Box", {0, 0});
    third.SetPosition({0.5f, 0});
    second.SetPosition({-0.5f, 0});
    EXPECT_EQ(Pass(), (Diary{"Second+Box", "Box+Second", "Third+Box", "Box+Third"}));
}

// An item disables its collider when the first of two runners touches it in the same tick.
TEST_F(Contacts, EndAtOnceForDisabledColliders) {
    Witness& item = Put("Item", {0, 0});
    item.onEnter = [&](Collider&) { item.Object().Get<Collider>()->SetEnabled(false); };
    Put("First", {0.5f, 0});
    Put("Second", {-0.6f, 0});
    EXPECT_EQ(Pass(), (Diary{"Item+First"}));
    EXPECT_EQ(Pass(), (Diary{"Item-First"}));
    item.Object().Get<Collider>()->SetEnabled(true);
    EXPECT_EQ(Pass(), (Diary{"Item+First"}));
}

TEST_F(Contacts, SurviveASwitchOffAndOnBetweenTwoPasses) {
    Put("Box", {0, 0});
    Collider& runner = *Put("Runner", {0.5f, 0}).Object().Get<Collider>();
    Pass();
    runner.SetEnabled(false);
    runner.SetEnabled(true);
    EXPECT_EQ(Pass(), (Diary{"Box=Runner", "Runner=Box"}));
}

// A platform that lists its riders must be notified while the leaving rider still exists.
TEST_F(Contacts, EndBeforeTheirObjectIsGone) {
    Witness& platform = Put("Platform", {0, 0});
    std::vector<bool> knew;
    platform.onExit = [&](Collider& other) { knew.push_back(other.Object().Get<Witness>()); };
    GameObject& hidden = Put("Hidden", {0.5f, 0}).Object();
    GameObject& destroyed = Put("Destroyed", {-0.5f, 0}).Object();
    Pass();
    hidden.SetActive(false);
    EXPECT_EQ(std::exchange(diary, {}), (Diary{"Platform-Hidden", "Hidden-Platform"}));
    destroyed.DestroyNow();
    EXPECT_EQ(std::exchange(diary, {}), (Diary{"Platform-Destroyed", "Destroyed-Platform"}));
    EXPECT_EQ(knew, (std::vector{true, true}));
    EXPECT_EQ(Pass(), Diary{});
}

TEST_F(Contacts, MayDestroyAllCollidersInACallback) {
    Witness& bomb = Put("Bomb", {0, 0});
    GameObject& first = Put("First", {0.5f, 0}).Object();
    GameObject& second = Put("Second", {-0.5f, 0}).Object();
    bomb.onEnter = [&](Collider&) {
        second.DestroyNow();
        first.DestroyNow();
        bomb.Object().DestroyNow();
    };
    EXPECT_EQ(Pass(), (Diary{"Bomb+First", "Bomb-First"}));
    EXPECT_EQ(Pass(), Diary{});
}

// A runner is notified of the contacts of its child objects, but not of those of a child with its own
// networked behaviour.
TEST_F(Contacts, NotifyTheNetworkedParent) {
    struct Missile : NetworkBehaviour {};
    GameObject& runner = GameObject::Create("Runner");
    runner.Add<Witness>();
    const auto hang = [&](std::string name, float x) -> GameObject& {
        GameObject& object = level.Add<BoxCollider>({x, 0}, std::move(name)).Object();
        object.SetParent(&runner);
        return object;
    };
    hang("Body", 0);
    hang("Missile", 5).Add<Missile>();
    level.Add<BoxCollider>({0.5f, 0}, "Coin").SetTrigger(true);
    level.Add<BoxCollider>({5.5f, 0}, "Shield").SetTrigger(true);
    EXPECT_EQ(Pass(), (Diary{"Runner+Coin"}));
}

TEST_F(Contacts, NeedLayersThatCollide) {
    Put("Block", {0, 0}, false);
    Put("Crate", {0.5f, 0}, false);
    GameObject& ghost = Put("Ghost", {-0.5f, 0}).Object();
    CapsuleMover& mover = level.AddRunner({0.2f, -0.5f});
    mover.Object().Add<Witness>();
    ghost.SetLayer("CheckPoint");
    EXPECT_EQ(Pass(), (Diary{"Block+Crate", "Crate+Block", "Ghost+Runner", "Runner+Ghost"}))
        << "solids tell each other, but a mover stops at them instead";

    ghost.Get<Collider>()->Ignore(mover);
    EXPECT_EQ(Pass(), (Diary{"Block=Crate", "Crate=Block", "Ghost-Runner", "Runner-Ghost"}));
}

}  // namespace
}  // namespace Orvanta
