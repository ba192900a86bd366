/*
 * Checks when lifecycle callbacks come and in which order. Objects carry a CallbackRecorder that
 * writes entries such as "door enabled" into a shared log. A test changes activity, parents or
 * lifetime, runs a frame where needed, and compares the entries that Take() returns and removes.
 * Functions in log.When run during the entry they are stored under, which is how the tests change
 * objects in the middle of a callback. Started callbacks wait for a frame, while created, enabled
 * and disabled ones come inside the call that causes them.
 */
#include "objects/Lifecycle.h"

#include <gtest/gtest.h>

#include "core/Log.h"
#include "objects/CallbackRecorder.h"

namespace Orvanta {
namespace {

using Callbacks = std::vector<std::string>;

class LifecycleCallbacks : public testing::Test, protected TestWorld {
protected:
    // The recorder is added after the object exists, so an object that is active in the hierarchy
    // has already logged "created" and "enabled" when this returns. Tests that only care about
    // later steps therefore call log.Take() after their setup.
    GameObject& Add(const char* name, GameObject* parent = nullptr, bool active = true) {
        GameObject& object = GameObject::Create(name, parent, active);
        object.Add<CallbackRecorder>();
        return object;
    }

    // Bases are constructed before members, so TestWorld already exists when Log is dereferenced
    // here.
    CallbackLog& log = *CallbackRecorder::Log;
};

TEST_F(LifecycleCallbacks, AreCalledAtOnceForTheWholeSubtree) {
    GameObject& house = Add("house", nullptr, false);
    GameObject& door = Add("door", &house);
    Add("bell", &door);
    Add("cellar", &house, false);
    RunOneFrame();
    // The door and the bell are active themselves, but an inactive ancestor holds back all their
    // callbacks, even over a whole frame.
    EXPECT_EQ(log.Take(), Callbacks{});

    house.SetActive(true);
    // The subtree is walked twice, parents first: every "created" precedes the first "enabled", so
    // OnEnabled can rely on the other objects of the subtree being created. The cellar is missing
    // because its own flag is off.
    EXPECT_EQ(log.Take(), (Callbacks{"house created", "door created", "bell created", "house enabled",
                              "door enabled", "bell enabled"}));
    RunOneFrame();
    EXPECT_EQ(log.Take(), (Callbacks{"house started", "door started", "bell started"}));

    door.SetActive(false);
    EXPECT_EQ(log.Take(), (Callbacks{"door disabled", "bell disabled"}));
    house.SetActive(false);
    // The door and the bell were already disabled by the step before, so they must not be told a
    // second time.
    EXPECT_EQ(log.Take(), (Callbacks{"house disabled"}));
    // Under an inactive house this only sets the door's own flag: ActiveSelf() becomes true and
    // Active() stays false until the house is activated.
    door.SetActive(true);
    EXPECT_FALSE(door.Active());
    EXPECT_TRUE(door.ActiveSelf());
    EXPECT_EQ(log.Take(), Callbacks{});

    house.SetActive(true);
    RunOneFrame();
    // Reactivation repeats only "enabled". Even the extra frame brings no second "started", since
    // created and started happen once per component.
    EXPECT_EQ(log.Take(), (Callbacks{"house enabled", "door enabled", "bell enabled"}));
}

TEST_F(LifecycleCallbacks, AnObjectThatDeactivatesItselfInOnCreatedIsNotEnabled) {
    GameObject& screen = Add("screen", nullptr, false);
    Add("button", &screen);
    log.When["screen created"] = [&] { screen.SetActive(false); };
    screen.SetActive(true);
    RunOneFrame();
    // The button still gets "created", because that pass runs to its end, but neither object is
    // enabled or started.
    EXPECT_EQ(log.Take(), (Callbacks{"screen created", "button created"}));
    // The function in log.When does not interfere here, because "screen created" is not logged
    // again.
    screen.SetActive(true);
    EXPECT_EQ(log.Take(), (Callbacks{"screen enabled", "button enabled"}));
}

TEST_F(LifecycleCallbacks, FollowChangesThatACallbackMakes) {
    GameObject& lamp = Add("lamp", nullptr, false);
    Add("bulb", &lamp);
    log.When["lamp enabled"] = [&] { lamp.SetActive(false); };
    lamp.SetActive(true);
    // The lamp goes off before the enabling pass reaches the bulb. The bulb was never enabled, so
    // it gets no "disabled" either: the two must stay paired.
    EXPECT_EQ(log.Take(), (Callbacks{"lamp created", "bulb created", "lamp enabled", "lamp disabled"}));

    // Without this replacement the lamp would switch itself off again at the next activation.
    log.When["lamp enabled"] = [] {};
    lamp.SetActive(true);
    log.Take();
    log.When["lamp disabled"] = [&] { lamp.SetActive(true); };
    lamp.SetActive(false);
    EXPECT_EQ(log.Take(), (Callbacks{"lamp disabled", "lamp enabled"}))
        << "the bulb must get no callbacks, because it stays active";
}

TEST_F(LifecycleCallbacks, OnlyOnCreatedIsCalledForDisabledComponents) {
    CallbackRecorder& recorder = GameObject::Create("radio", nullptr, false).Add<CallbackRecorder>();
    // Done while the object is still inactive, so the component is already disabled when its
    // object is first activated.
    recorder.SetEnabled(false);
    recorder.Object().SetActive(true);
    RunOneFrame();
    EXPECT_EQ(log.Take(), (Callbacks{"radio created"}));
    recorder.SetEnabled(true);
    RunOneFrame();
    // A component that is enabled late catches up: "enabled" at once and "started" in the next
    // frame.
    EXPECT_EQ(log.Take(), (Callbacks{"radio enabled", "radio started"}));
}

// Counts its updates, and also those that came before OnStarted.
struct UpdateCounter final : Component {
    int updates = 0, lateUpdates = 0, updatesBeforeStart = 0;
    bool started = false;
    // The default does nothing but is callable; calling an empty std::function would throw.
    std::function<void()> duringUpdate = [] {};

