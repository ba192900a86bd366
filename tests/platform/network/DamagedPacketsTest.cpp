/*
 * Plays sessions of a host and a client whose network begins to damage packets at a random tick,
 * and checks after each that the host still runs. The parrots keep the traffic varied: Teach on
 * the client calls the authority, which changes the list and the counter, and the changed counter
 * can lead to a call to all. Spawns, despawns and a scene load go on in between. The round number
 * seeds the random choices made here and is passed to the session.
 */
#include <random>

#include "core/Log.h"
#include "network/NetworkTransform.h"
#include "network/ReplicatedList.h"
#include "objects/Scenes.h"
#include "support/FuzzTime.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// Uses all kinds of replicated data and calls.
class Parrot final : public NetworkTransform {
public:
    Replicated<int> Words{this, "Words", &Parrot::OnWordsChanged};
    ReplicatedList<NetworkText<8>, 4> Known{this, "Known"};

    void Teach(const std::string& word) { RPC_OnTaught(word, {1, 2, 3}); }

private:
    void Tick() override {
        if (HasStateAuthority()) Object().Translate({0.1f, 0});
    }
    void OnWordsChanged(int, int now) {
        // An undamaged Teach brings three numbers, so Words goes 0, 3, 6 and passes this check;
        // damaged ones may bring another count. The list may be empty, so that is checked before
        // its first word is taken.
        if (now % 3 == 0) RPC_OnSaid(Known.Empty() ? "" : Known[0]);
    }
    void OnTaught(std::string word, std::vector<int> times) {
        // The list holds four words, so the fifth pushes out the oldest.
        if (Known.Size() == Known.Capacity()) Known.RemoveAt(0);
        Known.Add(word);
        Words += int(times.size());
    }
    void OnSaid(std::string) {}
    RemoteCall<&Parrot::OnTaught> RPC_OnTaught{this, From::Anyone, To::Authority};
    RemoteCall<&Parrot::OnSaid> RPC_OnSaid{this, From::Authority, To::All};
};

// Needs a current runner. Host and client both run this, so each registers the same two parrots in
// the same order.
void LoadAviary() {
    Scene& old = LoadedScenes().Active();
    Scene& scene = LoadedScenes().AddEmptyScene("Aviary");
    // The new scene becomes active before the old one is unloaded, so there is an active scene all
    // the time.
    LoadedScenes().SetActive(scene);
    LoadedScenes().Unload(old);
    std::vector<NetworkObject*> placed;
    for (const char* name : {"Coco", "Rio"}) {
        GameObject& parrot = GameObject::Create(name);
        parrot.Add<Parrot>();
        placed.push_back(&parrot.Add<NetworkObject>());
    }
    NetworkRunner& runner = *NetworkRunner::Current();
    runner.SceneLoadStart();
    runner.RegisterSceneObjects(scene, placed);
    runner.SceneLoadDone();
}

// Damaged packets make the host and the client consider each other hostile. They may close the connection,
// but must not fail otherwise.
TEST(DamagedPackets, EndTheirConnectionAndNothingElse) {
    const LogRedirection silence([](auto...) {});
    const FuzzTime time;
    for (uint32_t round = 1; !time.IsOver(); ++round) {
        SCOPED_TRACE(round);
        TestSession session(1, {}, {}, round);
        session.AddTemplate("Parrot", [](GameObject& object) {
            object.Add<Parrot>();
            GameObject::Create("InterpolationRoot", &object);
        });
        session.Join();
        std::mt19937 random(round);
        // From 0 to 49, so the damage can begin before or after the scene loads at ticks 10 and
        // 15, and at least the last 11 ticks have it.
        const int undamagedTicks = int(random() % 50);
        for (int tick = 0; tick < 60; ++tick) {
            if (tick == undamagedTicks) session.Network().SetQuality({.Jitter = 0.05, .Damaged = 0.1});
            session.OnHost([&] {
                NetworkRunner& host = session.Host();
                if (tick == 10) LoadAviary();
                if (random() % 8 == 0) host.SetPlayerObject(host.LocalPlayer(), host.Spawn("Parrot"));
                if (random() % 16 == 0 && !host.Objects().empty()) host.Despawn(host.Objects().back());
            });
            session.OnClient(0, [&] {
                // The client may already have left because of a damaged packet, and LoadAviary
                // would then have no runner to use.
                if (!NetworkRunner::Current()) return;
                if (tick == 15) LoadAviary();
                if (Parrot* parrot = TestSession::Get<Parrot>()) parrot->Teach("hello");
            });
            session.RunTicks(1);
        }
        ASSERT_TRUE(session.Host().IsRunning());
    }
}

}  // namespace
}  // namespace Orvanta
