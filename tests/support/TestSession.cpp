#include "support/TestSession.h"

#include <algorithm>

#include "core/Clock.h"
#include "loop/Frame.h"
#include "network/TemplateObjects.h"
#include "objects/Scenes.h"

namespace Orvanta {

GameObject* TestSession::Pool::Acquire(std::string_view name) {
    std::vector<Ref<GameObject>>& idleObjects = _idle[std::string(name)];
    while (!idleObjects.empty()) {
        const Ref<GameObject> object = idleObjects.back();
        idleObjects.pop_back();
        if (!object) continue;
        object->SetActive(true);
        return object.Get();
    }
    const auto build = templates->find(name);
    if (build == templates->end()) {
        GameObject* copy = TemplateObjects().Acquire(name);
        if (copy) copy->Rename(std::string(name));  // Release finds the pool by this name
        return copy;
    }
    GameObject& object = GameObject::Create(std::string(name), nullptr, false);
    build->second(object);
    object.SetActive(true);
    return &object;
}

void TestSession::Pool::Release(GameObject& object) {
    object.SetActive(false);
    KeepAcrossScenes(object);
    _idle[object.Name()].push_back(&object);
}

TestSession::TestSession(int clients, ConnectionQuality quality, InputFormat input, uint32_t seed)
    : _network(quality, seed),
      _input(std::move(input)) {
    for (int i = 0; i <= clients; ++i) {
        Peer& peer = *_peers.emplace_back(std::make_unique<Peer>());
        peer.pool.templates = &_templates;
        const GameInstance::Scope scope(*peer.instance);
        Time().Drive({});
        GameObject& launcher = GameObject::Create("Launcher");
        KeepAcrossScenes(launcher);
        peer.runner = &launcher.Add<NetworkRunner>();
    }
}

TestSession::~TestSession() {
    while (!_peers.empty()) _peers.pop_back();  // clients leave before the host, as in real matches
}

void TestSession::AddTemplate(std::string name, std::function<void(GameObject&)> build) {
    _templates[std::move(name)] = std::move(build);
}

void TestSession::Join(const std::function<void()>& onHost) {
    for (int peer = 0; peer < int(_peers.size()); ++peer) {
        OnPeer(peer, [&] {
            StartGameArgs args;
            args.Mode = peer ? SessionMode::Client : SessionMode::Host;
            args.Pool = &_peers[size_t(peer)]->pool;
            args.Input = _input;
            args.Transport = peer ? _network.Connect() : _network.Listen();
            Runner(peer).StartGame(std::move(args));
            if (!peer) onHost();
        });
    }
    const auto haveAllJoined = [&] {
        return std::ranges::all_of(_peers, [&](const auto& peer) {
            return peer->runner && peer->runner->Players().size() == _peers.size();
        });
    };
    for (int tick = 0; tick < 600 && !haveAllJoined(); ++tick) RunTicks(1);
}

void TestSession::RunTicks(int count) {
    std::vector<int> allPeers;
    for (int peer = 0; peer < int(_peers.size()); ++peer) allPeers.push_back(peer);
    RunTicks(count, allPeers);
}

void TestSession::RunTicks(int count, const std::vector<int>& peers) {
    for (int tick = 0; tick < count; ++tick) {
        _network.Advance(1.0 / NetworkRunner::TicksPerSecond);
        for (const int peer : peers) OnPeer(peer, [] { RunFrame(1.0 / NetworkRunner::TicksPerSecond); });
    }
}

}  // namespace Orvanta
