#include "objects/Lifecycle.h"

#include <gtest/gtest.h>

#include "core/Log.h"
#include "objects/Witness.h"

namespace Orvanta {
namespace {

using Steps = std::vector<std::string>;

class LifecycleSteps : public testing::Test, protected World {
protected:
    GameObject& Add(const char* name, GameObject* parent = nullptr, bool active = true) {
        GameObject& object = GameObject::Create(name, parent, active);
        object.Add<Witness>();
        return object;
    }

    Diary& diary = *Witness::Notes;
};

TEST_F(LifecycleSteps, RunOverTheWholeSubtreeInsideTheCall) {
    GameObject& house = Add("house", nullptr, false);
    GameObject& door = Add("door", &house);
    Add("bell", &door);
    Add("cellar", &house, false);
    Frame();
    EXPECT_EQ(diary.Take(), Steps{});

    house.SetActive(true);
    EXPECT_EQ(diary.Take(), (Steps{"house created", "door created", "bell created", "house enabled",
                                "door enabled", "bell enabled"}));
    Frame();
    EXPECT_EQ(diary.Take(), (Steps{"house started", "door started", "bell started"}));

    door.SetActive(false);
    EXPECT_EQ(diary.Take(), (Steps{"door disabled", "bell disabled"}));
    house.SetActive(false);
    EXPECT_EQ(diary.Take(), (Steps{"house disabled"}));
    door.SetActive(true);
    EXPECT_FALSE(door.Active());
    EXPECT_TRUE(door.ActiveSelf());
    EXPECT_EQ(diary.Take(), Steps{});

    house.SetActive(true);
    Frame();
    EXPECT_EQ(diary.Take(), (Steps{"house enabled", "door enabled", "bell enabled"}));
}

TEST_F(LifecycleSteps, WhatHidesItselfWhileItIsCreatedIsNotEnabled) {
    GameObject& screen = Add("screen", nullptr, false);
    Add("button", &screen);
    diary.When["screen created"] = [&] { screen.SetActive(false); };
    screen.SetActive(true);
    Frame();
    EXPECT_EQ(diary.Take(), (Steps{"screen created", "button created"}));
    screen.SetActive(true);
    EXPECT_EQ(diary.Take(), (Steps{"screen enabled", "button enabled"}));
}

TEST_F(LifecycleSteps, FollowWhatAStepShowsAndHides) {
    GameObject& lamp = Add("lamp", nullptr, false);
    Add("bulb", &lamp);
    diary.When["lamp enabled"] = [&] { lamp.SetActive(false); };
    lamp.SetActive(true);
    EXPECT_EQ(diary.Take(), (Steps{"lamp created", "bulb created", "lamp enabled", "lamp disabled"}));

    diary.When["lamp enabled"] = [] {};
    lamp.SetActive(true);
    diary.Take();
    diary.When["lamp disabled"] = [&] { lamp.SetActive(true); };
    lamp.SetActive(false);
    EXPECT_EQ(diary.Take(), (Steps{"lamp disabled", "lamp enabled"})) << "the bulb was never off";
}

TEST_F(LifecycleSteps, LeaveDisabledComponentsCreatedButStill) {
    Witness& witness = GameObject::Create("radio", nullptr, false).Add<Witness>();
    witness.SetEnabled(false);
    witness.Object().SetActive(true);
    Frame();
    EXPECT_EQ(diary.Take(), (Steps{"radio created"}));
    witness.SetEnabled(true);
    Frame();
    EXPECT_EQ(diary.Take(), (Steps{"radio enabled", "radio started"}));
}

// Counts its updates, and separately those that came before it was started.
struct Runner final : Component {
    int updates = 0, lateUpdates = 0, early = 0;
    bool started = false;
    std::function<void()> then = [] {};

