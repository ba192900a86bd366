#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/GameInstance.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "network/ObjectPool.h"
#include "objects/GameObject.h"
#include "support/LoopbackNetwork.h"

namespace Orvanta {

// A host and its clients in one process, in lock-step: each frame is a tick on every peer.
//
//     TestSession session(2, {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1});
//     session.AddTemplate("Bell", [](GameObject& object) { object.Add<Bell>(); });
//     session.Join();
//     session.OnHost([&] { session.Host().Spawn("Bell"); });
//     session.RunTicks(60);
//     session.OnClient(0, [&] { EXPECT_EQ(session.Get<Bell>()->Rings, 0); });
class TestSession {
public:
    explicit TestSession(
        int clients, ConnectionQuality quality = {}, InputFormat input = {}, uint32_t seed = 1);
    ~TestSession();

    // Adds an object that all peers can spawn by name, besides the templates of the game's content.
    void AddTemplate(std::string name, std::function<void(GameObject&)> build);

    // Connects all peers, and runs ticks until each peer knows all players. `onHost` is called before the
    // clients join; it may spawn objects and run ticks.
    void Join(const std::function<void()>& onHost = [] {});
    void RunTicks(int count);
    void RunTicks(int count, const std::vector<int>& peers);  // peer 0 is the host; the other peers pause

    // Calls `code` with the game instance of the peer as the current one.
    template <class Code>
    auto OnPeer(int peer, const Code& code) {
        const GameInstance::Scope scope(*_peers[size_t(peer)]->instance);
        return code();
    }
    template <class Code>
    auto OnHost(const Code& code) {
        return OnPeer(0, code);
    }
    template <class Code>
    auto OnClient(int client, const Code& code) {
        return OnPeer(client + 1, code);
    }
    template <class Code>
    void OnAll(const Code& code) {
        for (int peer = 0; peer < int(_peers.size()); ++peer) OnPeer(peer, code);
    }

    NetworkRunner& Runner(int peer) { return *_peers[size_t(peer)]->runner; }
    NetworkRunner& Host() { return Runner(0); }
    NetworkRunner& Client(int client) { return Runner(client + 1); }
    LoopbackNetwork& Network() { return _network; }

    // Returns the first spawned behaviour of a class on the current peer, or null.
    template <class T>
    static T* Get() {
        for (const NetworkObject* object : NetworkRunner::Current()->Objects())
            if (T* found = object->Object().template GetInChildren<T>(Inactive::Include)) return found;
        return nullptr;
    }

private:
    class Pool final : public ObjectPool {
    public:
        std::map<std::string, std::function<void(GameObject&)>, std::less<>>* templates;
        GameObject* Acquire(std::string_view name) override;
        void Release(GameObject& object) override;

    private:
        std::map<std::string, std::vector<Ref<GameObject>>, std::less<>> _idle;
    };
    struct Peer {
        Pool pool;  // must outlive the game instance, which returns objects to the pool when it is destroyed
        std::unique_ptr<GameInstance> instance = std::make_unique<GameInstance>();
        Ref<NetworkRunner> runner;
    };

    std::map<std::string, std::function<void(GameObject&)>, std::less<>> _templates;
    LoopbackNetwork _network;
    InputFormat _input;
    std::vector<std::unique_ptr<Peer>> _peers;
};

}  // namespace Orvanta
