#include "support/TestSession.h"

#include "core/Clock.h"
#include "loop/Frame.h"
#include "network/TemplateObjects.h"
#include "objects/Scenes.h"

namespace Orvanta {

GameObject* TestSession::Pool::Acquire(std::string_view name) {
    std::vector<Ref<GameObject>>& idle = _idle[std::string(name)];
    while (!idle.empty()) {
        const Ref<GameObject> object = idle.back();
        idle.pop_back();
        if (!object) continue;
        object->SetActive(true);
        return object.Get();
    }
    const auto built = templates->find(name);
    if (built == templates->end()) {
        GameObject* copy = TemplateObjects().Acquire(name);
        if (copy) copy->Rename(std::string(name));  // Release finds the pool by this name
        return copy;
    }
    GameObject& object = GameObject::Create(std::string(name), nullptr, false);
    built->second(object);
    object.SetActive(true);
    return &object;
}

void TestSession::Pool::Release(GameObject& object) {
    object.SetActive(false);
    KeepAcrossScenes(object);
    _idle[object.Name()].push_back(&object);
}

TestSession::TestSession(int clients, LineQuality quality, InputFormat input, uint32_t seed)
    : _network(quality, seed),
      _input(std::move(input)) {
    for (int peer = 0; peer <= clients; ++peer) {
        Side& side = *_sides.emplace_back(std::make_unique<Side>());
        side.pool.templates = &_templates;
        const GameInstance::Scope scope(*side.peer);
        Time().Drive({});
        GameObject& launcher = GameObject::Create("Launcher");
        KeepAcrossScenes(launcher);
        side.runner = &launcher.Add<NetworkRunner>();
    }
}

TestSession::~TestSession() {
    while (!_sides.empty()) _sides.pop_back();  // clients leave before the host, as in real matches
}

void TestSession::Template(std::string name, std::function<void(GameObject&)> build) {
    _templates[std::move(name)] = std::move(build);
}

void TestSession::Join(const std::function<void()>& onHost) {
    for (int peer = 0; peer < int(_sides.size()); ++peer) {
        OnPeer(peer, [&] {
            StartGameArgs args;
            args.Mode = peer ? SessionMode::Client : SessionMode::Host;
            args.Pool = &_sides[size_t(peer)]->pool;
            args.Input = _input;
            args.Transport = peer ? _network.Connect() : _network.Listen();
            Runner(peer).StartGame(std::move(args));
            if (!peer) onHost();
        });
    }
    const auto everybodyIsIn = [&] {
        return std::all_of(_sides.begin(), _sides.end(), [&](const auto& side) {
            return side->runner && side->runner->Players().size() == _sides.size();
        });
    };
    for (int tick = 0; tick < 600 && !everybodyIsIn(); ++tick) RunTicks(1);
}

void TestSession::RunTicks(int count) {
    std::vector<int> everybody;
    for (int peer = 0; peer < int(_sides.size()); ++peer) everybody.push_back(peer);
    RunTicks(count, everybody);
}

void TestSession::RunTicks(int count, const std::vector<int>& peers) {
    for (int tick = 0; tick < count; ++tick) {
        _network.Advance(1.0 / NetworkRunner::TicksPerSecond);
        for (const int peer : peers) OnPeer(peer, [] { RunFrame(1.0 / NetworkRunner::TicksPerSecond); });
    }
}

}  // namespace Orvanta