    void OnStarted() override { started = true; }
    void OnUpdate() override {
        early += !started;
        ++updates;
        then();
    }
    void OnLateUpdate() override {
        early += !started;
        ++lateUpdates;
    }
};

TEST_F(LifecycleSteps, StartBeforeTheFirstUpdateAlsoForThoseWhoComeDuringAFrame) {
    Runner* second = nullptr;
    Runner& first = GameObject::Create("first").Add<Runner>();
    first.then = [&] {
        if (!second) second = &GameObject::Create("second").Add<Runner>();
    };
    Frame();
    EXPECT_EQ(second->updates + second->lateUpdates, 0);
    Frame();
    EXPECT_EQ(first.updates, 2);
    EXPECT_EQ(first.lateUpdates, 2);
    EXPECT_EQ(second->updates, 1);
    EXPECT_EQ(second->lateUpdates, 1);
    EXPECT_EQ(first.early + second->early, 0);

    first.SetEnabled(false);
    second->Object().SetActive(false);
    Frame();
    EXPECT_EQ(first.updates, 2);
    EXPECT_EQ(second->updates, 1);
    first.SetEnabled(true);
    Frame();
    EXPECT_EQ(first.updates, 3);
}

TEST_F(LifecycleSteps, EndWithTheFrameOrAtOnce) {
    GameObject& house = Add("house");
    GameObject& door = Add("door", &house);
    GameObject& attic = Add("attic", &house, false);
    const Ref<GameObject> houseRef(&house), doorRef(&door), atticRef(&attic);
    const Ref<Witness> witness(door.Get<Witness>());
    diary.Take();

    house.Destroy();
    EXPECT_TRUE(houseRef);
    Frame();
    EXPECT_EQ(diary.Take(), (Steps{"house started", "door started", "house disabled", "door disabled",
                                "house destroyed", "door destroyed"}))
        << "the attic was never created";
    EXPECT_FALSE(houseRef || doorRef || atticRef || witness);
    EXPECT_THROW(doorRef->SetActive(true), std::logic_error);

    GameObject& tent = Add("tent");
    const Ref<GameObject> tentRef(&tent);
    tent.DestroyNow();
    EXPECT_FALSE(tentRef);
    EXPECT_EQ(diary.Take(), (Steps{"tent created", "tent enabled", "tent disabled", "tent destroyed"}));
}

TEST_F(LifecycleSteps, LeaveEverythingInPlaceUntilTheEndIsOver) {
    GameObject& house = Add("house");
    const Ref<GameObject> door(&Add("door", &house));
    bool found = false;
    diary.When["house destroyed"] = [&] { found = door && house.Find("door") == door.Get(); };
    house.DestroyNow();
    EXPECT_TRUE(found);
    EXPECT_FALSE(door);
}

TEST_F(LifecycleSteps, MayEndTheirOwnObjectAndOthers) {
    const struct {
        const char* when;
        bool parent;
    } cases[] = {{"door created", false}, {"door enabled", false}, {"door started", true},
        {"door disabled", false}, {"door disabled", true}, {"door destroyed", false},
        {"door destroyed", true}};
    for (const auto& c : cases) {
        GameObject& house = Add("house");
        GameObject& door = GameObject::Create("door", &house, false);
        door.Add<Witness>();
        door.Add<Witness>();
        const Ref<GameObject> doorRef(&door), houseRef(&house);
        diary.When = {{c.when, [&] { (c.parent ? houseRef : doorRef)->DestroyNow(); }}};
        door.SetActive(true);
        Frame();
        if (doorRef) doorRef->DestroyNow();
        EXPECT_FALSE(doorRef) << c.when;
        EXPECT_EQ(bool(houseRef), !c.parent) << c.when;
        const Steps steps = diary.Take();
        EXPECT_EQ(std::count(steps.begin(), steps.end(), "door created"),
            std::count(steps.begin(), steps.end(), "door destroyed"))
            << c.when;
        if (houseRef) houseRef->DestroyNow();
    }
}

TEST_F(LifecycleSteps, EndWhatTheEndOfOthersMarksInTheSameFrame) {
    const Ref<GameObject> key(&Add("key"));
    GameObject& lock = Add("lock");
    diary.When["lock destroyed"] = [&] { key->Destroy(); };
    lock.Destroy();
    Frame();
    EXPECT_FALSE(key);
}

TEST_F(LifecycleSteps, GoOnAfterAnError) {
    std::vector<std::string> log;
    const LogSink before =
        ReplaceConsoleLog([&](LogLevel, std::string_view text) { log.emplace_back(text); });
    GameObject& house = Add("house", nullptr, false);
    Add("door", &house);
    for (const char* step : {"house created", "house enabled", "house started", "house destroyed"})
        diary.When[step] = [] { throw std::runtime_error("no roof"); };
    house.SetActive(true);
    Frame();
    house.DestroyNow();
    ReplaceConsoleLog(before);
    EXPECT_EQ(diary.Take(),
        (Steps{"house created", "door created", "house enabled", "door enabled", "house started",
            "door started", "house disabled", "door disabled", "house destroyed", "door destroyed"}));
    EXPECT_EQ(log, std::vector<std::string>(4, "Witness of house failed: no roof"));
}

TEST_F(LifecycleSteps, FollowAChangeOfParent) {
    GameObject& shown = Add("shown");
    GameObject& hidden = Add("hidden", nullptr, false);
    GameObject& ball = Add("ball", &hidden);
    diary.Take();
    ball.SetParent(&shown);
    EXPECT_EQ(diary.Take(), (Steps{"ball created", "ball enabled"}));
    ball.SetParent(&hidden);
    EXPECT_EQ(diary.Take(), (Steps{"ball disabled"}));
    ball.SetParent(nullptr);
    EXPECT_EQ(diary.Take(), (Steps{"ball enabled"}));
    EXPECT_THROW(ball.SetParent(&ball), std::logic_error);
}

}  // namespace
}  // namespace Orvanta
