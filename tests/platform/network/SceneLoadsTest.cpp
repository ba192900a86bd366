#include <gtest/gtest.h>

#include "network/NetworkBehaviour.h"
#include "objects/Scenes.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// Manages the item boxes of a level. It is part of the scene, and replicates by calls which boxes are shown.
class Boxes final : public NetworkBehaviour {
public:
    std::vector<int> Shown;
    void Show(int box) { RPC_OnShown(box); }

private:
    void SendMissedCalls() const override {
        for (const int box : Shown) RPC_OnShown(box);
    }
    void OnShown(int box) { Shown.push_back(box); }
    RemoteCall<&Boxes::OnShown> RPC_OnShown{this, From::Authority, To::All};
};

class Walker final : public NetworkBehaviour {
public:
    Replicated<int> Steps{this, "Steps"};
    int Greetings = 0;
    void Greet() { RPC_OnGreeted(); }

private:
    void Spawned() override { Greetings = 0; }
    void OnGreeted() { ++Greetings; }
    RemoteCall<&Walker::OnGreeted> RPC_OnGreeted{this, From::Authority, To::All};
};

class SceneLoads : public testing::Test {
protected:
    TestSession session{2, {.Delay = 0.05, .Jitter = 0.01, .Loss = 0.05}};

    void SetUp() override {
        session.AddTemplate("Walker", [](GameObject& object) { object.Add<Walker>(); });
        session.Join();
    }

    // Switches scenes as the game does: a new scene replaces the old one and is then registered with the
    // session.
    void Load(int peer, const std::string& name) {
        session.OnPeer(peer, [&] {
            Scene& old = LoadedScenes().Active();
            Scene& scene = LoadedScenes().AddEmptyScene(name);
            LoadedScenes().SetActive(scene);
            LoadedScenes().Unload(old);
            GameObject& boxes = GameObject::Create("Boxes");
            boxes.Add<Boxes>();
            NetworkObject* placed[] = {&boxes.Add<NetworkObject>()};
            NetworkRunner& runner = session.Runner(peer);
            runner.SceneLoadStart();
            runner.RegisterSceneObjects(scene, placed);
            runner.SceneLoadDone();
        });
    }
    // Returns -1 if the peer has no boxes, because it hasn't loaded the scene.
    std::vector<int> ShownBoxesOf(int peer) {
        return session.OnPeer(peer, [] {
            const Boxes* boxes = TestSession::Get<Boxes>();
            return boxes ? boxes->Shown : std::vector<int>{-1};
        });
    }
    void Show(int box) {
        session.OnHost([&] { TestSession::Get<Boxes>()->Show(box); });
    }
};

TEST_F(SceneLoads, ASlowClientReceivesTheWholeStateOfItsScene) {
    Load(1, "Level");  // a client may load the scene before the host does
    session.RunTicks(30);
    Load(0, "Level");
    Show(1);
    session.OnHost([&] {
        session.Host().Spawn("Walker")->Object().Get<Walker>()->Steps = 5;
        session.Host().Despawn(session.Host().Spawn("Walker"));
    });
    Show(2);
    session.RunTicks(120);
    EXPECT_EQ(ShownBoxesOf(1), (std::vector{1, 2}));
    EXPECT_EQ(ShownBoxesOf(2), (std::vector{-1}));  // client 2 hasn't loaded the scene yet

    Load(2, "Level");
    Show(3);
    session.RunTicks(60);
    EXPECT_EQ(ShownBoxesOf(2), (std::vector{1, 2, 3}));
    session.OnPeer(2, [&] {
        EXPECT_EQ(TestSession::Get<Walker>()->Steps, 5);
        EXPECT_EQ(session.Runner(2).Objects().size(), 2u);
    });
}

TEST_F(SceneLoads, TwoLoadsOfOneSceneAreNotMixedUp) {
    Load(0, "Level");
    Show(1);
    Load(1, "Level");
    session.RunTicks(60);
    Load(0, "Level");  // the host loads the scene again before client 2 has loaded it once
    Show(2);
    Load(2, "Level");
    session.RunTicks(60);
    // The host has replaced its first load, and this client hasn't loaded the scene again.
    EXPECT_EQ(ShownBoxesOf(1), (std::vector{-1}));
    EXPECT_EQ(ShownBoxesOf(2), (std::vector{-1}));
    Load(1, "Level");
    Load(2, "Level");
    session.RunTicks(60);
    EXPECT_EQ(ShownBoxesOf(1), (std::vector{2}));
    EXPECT_EQ(ShownBoxesOf(2), (std::vector{2}));
}

// The pool returns the same object again in the second scene.
TEST_F(SceneLoads, CallsBeforeTheSpawnOfAReusedObjectReachClients) {
    const auto greet = [](NetworkObject& object) { object.Object().Get<Walker>()->Greet(); };
    for (const char* scene : {"Lobby", "Level"}) {
        SCOPED_TRACE(scene);
        for (int peer : {0, 1, 2}) Load(peer, scene);
        session.RunTicks(60);
        NetworkObject* walker =
            session.OnHost([&] { return session.Host().Spawn("Walker", {}, {}, {}, greet); });
        session.RunTicks(60);
        session.OnClient(0, [] {
            ASSERT_TRUE(TestSession::Get<Walker>());
            EXPECT_EQ(TestSession::Get<Walker>()->Greetings, 1);
        });
        session.OnHost([&] { session.Host().Despawn(walker); });
        session.RunTicks(60);
    }
}

TEST_F(SceneLoads, ObjectsOfTheSessionOutliveItsScenes) {
    Load(0, "Lobby");
    session.OnHost([&] {
        session.Host().Spawn(
            "Walker", {}, {}, {}, [](NetworkObject& object) { KeepAcrossScenes(object.Object()); });
    });
    for (int peer : {1, 2}) Load(peer, "Lobby");
    session.RunTicks(60);
    for (int peer : {0, 1, 2}) Load(peer, "Level");
    session.RunTicks(60);
    session.OnAll([&] { EXPECT_TRUE(TestSession::Get<Walker>()); });
}

}  // namespace
}  // namespace Orvanta