    void OnStarted() override { started = true; }
    void OnUpdate() override {
        // The bool counts as 0 or 1, so the sum grows only when an update arrives before
        // OnStarted.
        updatesBeforeStart += !started;
        ++updates;
        duringUpdate();
    }
    void OnLateUpdate() override {
        updatesBeforeStart += !started;
        ++lateUpdates;
    }
};

TEST_F(LifecycleCallbacks, OnStartedComesBeforeTheFirstUpdateAlsoForNewObjects) {
    UpdateCounter* second = nullptr;
    UpdateCounter& first = GameObject::Create("first").Add<UpdateCounter>();
    first.duringUpdate = [&] {
        // Runs in the first frame, while updates are under way. The check for null keeps later
        // updates from creating more objects.
        if (!second) second = &GameObject::Create("second").Add<UpdateCounter>();
    };
    RunOneFrame();
    // An object born during an update gets neither kind of update in that frame. It joins in the
    // next one, after its OnStarted.
    EXPECT_EQ(second->updates + second->lateUpdates, 0);
    RunOneFrame();
    EXPECT_EQ(first.updates, 2);
    EXPECT_EQ(first.lateUpdates, 2);
    EXPECT_EQ(second->updates, 1);
    EXPECT_EQ(second->lateUpdates, 1);
    EXPECT_EQ(first.updatesBeforeStart + second->updatesBeforeStart, 0);

    // A disabled component and an inactive object must both stop the updates, so each way is tried
    // on one counter.
    first.SetEnabled(false);
    second->Object().SetActive(false);
    RunOneFrame();
    EXPECT_EQ(first.updates, 2);
    EXPECT_EQ(second->updates, 1);
    first.SetEnabled(true);
    RunOneFrame();
    EXPECT_EQ(first.updates, 3);
}

TEST_F(LifecycleCallbacks, OnDestroyedComesAtTheEndOfTheFrameOrAtOnce) {
    GameObject& house = Add("house");
    GameObject& door = Add("door", &house);
    GameObject& attic = Add("attic", &house, false);
    const Ref<GameObject> houseRef(&house), doorRef(&door), atticRef(&attic);
    const Ref<CallbackRecorder> recorder(door.Get<CallbackRecorder>());
    log.Take();

    house.Destroy();
    // Destroy() only marks the object, so references stay valid until the end of the frame.
    EXPECT_TRUE(houseRef);
    RunOneFrame();
    // The marked objects still take part in the frame and are started first. Then the whole
    // subtree is disabled before any part of it is destroyed.
    EXPECT_EQ(log.Take(), (Callbacks{"house started", "door started", "house disabled", "door disabled",
                              "house destroyed", "door destroyed"}))
        << "the attic must get no callbacks, because it was never active";
    EXPECT_FALSE(houseRef || doorRef || atticRef || recorder);
    // Using a reference to a destroyed object throws instead of touching freed memory.
    EXPECT_THROW(doorRef->SetActive(true), std::logic_error);

    GameObject& tent = Add("tent");
    const Ref<GameObject> tentRef(&tent);
    tent.DestroyNow();
    EXPECT_FALSE(tentRef);
    EXPECT_EQ(log.Take(), (Callbacks{"tent created", "tent enabled", "tent disabled", "tent destroyed"}));
}

TEST_F(LifecycleCallbacks, OnDestroyedCanStillAccessAllChildren) {
    GameObject& house = Add("house");
    const Ref<GameObject> door(&Add("door", &house));
    bool found = false;
    // Parents get OnDestroyed before their children are removed, so the child must still be
    // reachable both by reference and by name.
    log.When["house destroyed"] = [&] { found = door && house.Find("door") == door.Get(); };
    house.DestroyNow();
    EXPECT_TRUE(found);
    EXPECT_FALSE(door);
}

TEST_F(LifecycleCallbacks, MayDestroyTheirOwnObjectOrItsParent) {
    const struct {
        const char* callback;
        bool destroysParent;
    } cases[] = {{"door created", false}, {"door enabled", false}, {"door started", true},
        {"door disabled", false}, {"door disabled", true}, {"door destroyed", false},
        {"door destroyed", true}};
    for (const auto& c : cases) {
        GameObject& house = Add("house");
        // Created inactive, so that log.When can be filled before the door's first callback.
        GameObject& door = GameObject::Create("door", &house, false);
        door.Add<CallbackRecorder>();
        // With two recorders, the first can destroy the object while the second still waits for
        // the same callback.
        door.Add<CallbackRecorder>();
        const Ref<GameObject> doorRef(&door), houseRef(&house);
        log.When = {{c.callback, [&] { (c.destroysParent ? houseRef : doorRef)->DestroyNow(); }}};
        door.SetActive(true);
        RunOneFrame();
        // The cases for "door disabled" and "door destroyed" are only triggered here, since
        // nothing has switched the door off before.
        if (doorRef) doorRef->DestroyNow();
        EXPECT_FALSE(doorRef) << c.callback;
        EXPECT_EQ(bool(houseRef), !c.destroysParent) << c.callback;
        const Callbacks callbacks = log.Take();
        // However early the destruction comes, each recorder that was created must also be
        // destroyed, and none that was not.
        EXPECT_EQ(std::count(callbacks.begin(), callbacks.end(), "door created"),
            std::count(callbacks.begin(), callbacks.end(), "door destroyed"))
            << c.callback;
        if (houseRef) houseRef->DestroyNow();
    }
}

TEST_F(LifecycleCallbacks, MayDestroyANewParentThatIsBeingDestroyed) {
    GameObject& house = Add("house");
    GameObject& guest = Add("guest");
    const Ref<GameObject> houseRef(&house), guestRef(&guest);
    // The guest joins a parent whose destruction has begun, so it must go down with it. Its own
    // callback then destroys the house again, which must not repeat the house's callbacks.
    log.When["house destroyed"] = [&] { guest.SetParent(&house); };
    log.When["guest destroyed"] = [&] { house.DestroyNow(); };
    log.Take();
    house.DestroyNow();
    EXPECT_EQ(
        log.Take(), (Callbacks{"house disabled", "house destroyed", "guest disabled", "guest destroyed"}));
    EXPECT_FALSE(houseRef || guestRef);
}

TEST_F(LifecycleCallbacks, ObjectsThatOnDestroyedMarksAreDestroyedInTheSameFrame) {
    const Ref<GameObject> key(&Add("key"));
    GameObject& lock = Add("lock");
    // The mark is set while marked objects are already being destroyed, so that work must go on
    // until none are left.
    log.When["lock destroyed"] = [&] { key->Destroy(); };
    lock.Destroy();
    RunOneFrame();
    EXPECT_FALSE(key);
}

TEST_F(LifecycleCallbacks, ContinueAfterAnException) {
    std::vector<std::string> consoleLog;
    const LogRedirection capture([&](LogLevel, std::string_view text) { consoleLog.emplace_back(text); });
    GameObject& house = Add("house", nullptr, false);
    Add("door", &house);
    for (const char* callback : {"house created", "house enabled", "house started", "house destroyed"})
        log.When[callback] = [] { throw std::runtime_error("no roof"); };
    house.SetActive(true);
    RunOneFrame();
    house.DestroyNow();
    // An exception ends only the callback that threw it. The same component's later steps and the
    // door's callbacks still come.
    EXPECT_EQ(log.Take(),
        (Callbacks{"house created", "door created", "house enabled", "door enabled", "house started",
            "door started", "house disabled", "door disabled", "house destroyed", "door destroyed"}));
    EXPECT_EQ(consoleLog, std::vector<std::string>(4, "CallbackRecorder of house failed: no roof"));
}

TEST_F(LifecycleCallbacks, FollowAChangeOfParent) {
    GameObject& shown = Add("shown");
    GameObject& hidden = Add("hidden", nullptr, false);
    GameObject& ball = Add("ball", &hidden);
    log.Take();
    ball.SetParent(&shown);
    // The ball was never active under its hidden parent, so the move brings its very first
    // callbacks. Later moves bring only "enabled" or "disabled".
    EXPECT_EQ(log.Take(), (Callbacks{"ball created", "ball enabled"}));
    ball.SetParent(&hidden);
    EXPECT_EQ(log.Take(), (Callbacks{"ball disabled"}));
    ball.SetParent(nullptr);
    EXPECT_EQ(log.Take(), (Callbacks{"ball enabled"}));
    EXPECT_THROW(ball.SetParent(&ball), std::logic_error);
}

}  // namespace
}  // namespace Orvanta
